using System.Collections;

namespace Dawnmere.Game;

/// <summary>Told when a frame task gave up waiting for its turn.</summary>
public delegate void CoroutineExceptionHandler();

/// <summary>The base of the program's components: frame tasks that bring a result, and tasks that take turns behind a named lock.</summary>
public abstract partial class VoZadaRezavidiv : Behaviour
{
    /// <summary>Who holds or waits for which lock; null until the first locked start.</summary>
    public LockQueue? LockedCoroutineQueue { get; private set; }

    /// <summary>Runs the steps once a frame until they yield a value of the result's own type, or end.</summary>
    public Coroutine<T> StartCoroutine<T>(IEnumerator routine) => Begin(new Coroutine<T>(), routine);

    public Coroutine<T> StartCoroutine<T>(IEnumerator routine, CoroutineExceptionHandler handler)
    {
        var coroutine = Begin(new Coroutine<T>(), routine);
        coroutine.exceptionHandler = handler;
        return coroutine;
    }

    /// <summary>The same, one at a time for each lock. Who finds it taken waits so many seconds of game time at most;
    /// with 0 it does not run at all.</summary>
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
