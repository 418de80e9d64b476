using System.Text;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Requests that the server refuses, and its answers.</summary>
public sealed class RefusalTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    [Fact]
    public void Login_needs_a_valid_password_ticket_or_token()
    {
        var anna = LogIn();
        Assert.Equal(-10007, new TestPlayer(Realm.Address).LogIn("Anna", "guess"));
        Assert.Equal(-10007, new TestPlayer(Realm.Address).LogIn("bert", ""));
        // A space at the end is ignored, because the player cannot see it.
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
        var bert = LogIn("bert");
        Assert.Equal(-1, new TestPlayer(Realm.Address) { UserID = anna.UserID, UserToken = bert.UserToken }.JoinGameServer());
        Time.Advance(TimeSpan.FromDays(7));
        Assert.Equal(-1, bert.JoinGameServer());
    }

    [Fact]
    public async Task Password_guesses_are_slowed_down_but_do_not_lock_out_the_owner()
    {
        LogIn();
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Guess($"guess {i}"));
        var start = Time.GetUtcNow();
        var next = Task.Run(() => Guess("guess 11"));
        var owner = Task.Run(() => Guess("secret"));
        Assert.Equal((-10007, 0), await RunWhileTimeAdvances(Time, () => (next.Result, owner.Result)));
        Assert.True(Time.GetUtcNow() - start >= TimeSpan.FromSeconds(10));
        Time.Advance(TimeSpan.FromHours(1));
        for (var i = 0; i < 12; i++) Assert.Equal(0, Guess("secret"));

        int Guess(string password)
        {
            using var player = new TestPlayer(Realm.Address);
            return player.LogIn("anna", password);
        }
    }

    /// <summary>One guess is checked every five seconds, from whatever address it comes. A token that belongs to another account does not
    /// help.</summary>
    [Fact]
    public async Task Known_client_does_not_wait_behind_password_guesses()
    {
        var token = LogIn().KnownClientToken;
        var otherToken = LogIn("bert").KnownClientToken;
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Try("guess", null));
        var start = Time.GetUtcNow();
        var guesses = Enumerable.Range(0, 3).Select(_ => Task.Run(() => Try("guess", otherToken))).ToList();
        await Task.Delay(300);
        for (var i = 0; i < 12; i++) Assert.Equal(0, Try("secret", token));
        Assert.DoesNotContain(guesses, static guess => guess.IsCompleted);
        // Guesses with a stolen token are slowed down, too.
        for (var i = 0; i < 10; i++) Assert.Equal(-10007, Try("guess", token));
        guesses.Add(Task.Run(() => Try("guess", token)));
        await RunWhileTimeAdvances(Time, () => Task.WhenAll(guesses).Result);
        Assert.True(Time.GetUtcNow() - start >= TimeSpan.FromSeconds(20));

        int Try(string password, string? token)
        {
            using var player = new TestPlayer(Realm.Address) { KnownClientToken = token };
            return player.LogIn("anna", password);
        }
    }

    [Fact]
    public void Invalid_and_confusable_character_names_are_refused()
    {
        var bert = OpenCharacterList("bert");
        foreach (var name in new[] { "Bert", "Wera", "Emma" }) bert.CreateRole(name);
        var player = OpenCharacterList();
        var roleID = player.CreateRole("Anna").RoleID;
        foreach (var (name, reason) in new[]
        {
            ("Annabel", -5), ("A", -3), ("", -3), ("An na", -3), ("A:na", -3), ("[ff0]", -3), ("A\u200Bna", -3),
            ("Badger", -3), ("bert", -4),
            ("bеrt", -4), ("ВЕRТ", -4), ("Ｂｅｒｔ", -4), ("Bert\u3164", -3), ("Be\u0307rt", -3), ("Be\u05BCrt", -3), ("GM", -4),
                ("VVera", -4), ("Ernma", -4),
                ("Bert\uFFFC", -3), ("ﬁona", -3), ("ⓖⓜ", -3), ("Gⓜ", -3), ("ɢᴍ", -3), ("ᴳᴹ", -3), ("ℊ1", -3), ("A⸻", -3), ("Aﷺ", -3),
                    ("①②", -3),
                ("Bert：", -3), ("［Bert", -3), ("gмBob", -4), ("G.M.", -4), ("SуstеM", -4), ("SYSTEM", -4), ("系统", -4), ("管理员", -4),
            ("老约翰", -4), ("OldJo", -4), ("0ld-Jо", -4),
        })
        {
            Time.Advance(TimeSpan.FromMinutes(1));
            Assert.Equal((name, reason), (name, player.CreateRole(name).Err));
            var renameResult = player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:{name}").SVFields!;
            Assert.Equal([$"{roleID}", name.Replace(":", ""), $"{reason}"], renameResult);
        }
        for (var i = 0; i < 8; i++) player.CreateRole("");
        Assert.Equal("-7", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:Hanna").SVFields![2]);
        Time.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("1", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:Hanna").SVFields![2]);
        Assert.Equal("Hanna", player.ListRoles().Single().RoleName);
        Time.Advance(TimeSpan.FromMinutes(1));
        // A similar name is allowed if the old one belongs to the same character.
        Assert.Equal("1", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{roleID}:HANNА").SVFields![2]);
        Assert.Equal(1, OpenCharacterList("carl").CreateRole("Anna").Err);
        var dora = OpenCharacterList("dora");
        var others = OpenCharacterList("emil");
        foreach (var name in new[] { "José", "Jose", "安娜", "安那" }) Assert.Equal((name, 1), (name, dora.CreateRole(name).Err));
        foreach (var name in new[] { "土土", "士士", "Вова", "Sigmar" }) Assert.Equal((name, 1), (name, others.CreateRole(name).Err));
        Assert.Equal(1, OpenCharacterList("fina").CreateRole("★二〇サー").Err);
    }

    [Fact]
    public void Number_of_characters_and_attempts_to_create_them_are_limited()
    {
        var player = OpenCharacterList();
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
    public void Player_cannot_use_the_characters_of_others()
    {
        EnterWorld("bert", out var otherRoleID);
        var player = OpenCharacterList();
        Assert.Equal(-1, player.Enter(otherRoleID).RoleID);
        Assert.Equal(["-1"], player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{otherRoleID}").SVFields!);
        Assert.Equal(["-1"], player.Ask(CMD_UNREMOVE_ROLE, $"{player.UserID}:{otherRoleID}").SVFields!);
        Assert.Equal("-3", player.Ask(CMD_SPR_CHANGEROLENAME, $"{player.UserID}:{otherRoleID}:Mine").SVFields![2]);
    }

    [Theory]
    [InlineData("connected", CMD_ROLE_LIST_NEW, "{0}:1")]
    [InlineData("connected", CMD_INIT_GAME, "")]
    [InlineData("connected", CMD_SPR_MOVE, "")]
    [InlineData("selecting a character", CMD_LOGIN_ON, "")]
    [InlineData("selecting a character", CMD_PLAY_GAME, "{1}")]
    [InlineData("selecting a character", CMD_ROLE_LIST_NEW, "another:1")]
    [InlineData("selecting a character", CMD_ROLE_LIST_NEW, "{0}")]
    [InlineData("selecting a character", CMD_ROLE_LIST_NEW, "{0}:one")]
    [InlineData("selecting a character", CMD_CREATE_ROLE, "not a record")]
    [InlineData("in the world", CMD_ROLE_LIST_NEW, "{0}:1")]
    [InlineData("in the world", CMD_PLAY_GAME, "17")]
    [InlineData("in the world", CMD_SPR_CLIENTHEART, "")]
    public void Command_that_is_malformed_or_not_allowed_now_closes_the_connection(string state, TCPGameServerCmds command, string body)
    {
        var roleID = 0;
        var player = state == "in the world" ? EnterWorld("anna", out roleID) : state == "selecting a character"
            ? OpenCharacterList() : LogIn();
        using var client = state == "connected" ? new TestClient(Realm.Address) : player.Client;
        client.Send((int)command, string.Format(body, player.UserID, roleID));
        client.WaitForClose();
        Assert.True(player.JoinGameServer() > 0);
    }

    [Fact]
    public void Connection_without_a_login_is_closed()
    {
        using var silent = new TestClient(Realm.Address);
        var player = OpenCharacterList();
        Time.Advance(TimeSpan.FromSeconds(40));
        silent.WaitForClose();
        player.ListRoles();
    }

    /// <summary>An attacker must not fill the server with waiting connections.</summary>
    [Fact]
    public void Waiting_password_guesses_time_out()
    {
        LogIn();
        for (var i = 0; i < 10; i++) new TestPlayer(Realm.Address).LogIn("anna", "guess");
        var guesses = Enumerable.Range(0, 9).Select(_ => new TestClient(Realm.Address)).ToList();
        foreach (var guess in guesses)
            guess.Send((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
            DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                strUserName = "anna",
                strPassWord = "guess"
            }));
        OpenCharacterList("bert");
        AdvanceSeconds(40);
        foreach (var guess in guesses) guess.WaitForClose();
    }

    [Fact]
    public void Compressed_record_above_the_size_limit_closes_the_connection()
    {
        using var client = new TestClient(Realm.Address);
        client.Send((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
            DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1 { strUserName = new string('a', 1 << 20) }));
        client.WaitForClose();
    }

    /// <summary>An attacker must not fill the disk.</summary>
    [Fact]
    public void Bad_packets_are_logged_only_up_to_a_limit()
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
            OpenCharacterList($"anna{round}");
            Assert.Equal(20 * round, lines);
            Time.Advance(TimeSpan.FromMinutes(1));
        }
        OBDebug.EngineLog = log;
    }

    /// <summary>After a lag many messages arrive at once. The server reads them only as fast as it handles them.</summary>
    [Fact]
    public void Many_messages_at_once_do_not_close_the_connection()
    {
        var player = EnterWorld("anna", out var id);
        for (var i = 0; i < 5000; i++) player.Client.Send((int)CMD_SYNC_TIME, $"{id}:{i}");
        for (var i = 0; i < 5000; i++) Assert.Equal($"{i}", player.Client.Wait((int)CMD_SYNC_TIME).SVFields![1]);
    }
}
