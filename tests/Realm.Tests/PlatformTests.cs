using System.Globalization;
using System.Text.Json;
using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;
using Vrel.Contract.Crypt;

namespace Dawnmere.Realms.Tests;

/// <summary>What the platform answers before anybody is on a server, and what a full server does.</summary>
public sealed class PlatformTests : IDisposable
{
    private const string Key = "0123456789ABCDEF";

    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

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
        Servers = [new(10003, "Lake") { IsRecommended = true }, new(10004, "Quay") { Maintenance = "Repairs" }, new(10005, "Hill") { OpensOn = "2026-06-01" }],
    });

    public void Dispose()
    {
        _realm.Stop();
        _http.Dispose();
        Directory.Delete(_folder, true);
    }

    [Fact]
    public async Task WhoeverShowsHisTokenGetsATicket()
    {
        var anna = LogIn("anna");
        var ticket = await Verify(anna.UserID, anna.UserToken);
        Assert.Equal((anna.UserID, "anna"), (ticket.strPlatformUserID, ticket.strAccountName));
        Assert.Equal(0, new TestPlayer(_realm.Address).LogIn(ticket));

        Assert.Equal("-1", (await Verify(anna.UserID, LogIn("bert").UserToken)).strPlatformUserID);
        Assert.Equal("-1", (await Verify(anna.UserID, anna.UserToken, "another key")).strPlatformUserID);
        Assert.True(await _realm.Ban("anna", DateTimeOffset.UtcNow.AddHours(1)));
        Assert.Matches("^-3:3[56]\\d\\d$", (await Verify(anna.UserID, anna.UserToken)).strPlatformUserID);
        Assert.Equal(-10009, new TestPlayer(_realm.Address).LogIn("anna", "secret"));
        Assert.Equal(-10, anna.JoinGameServer());
    }

    [Theory]
    [InlineData("[]", "-1")]
    [InlineData("{\"userId\":7}", "-1")]
    [InlineData("{", null)]
    [InlineData(null, null)]
    public async Task WhoeverShowsNonsenseGetsNoTicket(string? session, string? answer)
    {
        var request = new ClientVerifySIDData { strSID = session!, strMD5 = MD5Helper.get_md5_string(Key + session + "0") };
        using var response = await _http.PostAsync(_realm.FilesAddress + "account", new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(request, Fields)));
        var body = await response.Content.ReadAsByteArrayAsync();
        Assert.Equal(answer, body.Length == 0 ? null : JsonSerializer.Deserialize<ServerVerifySIDData>(body, Fields)!.strPlatformUserID);
    }

    [Fact]
    public async Task ServersAreListedWithTheirState()
    {
        var all = await Ask<BuffServerListData>("serverList", new ClientServerListData());
        Assert.Equal([1, 7, 8], all.ListServerData.Select(static server => server.nStatus));
        var anna = LogIn("anna");
        Assert.Empty((await Ask<BuffServerListDataEx>("myServerList", new ClientServerListData { strUID = anna.UserID })).ListServerData);
        anna.JoinGameServer();
        anna.ListRoles(10003);
        anna.CreateRole("Anna", zone: 10003);
        var mine = await Ask<BuffServerListDataEx>("myServerList", new ClientServerListData { strUID = anna.UserID });
        Assert.Equal(10003, Assert.Single(mine.ListServerData).nServerID);
        Assert.Equal((10003, 6), (mine.RecommendListServerData[0].nServerID, mine.RecommendListServerData[0].nStatus));
    }

    [Theory]
    [InlineData("Anna", null, "Anna,true,0")]
    [InlineData("Annabel", null, "Annabel,false,-5")]
    [InlineData("Anna", "7", "Anna,false,-3")]
    public async Task NamesAreJudged(string name, string? checksum, string answer)
    {
        var check = new CRCGetName();
        check.update(System.Text.Encoding.UTF8.GetBytes(name));
        var form = new Dictionary<string, string> { ["roleName"] = name, ["CrcName"] = checksum ?? check.getValue().ToString(CultureInfo.InvariantCulture) };
        var response = await _http.PostAsync(_realm.FilesAddress + "roleName", new FormUrlEncodedContent(form));
        Assert.Equal(answer, await response.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task WhoeverComesToAFullServerWaits()
    {
        var anna = LogIn("anna");
        var bert = LogIn("bert");
        anna.JoinGameServer();
        anna.ListRoles();
        bert.JoinGameServer();
        Assert.Equal(-1, bert.Ask(CMD_ROLE_LIST_NEW, $"{bert.UserID}:1").GetObject<RoleList4Selector>()!.retCode);
        Assert.Equal(["1", "60"], (await Hear(CMD_SPR_LOGIN_WAITING_INFO)).SVFields!);
        anna.Client.Dispose();
        Assert.Equal(1, (await Hear(CMD_ROLE_LIST_NEW)).GetObject<RoleList4Selector>()!.retCode);

        // Who has lost his line in the world comes back at once, also if it breaks again before he is there. Who only leaves out the list waits like everybody,
        // and so does whoever shows what was another's.
        var role = bert.CreateRole("Bert").RoleID;
        bert.Enter(role);
        bert.Client.Dispose();
        anna.SessionToken = -1;
        await RealmFixture.WhileTimePasses(_time, () => anna.JoinGameServer());
        anna.ListRoles();
        var own = anna.CreateRole("Anna").RoleID;
        var carl = LogIn("carl");
        carl.SessionToken = bert.SessionToken;
        carl.JoinGameServer();
        Assert.Equal(-1, carl.Ask(CMD_ROLE_LIST_NEW, $"{carl.UserID}:1").GetObject<RoleList4Selector>()!.retCode);
        carl.Client.Dispose();
        bert.JoinGameServer();
        bert.Client.Dispose();
        await RealmFixture.WhileTimePasses(_time, () => bert.JoinGameServer());
        Assert.Equal(role, bert.Enter(role).RoleID);
        anna.Client.Dispose();
        anna.SessionToken = -1;
        await RealmFixture.WhileTimePasses(_time, () => anna.JoinGameServer());
        anna.Client.Send((int)CMD_INIT_GAME, DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME { UserID = anna.UserID, RoleID = own }));
        var messages = new List<SVSocketConnectEventArgs>();
        await RealmFixture.WhileTimePasses(_time, () => anna.Client.Wait((int)CMD_SPR_LOGIN_WAITING_INFO, messages));
        Assert.DoesNotContain(messages, static message => message.CmdID == (int)CMD_INIT_GAME);

        Task<SVSocketConnectEventArgs> Hear(TCPGameServerCmds command) => RealmFixture.WhileTimePasses(_time, () => bert.Client.Wait((int)command));
    }

    [Fact]
    public async Task AnOrderIsPaidOnceAndByTheNextLoginAtTheLatest()
    {
        var anna = LogIn("anna");
        anna.JoinGameServer();
        anna.ListRoles();
        var role = anna.CreateRole("Anna").RoleID;
        Assert.Empty((await Order("9")).strExchangeOrder);
        Assert.Empty((await Order("6", key: "another key")).strExchangeOrder);
        foreach (var stranger in new[] { null, LogIn("bert").UserToken }) Assert.Empty((await Order("6", token: stranger)).strExchangeOrder);
        var order = (await Order("6")).strExchangeOrder;
        // What cannot be written down is not sold yet.
        using (WorldFile.Block(Path.Combine(_folder, "world.db")))
            Assert.Equal("-1", await Settle(order));
        Assert.Equal(["-2", "0", "-2"], [await Settle("anna's"), await Settle(order), await Settle(order)]);

        // An order that cannot be written down takes the place of none, and what was ordered for a hero who is no more goes to another.
        var open = (await Order("6")).strExchangeOrder;
        for (var i = 1; i < 20; i++) await Order("6");
        using (WorldFile.Block(Path.Combine(_folder, "world.db")))
            Assert.Empty((await Order("6")).strExchangeOrder);
        var other = anna.CreateRole("Hanna").RoleID;
        anna.Ask(CMD_PREREMOVE_ROLE, $"{anna.UserID}:{role}");
        Assert.Equal("0", await Settle(open));
        Assert.Equal(60, anna.Enter(other).UserMoney);
        anna.Client.Dispose();
        anna.JoinGameServer();
        anna.Ask(CMD_UNREMOVE_ROLE, $"{anna.UserID}:{role}");
        Assert.Equal(60, anna.Enter(role).UserMoney);

        async Task<ServerGetOrderData> Order(string money, string key = Key, string? token = "")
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
            using var request = new HttpRequestMessage(HttpMethod.Post, _realm.FilesAddress + "pay/") { Content = new FormUrlEncodedContent(form) };
            if (token != null) request.Headers.Authorization = new("Bearer", token.Length > 0 ? token : anna.UserToken);
            using var response = await _http.SendAsync(request);
            return JsonSerializer.Deserialize<ServerGetOrderData>(await response.Content.ReadAsByteArrayAsync(), Fields)!;
        }

        async Task<string> Settle(string id)
        {
            var form = new Dictionary<string, string> { ["uid"] = anna.UserID, ["order"] = id };
            using var response = await _http.PostAsync(_realm.FilesAddress + "pay/exchangeresult.php?kychannel=desktop002", new FormUrlEncodedContent(form));
            return await response.Content.ReadAsStringAsync();
        }
    }

    private TestPlayer LogIn(string name)
    {
        var player = new TestPlayer(_realm.Address);
        Assert.Equal(0, player.LogIn(name, "secret"));
        return player;
    }

    private Task<ServerVerifySIDData> Verify(string user, string token, string key = Key)
    {
        var request = new ClientVerifySIDData { strSID = JsonSerializer.Serialize(new { userId = user, token }), lTime = 5 };
        request.strMD5 = MD5Helper.get_md5_string(key + request.strSID + "5");
        return Ask<ServerVerifySIDData>("account", request);
    }

    private async Task<T> Ask<T>(string path, object question)
    {
        using var response = await _http.PostAsync(_realm.FilesAddress + path, new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(question, question.GetType(), Fields)));
        return JsonSerializer.Deserialize<T>(await response.Content.ReadAsByteArrayAsync(), Fields)!;
    }
}
