using Dawnmere.Protocol;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>What survives when the server stops or is killed, and when the clock is set back.</summary>
public sealed class RestartTests : IDisposable
{
    private const int BuffSkill = 104;

    private readonly FakeTimeProvider _time = new(new DateTimeOffset(2026, 10, 25, 2, 59, 0, TimeSpan.Zero));
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName, _mapFile = TestMapFile.Create();

    public void Dispose()
    {
        Directory.Delete(_folder, true);
        File.Delete(_mapFile);
    }

    /// <summary>The clock is set back by an hour during the restart, as at the end of daylight saving time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Envelope_is_refunded_and_skills_are_ready_after_a_restart(bool isKilled)
    {
        var file = Path.Combine(_folder, "world.db");
        var id = 0;
        var envelope = 0;
        var saved = Path.Combine(_folder, "saved.db");
        _time.SetLocalTimeZone(TimeZoneInfo.Utc);
        using (var realm = Start(file))
        {
            using var anna = LogIn(realm);
            id = anna.CreateRole("anna").RoleID;
            anna.Enter(id);
            anna.ReportMapLoaded(id);
            anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-adddj anna 50" }));
            envelope = SendEnvelope(anna);
            anna.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{BuffSkill}");
            WorldTests.Attack(anna, id, -1, 32, 14, skill: BuffSkill);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            // Changes are saved every two seconds.
            for (var i = 0; i < 4; i++) _time.Advance(TimeSpan.FromSeconds(1));
            anna.Ask(CMD_SYNC_TIME, $"{id}:1");
            realm.WaitForDisk();
            WorldFile.Copy(file, saved);
        }

        _time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("winter", TimeSpan.FromHours(-1), "winter", "winter"));
        using var next = Start(isKilled ? saved : file);
        using var again = LogIn(next);
        var role = again.Enter(id);
        Assert.Equal(50, role.UserMoney);
        again.ReportMapLoaded(id);
        WorldTests.Attack(again, id, -1, 32, 14, skill: BuffSkill);
        again.Client.Wait((int)CMD_SPR_MAGICCODE);
        // Envelope IDs are not used again, because the old chat message may still be visible.
        Assert.NotEqual(envelope, SendEnvelope(again));

        int SendEnvelope(TestPlayer player)
        {
            player.Client.Send((int)CMD_SPR_FAHONGBAO,
                DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
            return player.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!.hongBaoID;
        }
    }

    /// <summary>Regression: Bert has just entered the world, and a new account is saved before the next regular save.</summary>
    [Fact]
    public void Diamonds_of_an_opened_envelope_exist_once_if_the_server_is_killed_at_once()
    {
        var file = Path.Combine(_folder, "world.db");
        using var realm = Start(file);
        using TestPlayer anna = LogIn(realm), bert = LogIn(realm, "bert");
        anna.Enter(anna.CreateRole("anna").RoleID);
        anna.ReportMapLoaded(anna.RoleID);
        var id = bert.CreateRole("bert").RoleID;
        // After this time characters that are not played are no longer compared with their saved version.
        for (var i = 0; i < 12; i++) _time.Advance(TimeSpan.FromMinutes(1));
        anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-adddj anna 50" }));
        anna.Client.Send((int)CMD_SPR_FAHONGBAO,
            DataHelper.ObjectToBytes(new FaHongBaoData { roleID = anna.RoleID, count = 2, diamondNum = 8 }));
        var envelope = anna.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!.hongBaoID;
        bert.Enter(id);
        bert.ReportMapLoaded(id);
        bert.Ask(CMD_SPR_HONGBAODEATILS, $"{id}:{envelope}");
        using var guest = LogIn(realm, "cora");
        var copy = Path.Combine(_folder, "killed.db");
        WorldFile.Copy(file, copy);
        var store = AccountStore.Open(copy, _time);
        store.Close();
        Assert.Equal(50, store.Roles.Sum(static role => role.Data.UserMoney));
    }

    [Fact]
    public async Task Evening_event_keeps_its_progress_after_a_restart()
    {
        _time.SetLocalTimeZone(TimeZoneInfo.Utc);
        _time.Advance(TimeSpan.FromHours(10.1));
        var id = 0;
        var file = Path.Combine(_folder, "world.db");
        foreach (var expectedProgress in new[] { "12 24", "24 36" })
        {
            using var realm = Start(file);
            using var anna = LogIn(realm);
            if (id == 0) id = anna.CreateRole("anna").RoleID;
            anna.Enter(id);
            anna.ReportMapLoaded(id);
            foreach (var sum in expectedProgress.Split(' '))
                Assert.Equal([$"{id}", sum], (await RealmFixture.RunWhileTimeAdvances(_time,
                    () => anna.Client.Wait((int)CMD_SPR_CZMB_REFRESHKAOHUOEXP))).SVFields!);
        }
    }

