namespace Dawnmere.Game;

// Login at the app store, up to the list of servers.
public static partial class PlatSDKMgr
{
    /// <summary>Account id before the login.</summary>
    public const string NoAccount = "-1";

    private const long PermanentBanSeconds = 604801;
    private const int BanTimeMargin = 180;

    private static string _reraZuviURL = "", _startupURL = "", _errinfoURL = "", _idipurl = "";

    /// <summary>While false, a login message from the app store is only stored.</summary>
    public static bool _isVerifyAccount;

    /// <summary>Contains the player's session, so it must never be logged.</summary>
    public static string _loginJsonMsg = "";

    public static DateTime loginDt;
    public static SceneObject? _LoginObj;
    public static string tdmArgs = "", _uid = "", _chargeUid = "", _SDKLoginUid = "", _openid = "", _openkey = "", _tencentPlatform = "0",
        _platToken = "-1";
    public static string _BindNumber = "", _lastCreateRole = "";

    /// <summary>Price, exchange rate and item of the current purchase.</summary>
    public static int _payMoney, _ExchageRate = 10, zhigouId;
    public static string _userInfo = "", productId = "";

    public static bool isFacebookLogin, isOtherLogin, _hasEntergame;

    public static void SDKInit() => AndroidSDKPlugin.SDKInit();

    /// <summary>Opens the app store's login, at most once per second.</summary>
    public static bool Login(SceneObject? obj = null, string args = "")
    {
        OBDebug.Log("sdk login");
        tdmArgs = args;
        _LoginObj = obj;
        if (PlatSDKEventListening.m_canchange)
        {
            PlatSDKEventListening.ChangeAccountButtonWaiting();
            AndroidSDKPlugin.Login(args);
        }
        return true;
    }

    public static bool Canlogin() => true;

    public static void LoginOut(string args)
    {
        Global.RootParams["uid"] = NoAccount;
        AndroidSDKPlugin.LoginOut(args);
    }

    public static void ReLogin()
    {
        Global.RootParams["uid"] = NoAccount;
        AndroidSDKPlugin.ReLogin();
    }

    public static void OnAppQuit() => AndroidSDKPlugin.OnAppQuit();

    public static void PlatAbort()
    {
    }

    /// <summary>Receives the login from the app store, and has it checked.</summary>
    public static long ParseLoginMsgFromSDK(string msg)
    {
        OBDebug.Log("ParseLoginMsgFromSDK", _isVerifyAccount, PlatName);
        loginDt = Global.GetCorrectDateTime();
        _loginJsonMsg = msg;
        if (!_isVerifyAccount || IsOwnChannel)
            return -1;
        if (Has(ChannelFeature.ChargeUidFromLoginMessage) && PlatformAccountVerify.ParseJsonObject(msg) is { } session &&
            session.GetValueOrDefault("userId") is { } user)
            _chargeUid = $"{user}";
        PlatformAccountVerify.GetPlatformUID(msg);
        return -1;
    }

    public static string GetPlatVerifyURL() => Global.VerifyAccountServerURL;

    /// <summary>Handles the result of the check: the id of the account, or an error that begins with "-".</summary>
    public static void PlatVerifyResult(string strPlatUID)
    {
        OBDebug.Log("PlatVerifyResult", strPlatUID);
        Super.HideNetWaiting();
        if (strPlatUID.StartsWith('-'))
        {
            Global.RootParams["uid"] = NoAccount;
            var (text, seconds, isBan) = GetRefusal(strPlatUID);
            Global.ShowLoginYiChang(Global.GetLang("确  定"), text, seconds, isBan);
            return;
        }
        if (PlayZone.GlobalPlayZone != null)
            return;
        if (!UIManager.Instance.Execute<PlatformUserLogin>(static panel =>
            {
                panel?.RequestRecommendAndLastSeverData();
                panel?.InitAllServersData();
            }))
            Super.ShowPlatformUserLogin(true, false);
    }

    public static void FangChenMi()
    {
    }

    public static void TencentNotice(int type)
    {
    }

    public static void TencentHideNoticeRoll()
    {
    }

    /// <summary>Returns the address of a service from the version file, or else from the table of parameters.</summary>
    public static string GetNameServer(string configName) =>
        Global.ReadXmlConfigStr(Global.NetVersionXML, "ReraZuviServer", configName) is { Length: > 0 } address
            ? address : ConfigSystemParam.GetSystemParamByName(configName) ?? "";

    public static string GetReraZuviServerRequestURL() => GetCachedAddress(ref _reraZuviURL, "ReraZuviServerRequestURL");

    public static string StartupURL => GetCachedAddress(ref _startupURL, "StartupURL");

    public static string ErrinfoURL => GetCachedAddress(ref _errinfoURL, "ErrinfoURL");

    public static string IDIPURL => GetCachedAddress(ref _idipurl, "IDIPURL");

    /// <summary>Signs a request with the MD5 hash of the joined texts.</summary>
    internal static string Sign(params string[] texts) => MD5Helper.get_md5_string(string.Concat(texts));

    private static string GetCachedAddress(ref string known, string name) => known.Length > 0 ? known : known = GetNameServer(name);

    private static (string Text, int Seconds, bool IsBan) GetRefusal(string code)
    {
        var texts = Global.GetJinDeng();
        if (code == "-1") return (texts[-1], 0, false);
        if (code == "-2") return (texts[-2], 0, false);
        if (code == "-4") return (texts[-5], 0, false);
        if (!code.StartsWith("-3", StringComparison.Ordinal))
            return (Global.GetLang("服务器正在维护中，敬请谅解(") + code + ")", 0, false);
        long.TryParse(code.Split(':') is [_, var time, ..] ? time.Trim() : "", out var seconds);
        return seconds >= PermanentBanSeconds ? (texts[-4], 0, false) : (texts[-3], (int)seconds + BanTimeMargin, true);
    }
}
