using System.Collections;

namespace Dawnmere.Game;

public abstract partial class VoZadaRezavidiv
{
    /// <summary>Coroutines that own a lock or wait for one, in the order of their requests. A lock is removed with its last
    /// coroutine.</summary>
    public sealed class LockQueue
    {
        public readonly Dictionary<string, List<IEnumerator>> LockedCoroutines = [];

        public bool Contains(string lockID) => LockedCoroutines.ContainsKey(lockID);

        /// <summary>Whether the coroutine owns the lock.</summary>
        public bool First(string lockID, IEnumerator routine) =>
            LockedCoroutines.TryGetValue(lockID, out var waiting) && waiting.Count > 0 && waiting[0] == routine;

        public void Add(string lockID, IEnumerator routine)
        {
            var waiting = LockedCoroutines.ListOf(lockID);
            if (!waiting.Contains(routine))
                waiting.Add(routine);
        }

        public void Remove(string lockID, IEnumerator routine)
        {
            if (!LockedCoroutines.TryGetValue(lockID, out var waiting))
                return;
            waiting.Remove(routine);
            if (waiting.Count == 0)
                LockedCoroutines.Remove(lockID);
        }
    }
}
