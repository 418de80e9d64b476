/*
 * Keeps the channel's identity and the data of one current order in static fields shared by the
 * whole game. The channel data is read from the channel file when Platform or BuildTime first
 * needs it. An order runs from GetOrderIdCallback, which reads the server's answer, to DoPay,
 * which hands the order number to the store. The methods with an empty body can be called without
 * effect.
 */
namespace Dawnmere.Game;

/// <summary>Counterpart of <see cref="AndroidSDKPlugin"/> for the second phone platform: the channel of its edition, and the addresses for
/// its orders.</summary>
public static class IOSSDKPlugin
{
    public static string _userInfo = "", _orderId = "", productId = "", _platToken = "";
    public static int _payMoney, _ExchageRate = 10;

    /// <summary>
    /// -1 means not read yet; ReadAndroidPlatcode replaces it with the number in the file, or with
    /// 0 if there is no file.
    /// </summary>
    private static int _platform = -1;
    private static string _buildTime = "";

    public static int Platform
    {
        get
        {
            if (_platform == -1) ReadAndroidPlatcode();
            return _platform;
        }
    }

    /// <summary>
    /// Getting the name does not load the channel file: it stays empty until it is set, or until
    /// Platform, BuildTime or ReadAndroidPlatcode has loaded it.
    /// </summary>
    public static string PlatName { get; set; } = "";

    public static string Version { get; private set; } = "";

    public static string BuildTime
    {
        get
        {
            // Without a channel file the text stays empty, so the next access looks for the file
            // again.
            if (_buildTime.Length == 0) ReadAndroidPlatcode();
            return _buildTime;
        }
    }

    public static void ReadAndroidPlatcode()
    {
        if (ChannelFile.Read() is { } file) (_platform, PlatName, Version, _buildTime) = file;
        else
        {
            _platform = 0;
            PlatName = PlatSDKMgr.DirectChannel;
        }
    }

    public static string GetOrderIdHttpUrl() => Global.PayServerURL + "/GetExchangeOrder.aspx";

    public static string GetPaymentVerifyServerURL() => PlatSDKMgr.PaymentVerifyServerURL(PlatName);

    /// <summary>
    /// True only means that the waiting display was started, not that a player is logged in.
    /// PlatSDKEventListening ends the waiting after one second.
    /// </summary>
    public static bool Login(SceneObject? obj, string args)
    {
        OBDebug.Log("start sdk login platname = " + PlatName);
        PlatSDKEventListening.ChangeAccountButtonWaiting();
        return true;
    }

    public static void LoginOut(string args) => Global.RootParams["uid"] = PlatSDKMgr.NoAccount;

    public static void ReLogin() => Global.RootParams["uid"] = PlatSDKMgr.NoAccount;

    public static void GetOrderIdCallback(HttpRespond w)
    {
        // The order number and user info are passed by reference to be filled in; if the result is
        // false, the store is not called.
        if (PlatSDKMgr.TryReadOrder(w, AppsIAPPlugin.ReadRecord<ServerGetOrderData>, ref _orderId, ref _userInfo)) DoPay(_orderId);
    }

    public static void DoPay(string orderId)
    {
        // A price of 0 leaves only a log entry; without a last server the method returns silently.
        if (PlatSDKMgr._payMoney == 0)
            OBDebug.Log("DoPay return as [IOSSDKPlugin._payMoney == 0]");
        else if (Global.Data.ServerData.LastServer != null)
            StoreSdk.Call("iosPay", orderId);
    }

    public static void SDKInit()
    {
    }

    public static void Pay(int money, string productId, int zhigouId)
    {
    }

    public static void ShowUserCenter()
    {
    }

    public static void PlatAbort()
    {
    }

    public static void OnCreateRole(string rolename, string reqTime)
    {
    }

    public static void EnterGameCallback()
    {
    }

    public static void UserUpLevelCallBack(int newLevel)
    {
    }

    public static void OnAppQuit()
    {
    }

    public static void KFlog()
    {
    }

    public static void ItemChangeCallBack(string itemName, string count, string reason, string balance)
    {
    }

    public static void ChatCallBack(string chatto, string content, string rechange)
    {
    }

    public static void SelectServerCallBack()
    {
    }

    public static void EnterCreateRoleCallBack()
    {
    }
}
