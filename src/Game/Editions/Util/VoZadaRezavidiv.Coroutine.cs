using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

public abstract partial class VoZadaRezavidiv
{
    /// <summary>A running coroutine with a result. Other coroutines can wait for it.</summary>
    public class Coroutine<T> : IWait
    {
        public T? returnVal;
        public Exception? e;
        public string? lockID;
        public float waitTime;
        public LockQueue? lockedCoroutines;
        public bool lockable;
        public FrameCoroutine? coroutine;
        public CoroutineExceptionHandler? exceptionHandler;

        /// <summary>Result of the finished coroutine. Throws if it has waited too long for its lock.</summary>
        public T? Value => e == null ? returnVal : throw e;

        public bool IsDone => coroutine is { IsDone: true };

        internal IEnumerator Run(IEnumerator routine) => lockable ? RunWithLock(routine) : RunSteps(routine);

        private IEnumerator RunWithLock(IEnumerator routine)
        {
            var isTaken = lockedCoroutines!.Contains(lockID!);
            if (isTaken && waitTime == 0)
                yield break;
            lockedCoroutines.Add(lockID!, routine);
            // Release the lock however this coroutine ends: normally, with an error, or because its object is destroyed.
            try
            {
                var start = GameTime.Time;
                var waited = 0f;
                while (isTaken && !lockedCoroutines.First(lockID!, routine) && waited < waitTime)
                {
                    yield return null;
                    waited = (float)(GameTime.Time - start);
                }
                if (isTaken && waited >= waitTime)
                    TimeOut(waited);
                else
                    yield return RunSteps(routine);
            }
            finally
            {
                lockedCoroutines.Remove(lockID!, routine);
            }
            if (e != null)
                exceptionHandler?.Invoke();
        }

        private IEnumerator RunSteps(IEnumerator routine)
        {
            using var ending = routine as IDisposable;
            while (routine.MoveNext())
            {
                if (routine.Current?.GetType() == typeof(T))
                {
                    returnVal = (T)routine.Current;
                    yield break;
                }
                yield return routine.Current;
            }
        }

        private void TimeOut(float waited)
        {
            var message = string.Create(CultureInfo.InvariantCulture,
                $"{GetType().Name}: coroutine {lockID} bailing! due to timeout: {waited}");
            OBDebug.LogError(message);
            e = new TimeoutException(message);
        }
    }
}
