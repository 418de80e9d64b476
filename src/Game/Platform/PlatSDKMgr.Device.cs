using System.Text;

namespace Dawnmere.Game;

// What is known about the device, and sharing of images.
public static partial class PlatSDKMgr
{
    private const int DefaultDensity = 96;

    private static string _telcomoper = "";

    /// <summary>Always empty, like all ids of the device and its owner.</summary>
    public static string DeviceId => ZPWXJava.GetDeviceID();

    public static string DeviceToken => ZPWXJava.GetPushServerClientID();

    public static string Account => Global.Data.UserID;

    public static string Idfa => "";

    public static string IpAddr => "";

    public static string Channel => "";

    public static string Area => "";

    public static string DeviceType => "";

    public static float OSVersion => 0;

    public static string GameName => "Ardel";

    public static string VersionCode => "1.0.0";

    public static string AppID => "";

    public static string NetWorkType => AndroidSDKPlugin.NetworkType;

    /// <summary>Operator of the mobile network, from the id of the SIM card.</summary>
    public static string Telcomoper => GetCached(ref _telcomoper, GetOperatorName(AndroidSDKPlugin.IMSI));

    public static int Density => int.TryParse(StoreSdk.GetFact("getDensityDpi"), out var density) ? density : DefaultDensity;

    public static string IMEIOne => "";

    public static string IMEITwo => "";

    public static bool IsQQPlat => Has(ChannelFeature.QQPlatFlag) && _tencentPlatform == "1";

    public static bool _WXInit { get; private set; }

    /// <summary>Images can be shared if the channel has an id at the messenger.</summary>
    public static void WXInit() => _WXInit = !IsOwnChannel && StoreSdk.GetFact("WeChatAppId").Length > 0;

    public static void WXShareImage(string path, string text, string linkUrl, int iShareId) => WXShareNosdk(text, path, iShareId);

    /// <summary>Shares an image, and requests the reward for it.</summary>
    public static void WXShareNosdk(string text, string path, int iShareId)
    {
        try
        {
            if (Global.VersionCode > 0 && Has(ChannelFeature.SharesToFacebook))
                AndroidSDKPlugin.FBShareImg(path);
            OBDebug.Log("PlatSDKMgr--WXShareImage:" + iShareId);
            GameInstance.Game.CMD_SPR_IF_FENXIANG_AWARDRequest(iShareId);
            GameInstance.Game.UpdateShareStat();
        }
        catch (Exception error)
        {
            OBDebug.Log("share error ", error.Message);
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("分享失败"), null);
        }
    }

    public static int TencentShare(string type, string text, string imagepath) => 0;

    public static bool GetWXInstalled() => false;

    public static bool NeedShowShareButton() => !Has(ChannelFeature.HidesShareButton);

    /// <summary>Writes every byte as a percent sign and two digits, also letters.</summary>
    public static string UrlEncode(string str) => string.Concat(Encoding.UTF8.GetBytes(str).Select(static one => $"%{one:X2}"));

    public static void hideFloatWindow()
    {
        if (Has(ChannelFeature.HasActivityEvents)) StoreSdk.Call("hideFloatWindow");
    }

    public static void showFloatWindow()
    {
    }

    public static void TXBuildInBrowser()
    {
        if (Has(ChannelFeature.HasActivityEvents)) StoreSdk.Call("TXBuildInBrowser");
    }

    public static void RazeRodiSleep() => StoreSdk.Call("RazeRodiSleep");

    public static void ShowUserCenter() => AndroidSDKPlugin.ShowUserCenter();

    public static void EnterServiceQuestion() => AndroidSDKPlugin.EnterServiceQuestion();

    /// <summary>Crashes are only written to the player's own log.</summary>
    public static void InitCrashReportSDK()
    {
    }

    internal static string GetOperatorName(string card) => card switch
    {
        "" => "nocard",
        _ when card.StartsWith("46000", StringComparison.Ordinal) || card.StartsWith("46002", StringComparison.Ordinal) ||
            card.StartsWith("46007", StringComparison.Ordinal) => "cmcc",
        _ when card.StartsWith("46001", StringComparison.Ordinal) || card.StartsWith("46006", StringComparison.Ordinal) => "cucc",
        _ => card,
    };
}

/// <summary>Platform for which the game was built.</summary>
public static class PlatformMgr
{
    private const int Messenger = 2;
    private const int Chat = 1;

    public const bool Is_ANDROID = false, Is_IPHONE = false, Is_IOS = false, Is_EDITOR = false;

    /// <summary>Contacts the adviser for VIP customers.</summary>
    public static void VIPPartOpen(int openType, string userNum)
    {
        if (openType is Messenger or Chat)
            ZPWXJava.SuperVipFunc(userNum, openType == Messenger ? "WX" : "QQ");
    }

    public static void TestInSetuserInfo(string strTestInInfo)
    {
    }
}