    [Fact]
    public async Task Players_are_warned_when_saving_fails()
    {
        using var realm = Start(Path.Combine(_folder, "world.db"));
        using var anna = LogIn(realm);
        var id = anna.CreateRole("anna").RoleID;
        anna.Enter(id);
        anna.ReportMapLoaded(id);
        Assert.Equal("1", await WaitForAnnouncement());
        using var fullDisk = WorldFile.Block(Path.Combine(_folder, "world.db"));
        Assert.Equal("3", await WaitForAnnouncement());

        async Task<string?> WaitForAnnouncement() =>
            (await RealmFixture.RunWhileTimeAdvances(_time, () => anna.Client.Wait((int)CMD_SPR_NOTIFYMSGWITHGOODS)))
            .GetObject<NotifyMsgWithGoodsData>()?.param1;
    }

    /// <summary>The last main quest that the hero has completed is a side quest now.</summary>
    [Fact]
    public void Saved_quests_are_adapted_to_a_changed_story()
    {
        var role = new Role { Data = new RoleData { CompletedMainTaskID = 1102, TaskDataList = [new TaskData { DoingTaskID = 1101 }] } };
        var life = new WorldSimulation(GameData.Load(_mapFile), _time, new Random(1));
        for (var i = 0; i < 2; i++) life.PrepareRole(role);
        Assert.Equal((1002, "1102", 1), (role.Data.CompletedMainTaskID, string.Join(' ', role.SideQuests), role.Data.TaskDataList!.Count));
    }

