using System.Diagnostics;

namespace Dawnmere.Engine;

public enum Reachability { None, Carrier, Other }

/// <summary>Facts about the machine and the folders of the game.</summary>
public static class Device
{
    /// <summary>Holds the packaged files ("StreamingAssets" below it).</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory;

    public static string StreamingAssetsPath => DataPath + "/StreamingAssets";

    /// <summary>Holds what was downloaded; files here win over packaged ones. Whole: nothing is written where a path leads out of its folder.</summary>
    public static string PersistentDataPath { get; set => field = Path.GetFullPath(value); } = Path.Combine(UserFolder, "files");

    /// <summary>What the game keeps for this player. On a new machine it has yet to be made.</summary>
    internal static string UserFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Dawnmere");

    public static string Model { get; set; } = Environment.MachineName;

    public static string OperatingSystem => System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    /// <summary>The graphics card as its driver names it; "" without a window.</summary>
    public static string GraphicsName { get; internal set; } = "";

    public static int ProcessorCount => Environment.ProcessorCount;

    public static long MemoryMB => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>What neither this program nor another one used when garbage was last collected.</summary>
    public static long FreeMemoryMegabytes
    {
        get
        {
            var memory = GC.GetGCMemoryInfo();
            return (memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes) >> 20;
        }
    }

    public static Reachability Reachability =>
        System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable() ? Reachability.Other : Reachability.None;

    /// <summary>How the machine is moved, in times its weight. Desktops do not feel it.</summary>
    public static System.Numerics.Vector3 Acceleration { get; set; }

    /// <summary>Free space where downloads go, or -1 when the system does not say.</summary>
    public static long FreeStorageMegabytes
    {
        get
        {
            try
            {
                var folder = Path.GetFullPath(PersistentDataPath);
                while (!Directory.Exists(folder) && Path.GetDirectoryName(folder) is { } above)
                    folder = above;
                return new DriveInfo(folder).AvailableFreeSpace >> 20;
            }
            catch (Exception error) when (error is IOException or ArgumentException or UnauthorizedAccessException)
            {
                return -1;
            }
        }
    }

    /// <summary>Shows a web page in the player's browser. Anything but a web address is refused: it could start a program.</summary>
    public static void OpenLink(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            EngineLog.Warning($"\"{address}\" is no web address");
            return;
        }
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or IOException)
        {
            EngineLog.Warning($"no browser opens {page.Host}: {error.Message}");
        }
    }

    /// <summary>Raised when the player or the game asks to end.</summary>
    public static event Action? Quitting;

    /// <summary>Asked when the player closes the window: it stays after a "false".</summary>
    public static Func<bool> CanClose { get; set; } = static () => true;

    public static void Quit() => Quitting?.Invoke();
}
