using System.Globalization;

namespace Dawnmere.Game;

// Reports how far players come. Nothing is sent unless this installation has an address for it.
public static partial class PlatSDKMgr
{
    /// <summary>In seconds.</summary>
    private const int ReportTimeout = 20;

    private const int MaxHints = 10;
    private const int MaxHintCopies = 3;
    private const string LastLevelKey = "lastlevel";
    private const string RegisteredKey = "registrationSent";

    public static void GameEventReport(string logType)
    {
        if (Global.AdServerUrl.Length == 0)
            return;
        var data = Global.Data;
        var uid = Global.GetXapParamByName("uid", "");
        var role = FormatNumber(data.RoleID);
        var server = FormatNumber(data.GameServerID);
        var form = new Dictionary<string, string>
        {
            ["log_type"] = logType,
            ["timestamp"] = FormatNumber(Global.GetTimeStamp()),
            ["version"] = Version,
            ["uid"] = uid,
            ["role_id"] = role,
            ["role_name"] = data.roleData?.RoleName ?? data.RoleName,
            ["role_level"] = FormatNumber(data.roleData?.Level ?? 1),
            ["server_id"] = server,
            ["server_name"] = data.ServerData.LastServer?.strServerName ?? "",
            ["imei"] = AndroidSDKPlugin.IMEI,
            ["imsi"] = AndroidSDKPlugin.IMSI,
            ["wifi_name"] = AndroidSDKPlugin.WifiName.Replace("\"", ""),
            ["cpu"] = AndroidSDKPlugin.CPU,
            ["gpu"] = AndroidSDKPlugin.GPU,
            ["brand"] = AndroidSDKPlugin.Brand,
            ["model"] = AndroidSDKPlugin.MODEL,
            ["system_info"] = AndroidSDKPlugin.SystemVersion,
            ["device_id"] = DeviceId,
            ["strAppId"] = GetGameId,
            ["strChannelId"] = GetChannelId,
            ["sign"] = Sign(Consts.HTTP_MD5_KEY, logType, uid, role, server).ToLowerInvariant(),
        };
        OBDebug.Log("GameEventReport:" + logType);
        HttpHelper.HttpPost(Global.AdServerUrl, form, null, answer =>
        {
            if (string.IsNullOrEmpty(answer.error)) OBDebug.Log(logType + "数据上报成功");
        }, ReportTimeout);
    }

    public static void OnCreateRole(string rolename, string reqTime)
    {
        GameEventReport("create");
        OBDebug.Log("| rolename| ", rolename, " | reqTime | ", reqTime);
        AndroidSDKPlugin.OnCreateRole(rolename, reqTime);
        if (SettingsStore.GetInt(RegisteredKey) != 0)
            return;
        StoreSdk.Call("register", Global.Data.UserID);
        SettingsStore.SetInt(RegisteredKey, 1);
    }

    public static void EnterGameCallback()
    {
        GameEventReport("enter");
        if (_hasEntergame)
            return;
        AndroidSDKPlugin.EnterGameCallback();
        if (Has(ChannelFeature.ReportsLoginToTracker)) StoreSdk.Call("trackLogin", Global.Data.UserID);
        _hasEntergame = true;
    }

    public static void UserUpLevelCallBack(int newLevel, int oldLevel, int newZhuansheng, int oldZhuansheng)
    {
        GameEventReport("upgrade");
        AndroidSDKPlugin.UserUpLevelCallBack(newLevel);
    }

    public static void ItemChangeCallBack(string itemName, string count, string reason, string balance)
    {
        if (ReportsActions) AndroidSDKPlugin.ItemChangeCallBack(itemName, count, reason, balance);
    }

    public static void ChatEventListener(SpritChatData chatData)
    {
        if (!ReportsActions)
            return;
        var role = Global.Data.roleData;
        var target = chatData.index switch
        {
            2 => "世界",
            5 => string.Join('_', "私聊", chatData.ToRoleID, chatData.toRoleName),
            3 => string.Join('_', "公会", role?.HangHuiID, role?.BHName),
            _ => null,
        };
        if (target != null) ChatCallBack(target, chatData.textMsg ?? "", "-1");
    }

