using System.Globalization;
using System.Text.Json;
using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;
using Vrel.Contract.Crypt;

namespace Dawnmere.Realms.Tests;

/// <summary>The services of the platform, and the queue of a full server.</summary>
public sealed class PlatformTests : IDisposable
{
    private const string Key = "0123456789ABCDEF";

    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly HttpClient _http = new();
    private readonly FakeTimeProvider _time = new(DateTimeOffset.UtcNow);
    private readonly Realm _realm;

    public PlatformTests() => _realm = Realm.Start(new RealmOptions
    {
        Time = _time,
        PackageFolder = _folder,
        DatabaseFile = Path.Combine(_folder, "world.db"),
        PlatformKey = Key,
        MaxPlayers = 1,
        Servers = [new(10003, "Lake") { IsRecommended = true }, new(10004, "Quay") { Maintenance = "Repairs" },
            new(10005, "Hill") { OpensOn = "2026-06-01" }],
    });

    public void Dispose()
    {
        _realm.Stop();
        _http.Dispose();
        Directory.Delete(_folder, true);
    }

    [Fact]
    public async Task Ticket_requires_a_valid_token_and_no_ban()
    {
        var anna = LogIn("anna");
        var ticket = await RequestTicket(anna.UserID, anna.UserToken);
        Assert.Equal((anna.UserID, "anna"), (ticket.strPlatformUserID, ticket.strAccountName));
        Assert.Equal(0, new TestPlayer(_realm.Address).LogIn(ticket));

        Assert.Equal("-1", (await RequestTicket(anna.UserID, LogIn("bert").UserToken)).strPlatformUserID);
        Assert.Equal("-1", (await RequestTicket(anna.UserID, anna.UserToken, "another key")).strPlatformUserID);
        Assert.True(await _realm.Ban("anna", DateTimeOffset.UtcNow.AddHours(1)));
        Assert.Matches("^-3:3[56]\\d\\d$", (await RequestTicket(anna.UserID, anna.UserToken)).strPlatformUserID);
        Assert.Equal(-10009, new TestPlayer(_realm.Address).LogIn("anna", "secret"));
        Assert.Equal(-10, anna.JoinGameServer());
    }

