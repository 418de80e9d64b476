namespace Dawnmere.Engine;

/// <summary>Sizes in pixels: of the window, and of the image that scene cameras draw into.</summary>
public static class Screen
{
    private static int _width, _height;

    public static int WindowWidth { get; private set; } = 1280;

    public static int WindowHeight { get; private set; } = 720;

    /// <summary>Resolution of the scene. The same as the window's unless <see cref="SetResolution"/> has changed it.</summary>
    public static int Width => _width > 0 ? _width : WindowWidth;

    public static int Height => _height > 0 ? _height : WindowHeight;

    /// <summary>Raised when the window has a new size.</summary>
    public static event Action? Resized;

    /// <summary>Sets the resolution of the scene without changing the window. (0, 0) returns to the window's size.</summary>
    public static void SetResolution(int width, int height) => (_width, _height) = (width, height);

    /// <summary>Called by the window, or by tests that run without one.</summary>
    public static void SetWindowSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || width == WindowWidth && height == WindowHeight)
            return;
        WindowWidth = width;
        WindowHeight = height;
        Resized?.Invoke();
    }
}
