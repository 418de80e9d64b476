using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dawnmere.Game;

// Which servers there are, and where the player was last.
public partial class PlatformUserLogin
{
    internal const string LastServerKey = "NewLastServerInfoID";

    private const int RecentServers = 5;
    private const string RecentServersKey = "LastServerInfoID", ClearedKey = "ClearServerInfoID", NoClientInfo = "0";

    private static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true, Converters = { new OptionalStringConverter() } };

    /// <summary>What is asked for again when the player wants to.</summary>
    private Action? _failedRequests;

    /// <summary>The number that the platform knows the player by; none while nobody is logged in.</summary>
    internal static string AccountId => Global.GetXapParamByName("uid", PlatSDKMgr.NoAccount).Replace(":", "");

    private static bool IsLoggedIn => AccountId is not ("" or PlatSDKMgr.NoAccount);

    /// <summary>Asks the service of servers something; the names say which list is meant.</summary>
    internal static WebRequest RequestServerList(string list) => WebRequest.Post(Global.ServerListURL + list, JsonSerializer.SerializeToUtf8Bytes(
        new ClientServerListData { AreaId = Global.AreaId, PtId = Global.PtId, strUID = AccountId, AppLevelUpVerCode = Global.AppLevelUpVerCode, ServerIds = "" }, JsonOptions));

    /// <summary>Null for an answer that is none.</summary>
    internal static T? ParseServerList<T>(string text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, JsonOptions);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>What is told while none of the servers is open.</summary>
    private BuffServerListData? _globalMaintenance;

    /// <summary>Every server with its state.</summary>
    public IEnumerator RequestAllServersData()
    {
        Super.ShowNetWaiting();
        using var request = RequestServerList("serverList");
        yield return request;
        Super.HideNetWaiting();
        mAllServerDataReqeust = null;
        if (request.Error != null)
        {
            OfferRetry("勇士,您的网络已断开连接,(GetServerList)请检查您的网络是否正常！", InitAllServersData);
            yield break;
        }
        var data = Global.Data.ServerData;
        if (ParseServerList<BuffServerListData>(request.Text) is { } answer)
        {
            _globalMaintenance = answer.IsAllPause ? answer : null;
            if (_globalMaintenance != null)
            {
                ShowWeiHuWindows(answer);
                yield break;
            }
            WeiHuContainer.SetActive(false);
            answer.ListServerData ??= [];
            if (answer.ListServerData.Count == 0) OBDebug.LogError("GetServerList.aspx 没有找到远程的ServerList.xml");
            data.ServerInfos = answer.ListServerData;
        }
        foreach (var server in data.ServerInfos ?? [])
            foreach (var known in (BuffServerInfo?[])[.. data.RecommendServerInfos ?? [], .. data.RecordServerInfos ?? [], data.LastServer, data.RecommendServer])
                if (known?.nServerID == server.nServerID) known.nStatus = server.nStatus;
        // The server that is chosen may have closed meanwhile.
        ShowServer();
    }

    /// <summary>The servers on which the account has played, and those that are worth choosing.</summary>
    public IEnumerator RequestRecommendAndLastServerData(bool isRefreshUI)
    {
        if (!IsLoggedIn)
        {
            Super.HideNetWaiting();
            yield break;
        }
        Super.ShowNetWaiting();
        using var request = RequestServerList("myServerList");
        yield return request;
        Super.HideNetWaiting();
        if (request.Error != null)
        {
            OfferRetry("勇士,您的网络已断开连接,(GetUserServerList)请检查您的网络是否正常！", RequestRecommendAndLastSeverData);
            yield break;
        }
        var data = Global.Data.ServerData;
        if (ParseServerList<BuffServerListDataEx>(request.Text) is not { RecommendListServerData: [var best, ..] } answer)
        {
            OBDebug.LogError("没有找到远程的ServerList.xml");
            data.ClientInfo = NoClientInfo;
            if (CurServerInfoVO == null) OfferRetry("现在没有开放的服务器，请稍后再试", RequestRecommendAndLastSeverData);
            yield break;
        }
        answer.ListServerData ??= [];
        PlatSDKMgr.ServerListEvent();
        data.RecordServerInfos = answer.ListServerData;
        data.RecommendServerInfos = answer.RecommendListServerData;
        data.RecommendServer = best;
        var last = LocalStorage.GetString(LastServerKey);
        data.LastServer = answer.ListServerData.Find(server => server.nServerID.ToString(CultureInfo.InvariantCulture) == last) ?? answer.ListServerData.FirstOrDefault() ?? best;
        StoreRoles(answer.LoginServerRoleInfo);
        data.ClientInfo = answer.ClientInfo is { Length: > 0 } info ? info : NoClientInfo;
        if (isRefreshUI)
            UpdateSelectedServerInfo(_pendingServer == null ? null
            : answer.RecommendListServerData.Concat(answer.ListServerData).FirstOrDefault(server => server.nServerID == _pendingServer.nServerID) ?? _pendingServer);
        _pendingServer = null;
    }

    /// <summary>A list of servers with one moved to its front; five at most.</summary>
    public static string GetOrderServerIDs(string serverIDs, BuffServerInfo infoVo)
    {
        var ids = serverIDs.Split(',').ToList();
        if (ids.FindIndex(id => !id.Contains('|') && Global.SafeConvertToInt32(id) == infoVo.nServerID) is >= 0 and var at) ids.RemoveAt(at);
        return string.Join(',', ids.Prepend(infoVo.nServerID.ToString(CultureInfo.InvariantCulture)).Take(RecentServers));
    }

    /// <summary>Several players on one machine each have a last server of their own.</summary>
    public static IEnumerator GetLocalLastSeverData()
    {
        var uid = AccountId;
        if (!IsLoggedIn)
            yield break;
        if (LocalStorage.GetIntValue(uid + ClearedKey) == 0)
        {
            LocalStorage.SetString(RecentServersKey, "");
            LocalStorage.SetInt(uid + ClearedKey, 1);
        }
        var last = LocalStorage.GetString(uid) is { Length: > 0 } own ? own : LocalStorage.GetString(RecentServersKey);
        if (last.Length == 0)
            yield break;
        LocalStorage.SetString(uid, last);
        LocalStorage.SetString(RecentServersKey, last);
    }

    public void RecordLoginServerIDs(bool isCreateRole)
    {
    }

    private static void StoreRoles(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            OBDebug.Log("没有最近登录的数据！");
            return;
        }
        if (ParseServerList<ClientLoginServerAllRoleInfo>(text)?.roleData is not { } servers)
            return;
        var roles = Global.Data.ServerData.ServerRoleInfos = [];
        foreach (var server in servers)
        {
            if (server.roleIDs == null)
                continue;
            server.roleIDs.Sort(static (a, b) => a.Item4.CompareTo(b.Item4));
            roles[server.serverID] = server;
        }
    }

    /// <summary>Without servers there is nothing to choose, but they may only be starting anew. One question is enough, whatever failed.</summary>
    private void OfferRetry(string reason, Action request)
    {
        var isAsked = _failedRequests != null;
        _failedRequests += request;
        if (isAsked)
            return;
        // That the line is lost was told when the player was sent back here.
        if (!HostStatus.IsNoticeShown) UIManager.Close(UIDefine.eMessageBox);
        HostStatus.RunWhenAvailable(() => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Colors.Bracket(DialogTextColor, Global.GetLang(reason)), (answer, _) =>
        {
            // A box may end in many ways: only the player's own word ends the game.
            if (answer == MyMessageBoxPart.Ok) Retry();
            else if (this.Exists()) UserLogin.AskToQuit(Retry);
        }, "", Global.GetLang("退出"), Global.GetLang("重试")), Retry);

        void Retry()
        {
            (var again, _failedRequests) = (_failedRequests, null);
            if (this.Exists()) again!();
        }
    }

    /// <summary>A service may leave out what it does not know of a server.</summary>
    private sealed class OptionalStringConverter : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }
}
