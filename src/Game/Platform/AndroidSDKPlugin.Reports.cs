/*
 * Describes the character to the app store in JSON reports, and reads facts about the device. Each
 * report is built by a delegate that Report runs, encodes and sends inside one try block, so an
 * error ends in the log and the caller continues. ReportAction adds the common fields of the
 * character and first checks whether the channel wants the report at all. The values come from
 * Global.Data at the moment of the report, and the formatting helpers at the end also serve the
 * payments.
 */
using System.Globalization;

namespace Dawnmere.Game;

// Reports to the app store about characters, and what the app store knows about the device.
public static partial class AndroidSDKPlugin
{
    private const int LevelsPerRebirth = 100;

    /// <summary>
    /// Empty means not known yet: GetCached asks the app store again until it gets a text that is
    /// not empty.
    /// </summary>
    private static string _wifiName = "", _networkType = "";
    private static bool _isPerfMonitorStarted;

    /// <summary>Always empty, because the game reads no ids of the device.</summary>
    public static string IMEI => "";

    public static string IMSI => "";

    public static string WifiName => GetCached(ref _wifiName, "getWifiSSID");

    public static string NetworkType => GetCached(ref _networkType, "getNetworkType");

    public static string CPU => RemoveBlanks(StoreSdk.GetFact("HARDWARE") + StoreSdk.GetFact("BOARD"));

    public static string GPU => RemoveBlanks(Device.GraphicsName);

    public static string SystemVersion => RemoveBlanks(Device.OperatingSystem);

    public static string Brand => RemoveBlanks(StoreSdk.GetFact("BRAND"));

    public static string MODEL => RemoveBlanks(StoreSdk.GetFact("MODEL"));

    public static string Ky_Chntrack => SettingsStore.GetString("chntrack", "0");

    public static string LastVersion
    {
        get => SettingsStore.GetString("lastversion", "0");
        set => SettingsStore.SetString("lastversion", value);
    }

    /// <summary>
    /// Takes a new time stamp at each call. Nothing is stored, so two reports can contain different
    /// values.
    /// </summary>
    public static string GetCreateRoleTime() => FormatNumber(Global.GetTimeStamp());

    /// <summary>
    /// Reports a new character with fixed values for level, balance and VIP. It does not touch
    /// Role, so it also works before the data of the character is loaded; RoleName then comes from
    /// Data.RoleName.
    /// </summary>
    public static void OnCreateRole(string rolename, string reqTime) => Report("createRole", static () => new()
    {
        ["roleId"] = FormatNumber(Data.RoleID),
        ["roleName"] = RoleName,
        ["serverId"] = FormatNumber(Data.GameServerID),
        ["serverName"] = ServerName,
        ["lv"] = "1",
        ["balance"] = "0",
        ["vip"] = "0",
        ["vipLevel"] = "0",
        ["partyName"] = "无帮派",
        ["roleCTime"] = GetCreateRoleTime(),
    }, static report =>
    {
        OBDebug.Log(" | info | " + report);
        PellamSDK.CreateRole(report);
    });

    /// <summary>
    /// Needs a loaded character, because Role throws without one and Report then only logs the
    /// error. The VIP level is written twice: level 3 gives "VIP3" in vip and "3" in vipLevel.
    /// </summary>
    public static void EnterGameCallback() => Report("enterGame", static () => new()
    {
        ["platuid"] = PlatformUid,
        ["roleId"] = FormatNumber(Data.RoleID),
        ["roleName"] = RoleName,
        ["roleLevel"] = ReportLevel(Role.Level),
        ["serverId"] = FormatNumber(Data.GameServerID),
        ["serverName"] = ServerName,
        ["lv"] = ReportLevel(Role.Level),
        ["balance"] = FormatNumber(Role.UserMoney),
        ["partyName"] = Role.BHName,
        ["vip"] = "VIP" + Role.VIPLevel,
        ["vipLevel"] = FormatNumber(Role.VIPLevel),
        ["roleCTime"] = GetCreateRoleTime(),
    }, PellamSDK.EnterServer);

    /// <summary>
    /// The level comes from the caller, but the rebirths, balance and VIP level come from the
    /// loaded character. Pass the level within the current rebirth, because ReportLevel adds the
    /// rebirths itself. Here vip is the bare number, without the prefix that EnterGameCallback
    /// writes.
    /// </summary>
    public static void UserUpLevelCallBack(int newLevel) => Report("levelUp", () => new()
    {
        ["serverId"] = FormatNumber(Data.GameServerID),
        ["serverName"] = ServerName,
        ["roleName"] = RoleName,
        ["lv"] = ReportLevel(newLevel),
        ["roleId"] = FormatNumber(Data.RoleID),
        ["roleCTime"] = GetCreateRoleTime(),
        ["balance"] = FormatNumber(Role.UserMoney),
        ["vip"] = FormatNumber(Role.VIPLevel),
        ["vipLevel"] = FormatNumber(Role.VIPLevel),
        ["partyName"] = Role.BHName,
    }, PellamSDK.LevelUp);

    /// <summary>The last parameter is ignored: the balance comes from the character.</summary>
    public static void ItemChangeCallBack(string itemName, string count, string reason, string balance) =>
        ReportAction("ItemChange", ("itemName", itemName), ("count", count), ("reason", reason));

    public static void ChatCallBack(string chatto, string content, string rechange) =>
        ReportAction("ChatMonitor", ("chatto", chatto), ("content", content), ("rechange", rechange));

    /// <summary>
    /// Sent only on channels with HasServiceQuestion; ReportAction checks this by the name of the
    /// call, so the two texts must stay equal.
    /// </summary>
    public static void EnterServiceQuestion() => ReportAction("EnterServiceQuestion", ("roleCTime", GetCreateRoleTime()));

