using System.Collections.Specialized;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Web;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Content;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Platform;

/// <summary>What a platform answers before anybody logs in to a server: who a player is, which servers there are, and what one may be called.</summary>
internal sealed class PlatformApi(AccountStore registry, NameRules names, SessionList crowd, RealmOptions options, PaymentService till, int port)
{
    private const int Smooth = 1, Busy = 5, Full = 6, Maintenance = 7, ToBeOpened = 8;
    private const string Unknown = "-1", Banned = "-3:";

    /// <summary>More than any client sends. Thousands of empty ones would fill the memory.</summary>
    private const int MostFields = 50;

    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <returns>None for a service that there is not.</returns>
    public async Task<byte[]?> Answer(PlatformRequest question)
    {
        var body = question.Body;
        try
        {
            return question.Service switch
            {
                "account" => Json(Verify(Read<ClientVerifySIDData>(body))),
                "serverList" => Json(new BuffServerListData { ListServerData = All(question.Host), ServerCount = options.Servers.Count }),
                "myServerList" => Json(Recommend(Read<ClientServerListData>(body).strUID, question.Host)),
                "queueMyServerList" => Json(Recommend(Read<ClientServerListData>(body).strUID, question.Host, forWhoWaits: true)),
                "roleName" => Encoding.UTF8.GetBytes(JudgeName(body)),
                "pay" => await till.Order(Form(body), question.Token),
                "exchangeresult.php" => Encoding.UTF8.GetBytes(await till.Settle(Form(body))),
                _ => null,
            };
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>Somebody who has logged in with a password shows the token that he got for it.</summary>
    private ServerVerifySIDData Verify(ClientVerifySIDData question)
    {
        var refusal = new ServerVerifySIDData { strPlatformUserID = Unknown };
        if (!IsSigned(question))
            return refusal;
        using var session = JsonDocument.Parse(question.strSID ?? "");
        var now = options.Time.GetUtcNow();
        if (registry.Find(Text("userId")) is not { Password: not null } account || !UserToken.IsValid(registry.Signer, Text("token"), account.ID, now))
            return refusal;
        if (account.BannedUntil > now)
            return new ServerVerifySIDData { strPlatformUserID = Banned + ((long)(account.BannedUntil.Value - now).TotalSeconds).ToString(CultureInfo.InvariantCulture) };
        return PlatformTicket.Issue(registry.Signer, account, now);

        string Text(string key) => session.RootElement.ValueKind == JsonValueKind.Object && session.RootElement.TryGetProperty(key, out var value)
            && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
    }

    private bool IsSigned(ClientVerifySIDData question) => question.strMD5 ==
        MD5Helper.get_md5_string(options.PlatformKey + question.strSID + question.lTime.ToString(CultureInfo.InvariantCulture));

    private List<BuffServerInfo> All(string host) => [.. options.Servers.Select((server, order) => Show(server, order, host))];

    private BuffServerInfo Show(RealmServer server, int order, string host)
    {
        var players = crowd.Count(visitor => visitor.Zone == server.Id);
        return new BuffServerInfo
        {
            nServerOrder = order,
            nServerID = server.Id,
            nOnlineNum = players,
            strServerName = server.Name,
            strStartTime = server.OpensOn,
            nStatus = server.Maintenance.Length > 0 ? Maintenance : server.OpensOn.Length > 0 ? ToBeOpened : Load(),
            strURL = host,
            nServerPort = port,
            strMaintainTxt = server.Maintenance,
            strMaintainStarTime = server.ClosedFrom,
            strMaintainTerminalTime = server.ClosedUntil,
            newstatus = server.IsNew ? "1" : "0",
            suggeststatus = server.IsRecommended ? "1" : "0",
        };
    }

    private int Load() => options.Places == 0 ? Smooth : crowd.Count(static visitor => visitor.HasPlace) switch
    {
        var inside when inside >= options.Places => Full,
        var inside when inside * 4 >= options.Places * 3 => Busy,
        _ => Smooth,
    };

    /// <summary>Where the account has roles, by number only: the question carries no proof of who asks.</summary>
    /// <param name="forWhoWaits">Whoever leaves a queue loses his place in it: only for a server that has room.</param>
    private BuffServerListDataEx Recommend(string? userID, string host, bool forWhoWaits = false)
    {
        var servers = All(host);
        var roles = registry.Find(userID)?.Roles ?? [];
        return new BuffServerListDataEx
        {
            ListServerData = servers.FindAll(server => roles.Exists(role => role.Data.ZoneID == server.nServerID)),
            RecommendListServerData = [.. servers.Where(server => !forWhoWaits || server.nStatus < Full).OrderBy(static server => server.nStatus >= Maintenance)
                .ThenBy(static server => server.suggeststatus == "1" ? 0 : 1).ThenBy(static server => server.nStatus)],
            LoginServerRoleInfo = JsonSerializer.Serialize(new ClientLoginServerAllRoleInfo
            {
                roleData = [.. roles.GroupBy(static role => role.Data.ZoneID).Select(static zone => new ClientLoginServerRoleInfo
                    { serverID = zone.Key, roleIDs = [.. zone.Select(static (_, place) => new ClientRoleInfo { Item4 = place })] })],
            }, Fields),
        };
    }

    /// <summary>"name,true,0", or "name,false," and the reason. Whether somebody has the name already is told to whoever makes a role, not to strangers.</summary>
    private string JudgeName(byte[] question)
    {
        var fields = Form(question);
        var name = fields["roleName"] ?? "";
        var sum = new Vrel.Contract.Crypt.CRCGetName();
        sum.update(Encoding.UTF8.GetBytes(name));
        var reason = fields["CrcName"] == sum.getValue().ToString(CultureInfo.InvariantCulture) ? names.CheckFormat(name) : NameRules.Malformed;
        return $"{name.Replace(",", "")},{(reason == 0 ? "true" : "false")},{reason}";
    }

    private static NameValueCollection Form(byte[] question) =>
        question.AsSpan().Count((byte)'&') < MostFields ? HttpUtility.ParseQueryString(Encoding.UTF8.GetString(question)) : [];

    private static T Read<T>(byte[] question) where T : class => JsonSerializer.Deserialize<T>(question, Fields) ?? throw new JsonException();

    private static byte[] Json<T>(T answer) => JsonSerializer.SerializeToUtf8Bytes(answer, Fields);
}
