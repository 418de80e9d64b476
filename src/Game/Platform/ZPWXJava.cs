/*
 * Answers questions about the machine and this installation by passing them on to Device, Screen,
 * StoreSdk, AndroidSDKPlugin and PlatSDKMgr. GetSystermInfo gathers such answers into one
 * CSSystemInfo, partly through the small getters here and partly straight from the other classes.
 * Functions that only matter on a phone have an empty body or return a fixed value, so a desktop
 * can call them without effect. The test server's number and the digit table are kept once they
 * are known; the other values are fetched again at each call.
 */
using System.Globalization;

namespace ZaVidaRideva.JavaPlugins;

/// <summary>What the platform knows about this installation. Contains nothing that identifies the device or its owner.</summary>
public static partial class ZPWXJava
{
    /// <summary>
    /// Goes out as "os" both in GetSystermInfo and in YYBVrelReport, so a change alters both
    /// messages.
    /// </summary>
    private const string DesktopOsCode = "3";

    /// <summary>
    /// 0 means that no number has been read yet.
    /// </summary>
    private static int _testServerId;

    /// <summary>Server for players without an app store.</summary>
    public static int TestServerId()
    {
        // TryParse leaves 0 when the fact is missing or not a number, so a failure is not
        // remembered and the next call asks again.
        if (_testServerId == 0) int.TryParse(StoreSdk.GetFact("TestServerId"), CultureInfo.InvariantCulture, out _testServerId);
        return _testServerId;
    }

    /// <summary>Whether there is storage for downloads.</summary>
    public static bool CheckSDCard() => true;

    /// <summary>In MB.</summary>
    public static long GetLeftAvailableMemery() => Device.FreeStorageMegabytes;

    /// <summary>
    /// Free memory in MB, while GetLeftAvailableMemery returns free storage despite its name.
    /// </summary>
    public static long GetLeftMemery() => Device.FreeMemoryMegabytes;

    public static int GetMobileScreenSize() => Screen.WindowWidth;

    public static int GetMobileScreenWidth() => GetMobileScreenSize();

    public static int GetScreenHeight() => Screen.WindowHeight;

    /// <summary>
    /// False without a look at the disk when SafePath.Join gives no path.
    /// </summary>
    public static bool AssetsfileExist(string path, string filename) =>
        SafePath.Join(Device.StreamingAssetsPath, path + "/" + filename) is { } file && File.Exists(file);

    /// <summary>A desktop does not install packages.</summary>
    public static void LaunchAPK(string path)
    {
    }

    public static string GetAndroidMobileType() => AndroidSDKPlugin.MODEL.Trim();

    /// <summary>
    /// Fills the middle part of CPUInfo: an x64 process on 8 processors is described as "X64,0,8".
    /// </summary>
    public static int GetAndroidMobileGHz() => 0;

    public static int GetAndroidMobileMemorySize() => (int)Device.MemoryMB;

    public static string GetSystemVersion() => Device.OperatingSystem.Trim();

    public static string NetWorkType => AndroidSDKPlugin.NetworkType;

    public static string EnCodeMd5(string str) => MD5Helper.md5_string(str);

    /// <summary>Values of the hexadecimal digits.</summary>
    public static IReadOnlyDictionary<char, uint> HexMap =>
        field ??= "0123456789ABCDEFabcdef".ToDictionary(static digit => digit, static digit => Convert.ToUInt32($"{digit}", 16));

    /// <summary>Describes the device in the form that the servers expect.</summary>
    public static CSSystemInfo GetSystermInfo() => new()
    {
        GetServiceId = PlatSDKMgr.GetServiceId(),
        Version = PlatSDKMgr.Version,
        GetSystemVersion = GetSystemVersion(),
        GetAndroidMobileType = GetAndroidMobileType(),
        Telcomoper = PlatSDKMgr.Telcomoper,
        NetWorkType = PlatSDKMgr.NetWorkType,
        width = Screen.WindowWidth,
        height = Screen.WindowHeight,
        Density = PlatSDKMgr.Density,
        CPUInfo = System.Runtime.InteropServices.RuntimeInformation.ProcessArchitecture
            + $",{GetAndroidMobileGHz()},{Device.ProcessorCount}",
        systemMemorySize = GetAndroidMobileMemorySize(),
        GetDeviceID = GetDeviceID(),
        Idfa = PlatSDKMgr.Idfa,
        GetServiceCode = PlatSDKMgr.GetServiceCode(),
        IMEIOne = PlatSDKMgr.IMEIOne,
        IMEITwo = PlatSDKMgr.IMEITwo,
        packageName = AndroidSDKPlugin.GetPackageName(),
        os = DesktopOsCode,
    };

    /// <summary>Shows how to contact the support, if the channel has one.</summary>
    public static void Feedback()
    {
        if (PlatSDKMgr.Has(ChannelFeature.FeedbackShowsSupportContact))
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("请联系官方QQ：") + Global.CustomServiceQQ, null);
    }

    public static string GetPushServerClientID() => "";

    /// <summary>
    /// GetSystermInfo copies the result into what the servers get, so an id returned here would
    /// leave the device.
    /// </summary>
    public static string GetDeviceID() => "";

    public static string encrypt(string idfa, string strdata) => "";

    public static void SuperVipFunc(string text, string openAppName)
    {
    }

    public static void UploadCpuMem()
    {
    }

    public static void Cpumemcrash()
    {
    }

    public static void DoDestroy()
    {
    }

    public static void SendMsg(string number, string msg)
    {
    }

    public static void InitGexin()
    {
    }

    public static void UploadFPS()
    {
    }

    public static void ShowLogo()
    {
    }

    /// <summary>
    /// The content is dropped, neither logged nor sent.
    /// </summary>
    public static void UploadError(string content)
    {
    }

    /// <summary>
    /// No image appears at the path, so callers must not wait for one.
    /// </summary>
    public static void ScreenShot(string path)
    {
    }
}
