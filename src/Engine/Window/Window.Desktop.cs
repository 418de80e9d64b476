using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

// A log-out on Linux may end the desktop before the game.
public sealed unsafe partial class Window
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    /// <summary>The window that X knows, until the last of it is gone.</summary>
    private static Window? _ofX;

    private readonly ManualResetEventSlim _isOver = new();
    private Thread? _watch;

    /// <summary>The desktop has ended, and the window's thread does not go on. Whoever hears it saves what there is and ends the program.</summary>
    public event Action? Stranded;

    private void WatchDesktop()
    {
        switch (SDL_GetCurrentVideoDriver())
        {
            // X ends the program without a word.
            case "x11":
                _ofX = this;
                XSetIOErrorHandler(&HearX);
                break;
            // Each frame waits until the desktop wants it, and SDL waits for ever: it keeps a whole processor busy, and no signal ends the game any more.
            case "wayland":
                _watch = new Thread(WatchWayland) { IsBackground = true, Name = "desktop" };
                _watch.Start();
                break;
        }
    }

    private void WatchWayland()
    {
        for (var last = 0L; !_isOver.Wait(Patience); last = _lastFrame)
            if (last == _lastFrame && SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0) is not 0 and var desktop &&
                wl_display_get_error(desktop) != 0)
            {
                Strand();
                return;
            }
    }

    private void LeaveDesktop()
    {
        _isOver.Set();
        _watch?.Join();
    }

    private void Strand()
    {
        KeepPlace();
        DeviceStore.Save();
        Stranded?.Invoke();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int HearX(nint _)
    {
        _ofX?.Strand();
        return 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_error(nint display);
}
