using System.Collections.Concurrent;

namespace Dawnmere.Engine;

/// <summary>One frame after another, with a clock that is given from outside: the window gives the real one, tests step it by hand.</summary>
public static class GameLoop
{
    private static readonly ConcurrentQueue<Action> Posted = new();

    /// <summary>The widget toolkit's one pass over all panels: after every step of the frame, before drawing.</summary>
    public static event Action? BeforeRender;

    /// <summary>After drawing: the sound mixer and whatever else closes a frame.</summary>
    public static event Action? FrameEnded;

    /// <summary>Hands a call from a worker thread to the main thread; it runs at the start of the next frame.</summary>
    public static void Post(Action call) => Posted.Enqueue(call);

    public static void Step(double seconds)
    {
        GameTime.Advance(seconds);
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var call); left--)
            Guard(call);
        World.Start();
        Physics.RaiseTriggers();
        World.Update();
        DelayedCalls.Run();
        FrameTasks.Resume(endOfFrame: false);
        World.Start();
        Animators.Evaluate();
        World.LateUpdate();
        Guard(BeforeRender);
        Rendering.DrawFrame();
        FrameTasks.Resume(endOfFrame: true);
        World.Bury();
        Guard(FrameEnded);
    }

    private static void Guard(Action? call)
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
