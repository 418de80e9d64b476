namespace Dawnmere.Engine;

/// <summary>Something on its way; frame tasks can wait for it. Its result shows only between frames.</summary>
public sealed class LoadTask<T> : IWait where T : class
{
    private event Action<T?>? Completed;

    public T? Result { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>One that is complete from the start.</summary>
    public static LoadTask<T> Done(T? result) => new() { Result = result, IsDone = true, Progress = 1 };

    /// <summary>Does the work on another thread and hands the result over at the start of a later frame.</summary>
    public static LoadTask<T> Run(Func<T?> work)
    {
        var task = new LoadTask<T>();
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
            GameLoop.Post(() => task.Complete(result));
        });
        return task;
    }

    /// <summary>Calls back with the result: now when it is there, else on the main thread as soon as it is.</summary>
    public void Then(Action<T?> call)
    {
        if (IsDone)
            call(Result);
        else
            Completed += call;
    }

    /// <summary>This one's result, or when it brings nothing, that of another load.</summary>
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

    /// <summary>Hands over the result, on the main thread.</summary>
    public void Complete(T? result)
    {
        Result = result;
        IsDone = true;
        Progress = 1;
        Completed?.Invoke(result);
        Completed = null;
    }
}
