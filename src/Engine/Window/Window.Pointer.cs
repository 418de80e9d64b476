using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>What is seen where the pointer is: drawn at twice its size, with the pixel that points.</summary>
public sealed record PointerPicture(Texture2D Picture, int TipX, int TipY);

// The system itself draws the pointer: it follows the hand, however long a frame takes.
public sealed unsafe partial class Window
{
    /// <summary>How much larger the desktop draws all else where X gets the large picture.</summary>
    private const float LargeFrom = 1.5f;

    private readonly Dictionary<(PointerPicture, bool IsFine), nint> _pointers = [];

    /// <summary>Null is the system's own arrow. Nothing changes while the player is elsewhere.</summary>
    public PointerPicture? Pointer
    {
        get;
        set
        {
            if (value == field || (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0)
                return;
            field = value;
            SDL_SetCursor(value == null ? SDL_GetDefaultCursor() : Make(value));
        }
    }

    /// <summary>Each is made once for each kind of screen, and goes with the window.</summary>
    private SDL_Cursor* Make(PointerPicture pointer)
    {
        // X shows one picture as it is. Under Wayland SDL takes either by chance where the usual one would do, so the large one is left out there.
        var (scale, isX) = (SDL_GetWindowDisplayScale(_window), SDL_GetCurrentVideoDriver() == "x11");
        var isFine = isX ? scale >= LargeFrom : scale > 1;
        if (_pointers.TryGetValue((pointer, isFine), out var made))
            return (SDL_Cursor*)made;
        var picture = pointer.Picture;
        fixed (byte* pixels = picture.Pixels)
        {
            var source = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, picture.Width * 4);
            // Some desktops keep it for screens that come later: it must not need our pixels.
            var large = SDL_ConvertSurface(source, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
            var usual = SDL_ScaleSurface(large, picture.Width / 2, picture.Height / 2, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
            if (isFine && !isX) SDL_AddSurfaceAlternateImage(usual, large);
            var cursor = isFine && isX ? SDL_CreateColorCursor(large, pointer.TipX, pointer.TipY) : SDL_CreateColorCursor(usual, pointer.TipX / 2, pointer.TipY / 2);
            SDL_DestroySurface(usual);
            SDL_DestroySurface(large);
            SDL_DestroySurface(source);
            if (cursor == null) cursor = SDL_GetDefaultCursor();
            _pointers[(pointer, isFine)] = (nint)cursor;
            return cursor;
        }
    }
}