    public static void ChatCallBack(string chatto, string content, string rechange) =>
        AndroidSDKPlugin.ChatCallBack(chatto, content, rechange);

    /// <summary>Reports a character's level to the service for gift codes.</summary>
    /// <param name="type">With "level", the report is skipped if the level has not changed since the last one.</param>
    public static void LevelCDKey(string type)
    {
        if (Global.Data.roleData is not { } role)
            return;
        var level = role.Level + role.ChangeLifeCount * Global.changelifemultiplier;
        if (type == "level" && level == SettingsStore.GetInt(LastLevelKey, 1))
            return;
        if (ConfigSystemParam.GetSystemParamByName(PlatName + "LevelCDKey") is { Length: > 0 } address)
            HttpHelper.HttpPost(address, new Dictionary<string, string>
            {
                ["uid"] = Global.Data.UserID,
                ["rid"] = FormatNumber(Global.Data.RoleID),
                ["level"] = FormatNumber(level),
                ["zoneid"] = FormatNumber(Global.Data.GameServerID),
                ["type"] = type,
            }, null, null);
        SettingsStore.SetInt(LastLevelKey, level);
    }

    /// <summary>Asks the platform whether a name is allowed. The answer is passed on unchanged.</summary>
    public static void JudgeIsNameLegal(string name, HttpRespondHandler callback)
    {
        const string kind = "1";
        if (GetReraZuviServerRequestURL() is not { Length: > 0 } address)
        {
            Super.HintMainText("检测名字的地址为空", MaxHints, MaxHintCopies);
            return;
        }
        HttpHelper.HttpPost(address, new Dictionary<string, string>
        {
            ["roleName"] = name,
            ["typeId"] = kind,
            ["sign"] = Sign(name, kind, Consts.HTTP_MD5_KEY),
        }, null, callback);
    }

    public static void ServerListEvent() => ReportStep(6, "ServerList", "服务器列表成功调用");

    public static void MiniApkUpdateEvent() => ReportStep(2, "MiniApkUpdate", "小包更新");

    public static void LoginSceneLoadedEvent() => ReportStep(3, "LoginSceneLoaded", "登陆场景加载成功");

    public static void NoviceSceneLoadedEvent() => ReportStep(8, "NoviceSceneLoaded", "新手场景加载成功");

    public static void FirstTaskFinishedEvent() => ReportStep(9, "FirstTaskFinished", "完成第一个任务");

    public static void SelectServerCallBackForDV()
    {
    }

    public static void EnterCreateRoleCallBackForDV()
    {
    }

    public static void XGPushReg(string uid)
    {
    }

    /// <summary>Calls about phone numbers only write to the log.</summary>
    public static void IsBindPhone() => OBDebug.Log("IsBindPhone is execute ");

    public static void GetPhone(string phone) => OBDebug.Log("GetPhone", phone.Length);

    public static void GetPhoneAndCode(string phoneAndCode) => OBDebug.Log("GetPhoneAndCode", phoneAndCode.Length);

    public static void RegistReport(string userId, bool isVisitor)
    {
    }

    private static bool ReportsActions => GetServiceId() == ConfigSystemParam.GetSystemParamByName("RudIvoz");

    private static string FormatNumber(long value) => value.ToString(CultureInfo.InvariantCulture);

    private static void ReportStep(int step, string key, string description)
    {
        try
        {
            if (Has(ChannelFeature.HasActivityEvents)) StoreSdk.Call("GameInfoAnalysisEvent", key, description);
            ZPWXJava.VrelReport(step, _uid, default);
        }
        catch (Exception error)
        {
            OBDebug.LogError(key + "Event 函数 报错", error.Message);
        }
    }
}
