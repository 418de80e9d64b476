using System.Collections;

namespace Dawnmere.Game;

/// <summary>Called when a coroutine has waited too long for its lock.</summary>
public delegate void CoroutineExceptionHandler();

// Coroutines that can return a result and use named locks.
public abstract partial class VoZadaRezavidiv
{
    /// <summary>Coroutines that own or wait for a lock; null until one was started.</summary>
    public LockQueue? LockedCoroutineQueue { get; private set; }

    /// <summary>Runs a coroutine until it yields a value of the result's type, or ends.</summary>
    public Coroutine<T> StartCoroutine<T>(IEnumerator routine) => Begin(new Coroutine<T>(), routine);

    public Coroutine<T> StartCoroutine<T>(IEnumerator routine, CoroutineExceptionHandler handler)
    {
        var coroutine = Begin(new Coroutine<T>(), routine);
        coroutine.exceptionHandler = handler;
        return coroutine;
    }

    /// <summary>Runs a coroutine that needs a lock.</summary>
    /// <param name="waitTime">How long it may wait for the lock, in seconds of game time. With 0 it does not run if the lock is
    /// taken.</param>
    public Coroutine<T> StartCoroutine<T>(IEnumerator routine, string lockID, float waitTime) => Begin(new Coroutine<T>
    {
        lockable = true,
        lockID = lockID,
        waitTime = waitTime,
        lockedCoroutines = LockedCoroutineQueue ??= new LockQueue(),
    }, routine);

    private Coroutine<T> Begin<T>(Coroutine<T> coroutine, IEnumerator routine)
    {
        coroutine.coroutine = StartTask(coroutine.Run(routine));
        return coroutine;
    }
}
