namespace Dawnmere.Engine;

/// <summary>The clocks of the frame. They only change at the start of a frame.</summary>
public static class GameTime
{
    /// <summary>Game time since the start, in seconds.</summary>
    public static double Time { get; private set; }

    /// <summary>Game time of this frame, in seconds.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real time since the start in seconds, not affected by <see cref="Scale"/>.</summary>
    public static double RealTime { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Average of <see cref="Delta"/> over the last frames.</summary>
    public static float SmoothDelta { get; private set; } = 1 / 60f;

    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>Frames per second to aim at. 0 uses the refresh rate of the screen.</summary>
    public static int TargetFrameRate { get; set; }

    /// <summary>Until this <see cref="RealTime"/> the player waits for the game to load: frames run without any delay, and few of them are
    /// drawn.</summary>
    public static double UnthrottledUntil { get; set; }

    internal static void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        RealTime += seconds;
        // Limits game time after a long frame, so that nothing moves through a wall.
        Delta = (float)Math.Min(seconds, 1 / 3.0) * Scale;
        Time += Delta;
        SmoothDelta += (Delta - SmoothDelta) * 0.2f;
    }
}
