using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

// Saving when the Linux desktop session ends before the game.
public sealed unsafe partial class Window
{
    private const int DesktopEndedExitCode = 1;

    private static readonly Lock EndLock = new();

    /// <summary>File descriptor of the connection to Wayland. 0 under X11 and on other systems.</summary>
    private int _waylandSocket;

    /// <summary>Raised when the desktop session has ended. The process exits after all handlers have run, so save in them.</summary>
    public event Action? DesktopEnded;

    /// <summary>Whether the window has no title bar. On GNOME each program draws its own. SDL uses the library libdecor for this, which may
    /// not be installed.</summary>
    public bool LacksTitle
    {
        get
        {
            var desktop = Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP");
            if (_waylandSocket == 0 || desktop?.Contains("GNOME", StringComparison.Ordinal) != true)
                return false;
            return !File.ReadLines("/proc/self/maps").Any(static line => line.Contains("/libdecor/", StringComparison.Ordinal));
        }
    }

    private void WatchDesktop()
    {
        if (SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0) is not 0 and var desktop)
            _waylandSocket = wl_display_get_fd(desktop);
        else if (SDL_GetCurrentVideoDriver() == "x11")
            XSetIOErrorHandler(&OnXError);
    }

    /// <summary>Ends the process if the connection to Wayland is closed. SDL might otherwise wait for ever for the next frame, or report
    /// that the player wants to quit.</summary>
    private void EndIfWaylandClosed()
    {
        var line = new PollDescriptor { FileDescriptor = _waylandSocket };
        if (_waylandSocket != 0 && poll(&line, 1, 0) > 0) EndProcess();
    }

    /// <summary>Called when the connection to X11 is lost. X11 ends the process when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnXError(nint _)
    {
        Current?.EndProcess();
        return 0;
    }

    private void EndProcess()
    {
        // A driver may use X11 on another thread, which then waits here until the process exits. The first thread may also come here again.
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
                // The terminal is closed, too.
            }
            Environment.Exit(DesktopEndedExitCode);
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_fd(nint display);

    /// <summary>With no requested events it only reports closed connections.</summary>
    [LibraryImport("libc")]
    private static partial int poll(PollDescriptor* lines, nuint count, int milliseconds);

    private struct PollDescriptor
    {
        public int FileDescriptor;
        public short Events, ReturnedEvents;
    }
}
