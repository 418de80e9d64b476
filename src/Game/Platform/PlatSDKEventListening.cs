namespace Dawnmere.Game;

/// <summary>Receives events from the app store: a login, a logout, a registered phone, or a shared image. Exists as long as the game
/// runs.</summary>
public sealed partial class PlatSDKEventListening : Behaviour
{
    /// <summary>In seconds.</summary>
    private const float LoginCooldown = 1, GiftCodeInterval = 300, NoticeTime = 15, MemoryReportDelay = 10;

    /// <summary>Whether the app store's login can be opened. False for one second after it was opened.</summary>
    public static bool m_canchange = true;

    public static float m_startchangeacc;
    public static string s_ExtranetIP = "";

    private static PlatSDKEventListening? _instance;

    public static PlatSDKEventListening SingleInstance
    {
        get => SingletonComponents.GetOrCreate(ref _instance);
        set => _instance = value;
    }

    public static void ChangeAccountButtonWaiting()
    {
        Super.ShowNetWaiting("");
        m_canchange = false;
        m_startchangeacc = LoginCooldown;
    }

    public void InitCallback()
    {
    }

    public void InitFinish(string text) => OBDebug.Log("Init finish!");

    /// <summary>Only the length of the message is logged, because it contains the player's session.</summary>
    public void LoginCallback(string message)
    {
        OBDebug.Log($"SDK data : {message.Length} letters");
        PlatSDKMgr.ParseLoginMsgFromSDK(message);
    }

    public void IsBPhoneCallback(string text) => UIEventCenter.Instance.Execute(EventType.BindPhoneCheckState, text);

    public void GetPhoneCallback(string text) => UIEventCenter.Instance.Execute(EventType.BindPhoneSendNumber, text);

    public void GetPhoneAndCodeCallback(string text) => UIEventCenter.Instance.Execute(EventType.BindPhoneSendCode, text);

    public void BindSuccess(string? phoneNo)
    {
        if (string.IsNullOrEmpty(phoneNo))
        {
            Super.HintMainText(Global.GetLang("绑定失败！"));
            OBDebug.Log("bind failed!");
            return;
        }
        PlatSDKMgr._BindNumber = phoneNo;
        OBDebug.Log("bind success!");
        GameInstance.Game.SendGetAppPhoneBindAward();
    }

    /// <summary>Receives the player's rate under the legal limits for playing time, and sends it to the server.</summary>
    public void CommonCallback(string text)
    {
        OBDebug.Log("CommonCallback msg=" + text);
        if (!PlatSDKMgr.Has(ChannelFeature.AdultRateCallback))
            return;
        var rate = Global.SafeConvertToInt32(text);
        GameInstance.Game.CurrentSession.UserIsAdult = rate;
        GameInstance.Game.SpriteUpdateQuesselFcmRate(rate);
    }

    public void GetExtranetIPCallback(string address) => s_ExtranetIP = address;

    public void OnWXShareCallback(string text) => GameInstance.Game.UpdateShareStat();

    public void OnCheckTTSCallback(string result) => Global.Data.IsTtsEnabled = result == "true";

    public void OnStartTTSCallback(string result)
    {
        OBDebug.Log("OnStartTTSCallback");
        ZPWXJava.StartCheckTTSResult(result);
    }

    public void LogCallback(string text)
    {
    }

    public void ThisIsBackWindow(string text)
    {
    }

    public void LoginfoCallback(string text) => AppsIAPPlugin.PostLogInfo(text);

    public void ShowTencentRollNotice() => CallLater(StopTencentRollNotice, NoticeTime);

    public void StopTencentRollNotice() => PlatSDKMgr.TencentHideNoticeRoll();

    /// <summary>Starts to report the memory. This does nothing on a desktop.</summary>
    public void StartCpuMemInfo()
    {
        ZPWXJava.UploadCpuMem();
        CancelCall(Dostartcpumemloginfo);
        CallLater(Dostartcpumemloginfo, MemoryReportDelay);
    }

    public void Dostartcpumemloginfo() => ZPWXJava.Cpumemcrash();

    public void RPStartRecording(string text) => PlayZone.ResetGRadarMapRecordBtn_Proxy(text == "1");

    public void RadioCallback(string text) => OBDebug.Log("SDK 翻译回来了", text.Length);

    public void RegistReportCallback(string userId) => PlatSDKMgr.RegistReport(userId, false);

    public void VisitorRegistReportCallback(string userId) => PlatSDKMgr.RegistReport(userId, true);

    public void MemoryWarning()
    {
        OBDebug.Log("Memory warning raised!!!");
        GeneralCacheManager.ClearHeadMeshCache();
        GeneralCacheManager.ClearSpecialMaterialCache();
        QdResourceManager.Instance?.UnloadUnusedResources();
    }

    /// <summary>Passes on the answer to an HTTP request that the app store has sent for the game.</summary>
    public void HttpResult(string data)
    {
        try
        {
            var answer = (Dictionary<string, object?>)OBJson.jsonDecode(data)!;
            HttpHelper.OnHttpRespond((string)answer["reqId"]!, Convert.FromBase64String((string)answer["value"]!), null, null);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>Receives which of its pages the app store offers to the player.</summary>
    public void EnableInterfaceCallback(string msg)
    {
        if (PlatformAccountVerify.ParseJsonObject(msg) is not { } switches)
            return;
        GlobalConst.IsShowUserCenter = IsOpen("UserCenter");
        PlatformUserLogin.IsShowSwitchAccount = IsOpen("SwitchAccount");
        PlatformUserLogin.s_Logout = IsOpen("Logout");

        bool IsOpen(string key)
        {
            var isOpen = switches.GetValueOrDefault(key) is "Enabled";
            OBDebug.Log(key + (isOpen ? " is open" : " is close"));
            return isOpen;
        }
    }

    public void GetFBFriendListCallback(string fbinfo)
    {
        Global.FBstr = [];
        foreach (var (key, value) in PlatformAccountVerify.ParseJsonObject(fbinfo) ?? [])
            Global.FBstr[key] = value;
    }

    public void FBInviteSuccess()
    {
        if (PlatSDKMgr.isFacebookLogin) GameInstance.Game.SpriteCMD_NOTIFY_ADD_FBFRIEND_SUCCESS();
    }

    /// <summary>Reports to the service for gift codes that the character has entered the world. After that, checks every five minutes
    /// whether to report a new level.</summary>
    public void StartLevelCDKey()
    {
        if (PlatSDKMgr._hasEntergame || !PlatSDKMgr.Has(ChannelFeature.LevelGiftCodes))
            return;
        PlatSDKMgr.LevelCDKey("login");
        CancelCall(DoLevelCDKeyOfLevel);
        CallRepeating(DoLevelCDKeyOfLevel, GiftCodeInterval, GiftCodeInterval);
    }

    public void DoLevelCDKeyOfLevel() => PlatSDKMgr.LevelCDKey("level");

    protected override void OnStarted()
    {
        StartCpuMemInfo();
        ZPWXJava.InitVoiceToWord("");
    }

    protected override void OnDestroyed()
    {
        m_canchange = true;
        ZPWXJava.DestoryVoiceToWord();
    }

    protected override void OnUpdate()
    {
        if (m_canchange || (m_startchangeacc -= GameTime.Delta) > 0)
            return;
        Super.HideNetWaiting();
        m_canchange = true;
    }
}
