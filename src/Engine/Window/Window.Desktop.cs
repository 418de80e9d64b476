using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

// A log-out on Linux may end the desktop before the game.
public sealed unsafe partial class Window
{
    private const int DesktopEndedExitCode = 1;

    private static readonly Lock EndLock = new();

    /// <summary>Where the game hears from Wayland; 0 under X and on other systems.</summary>
    private int _waylandSocket;

    /// <summary>The desktop has ended, and the program ends as soon as everybody who hears this has saved what he has.</summary>
    public event Action? DesktopEnded;

    /// <summary>GNOME lets each program draw the title of its own window, and SDL needs a library for it that is not always there.</summary>
    public bool LacksTitle => _waylandSocket != 0 && Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Contains("GNOME", StringComparison.Ordinal) == true &&
        !File.ReadLines("/proc/self/maps").Any(static line => line.Contains("/libdecor/", StringComparison.Ordinal));

    private void WatchDesktop()
    {
        if (SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0) is not 0 and var desktop)
            _waylandSocket = wl_display_get_fd(desktop);
        else if (SDL_GetCurrentVideoDriver() == "x11")
            XSetIOErrorHandler(&OnXError);
    }

    /// <summary>SDL may wait for ever until a desktop that is gone wants the next frame, or takes its end for the player's wish to leave.</summary>
    private void EndIfWaylandClosed()
    {
        var line = new PollDescriptor { FileDescriptor = _waylandSocket };
        if (_waylandSocket != 0 && poll(&line, 1, 0) > 0) EndProcess();
    }

    /// <summary>X hears no answer: it would end the program without a word, and does so when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnXError(nint _)
    {
        Current?.EndProcess();
        return 0;
    }

    private void EndProcess()
    {
        // A driver may ask X on a thread of its own: the second one waits here for the end. On its way out the first one may ask again.
        lock (EndLock)
        {
            if (Current != this) return;
            Current = null;
            DesktopEnded?.Invoke();
            SavePlacement();
            SettingsStore.Save();
            try
            {
                Console.Error.WriteLine("The desktop has ended, and the game with it.");
            }
            catch (IOException)
            {
                // So has the terminal.
            }
            Environment.Exit(DesktopEndedExitCode);
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_fd(nint display);

    /// <summary>Where nothing is asked, it tells only of lines that have ended.</summary>
    [LibraryImport("libc")]
    private static partial int poll(PollDescriptor* lines, nuint count, int milliseconds);

    private struct PollDescriptor
    {
        public int FileDescriptor;
        public short Events, ReturnedEvents;
    }
}
