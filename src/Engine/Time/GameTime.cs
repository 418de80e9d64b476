namespace Dawnmere.Engine;

/// <summary>The clocks of the frame. They stand still within a frame and are moved by <see cref="GameLoop"/> alone.</summary>
public static class GameTime
{
    /// <summary>Seconds of game time since the start.</summary>
    public static double Time { get; private set; }

    /// <summary>Seconds that game time moved in this frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static double RealTime { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>The frame's seconds, smoothed over the last ones.</summary>
    public static float SmoothDelta { get; private set; } = 1 / 60f;

    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>Frames a second that the window aims at; 0 follows the screen.</summary>
    public static int TargetFrameRate { get; set; }

    /// <summary>Until this <see cref="RealTime"/> the player waits for the game to be ready: frames follow each other at once, and
    /// few of them are painted.</summary>
    public static double UnthrottledUntil { get; set; }

    internal static void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        RealTime += seconds;
        // After a hitch game time goes on by a third of a second at most, so that nothing jumps through a wall.
        Delta = (float)Math.Min(seconds, 1 / 3.0) * Scale;
        Time += Delta;
        SmoothDelta += (Delta - SmoothDelta) * 0.2f;
    }
}
