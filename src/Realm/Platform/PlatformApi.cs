using System.Collections.Specialized;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Web;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Content;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Platform;

/// <summary>The platform's HTTP services: identity, server list, name check and payment.</summary>
/// <param name="gamePort">The port of the game server, for the server list.</param>
internal sealed class PlatformApi(AccountStore accounts, NameRules names, SessionList sessions, RealmOptions options,
    PaymentService payments, int gamePort)
{
    /// <summary>States of a server, as clients number them.</summary>
    private const int Smooth = 1, Busy = 5, Full = 6, Maintenance = 7, NotOpenYet = 8;

    /// <summary>Sent instead of an account ID if the account is unknown, or if it is banned. The remaining seconds of the ban follow the
    /// prefix.</summary>
    private const string UnknownAccount = "-1", BannedPrefix = "-3:";

    /// <summary>More than any client sends. A request with thousands of fields would take too much memory.</summary>
    private const int MaxFormFields = 50;

    private static readonly JsonSerializerOptions JsonWithFields = new() { IncludeFields = true };

    /// <summary>Answers a request; null for an unknown service.</summary>
    public async Task<byte[]?> Answer(PlatformRequest request)
    {
        var body = request.Body;
        try
        {
            return request.Service switch
            {
                "account" => ToJson(VerifySession(ParseJson<ClientVerifySIDData>(body))),
                "serverList" => ToJson(new BuffServerListData
                {
                    ListServerData = ListServers(request.Host),
                    ServerCount = options.Servers.Count,
                }),
                "myServerList" => ToJson(Recommend(ParseJson<ClientServerListData>(body).strUID, request.Host)),
                "queueMyServerList" => ToJson(Recommend(ParseJson<ClientServerListData>(body).strUID, request.Host, isInQueue: true)),
                "roleName" => Encoding.UTF8.GetBytes(CheckName(body)),
                "pay" => await payments.CreateOrder(ParseForm(body), request.Token),
                "exchangeresult.php" => Encoding.UTF8.GetBytes(await payments.CompleteOrder(ParseForm(body))),
                _ => null,
            };
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>Exchanges the token of a login by password for a platform ticket.</summary>
    private ServerVerifySIDData VerifySession(ClientVerifySIDData request)
    {
        var refusal = new ServerVerifySIDData { strPlatformUserID = UnknownAccount };
        if (!IsSigned(request))
            return refusal;
        using var json = JsonDocument.Parse(request.strSID ?? "");
        var now = options.Time.GetUtcNow();
        if (accounts.Find(ReadText("userId")) is not { Password: not null } account)
            return refusal;
        if (!UserToken.IsValid(accounts.Signer, ReadText("token"), account.ID, now))
            return refusal;
        if (account.BannedUntil is { } end && end > now)
        {
            var secondsLeft = (long)(end - now).TotalSeconds;
            return new ServerVerifySIDData { strPlatformUserID = BannedPrefix + secondsLeft.ToString(CultureInfo.InvariantCulture) };
        }
        return PlatformTicket.Issue(accounts.Signer, account, now);

        string ReadText(string key)
        {
            if (json.RootElement.ValueKind != JsonValueKind.Object || !json.RootElement.TryGetProperty(key, out var value)) return "";
            return value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
        }
    }

    private bool IsSigned(ClientVerifySIDData request) => request.strMD5 ==
        MD5Helper.get_md5_string(options.PlatformKey + request.strSID + request.lTime.ToString(CultureInfo.InvariantCulture));

    private List<BuffServerInfo> ListServers(string host) => [.. options.Servers.Select((server, order) => ToMessage(server, order, host))];

    private BuffServerInfo ToMessage(RealmServer server, int order, string host) => new()
    {
        nServerOrder = order,
        nServerID = server.Id,
        nOnlineNum = sessions.Count(session => session.Zone == server.Id),
        strServerName = server.Name,
        strStartTime = server.OpensOn,
        nStatus = StatusOf(server),
        strURL = host,
        nServerPort = gamePort,
        strMaintainTxt = server.Maintenance,
        strMaintainStarTime = server.ClosedFrom,
        strMaintainTerminalTime = server.ClosedUntil,
        newstatus = server.IsNew ? "1" : "0",
        suggeststatus = server.IsRecommended ? "1" : "0",
    };

    private int StatusOf(RealmServer server)
    {
        if (server.Maintenance != "")
            return Maintenance;
        if (server.OpensOn != "")
            return NotOpenYet;
        if (options.MaxPlayers == 0)
            return Smooth;
        var players = sessions.Count(static session => session.HasPlayerSlot);
        if (players >= options.MaxPlayers)
            return Full;
        return players * 4 >= options.MaxPlayers * 3 ? Busy : Smooth;
    }

    /// <summary>Returns two lists: the servers where an account has characters, and all servers, closed ones last, those with its
    /// characters first, then recommended ones, then by load. Contains no names or other data of the characters, because the request does
    /// not prove the identity of its sender.</summary>
    /// <param name="isInQueue">Whether the player waits for a slot. Then the second list leaves out full and closed servers, because he
    /// would lose his place in the queue for nothing.</param>
    private BuffServerListDataEx Recommend(string? userID, string host, bool isInQueue = false)
    {
        var servers = ListServers(host);
        var roles = accounts.Find(userID)?.Roles ?? [];
        var rolesByServer = roles.GroupBy(static role => role.Data.ZoneID).Select(static group => new ClientLoginServerRoleInfo
        {
            serverID = group.Key,
            roleIDs = [.. group.Select(static (_, index) => new ClientRoleInfo { Item4 = index })],
        });
        return new BuffServerListDataEx
        {
            ListServerData = servers.FindAll(HasRoles),
            RecommendListServerData = [.. servers.Where(server => !isInQueue || server.nStatus < Full)
                .OrderBy(static server => server.nStatus >= Maintenance)
                .ThenBy(server => !HasRoles(server))
                .ThenBy(static server => server.suggeststatus == "1" ? 0 : 1).ThenBy(static server => server.nStatus)],
            LoginServerRoleInfo = JsonSerializer.Serialize(new ClientLoginServerAllRoleInfo { roleData = [.. rolesByServer] },
                JsonWithFields),
        };

        bool HasRoles(BuffServerInfo server) => roles.Exists(role => role.Data.ZoneID == server.nServerID);
    }

    /// <summary>Checks the name for a new character. Does not tell whether it is taken, because the request does not prove the identity of
    /// its sender.</summary>
    /// <returns>"name,true,0", or "name,false," and the error.</returns>
    private string CheckName(byte[] body)
    {
        var fields = ParseForm(body);
        var name = fields["roleName"] ?? "";
        var checksum = new Vrel.Contract.Crypt.CRCGetName();
        checksum.update(Encoding.UTF8.GetBytes(name));
        var isIntact = fields["CrcName"] == checksum.getValue().ToString(CultureInfo.InvariantCulture);
        var error = isIntact ? names.CheckFormat(name) : NameRules.Malformed;
        return $"{name.Replace(",", "")},{(error == 0 ? "true" : "false")},{error}";
    }

    private static NameValueCollection ParseForm(byte[] body) =>
        body.AsSpan().Count((byte)'&') < MaxFormFields ? HttpUtility.ParseQueryString(Encoding.UTF8.GetString(body)) : [];

    private static T ParseJson<T>(byte[] body) where T : class =>
        JsonSerializer.Deserialize<T>(body, JsonWithFields) ?? throw new JsonException();

    private static byte[] ToJson<T>(T answer) => JsonSerializer.SerializeToUtf8Bytes(answer, JsonWithFields);
}
