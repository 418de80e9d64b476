using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

// Saving and restoring the position and size of the window.
public sealed unsafe partial class Window
{
    private const string LeftKey = "WindowLeft", TopKey = "WindowTop", WidthKey = "WindowWidth",
        HeightKey = "WindowHeight", MaximisedKey = "WindowMaximised", TitleKey = "WindowTitle";

    /// <summary>Offset of each further game's window to the right and down, in pixels.</summary>
    private const int CascadeOffset = 40;

    private const float MaxScreenShare = 0.85f;

    private const SDL_WindowFlags TemporaryStates =
        SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    /// <summary>How long a position must stay the same before it counts. Some desktops report the new size shortly before the maximised
    /// state.</summary>
    private static readonly TimeSpan SettleTime = TimeSpan.FromSeconds(0.5);

    private (int X, int Y, int Width, int Height) _placement, _newPlacement;
    private long _movedAt;

    /// <summary>Height of the title bar in pixels.</summary>
    private int _titleHeight;

    private bool _savesPlacement, _isMaximised;

    /// <summary>Moves the window to where it was the last time, and saves its position from now on. Centres it if a part would be outside
    /// of the screen. A second game at the same time opens beside the first one and saves nothing. Call it before the window is
    /// shown.</summary>
    public void RestorePlacement()
    {
        (_savesPlacement, _isMaximised) = (true, SettingsStore.GetInt(MaximisedKey) != 0);
        var aside = (SettingsStore.InstanceNumber - 1) * CascadeOffset;
        var place =
            new SDL_Rect
            {
                x = SettingsStore.GetInt(LeftKey) + aside,
                y = SettingsStore.GetInt(TopKey) + aside,
                w = SettingsStore.GetInt(WidthKey),
                h = SettingsStore.GetInt(HeightKey)
            };
        SDL_Rect screen;
        if (place.w > 0 && place.h > 0 && SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &screen))
        {
            // Most desktops report the height of the title bar too late, so use the last known one. Without a visible title bar the player
            // could not move the window.
            var title = SettingsStore.GetInt(TitleKey);
            screen.y += title;
            screen.h -= title;
            var isTopLeftVisible = place.x >= screen.x && place.y >= screen.y;
            var isBottomRightVisible = place.x + place.w <= screen.x + screen.w && place.y + place.h <= screen.y + screen.h;
            place.w = Math.Min(place.w, screen.w);
            place.h = Math.Min(place.h, screen.h);
            if (!isTopLeftVisible || !isBottomRightVisible)
            {
                place.x = screen.x + (screen.w - place.w) / 2;
                place.y = screen.y + (screen.h - place.h) / 2;
            }
            SDL_SetWindowSize(_window, place.w, place.h);
            SDL_SetWindowPosition(_window, place.x, place.y);
        }
        else if (place.w == 0)
        {
            FitToScreen(aside);
        }
        if (_isMaximised) SDL_MaximizeWindow(_window);
        SDL_SyncWindow(_window);
        UpdateSize();
    }

    /// <summary>Sets the size for the first start. Windows and X11 measure in physical pixels, so the window is enlarged by the scale of
    /// the desktop, but leaves some of the screen free. It shrinks if the screen is too small.</summary>
    private void FitToScreen(int aside)
    {
        int width, height, top, left, bottom, right;
        SDL_Rect screen;
        if (!SDL_GetWindowSize(_window, &width, &height) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(_window), &screen)) return;
        // Only Windows knows the size of the title bar before the window is shown.
        SDL_GetWindowBordersSize(_window, &top, &left, &bottom, &right);
        var roomX = screen.w - left - right;
        var roomY = screen.h - top - bottom;
        var room = Math.Min((float)roomX / width, (float)roomY / height);
        var scale = Math.Max(Math.Min(1, room),
            Math.Min(SDL_GetWindowDisplayScale(_window) / SDL_GetWindowPixelDensity(_window), MaxScreenShare * room));
        if (!(scale > 0) || scale == 1 && aside == 0) return;
        aside = Math.Min(aside, (int)Math.Min(roomX - width * scale, roomY - height * scale) / 2);
        width = (int)(width * scale);
        height = (int)(height * scale);
        SDL_SetWindowSize(_window, width, height);
        SDL_SetWindowPosition(_window, screen.x + left + (roomX - width) / 2 + aside, screen.y + top + (roomY - height) / 2 + aside);
    }

    /// <summary>Remembers the position and size, except while the window is minimised, hidden or in full-screen mode.</summary>
    private void TrackPlacement()
    {
        if (!_savesPlacement || SDL_GetWindowFlags(_window) is var state && (state & TemporaryStates) != 0)
            return;
        _isMaximised = (state & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        if (_isMaximised)
            return;
        int x, y, width, height, title;
        SDL_GetWindowPosition(_window, &x, &y);
        SDL_GetWindowSize(_window, &width, &height);
        SDL_GetWindowBordersSize(_window, &title, null, null, null);
        if ((x, y, width, height) != _newPlacement) (_newPlacement, _movedAt) = ((x, y, width, height), Stopwatch.GetTimestamp());
        else if (Stopwatch.GetElapsedTime(_movedAt) > SettleTime) (_placement, _titleHeight) = (_newPlacement, title);
    }

    private void SavePlacement()
    {
        if (!_savesPlacement || SettingsStore.InstanceNumber != 1)
            return;
        SettingsStore.SetInt(MaximisedKey, _isMaximised ? 1 : 0);
        if (_placement.Width == 0)
            return;
        SettingsStore.SetInt(LeftKey, _placement.X);
        SettingsStore.SetInt(TopKey, _placement.Y);
        SettingsStore.SetInt(WidthKey, _placement.Width);
        SettingsStore.SetInt(HeightKey, _placement.Height);
        SettingsStore.SetInt(TitleKey, _titleHeight);
    }
}
