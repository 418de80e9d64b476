namespace Dawnmere.Play;

/// <summary>Runs the window until the player closes it, or until a requested screenshot is saved.</summary>
internal static class WindowLoop
{
    /// <summary>Exit code if the player closes the window or presses Ctrl+C before the requested screenshots are saved.</summary>
    public const int InterruptedExitCode = 1;

    /// <param name="step">Runs before each frame. Returns false to end the program.</param>
    /// <returns>The exit code of the program.</returns>
    public static int Run(Window window, Options options, Func<bool>? step = null)
    {
        if (options.ScreenshotFile == null)
        {
            while ((step == null || step()) && window.Step())
            {
            }
            return 0;
        }
        // Frames of a fixed duration give the same screenshot on fast and slow machines.
        const double frameTime = 1 / 60.0;
        for (var time = 0.0; time < options.ScreenshotTime && (step == null || step()); time += frameTime)
            if (!window.Step(frameTime)) return InterruptedExitCode;
        return window.IsOpen ? SaveScreenshot(window.Capture(), options.ScreenshotFile) : InterruptedExitCode;
    }

    private static int SaveScreenshot(Texture2D image, string file)
    {
        try
        {
            File.WriteAllBytes(file, file.EndsWith(".jpg", StringComparison.Ordinal)
                ? ImageCodec.EncodeJpeg(image.Width, image.Height, image.Pixels)
                : ImageCodec.EncodePng(image.Width, image.Height, image.Pixels));
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"the screenshot {file} cannot be saved: {error.Message}");
            return 1;
        }
    }
}
