using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>What is seen where the pointer is: drawn at twice its size, with the pixel that points.</summary>
public sealed record CursorImage(Texture2D Texture, int TipX, int TipY);

// The system itself draws the pointer: it follows the hand, however long a frame takes.
public sealed unsafe partial class Window
{
    private readonly Dictionary<(CursorImage, float Scale), nint> _cursors = [];

    /// <summary>Null is the system's own arrow. Nothing changes while the player is elsewhere.</summary>
    public CursorImage? Cursor
    {
        get;
        set
        {
            if (value == field || (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0)
                return;
            field = value;
            SDL_SetCursor(value == null ? SDL_GetDefaultCursor() : CreateCursor(value));
        }
    }

    /// <summary>Each is made once for each kind of screen, and goes with the window. It is as much larger as the desktop draws all else.</summary>
    private SDL_Cursor* CreateCursor(CursorImage pointer)
    {
        var scale = Math.Max(1, SDL_GetWindowDisplayScale(_window));
        var isX = SDL_GetCurrentVideoDriver() == "x11";
        if (_cursors.TryGetValue((pointer, scale), out var made))
            return (SDL_Cursor*)made;
        // X shows a picture as it is. Others enlarge it themselves.
        var size = isX ? scale / 2 : 0.5f;
        var picture = pointer.Texture;
        fixed (byte* pixels = picture.Pixels)
        {
            var source = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, picture.Width * 4);
            // Some desktops keep it for screens that come later: it must not need our pixels.
            var large = SDL_ConvertSurface(source, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
            var usual = SDL_ScaleSurface(large, (int)(picture.Width * size), (int)(picture.Height * size), SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
            // Where the usual one would do, Wayland's part of SDL takes either by chance.
            if (!isX && scale > 1) SDL_AddSurfaceAlternateImage(usual, large);
            var cursor = SDL_CreateColorCursor(usual, (int)(pointer.TipX * size), (int)(pointer.TipY * size));
            SDL_DestroySurface(usual);
            SDL_DestroySurface(large);
            SDL_DestroySurface(source);
            if (cursor == null) cursor = SDL_GetDefaultCursor();
            _cursors[(pointer, scale)] = (nint)cursor;
            return cursor;
        }
    }
}
