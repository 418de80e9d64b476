namespace Dawnmere.Engine;

/// <summary>Sizes in pixels: of the window, and of the picture that scene cameras draw into.</summary>
public static class Screen
{
    private static int _width, _height;

    public static int WindowWidth { get; private set; } = 1280;

    public static int WindowHeight { get; private set; } = 720;

    /// <summary>The scene picture's size: the window's own until <see cref="SetResolution"/> chooses another.</summary>
    public static int Width => _width > 0 ? _width : WindowWidth;

    public static int Height => _height > 0 ? _height : WindowHeight;

    /// <summary>Raised after the window got another size.</summary>
    public static event Action? Resized;

    /// <summary>Chooses the size of the scene's picture; the window stays as it is. 0, 0 returns to the window's size.</summary>
    public static void SetResolution(int width, int height) => (_width, _height) = (width, height);

    /// <summary>The window tells its size here; without a window tests do.</summary>
    public static void SetWindowSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || width == WindowWidth && height == WindowHeight)
            return;
        WindowWidth = width;
        WindowHeight = height;
        Resized?.Invoke();
    }
}
