using System.Diagnostics;

namespace Dawnmere.Engine;

public enum Reachability { None, Carrier, Other }

/// <summary>Information about the computer, and the folders of the game.</summary>
public static class Device
{
    /// <summary>Folder of the installed game. The packaged files are in "StreamingAssets" below it.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory;

    public static string StreamingAssetsPath => DataPath + "/StreamingAssets";

    /// <summary>Folder for downloads. Files here take precedence over packaged ones. Always an absolute path, because file names are
    /// checked against it.</summary>
    public static string PersistentDataPath { get; set => field = Path.GetFullPath(value); } = Path.Combine(UserFolder, "files");

    /// <summary>The game's folder for this user. It may not exist yet.</summary>
    internal static string UserFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Dawnmere");

    public static string Model { get; set; } = Environment.MachineName;

    public static string OperatingSystem => System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    /// <summary>Name of the graphics card as reported by its driver. "" without a window.</summary>
    public static string GraphicsName { get; internal set; } = "";

    public static int ProcessorCount => Environment.ProcessorCount;

    public static long MemoryMB => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>Free memory of the computer in MB at the time of the last garbage collection.</summary>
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

    /// <summary>Acceleration of the device in g. Always zero on desktop computers.</summary>
    public static System.Numerics.Vector3 Acceleration { get; set; }

    /// <summary>Free space for downloads in MB, or -1 if unknown.</summary>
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

    /// <summary>Opens a web page in the player's browser. Other addresses are refused, because they could start a program.</summary>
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
            EngineLog.Warning($"no browser could open {page.Host}: {error.Message}");
        }
    }

    /// <summary>Raised by <see cref="Quit"/>.</summary>
    public static event Action? Quitting;

    /// <summary>Asked when the player closes the window. If it returns false, the window stays open.</summary>
    public static Func<bool> CanClose { get; set; } = static () => true;

    public static void Quit() => Quitting?.Invoke();
}
