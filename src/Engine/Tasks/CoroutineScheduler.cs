using System.Collections;

namespace Dawnmere.Engine;

/// <summary>Resumes the running coroutines in the order in which they were started.</summary>
internal static class CoroutineScheduler
{
    private static readonly List<FrameCoroutine> Running = [];

    public static FrameCoroutine Start(Behaviour owner, IEnumerator steps)
    {
        var task = new FrameCoroutine(owner, steps);
        if (!owner.Host.ActiveInHierarchy)
        {
            EngineLog.Warning($"{owner.Host.Name}/{owner.GetType().Name} is inactive or destroyed, so its coroutine does not start");
            task.Stop();
            return task;
        }
        task.Step();
        if (!task.IsDone)
        {
            Running.Add(task);
            (owner.Tasks ??= []).Add(task);
        }
        return task;
    }

    public static void StopAll(Behaviour owner)
    {
        if (owner.Tasks is not { Count: > 0 } tasks)
            return;
        foreach (var task in tasks.ToArray())
            task.Stop();
        tasks.Clear();
    }

    public static void Resume(bool endOfFrame)
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
            Running[i].Resume(endOfFrame);
        if (endOfFrame)
            for (var i = Running.Count - 1; i >= 0; i--)
                if (Running[i] is { IsDone: true } done)
                {
                    done.Owner.Tasks?.Remove(done);
                    Running.RemoveAt(i);
                }
    }
}
