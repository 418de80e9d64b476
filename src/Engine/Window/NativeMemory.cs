using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>Lets the C library keep what it has. A driver that draws with the processor asks for the same memory in every frame, and
/// without this it is given back to the system and fetched again each time.</summary>
internal static partial class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3, Plenty = 512 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(TrimThreshold, Plenty);
            SetOption(MapThreshold, Plenty);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries manage their memory in another way.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
