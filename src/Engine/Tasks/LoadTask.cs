namespace Dawnmere.Engine;

/// <summary>Counts what other threads are loading. Tests wait for 0 before they delete files.</summary>
public static class LoadTask
{
    private static int _runningCount;

    public static int RunningCount => Volatile.Read(ref _runningCount);

    internal static void OnStarted() => Interlocked.Increment(ref _runningCount);

    internal static void OnEnded() => Interlocked.Decrement(ref _runningCount);
}

/// <summary>The future result of loading something. Coroutines can wait for it. The result is set on the main thread.</summary>
public sealed class LoadTask<T> : IWait where T : class
{
    private event Action<T?>? Completed;

    public T? Result { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Returns a completed task.</summary>
    public static LoadTask<T> Done(T? result) => new() { Result = result, IsDone = true, Progress = 1 };

    /// <summary>Runs `work` on another thread. The result is set at the start of a later frame.</summary>
    public static LoadTask<T> Run(Func<T?> work)
    {
        var task = new LoadTask<T>();
        LoadTask.OnStarted();
        ThreadPool.QueueUserWorkItem(_ =>
        {
            T? result = null;
            try
            {
                result = work();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error);
            }
            LoadTask.OnEnded();
            GameLoop.Post(() => task.Complete(result));
        });
        return task;
    }

    /// <summary>Calls `call` with the result: now if the task is complete, else on the main thread when it is.</summary>
    public void Then(Action<T?> call)
    {
        if (IsDone)
            call(Result);
        else
            Completed += call;
    }

    /// <summary>Returns a task with this result or, if that is null, with the result of another task.</summary>
    public LoadTask<T> OrElse(Func<LoadTask<T>> other)
    {
        var either = new LoadTask<T>();
        Then(result =>
        {
            if (result != null)
                either.Complete(result);
            else
                other().Then(either.Complete);
        });
        return either;
    }

    /// <summary>Sets the result. Main thread only.</summary>
    public void Complete(T? result)
    {
        Result = result;
        IsDone = true;
        Progress = 1;
        Completed?.Invoke(result);
        Completed = null;
    }
}
