using System.Globalization;
using System.Runtime.InteropServices;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Families of graphics chips in phones.</summary>
public enum MobileGPUs { Unknown = -1, PowerVR, Adreno, Tegra, Mali, Max }

/// <summary>Facts about the machine, one per line.</summary>
public static class SystemInformation
{
    private static bool _FirstGetMobileGPU = true;
    private static MobileGPUs _MoblieGPU = MobileGPUs.Unknown;

    public static string GetSystemInfoItem(string itemName, object? o) =>
        $"{itemName}={Convert.ToString(o, CultureInfo.InvariantCulture)}\n";

    /// <summary>Contains nothing that identifies the machine.</summary>
    public static string GetSystemInfo() => string.Concat(new (string, object?)[]
    {
        ("deviceModel", "PC"), ("deviceName", ""), ("deviceType", "Desktop"), ("deviceUniqueIdentifier", ""), ("graphicsDeviceID", 0),
        ("graphicsDeviceName", Device.GraphicsName), ("graphicsDeviceVendor", ""), ("graphicsDeviceVendorID", 0),
        ("graphicsDeviceVersion", "OpenGL 3.3"), ("graphicsMemorySize", 0), ("graphicsPixelFillrate", -1), ("graphicsShaderLevel", 35),
        ("npotSupport", "Full"), ("operatingSystem", RuntimeInformation.OSDescription), ("processorCount", Environment.ProcessorCount),
        ("processorType", RuntimeInformation.ProcessArchitecture), ("supportedRenderTargetCount", 8), ("supports3DTextures", true),
        ("supportsAccelerometer", false), ("supportsComputeShaders", false), ("supportsGyroscope", false), ("supportsImageEffects", true),
        ("supportsInstancing", true), ("supportsLocationService", false), ("supportsRenderTextures", true), ("supportsShadows", true),
        ("supportsVibration", false), ("systemMemorySize", Device.MemoryMB),
    }.Select(static fact => GetSystemInfoItem(fact.Item1, fact.Item2)));

    /// <summary>Every graphics card that can run the game supports these.</summary>
    public static string GetSupportTextureFormats() =>
        string.Join('\n', "ARGB32", "Depth", "ARGBHalf", "Default", "DefaultHDR", "ARGBFloat", "RGFloat", "RGHalf", "RFloat", "RHalf",
            "R8", "ARGBInt", "RGInt", "RInt") + '\n';

    /// <summary>Looked up at the first call.</summary>
    public static MobileGPUs GetMobileGPU()
    {
        if (_FirstGetMobileGPU)
            for (var gpu = MobileGPUs.PowerVR; gpu < MobileGPUs.Max; gpu++)
                if (Device.GraphicsName.Contains(gpu.ToString(), StringComparison.OrdinalIgnoreCase)) _MoblieGPU = gpu;
        _FirstGetMobileGPU = false;
        return _MoblieGPU;
    }
}
