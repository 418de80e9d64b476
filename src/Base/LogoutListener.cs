using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Dawnmere.Base;

/// <summary>Windows tells nobody but windows of a log-out or a shut-down, and ends all other programs without a word. This one is never seen.</summary>
[SupportedOSPlatform("windows")]
internal static unsafe partial class LogoutListener
{
    private const uint SessionEnds = 0x16;
    private const int Procedure = -4, LargestMessage = 64;

    private static Action _end = static () => { };

    /// <param name="end">Windows waits for it.</param>
    public static void Open(Action end)
    {
        _end = end;
        new Thread(Listen) { IsBackground = true, Name = "log-out" }.Start();
    }

    private static void Listen()
    {
        // Any kind that is there will do: what it hears first is ours.
        var window = CreateWindowExW(0, "Static", "", 0, 0, 0, 0, 0, 0, 0, 0, 0);
        if (window == 0) return;
        SetWindowLongPtrW(window, Procedure, &Hear);
        var message = stackalloc byte[LargestMessage];
        while (GetMessageW(message, 0, 0, 0) > 0) DispatchMessageW(message);
    }

    [UnmanagedCallersOnly]
    private static nint Hear(nint window, uint message, nint isSo, nint more)
    {
        // Somebody else may have refused.
        if (message == SessionEnds && isSo != 0) _end();
        return DefWindowProcW(window, message, isSo, more);
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial nint CreateWindowExW(uint outerStyle, string kind, string title, uint style,
        int x, int y, int width, int height, nint parent, nint menu, nint program, nint own);

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int what, delegate* unmanaged<nint, uint, nint, nint, nint> procedure);

    [LibraryImport("user32")]
    private static partial int GetMessageW(byte* message, nint window, uint first, uint last);

    [LibraryImport("user32")]
    private static partial nint DispatchMessageW(byte* message);

    [LibraryImport("user32")]
    private static partial nint DefWindowProcW(nint window, uint message, nint first, nint second);
}