    [Theory]
    [InlineData("[]", "-1")]
    [InlineData("{\"userId\":7}", "-1")]
    [InlineData("{", null)]
    [InlineData(null, null)]
    public async Task Invalid_session_gets_no_ticket(string? session, string? answer)
    {
        var request = new ClientVerifySIDData { strSID = session!, strMD5 = MD5Helper.get_md5_string(Key + session + "0") };
        using var response = await _http.PostAsync(_realm.FilesAddress + "account",
            new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(request, WithFields)));
        var body = await response.Content.ReadAsByteArrayAsync();
        Assert.Equal(answer, body.Length == 0
            ? null : JsonSerializer.Deserialize<ServerVerifySIDData>(body, WithFields)!.strPlatformUserID);
    }

    [Fact]
    public async Task Server_list_contains_the_state_of_each_server()
    {
        var all = await Post<BuffServerListData>("serverList", new ClientServerListData());
        Assert.Equal([1, 7, 8], all.ListServerData.Select(static server => server.nStatus));
        var anna = LogIn("anna");
        Assert.Empty((await Post<BuffServerListDataEx>("myServerList", new ClientServerListData { strUID = anna.UserID })).ListServerData);
        anna.JoinGameServer();
        anna.ListRoles(10003);
        anna.CreateRole("Anna", zone: 10003);
        var ownServers = await Post<BuffServerListDataEx>("myServerList", new ClientServerListData { strUID = anna.UserID });
        Assert.Equal(10003, Assert.Single(ownServers.ListServerData).nServerID);
        Assert.Equal((10003, 6), (ownServers.RecommendListServerData[0].nServerID, ownServers.RecommendListServerData[0].nStatus));
    }

    [Theory]
    [InlineData("Anna", null, "Anna,true,0")]
    [InlineData("Annabel", null, "Annabel,false,-5")]
    [InlineData("Anna", "7", "Anna,false,-3")]
    public async Task Character_name_is_checked(string name, string? checksum, string answer)
    {
        var check = new CRCGetName();
        check.update(System.Text.Encoding.UTF8.GetBytes(name));
        var form = new Dictionary<string,
            string>
        { ["roleName"] = name, ["CrcName"] = checksum ?? check.getValue().ToString(CultureInfo.InvariantCulture) };
        var response = await _http.PostAsync(_realm.FilesAddress + "roleName", new FormUrlEncodedContent(form));
        Assert.Equal(answer, await response.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task Player_waits_until_a_full_server_has_room()
    {
        var anna = LogIn("anna");
        var bert = LogIn("bert");
        anna.JoinGameServer();
        anna.ListRoles();
        bert.JoinGameServer();
        Assert.Equal(-1, bert.Ask(CMD_ROLE_LIST_NEW, $"{bert.UserID}:1").GetObject<RoleList4Selector>()!.retCode);
        Assert.Equal(["1", "60"], (await WaitFor(CMD_SPR_LOGIN_WAITING_INFO)).SVFields!);
        anna.Client.Dispose();
        Assert.Equal(1, (await WaitFor(CMD_ROLE_LIST_NEW)).GetObject<RoleList4Selector>()!.retCode);

        // A player who was in the world comes back at once, even if his connection breaks again before he arrives. A client that only skips
        // the character list has to wait, and so does one that sends the token of another player.
        var role = bert.CreateRole("Bert").RoleID;
        bert.Enter(role);
        bert.Client.Dispose();
        anna.SessionToken = -1;
        await RealmFixture.RunWhileTimeAdvances(_time, () => anna.JoinGameServer());
        anna.ListRoles();
        var annaRoleID = anna.CreateRole("Anna").RoleID;
        var carl = LogIn("carl");
        carl.SessionToken = bert.SessionToken;
        carl.JoinGameServer();
        Assert.Equal(-1, carl.Ask(CMD_ROLE_LIST_NEW, $"{carl.UserID}:1").GetObject<RoleList4Selector>()!.retCode);
        carl.Client.Dispose();
        bert.JoinGameServer();
        bert.Client.Dispose();
        await RealmFixture.RunWhileTimeAdvances(_time, () => bert.JoinGameServer());
        Assert.Equal(role, bert.Enter(role).RoleID);
        anna.Client.Dispose();
        anna.SessionToken = -1;
        await RealmFixture.RunWhileTimeAdvances(_time, () => anna.JoinGameServer());
        anna.Client.Send((int)CMD_INIT_GAME, DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME { UserID = anna.UserID, RoleID = annaRoleID }));
        var messages = new List<SVSocketConnectEventArgs>();
        await RealmFixture.RunWhileTimeAdvances(_time, () => anna.Client.Wait((int)CMD_SPR_LOGIN_WAITING_INFO, messages));
        Assert.DoesNotContain(messages, static message => message.CmdID == (int)CMD_INIT_GAME);

        Task<SVSocketConnectEventArgs> WaitFor(TCPGameServerCmds command) =>
            RealmFixture.RunWhileTimeAdvances(_time, () => bert.Client.Wait((int)command));
    }

    [Fact]
    public async Task Purchase_is_delivered_once_and_at_the_next_login_at_the_latest()
    {
        var anna = LogIn("anna");
        anna.JoinGameServer();
        anna.ListRoles();
        var role = anna.CreateRole("Anna").RoleID;
        Assert.Empty((await CreateOrder("9")).strExchangeOrder);
        Assert.Empty((await CreateOrder("6", key: "another key")).strExchangeOrder);
        foreach (var stranger in new[] { null, LogIn("bert").UserToken })
            Assert.Empty((await CreateOrder("6", token: stranger)).strExchangeOrder);
        var order = (await CreateOrder("6")).strExchangeOrder;
        // A purchase that cannot be saved is not delivered yet.
        using (WorldFile.Block(Path.Combine(_folder, "world.db")))
            Assert.Equal("-1", await Pay(order));
        Assert.Equal(["-2", "0", "-2"], [await Pay("anna's"), await Pay(order), await Pay(order)]);

        // An order that cannot be saved replaces no other order. A purchase for a deleted hero is delivered to another one.
        var openOrder = (await CreateOrder("6")).strExchangeOrder;
        for (var i = 1; i < 20; i++) await CreateOrder("6");
        using (WorldFile.Block(Path.Combine(_folder, "world.db")))
            Assert.Empty((await CreateOrder("6")).strExchangeOrder);
        var other = anna.CreateRole("Hanna").RoleID;
        anna.Ask(CMD_PREREMOVE_ROLE, $"{anna.UserID}:{role}");
        Assert.Equal("0", await Pay(openOrder));
        Assert.Equal(60, anna.Enter(other).UserMoney);
        anna.Client.Dispose();
        anna.JoinGameServer();
        anna.Ask(CMD_UNREMOVE_ROLE, $"{anna.UserID}:{role}");
        Assert.Equal(60, anna.Enter(role).UserMoney);

        async Task<ServerGetOrderData> CreateOrder(string money, string key = Key, string? token = "")
        {
            var form = new Dictionary<string, string>
            {
                ["strPlatform"] = "desktop",
                ["strUserID"] = anna.UserID,
                ["nServerID"] = "1",
                ["lTime"] = "5",
                ["roleId"] = $"{role}",
                ["ZhiGouID"] = money == "9" ? "1" : "0",
                ["strMoney"] = money,
                ["strMD5"] = MD5Helper.get_md5_string($"{key}desktop{anna.UserID}{money}15"),
            };
            using var request = new HttpRequestMessage(HttpMethod.Post,
                _realm.FilesAddress + "pay/")
            { Content = new FormUrlEncodedContent(form) };
            if (token != null) request.Headers.Authorization = new("Bearer", token.Length > 0 ? token : anna.UserToken);
            using var response = await _http.SendAsync(request);
            return JsonSerializer.Deserialize<ServerGetOrderData>(await response.Content.ReadAsByteArrayAsync(), WithFields)!;
        }

        async Task<string> Pay(string id)
        {
            var form = new Dictionary<string, string> { ["uid"] = anna.UserID, ["order"] = id };
            using var response = await _http.PostAsync(_realm.FilesAddress + "pay/exchangeresult.php?kychannel=desktop002",
                new FormUrlEncodedContent(form));
            return await response.Content.ReadAsStringAsync();
        }
    }

    private TestPlayer LogIn(string name)
    {
        var player = new TestPlayer(_realm.Address);
        Assert.Equal(0, player.LogIn(name, "secret"));
        return player;
    }

    private Task<ServerVerifySIDData> RequestTicket(string user, string token, string key = Key)
    {
        var request = new ClientVerifySIDData { strSID = JsonSerializer.Serialize(new { userId = user, token }), lTime = 5 };
        request.strMD5 = MD5Helper.get_md5_string(key + request.strSID + "5");
        return Post<ServerVerifySIDData>("account", request);
    }

    private async Task<T> Post<T>(string path, object question)
    {
        using var response = await _http.PostAsync(_realm.FilesAddress + path,
            new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(question, question.GetType(), WithFields)));
        return JsonSerializer.Deserialize<T>(await response.Content.ReadAsByteArrayAsync(), WithFields)!;
    }
}
