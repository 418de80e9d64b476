using System.Text;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>What the realm does not let pass, and how it says so.</summary>
public sealed class RefusalTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    [Fact]
    public void AccountsAreProtected()
    {
        var anna = Player();
        Assert.Equal(-10007, new TestPlayer(Realm.Address).LogIn("Anna", "guess"));
        Assert.Equal(-10007, new TestPlayer(Realm.Address).LogIn("bert", ""));
        // Nobody sees that he has typed a blank.
        var again = new TestPlayer(Realm.Address);
        Assert.Equal((0, anna.UserID), (again.LogIn("Anna ", "secret"), again.UserID));

        var ticket = Realm.IssueTicket("guest77", "Guest");
        ticket.strPlatformUserID = anna.UserID;
        Assert.Equal(-30002, new TestPlayer(Realm.Address).LogIn(ticket));
        Assert.Equal(-30002, new TestPlayer(Realm.Address).LogIn(Realm.IssueTicket(anna.UserID, "Anna")));
        ticket = Realm.IssueTicket("guest77", "Guest");
        Time.Advance(TimeSpan.FromDays(2));
        Assert.Equal(-30003, new TestPlayer(Realm.Address).LogIn(ticket));

        Assert.Equal(-3, anna.JoinGameServer(version: 20140623));
        anna.Client.WaitForClose();
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(-1, new TestPlayer(Realm.Address) { UserID = anna.UserID, UserToken = "1.AB" }.JoinGameServer());
        var bert = Player("bert");
        Assert.Equal(-1, new TestPlayer(Realm.Address) { UserID = anna.UserID, UserToken = bert.UserToken }.JoinGameServer());
        Time.Advance(TimeSpan.FromDays(7));
        Assert.Equal(-1, bert.JoinGameServer());
    }

    [Fact]
    public async Task PasswordsCannotBeTriedOutAndTheOwnerComesInAllTheSame()
    {
        Player();
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Guess($"guess {i}"));
        var start = Time.GetUtcNow();
        var next = Task.Run(() => Guess("guess 11"));
        var owner = Task.Run(() => Guess("secret"));
        Assert.Equal((-10007, 0), await WhileTimePasses(Time, () => (next.Result, owner.Result)));
        Assert.True(Time.GetUtcNow() - start >= TimeSpan.FromSeconds(10));
        Time.Advance(TimeSpan.FromHours(1));
        for (var i = 0; i < 12; i++) Assert.Equal(0, Guess("secret"));

        int Guess(string password)
        {
            using var player = new TestPlayer(Realm.Address);
            return player.LogIn("anna", password);
        }
    }

    /// <summary>One guess is looked at in five seconds, whoever else comes. The card of another account helps nobody.</summary>
    [Fact]
    public async Task WhoHasBeenInDoesNotWaitBehindStrangers()
    {
        var known = Player().KnownClientCard;
        var stranger = Player("bert").KnownClientCard;
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Try("guess", null));
        var start = Time.GetUtcNow();
        var guesses = Enumerable.Range(0, 3).Select(_ => Task.Run(() => Try("guess", stranger))).ToList();
        await Task.Delay(300);
        for (var i = 0; i < 12; i++) Assert.Equal(0, Try("secret", known));
        Assert.DoesNotContain(guesses, static guess => guess.IsCompleted);
        // Nor does a thief of the card guess on and on.
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Try("guess", known));
        guesses.Add(Task.Run(() => Try("guess", known)));
        await WhileTimePasses(Time, () => Task.WhenAll(guesses).Result);
        Assert.True(Time.GetUtcNow() - start >= TimeSpan.FromSeconds(20));

        int Try(string password, string? card)
        {
            using var player = new TestPlayer(Realm.Address) { KnownClientCard = card };
            return player.LogIn("anna", password);
        }
    }

    [Fact]
    public void OnlyGoodNamesAreTaken()
    {
        var bert = Choosing("bert");
        foreach (var name in new[] { "Bert", "Wera", "Emma" }) bert.CreateRole(name);
        var player = Choosing();
        var roleID = player.CreateRole("Anna").RoleID;
        foreach (var (name, reason) in new[]
        {
            ("Annabel", -5), ("A", -3), ("", -3), ("An na", -3), ("A:na", -3), ("[ff0]", -3), ("A\u200Bna", -3),
            ("Badger", -3), ("bert", -4),
            ("bеrt", -4), ("ВЕRТ", -4), ("Ｂｅｒｔ", -4), ("Bert\u3164", -3), ("Be\u0307rt", -3), ("Be\u05BCrt", -3), ("GM", -4), ("VVera", -4), ("Ernma", -4),
                ("Bert\uFFFC", -3), ("ﬁona", -3), ("ⓖⓜ", -3), ("Gⓜ", -3), ("ɢᴍ", -3), ("ᴳᴹ", -3), ("ℊ1", -3), ("A⸻", -3), ("Aﷺ", -3), ("①②", -3),
                ("Bert：", -3), ("［Bert", -3), ("gмBob", -4), ("G.M.", -4), ("SуstеM", -4), ("SYSTEM", -4), ("系统", -4), ("管理员", -4),
            ("老约翰", -4), ("OldJo", -4), ("0ld-Jо", -4),
        })
        {
            Time.Advance(TimeSpan.FromMinutes(1));
            Assert.Equal((name, reason), (name, player.CreateRole(name).Err));
            var renamed = player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:{name}").SVFields!;
            Assert.Equal([$"{roleID}", name.Replace(":", ""), $"{reason}"], renamed);
        }
        for (var i = 0; i < 8; i++) player.CreateRole("");
        Assert.Equal("-7", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:Hanna").SVFields![2]);
        Time.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("1", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:Hanna").SVFields![2]);
        Assert.Equal("Hanna", player.ListRoles().Single().RoleName);
        Time.Advance(TimeSpan.FromMinutes(1));
        // A variant of his own name is his.
        Assert.Equal("1", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:HANNА").SVFields![2]);
        Assert.Equal(1, Choosing("carl").CreateRole("Anna").Err);
        var dora = Choosing("dora");
        var others = Choosing("emil");
        foreach (var name in new[] { "José", "Jose", "安娜", "安那" }) Assert.Equal((name, 1), (name, dora.CreateRole(name).Err));
        foreach (var name in new[] { "土土", "士士", "Вова", "Sigmar" }) Assert.Equal((name, 1), (name, others.CreateRole(name).Err));
        Assert.Equal(1, Choosing("fina").CreateRole("★二〇サー").Err);
    }

    [Fact]
    public void RolesAreMadeWithinLimits()
    {
        var player = Choosing();
        Assert.Equal(-1001, player.CreateRole("Anna", zone: 2).Err);
        Assert.Equal(-2, player.CreateRole("Anna", occupation: 3).Err);
        for (var i = 0; i < 4; i++) Assert.Equal(1, player.CreateRole($"Anna{i}").Err);
        Assert.Equal(-2, player.CreateRole("Anna4").Err);
        player.ListRoles(zone: 2);
        Assert.Equal(1, player.CreateRole("Anna5", zone: 2).Err);

        for (var i = 0; i < 2; i++) player.CreateRole("");
        Time.Advance(TimeSpan.FromSeconds(20));
        var refusal = player.CreateRole("Anna6", zone: 2);
        Assert.Equal((-7, 40), (refusal.Err, refusal.LeftTime));
        Time.Advance(TimeSpan.FromSeconds(40));
        Assert.Equal(1, player.CreateRole("Anna6", zone: 2).Err);
    }

    [Fact]
    public void NobodyTouchesTheRolesOfOthers()
    {
        Playing("bert", out var otherRoleID);
        var player = Choosing();
        Assert.Equal(-1, player.Enter(otherRoleID).RoleID);
        Assert.Equal(["-1"], player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{otherRoleID}").SVFields!);
        Assert.Equal(["-1"], player.Ask(CMD_UNREMOVE_ROLE, $"{player.UserID}:{otherRoleID}").SVFields!);
        Assert.Equal("-3", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{otherRoleID}:Mine").SVFields![2]);
    }

    [Theory]
    [InlineData("arrived", CMD_ROLE_LIST_NEW, "{0}:1")]
    [InlineData("arrived", CMD_INIT_GAME, "")]
    [InlineData("arrived", CMD_SPR_MOVE, "")]
    [InlineData("choosing", CMD_LOGIN_ON, "")]
    [InlineData("choosing", CMD_PLAY_GAME, "{1}")]
    [InlineData("choosing", CMD_ROLE_LIST_NEW, "somebody:1")]
    [InlineData("choosing", CMD_ROLE_LIST_NEW, "{0}")]
    [InlineData("choosing", CMD_ROLE_LIST_NEW, "{0}:one")]
    [InlineData("choosing", CMD_CREATE_ROLE, "no record")]
    [InlineData("playing", CMD_ROLE_LIST_NEW, "{0}:1")]
    [InlineData("playing", CMD_PLAY_GAME, "17")]
    [InlineData("playing", CMD_SPR_CLIENTHEART, "")]
    public void WhoeverLeavesTheRoadIsSentAway(string state, TCPGameServerCmds command, string body)
    {
        var roleID = 0;
        var player = state == "playing" ? Playing("anna", out roleID) : state == "choosing" ? Choosing() : Player();
        using var client = state == "arrived" ? new TestClient(Realm.Address) : player.Client;
        client.Send((int)command, string.Format(body, player.UserID, roleID));
        client.WaitForClose();
        Assert.True(player.JoinGameServer() > 0);
    }

    [Fact]
    public void WhoeverSaysNothingIsSentAway()
    {
        using var silent = new TestClient(Realm.Address);
        var player = Choosing();
        Time.Advance(TimeSpan.FromSeconds(40));
        silent.WaitForClose();
        player.ListRoles();
    }

    /// <summary>Else whoever guesses could fill the realm with lines that wait for their turn.</summary>
    [Fact]
    public void NobodyWaitsWithoutEndForHisGuess()
    {
        Player();
        for (var i = 0; i < 10; i++) new TestPlayer(Realm.Address).LogIn("anna", "guess");
        var guesses = Enumerable.Range(0, 9).Select(_ => new TestClient(Realm.Address)).ToList();
        foreach (var guess in guesses)
            guess.Send((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
            DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1 { VerSign = TCPCmdProtocolVer.VerSign, strUserName = "anna", strPassWord = "guess" }));
        Choosing("bert");
        Pass(40);
        foreach (var guess in guesses) guess.WaitForClose();
    }

    [Fact]
    public void ASmallPacketMayNotHoldALargeRecord()
    {
        using var client = new TestClient(Realm.Address);
        client.Send((int)TCPLoginServerCmds.CMD_LOGIN_ON1, DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1 { strUserName = new string('a', 1 << 20) }));
        client.WaitForClose();
    }

    /// <summary>Else whoever comes again and again could fill the disk.</summary>
    [Fact]
    public void NonsenseIsLoggedNowAndThen()
    {
        var log = OBDebug.EngineLog;
        var lines = 0;
        OBDebug.EngineLog = (message, _, _) => lines += message.Contains("bad packet") ? 1 : 0;
        for (var round = 1; round <= 2; round++)
        {
            for (var i = 0; i < 30; i++)
            {
                using var client = new TestClient(Realm.Address);
                client.Send((int)CMD_SPR_CHAT, "nonsense");
                client.WaitForClose();
            }
            Choosing($"anna{round}");
            Assert.Equal(20 * round, lines);
            Time.Advance(TimeSpan.FromMinutes(1));
        }
        OBDebug.EngineLog = log;
    }

    /// <summary>A halted line brings all at once. It is read as fast as it is served.</summary>
    [Fact]
    public void NobodyIsSentAwayForTellingMuch()
    {
        var player = Playing("anna", out var id);
        for (var i = 0; i < 5000; i++) player.Client.Send((int)CMD_SYNC_TIME, $"{id}:{i}");
        for (var i = 0; i < 5000; i++) Assert.Equal($"{i}", player.Client.Wait((int)CMD_SYNC_TIME).SVFields![1]);
    }
}
