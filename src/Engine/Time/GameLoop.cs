using System.Collections.Concurrent;

namespace Dawnmere.Engine;

/// <summary>Runs the frames. The caller supplies the elapsed time: the window uses the real clock, tests any value.</summary>
public static class GameLoop
{
    private static readonly ConcurrentQueue<Action> Posted = new();

    // Hooks for other assemblies. Each has a single owner, so the order does not depend on who registers first.

    /// <summary>Updates the game's own clocks.</summary>
    public static Action? UpdateClocks { get; set; }

    /// <summary>Finds what is under the pointer and dispatches clicks of the interface, before the game reads the input.</summary>
    public static Action? UpdatePointer { get; set; }

    /// <summary>Updates the game: timers, map, interface and characters.</summary>
    public static Action? UpdateGame { get; set; }

    /// <summary>Lays out all panels, after everything has moved.</summary>
    public static Action? UpdateLayout { get; set; }

    /// <summary>Runs a call on the main thread in the next frame. Thread-safe.</summary>
    public static void Post(Action call) => Posted.Enqueue(call);

    /// <summary>Runs one whole frame.</summary>
    public static void Step(double seconds)
    {
        GameTime.Advance(seconds);
        Run(UpdateClocks);
        RunPosted();
        LifeCycle.Start();
        Physics.RaiseTriggers();
        Run(UpdatePointer);
        Run(UpdateGame);
        LifeCycle.Update();
        ManualUpdateManager.Update();
        DelayedCalls.Run();
        CoroutineScheduler.Resume(endOfFrame: false);
        LifeCycle.Start();
        AnimationUpdater.Evaluate();
        LifeCycle.LateUpdate();
        ManualUpdateManager.LateUpdate();
        Run(UpdateLayout);
        Rendering.DrawFrame();
        CoroutineScheduler.Resume(endOfFrame: true);
        LifeCycle.FinishDestruction();
        AudioMixer.Advance();
    }

    private static void RunPosted()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var call); left--)
            Run(call);
    }

    private static void Run(Action? call)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
        }
    }
}