    /// <summary>The entry counts if the server stops normally, or if the hero is no longer in the dungeon.</summary>
    [Theory]
    [InlineData(true, "stays", 1)]
    [InlineData(false, "stays", 2)]
    [InlineData(true, "leaves", 2)]
    [InlineData(true, "quits", 2)]
    [InlineData(true, "is disconnected", 2)]
    public void Dungeon_entry_is_refunded_only_if_the_server_is_killed_meanwhile(bool isKilled, string ending, int entries)
    {
        var id = 0;
        var file = Path.Combine(_folder, "world.db");
        var saved = Path.Combine(_folder, "saved.db");
        for (var start = 0; start < 2; start++)
        {
            using var realm = Start(start > 0 && isKilled ? saved : file);
            using var anna = LogIn(realm);
            using var observer = LogIn(realm, "bert");
            if (id == 0) id = anna.CreateRole("anna").RoleID;
            anna.Enter(id);
            anna.ReportMapLoaded(id);
            TravelTests.EnterDungeon(anna, id, dungeon: 8, map: 5);
            Assert.Equal(start == 0 ? 1 : entries, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
            if (ending == "leaves")
            {
                anna.Client.Send((int)CMD_SPR_CHAT,
                    DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-moveto 1 3250 1450" }));
                anna.Client.Wait((int)CMD_SPR_MAPCHANGE);
            }
            else if (ending == "quits")
            {
                anna.LogOut();
            }
            else if (ending == "is disconnected")
            {
                anna.JoinGameServer();
            }
            // Changes are saved every two seconds.
            for (var i = 0; i < 40; i++)
            {
                _time.Advance(TimeSpan.FromSeconds(1));
                observer.ListRoles();
            }
            realm.WaitForDisk();
            if (start == 0) WorldFile.Copy(file, saved);
        }
    }

    /// <summary>The boss drops two apples for each winner and one ring, and its corpse holds one apple for each. The ring is picked up, a
    /// corpse is looted, then the hero with the most damage is disconnected and returns.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Loot_of_a_boss_exists_once_whenever_the_server_is_killed(bool isInDungeon, bool hasTeam)
    {
        const int apple = 1021, ring = 2003;
        var file = Path.Combine(_folder, "world.db");
        using var realm = Start(file);
        using TestPlayer anna = LogIn(realm), bert = LogIn(realm, "bert");
        var players = hasTeam ? new[] { anna, bert } : [anna];
        foreach (var player in players)
        {
            player.Enter(player.CreateRole(player == anna ? "anna" : "bert").RoleID);
            player.ReportMapLoaded(player.RoleID);
        }
        if (hasTeam) TeamTests.FormTeam(anna, bert);
        if (isInDungeon)
            foreach (var player in players)
            {
                player.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{player.RoleID}:9:0");
                player.Client.Wait((int)CMD_SPR_MAPCHANGE);
                player.ReportMapLoaded(player.RoleID);
            }
        else
            anna.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"-summon {DungeonBoss} 1" }));
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != DungeonBoss);
        SpriteInjuredData damage;
        do
        {
            var (x, y) = isInDungeon ? (5, 5) : (32, 14);
            anna.Cast(isInDungeon ? 3 : 1, (x, y), (x, y), 100, monster.RoleID);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            _time.Advance(TimeSpan.FromSeconds(1));
            damage = (SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!;
        }
        while (damage.injuredRoleLife > 0);

        var friend = players[^1];
        var packs = new[] { anna, anna }
            .Select(static player => player.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!).ToList();
        for (var second = 0; second < 95; second++)
        {
            if (second == 4)
                friend.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK,
                    $"{friend.RoleID}:{packs.Find(static droppedItem => droppedItem.goodsID == ring)!.autoID}");
            if (second == 8) friend.Client.Send((int)CMD_SPR_CAIJI_START, $"{friend.RoleID}:{damage.enemyFakeRoleID}");
            if (second == 11) friend.Client.Send((int)CMD_SPR_CAIJI_FINISH, $"{friend.RoleID}:{damage.enemyFakeRoleID}");
            if (second == 15) anna.JoinGameServer();
            if (second == 20)
            {
                anna.Enter(anna.RoleID);
                anna.ReportMapLoaded(anna.RoleID);
            }
            foreach (var player in players) player.WaitUntilHandled();
            Assert.Equal((3 * players.Length, 1, second), (Count(apple), Count(ring), second));
            _time.Advance(TimeSpan.FromSeconds(1));
        }

        int Count(int itemID)
        {
            var copy = Path.Combine(_folder, "killed.db");
            realm.WaitForDisk();
            WorldFile.Copy(file, copy);
            var store = AccountStore.Open(copy, _time);
            var count = store.Roles.Sum(role => role.QueuedItems.Where(stack => stack.ItemID == itemID)
                .Sum(static stack => stack.Count) + role.Data.GoodsDataList!.Where(item => item.GoodsID == itemID)
                    .Sum(static item => item.GCount));
            store.Close();
            return count;
        }
    }

    /// <summary>Bert has entered the dungeon once before. The second time the boss fight has already begun, so this entry does not count.
    /// The server is killed while he is still there.</summary>
    [Fact]
    public void Dungeon_entry_of_a_late_hero_is_refunded_only_once()
    {
        var file = Path.Combine(_folder, "world.db");
        using var realm = Start(file);
        using TestPlayer anna = LogIn(realm), bert = LogIn(realm, "bert");
        foreach (var player in new[] { anna, bert })
        {
            player.Enter(player.CreateRole(player == anna ? "anna" : "bert").RoleID);
            player.ReportMapLoaded(player.RoleID);
        }
        EnterDungeon(bert);
        bert.Client.Send((int)CMD_SPR_MAPCHANGE, DataHelper.ObjectToBytes(new SCMapChange(bert.RoleID, 30, 0, 0, 0, 0, 0)));
        bert.Client.Wait((int)CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(bert.RoleID);
        TeamTests.FormTeam(anna, bert);
        EnterDungeon(anna);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != DungeonBoss);
        var life = Attack();
        Assert.InRange(life, 1, 24);
        EnterDungeon(bert);
        while (life > 0) life = Attack();
        anna.WaitUntilHandled();
        Assert.Equal(1, SavedEntries());

        void EnterDungeon(TestPlayer player)
        {
            player.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{player.RoleID}:9:0");
            player.Client.Wait((int)CMD_SPR_MAPCHANGE);
            player.ReportMapLoaded(player.RoleID);
        }

        double Attack()
        {
            while (true)
            {
                anna.Cast(3, (5, 5), (5, 5), 100, monster.RoleID);
                anna.Client.Wait((int)CMD_SPR_MAGICCODE);
                _time.Advance(TimeSpan.FromSeconds(1));
                if (anna.Client.Wait((int)CMD_SPR_INJURE).objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID
                    && damage.injure > 0)
                    return damage.injuredRoleLife;
            }
        }

        int SavedEntries()
        {
            var copy = Path.Combine(_folder, "killed.db");
            realm.WaitForDisk();
            WorldFile.Copy(file, copy);
            var store = AccountStore.Open(copy, _time);
            store.Close();
            return store.FindRole("bert")!.Data.FuBenDataDict![9].EnterNum;
        }
    }

    /// <summary>Anna comes back first, and sees that Bert is still missing.</summary>
    [Fact]
    public void Team_survives_a_restart()
    {
        var file = Path.Combine(_folder, "world.db");
        int anna, bert;
        using (var realm = Start(file))
        {
            (var first, var second) = (LogIn(realm), LogIn(realm, "bert"));
            (anna, bert) = (EnterWorld(first, "anna"), EnterWorld(second, "bert"));
            first.Client.Send((int)CMD_SPR_TEAM, $"{anna}:{(int)TeamCmds.Invite}:{bert}");
            second.Client.Wait((int)CMD_SPR_TEAM);
            second.Client.Send((int)CMD_SPR_TEAM, $"{bert}:{(int)TeamCmds.Accept}:{anna}");
            second.WaitUntilHandled();
        }
        using var next = Start(file);
        foreach (var (name, id, onlineNames) in new[] { ("anna", anna, "anna"), ("bert", bert, "anna bert") })
        {
            var player = LogIn(next, name);
            Assert.Equal(anna, player.Enter(id).TeamLeaderRoleID);
            player.ReportMapLoaded(id);
            var team = player.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>()!.TeamRoles!;
            Assert.Equal(("anna bert", onlineNames), (Names(team), Names(team.Where(static member => member.OnlineState > 0))));
        }

        static string Names(IEnumerable<TeamMemberData> members) => string.Join(' ', members.Select(static member => member.RoleName));
    }

    /// <summary>The host has to start the game and log in, which takes longer than his friend's reconnect. Regression: the lead changed to
    /// the friend and back.</summary>
    [Fact]
    public void Leader_who_is_late_after_a_restart_keeps_the_lead()
    {
        var file = Path.Combine(_folder, "world.db");
        int anna, bert;
        using (var realm = Start(file))
        {
            (var host, var friend) = (LogIn(realm), LogIn(realm, "bert"));
            (anna, bert) = (EnterWorld(host, "anna"), EnterWorld(friend, "bert"));
            TeamTests.FormTeam(host, friend);
            // The host closes the game, and with it the server.
            host.Client.Send((int)CMD_LOG_OUT, "");
            friend.Client.Wait((int)CMD_OBJECTS_LEAVE);
            _time.Advance(TimeSpan.FromSeconds(2));
            friend.WaitUntilHandled();
        }
        using var next = Start(file);
        var second = LogIn(next, "bert");
        second.Enter(bert);
        second.ReportMapLoaded(bert);
        for (var i = 0; i < 2; i++)
        {
            _time.Advance(TimeSpan.FromSeconds(25));
            second.WaitUntilHandled();
        }
        var first = LogIn(next);
        first.Enter(anna);
        first.ReportMapLoaded(anna);
        TeamData team;
        do
        {
            team = second.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>()!;
            Assert.Equal(anna, team.LeaderRoleID);
        }
        while (!team.TeamRoles!.TrueForAll(static member => member.OnlineState > 0));
    }

    /// <summary>Regression: the lead went to a member that had not come back since the restart, and stayed there for minutes.</summary>
    [Fact]
    public void Leader_who_leaves_after_a_restart_is_followed_by_a_connected_member()
    {
        var file = Path.Combine(_folder, "world.db");
        string[] names = ["anna", "bert", "carl"];
        int[] ids;
        using (var realm = Start(file))
        {
            var players = Array.ConvertAll(names, name => LogIn(realm, name));
            ids = [.. players.Zip(names, EnterWorld)];
            TeamTests.FormTeam(players[0], players[1..]);
            players[0].WaitUntilHandled();
        }
        using var next = Start(file);
        var anna = LogIn(next);
        var carl = LogIn(next, "carl");
        foreach (var (player, id) in new[] { (anna, ids[0]), (carl, ids[2]) })
        {
            player.Enter(id);
            player.ReportMapLoaded(id);
        }
        anna.Client.Send((int)CMD_SPR_TEAM, $"{ids[0]}:{(int)TeamCmds.Leave}:0");
        TeamData team;
        do team = carl.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>()!;
        while (team.TeamRoles!.Count > 2);
        Assert.Equal(ids[2], team.LeaderRoleID);
    }

    private static int EnterWorld(TestPlayer player, string name)
    {
        var id = player.CreateRole(name).RoleID;
        player.Enter(id);
        player.ReportMapLoaded(id);
        return id;
    }

    private Realm Start(string file) =>
        Realm.Start(new RealmOptions
        {
            Time = _time,
            MapFile = _mapFile,
            DatabaseFile = file,
            GameMasters = ["anna"],
            Random = new Random(1)
        });

    private static TestPlayer LogIn(Realm realm, string name = "anna")
    {
        var player = new TestPlayer(realm.Address);
        Assert.Equal(0, player.LogIn(name, "secret"));
        player.JoinGameServer();
        player.ListRoles();
        return player;
    }
}
