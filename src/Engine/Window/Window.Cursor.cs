using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>Image of the mouse pointer, twice as large as it is shown, and the pixel of the image that points.</summary>
public sealed record CursorImage(Texture2D Texture, int TipX, int TipY);

// A mouse pointer drawn by the system, so that it follows the hand even in long frames.
public sealed unsafe partial class Window
{
    private readonly Dictionary<(CursorImage, float Scale), nint> _cursors = [];

    /// <summary>Null is the system's arrow. Does not change while another window has the focus.</summary>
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

    /// <summary>Creates the pointer for the current screen, scaled like everything else on the desktop. Cached until the window is
    /// closed.</summary>
    private SDL_Cursor* CreateCursor(CursorImage pointer)
    {
        var scale = Math.Max(1, SDL_GetWindowDisplayScale(_window));
        var isX = SDL_GetCurrentVideoDriver() == "x11";
        if (_cursors.TryGetValue((pointer, scale), out var made))
            return (SDL_Cursor*)made;
        // X11 shows the image unscaled, other systems scale it.
        var size = isX ? scale / 2 : 0.5f;
        var texture = pointer.Texture;
        fixed (byte* pixels = texture.Pixels)
        {
            var source = SDL_CreateSurfaceFrom(texture.Width, texture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels,
                texture.Width * 4);
            // Some desktops use the image again for other screens later, so it must not refer to our pixels.
            var large = SDL_ConvertSurface(source, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
            var usual = SDL_ScaleSurface(large, (int)(texture.Width * size), (int)(texture.Height * size),
                SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
            // Only add the large version if it is needed: on Wayland SDL may otherwise pick either one.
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
