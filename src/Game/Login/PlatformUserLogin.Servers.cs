using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dawnmere.Game;

// Lists of servers, and the server that the player has used last.
public partial class PlatformUserLogin
{
    internal const string LastServerKey = "NewLastServerInfoID";

    private const string NoClientInfo = "0";

    private static readonly JsonSerializerOptions JsonOptions = new()
    {
        IncludeFields = true,
        Converters =
        {
            new OptionalStringConverter(), new ListConverter<BuffServerInfo>(), new ListConverter<ClientLoginServerRoleInfo>(),
            new ListConverter<ClientRoleInfo>(),
        },
    };

    private const int MaxServers = 400;

    /// <summary>In characters, enough for <see cref="MaxServers"/>. A name of a megabyte would freeze the login screen.</summary>
    private const int MaxServerListLength = 128 << 10;

    /// <summary>Requests to repeat if the player wants to retry.</summary>
    private Action? _failedRequests;

    /// <summary>Id of the account at the platform; <see cref="PlatSDKMgr.NoAccount"/> before the login.</summary>
    internal static string AccountId => Global.GetXapParamByName("uid", PlatSDKMgr.NoAccount).Replace(":", "");

    private static bool IsLoggedIn => AccountId is not ("" or PlatSDKMgr.NoAccount);

    /// <summary>Requests a list from the server service.</summary>
    /// <param name="list">Name of the list.</param>
    internal static WebRequest RequestServerList(string list)
    {
        var request = new ClientServerListData
        {
            AreaId = Global.AreaId,
            PtId = Global.PtId,
            strUID = AccountId,
            AppLevelUpVerCode = Global.AppLevelUpVerCode,
            ServerIds = "",
        };
        return WebRequest.Post(Global.ServerListURL + list, JsonSerializer.SerializeToUtf8Bytes(request, JsonOptions));
    }

    /// <summary>Returns null if the answer is invalid or too long.</summary>
    internal static T? ParseServerList<T>(string text) where T : class
    {
        if (text.Length > MaxServerListLength)
            return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, JsonOptions);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Maintenance message while all servers are closed, else null.</summary>
    private BuffServerListData? _globalMaintenance;

    /// <summary>Loads all servers with their status.</summary>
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
        BuffServerInfo?[] shownServers =
            [.. data.RecommendServerInfos ?? [], .. data.RecordServerInfos ?? [], data.LastServer, data.RecommendServer];
        foreach (var server in data.ServerInfos ?? [])
            foreach (var shown in shownServers)
                if (shown?.nServerID == server.nServerID) shown.nStatus = server.nStatus;
        // The selected server may have closed meanwhile.
        ShowServer();
    }

    /// <summary>Loads the servers on which the account has characters, and the recommended ones.</summary>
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
        data.LastServer = answer.ListServerData.Find(server => server.nServerID.ToString(CultureInfo.InvariantCulture) == last)
            ?? answer.ListServerData.FirstOrDefault() ?? best;
        StoreRoles(answer.LoginServerRoleInfo);
        data.ClientInfo = answer.ClientInfo is { Length: > 0 } info ? info : NoClientInfo;
        if (isRefreshUI)
        {
            var listed = answer.RecommendListServerData.Concat(answer.ListServerData);
            UpdateSelectedServerInfo(listed.FirstOrDefault(server => server.nServerID == _pendingServer?.nServerID) ?? _pendingServer);
        }
        _pendingServer = null;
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

    /// <summary>Offers to retry. There may be no servers because they are restarting. Several failed requests lead to one
    /// question.</summary>
    private void OfferRetry(string reason, Action request)
    {
        var isMessageShown = _failedRequests != null;
        _failedRequests += request;
        if (isMessageShown)
            return;
        // Close the message about the lost connection. The player knows about it, because it has sent him back here.
        if (!HostStatus.IsNoticeShown) UIManager.Close(UIDefine.eMessageBox);
        HostStatus.RunWhenAvailable(() => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"),
            Colors.Bracket(DialogTextColor, Global.GetLang(reason)), (answer, _) =>
        {
            // The box can also close for other reasons, so the game only ends after a question.
            if (answer == MyMessageBoxPart.Ok) Retry();
            else if (this.Exists()) UserLogin.AskToQuit(Retry);
        }, "", Global.GetLang("退出"), Global.GetLang("重试")), Retry);

        void Retry()
        {
            (var again, _failedRequests) = (_failedRequests, null);
            if (this.Exists()) again!();
        }
    }

    /// <summary>Reads null as "". The service may leave out what it does not know about a server.</summary>
    private sealed class OptionalStringConverter : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }

    /// <summary>Reads a list without its null entries. Entries after the first <see cref="MaxServers"/> are ignored.</summary>
    private sealed class ListConverter<T> : JsonConverter<List<T>> where T : class
    {
        public override List<T> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var entries = JsonSerializer.Deserialize<T?[]>(ref reader, options) ?? [];
            return [.. entries.OfType<T>().Take(MaxServers)];
        }

        public override void Write(Utf8JsonWriter writer, List<T> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value.ToArray(), options);
    }
}