    public static void BVTKBindPhone() => StoreSdk.Call("BindPhone");

    public static bool isBinded() => PlatSDKMgr._BindNumber.Length > 0;

    public static void OpenActivityNoticeWebView() => StoreSdk.Call("OpenActivityNoticeWebView");

    public static void tutorial_complete() => StoreSdk.Call("tutorial_complete");

    public static void UpdateGame() => StoreSdk.Call("UpdateGame");

    public static void FBShare(string title, string context, string url) => StoreSdk.Call("FBShare", title, context, url);

    public static void FBShareImg(string imagepath) => StoreSdk.Call("FBShareImg", imagepath);

    public static void FBPlayGameFriend() => StoreSdk.Call("FBPlayGameFriend");

    public static void UnFBPlayGameFriend() => StoreSdk.Call("UnFBPlayGameFriend");

    public static void FB_GetFriendList_previous() => StoreSdk.Call("FB_GetFriendList_previous");

    public static void FB_GetFriendList_next() => StoreSdk.Call("FB_GetFriendList_next");

    public static void InviteFBFriend(string hostname, string id) => StoreSdk.Call("InviteFBFriend", hostname, id);

    public static void TrackPropChange(int rolelevel, int roleviplevel, string propkey, string propvalue, string rangeability) =>
        StoreSdk.Call("TrackPropChange", rolelevel, roleviplevel, propkey, propvalue, rangeability);

    /// <summary>Allows the app store to measure the performance of the game, once. On a desktop nothing happens.</summary>
    public static void InitPerfMonitor()
    {
        if (_isPerfMonitorStarted)
            return;
        StoreSdk.Call("initPerfMonitor", PlatSDKMgr.AppID, PlatSDKMgr.DeviceId);
        // Set after the call, so that a call that throws can be tried again.
        _isPerfMonitorStarted = true;
    }

    private static GData Data => Global.Data;

    /// <summary>Throws if no character is loaded. The report is then not sent, and the error is logged.</summary>
    private static RoleData Role => Data.roleData ?? throw new InvalidOperationException("cannot send a report: no character is loaded");

    /// <summary>
    /// Falls back to the name in Data while no character is loaded, so unlike Role it does not
    /// throw.
    /// </summary>
    private static string RoleName => Data.roleData?.RoleName ?? Data.RoleName;

    private static string ServerName => Data.ServerData.LastServer?.strServerName ?? "";

    /// <summary>Id of the player at the app store. The account id is the name of the app store followed by this id.</summary>
    private static string PlatformUid =>
        Data.UserID.StartsWith(PlatName, StringComparison.Ordinal) ? Data.UserID[PlatName.Length..] : Data.UserID;

    /// <summary>
    /// Joins rebirths and level into one number: level 35 after 2 rebirths gives 35 + 2 * 100 =
    /// "235". It reads Role, so it throws without a character even when the level is passed in.
    /// </summary>
    private static string ReportLevel(int level) => FormatNumber(level + Role.ChangeLifeCount * LevelsPerRebirth);

    /// <summary>
    /// The invariant culture keeps the sign and format independent of the language of the system.
    /// </summary>
    private static string FormatNumber(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Removes ordinary spaces only; tabs and line breaks stay.
    /// </summary>
    private static string RemoveBlanks(string text) => text.Replace(" ", "");

    /// <summary>
    /// Sends a report with the common fields of the character, followed by the caller's own. The
    /// checks come before anything is built. A channel that skips these reports, or has no service
    /// question, ends the method silently, while a missing platform name is logged.
    /// </summary>
    private static void ReportAction(string call, params (string Key, string Value)[] more)
    {
        if (PlatSDKMgr.Has(ChannelFeature.SkipsPublisherReports))
            return;
        if (PlatName.Length == 0)
        {
            OBDebug.LogError("PlatName is empty");
            return;
        }
        if (call == "EnterServiceQuestion" && !PlatSDKMgr.Has(ChannelFeature.HasServiceQuestion))
            return;
        // The fields are collected inside the delegate, so that an exception from Role is caught
        // by Report and does not reach the caller.
        Report(call, () =>
        {
            var values = new Dictionary<string, object?>();
            if (call == "EnterServiceQuestion") values["appName"] = PlatSDKMgr.GameName;
            values["platuid"] = PlatformUid;
            values["roleId"] = FormatNumber(Data.RoleID);
            values["roleName"] = Data.RoleName;
            values["roleLevel"] = ReportLevel(Role.Level);
            values["serverId"] = FormatNumber(Data.GameServerID);
            values["serverName"] = ServerName;
            values["lv"] = ReportLevel(Role.Level);
            values["balance"] = FormatNumber(Role.UserMoney);
            values["partyName"] = Role.BHName;
            values["vip"] = "VIP" + Role.VIPLevel;
            values["vipLevel"] = FormatNumber(Role.VIPLevel);
            // Written last, so a caller's value replaces a common one with the same key.
            foreach (var (key, value) in more) values[key] = value;
            return values;
        });
    }

    /// <summary>
    /// Takes a delegate instead of finished values, because reading them can throw and must happen
    /// inside the try block. Without send, the report goes to the app store under the name in call.
    /// With send, only that action receives the report, and call is not passed on.
    /// </summary>
    private static void Report(string call, Func<Dictionary<string, object?>> write, Action<string>? send = null)
    {
        try
        {
            var report = OBJson.jsonEncode(write())!;
            if (send == null) StoreSdk.Call(call, report);
            else send(report);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
