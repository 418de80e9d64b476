using System.Collections.Concurrent;

namespace Dawnmere.Engine;

/// <summary>One frame after another, with a clock that is given from outside: the window gives the real one, tests step it by hand.</summary>
public static class GameLoop
{
    private static readonly ConcurrentQueue<Action> Posted = new();

    // The steps of a frame that belong to others. Each has one owner, so that nothing hangs on who came first.

    /// <summary>The game's clocks follow the engine's.</summary>
    public static Action? UpdateClocks { get; set; }

    /// <summary>The interface learns what is under the pointer, and takes its clicks, before the game asks.</summary>
    public static Action? UpdatePointer { get; set; }

    /// <summary>The game's own frame: timers, map, interface, everybody on the map.</summary>
    public static Action? UpdateGame { get; set; }

    /// <summary>The widget toolkit lays out all panels, when nothing moves any more.</summary>
    public static Action? UpdateLayout { get; set; }

    /// <summary>Hands a call from a worker thread to the main thread; it runs in the next frame.</summary>
    public static void Post(Action call) => Posted.Enqueue(call);

    /// <summary>The whole frame, in order.</summary>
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
        Animators.Evaluate();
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
