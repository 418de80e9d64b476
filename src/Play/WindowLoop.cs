namespace Dawnmere.Play;

/// <summary>Runs the window until the player closes it, or as long as a picture takes.</summary>
internal static class WindowLoop
{
    /// <summary>The exit code when the window was closed, or Ctrl+C pressed, before the pictures were there.</summary>
    public const int InterruptedExitCode = 1;

    /// <summary>The step runs before each frame and ends everything with false. Answers the program's exit code.</summary>
    public static int Run(Window window, Options options, Func<bool>? step = null)
    {
        if (options.ShotFile == null)
        {
            while ((step == null || step()) && window.Step())
            {
            }
            return 0;
        }
        // By a clock of its own: the same picture on a fast machine and on a slow one.
        for (var at = 0.0; at < options.ShotTime && (step == null || step()); at += 1 / 60.0)
            if (!window.Step(1 / 60.0)) return InterruptedExitCode;
        return window.IsOpen ? Save(window.Capture(), options.ShotFile) : InterruptedExitCode;
    }

    private static int Save(Texture2D picture, string file)
    {
        try
        {
            File.WriteAllBytes(file, file.EndsWith(".jpg", StringComparison.Ordinal)
                ? ImageCodec.EncodeJpeg(picture.Width, picture.Height, picture.Pixels)
                : ImageCodec.EncodePng(picture.Width, picture.Height, picture.Pixels));
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"the picture cannot be saved: {error.Message}");
            return 1;
        }
    }
}
