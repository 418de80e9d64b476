using System.IO.Compression;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Movement, gates, kills and quests on a small map with a wall.</summary>
public sealed class WorldTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    [Fact]
    public void Players_see_each_other_arrive_walk_and_leave()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        Assert.Equal(bertID, anna.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleID);
        Assert.Equal("anna", bert.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleName);

        Walk(anna, annaID, 32, 14, 32, 20, 38, 20);
        var move = (SpriteNotifyOtherMoveData)bert.Client.Wait((int)CMD_SPR_MOVE).objectData!;
        Assert.Equal((annaID, 38, 20), (move.roleID, move.toX, move.toY));
        Assert.Equal([32, 14, 32, 20, 38, 20], move.pathString!);

        // After a second she has moved 6 m, and stops there.
        Time.Advance(TimeSpan.FromSeconds(1));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = annaID }));
        var end = (SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!;
        Assert.Equal((3250, 2050), (end.ToMapX, end.ToMapY));

        // Others see her turn, also after a short move whose end was not sent.
        for (var round = 0; round < 2; round++)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(annaID, 1, 6, 0, 32, 20, 32, 20, 0, 0, 0, -1, 0, -1, -1).toBytes());
            Assert.Equal([$"{annaID}", "6", "-1"], bert.Client.Wait((int)CMD_SPR_CHANGEANGLE).SVFields!);
            Walk(anna, annaID, 32, 20, 33, 20, 32, 20);
            Time.Advance(TimeSpan.FromSeconds(1));
        }

        // Others see her wave. Players who arrive later still see her sit.
        const int Wave = 29, Sit = 37;
        foreach (var action in new[] { Wave, Sit })
        {
            SendAction(action);
            var greeting = (SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!;
            Assert.Equal((annaID, action, 2, -1), (greeting.roleID, greeting.action, greeting.direction, greeting.toX));
        }
        var carl = EnterWorld("carl", out _);
        var seen = Enumerable.Range(0, 2).Select(_ => carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!)
            .ToDictionary(static role => role.RoleID, static role => role.CurrentAction);
        Assert.Equal((Sit, 0), (seen[annaID], seen[bertID]));

        // She stands up by herself, or because the server corrects her position.
        foreach (var standUp in new[] { () => SendAction(0), () => Walk(anna, annaID, 38, 20, 38, 19) })
        {
            SendAction(Sit);
            Assert.Equal(Sit, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).action);
            standUp();
            Assert.Equal(0, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).action);
        }

        anna.Client.Dispose();
        Assert.Equal([annaID], bert.Client.Wait((int)CMD_OBJECTS_LEAVE).GetObject<SC_RemoveCreature>()!.otherIds!);
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(2050, anna.Enter(annaID).PosY);

        void SendAction(int action) =>
            anna.Client.Send((int)CMD_SPR_ACTTION,
                new SpriteActionData(annaID, 1, 2, action, 32, 20, 32, 20, 0, 0, 0, -1, 0, -1, -1).toBytes());
    }

    /// <summary>On a slow network a path and its end arrive at the same moment.</summary>
    [Fact]
    public void Server_and_client_agree_where_a_hero_has_stopped()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Walk(anna, id, 32, 14, 32, 20, 38, 20);
        Stop(3250, 1950);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Assert.Equal((32, 19), bert.Client.Wait((int)CMD_SPR_MOVE).objectData is SpriteNotifyOtherMoveData move
            ? (move.toX, move.toY) : default);
        Time.Advance(TimeSpan.FromSeconds(2));
        Stop(3250, 1950);
        Assert.Equal(1950, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);

        // A standing hero cannot be elsewhere, so the server corrects the client.
        Stop(3850, 1950);
        Assert.Equal([$"{id}", "3250", "1950", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);

        void Stop(int x, int y) => anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, x, y, 0, 0, 0)));
    }

    /// <summary>At each change the client starts from where the hero is, which is rarely the center of a cell.</summary>
    [Fact]
    public void Hero_who_changes_his_direction_often_is_not_moved_back()
    {
        const int Stride = 250;
        var anna = EnterWorld("anna", out var id);
        var chance = new Random(1);
        var x = 3250.0;
        var y = 1450.0;
        for (var round = 0; round < 500; round++)
        {
            var column = chance.Next(32, 37);
            var row = chance.Next(21, 29);
            Walk(anna, id, (int)x / 100, (int)y / 100, column, row);
            Assert.DoesNotContain(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
            Time.Advance(TimeSpan.FromSeconds(Stride / 600.0));
            var dx = column * 100 + 50 - x;
            var dy = row * 100 + 50 - y;
            var part = Math.Min(1, Stride / Math.Max(1, Math.Sqrt(dx * dx + dy * dy)));
            x = x + dx * part;
            y = y + dy * part;
        }
    }

    [Fact]
    public void Hero_can_neither_walk_through_walls_nor_jump()
    {
        var anna = EnterWorld("anna", out var id);
        Walk(anna, id, 32, 14, 32, 40);
        Walk(anna, id, 50, 14, 50, 15);
        Assert.Equal([$"{id}", "3250", "1450", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);

        // The wall is thin, so that the position tolerance could lead through it.
        Walk(anna, id, 32, 14, 32, 29);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        AdvanceSeconds(4);
        Walk(anna, id, 32, 31, 32, 40);
        Assert.Equal([$"{id}", "3250", "2950", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);
        // The client may have sent the next message before it received the correction. The server repeats the correction only if no path
        // begins at the right position.
        anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, 3250, 3150, 0, 0, 0)));
        foreach (var isTold in new[] { false, true })
        {
            Assert.Equal(isTold ? [["3250", "2950"]] : [], ReceiveAll(anna).Where(static message => message.CmdID == (int)CMD_SPR_CHANGEPOS)
                .Select(static message => message.SVFields![1..3]));
            AdvanceSeconds(12);
        }
        Walk(anna, id, 32, 29, 32, 14);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        AdvanceSeconds(4);

        // The coordinates of this cell overflow in cm, and would lie on the map again.
        var bert = EnterWorld("bert", out _);
        Walk(anna, id, (1 << 30) + 32, (1 << 30) + 14);
        Walk(anna, id, 32, 14, 33, 14);
        Assert.Equal(33, ((SpriteNotifyOtherMoveData)bert.Client.Wait((int)CMD_SPR_MOVE).objectData!).toX);

        // The client may be a little ahead, but not again and again.
        for (var x = 3450; x <= 4450; x += 200)
            anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, x, 1450, 0, 0, 0)));
        ReceiveAll(anna);
        Assert.Equal([3450], ReceiveAll(bert).Select(static message => message.objectData).OfType<SCMoveEnd>()
            .Select(static end => end.ToMapX));
    }

    /// <summary>Regression: other players saw the hero run on to the end of his path.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Hero_who_is_stopped_by_the_server_also_stops_for_other_players(bool loadsAgain)
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Walk(anna, id, 32, 14, 32, 24);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(1));
        if (loadsAgain) anna.Client.Send((int)CMD_PLAY_GAME, $"{id}");
        else Walk(anna, id, 32, 28, 32, 29);
        Assert.Equal(2050, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);
    }

    /// <summary>A diagonal path leads over the edge of the rock, from where no path leads on.</summary>
    [Fact]
    public void Hero_who_stops_at_a_corner_stands_beside_the_rock()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Walk(anna, id, 32, 14, 43, 20);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(3));
        Walk(anna, id, 43, 20, 45, 21);
        // Wait for the server with Anna's client, because Bert's next message may be about a monster.
        ReceiveAll(anna);
        Time.Advance(TimeSpan.FromSeconds(0.24));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = id }));
        Assert.Equal((4450, 2050), bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData is SCMoveEnd end ? (end.ToMapX, end.ToMapY) : default);
    }

    [Fact]
    public void Hero_whose_path_arrived_late_still_reaches_its_end()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Walk(anna, id, 32, 14, 32, 24);
        anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, 3250, 2450, 0, 0, 0)));
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(2));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = id }));
        Assert.Equal(2450, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);
    }

    /// <summary>The hero's poison kills the monster after her own defeat. The next level that she reaches by it must not revive
    /// her.</summary>
    [Fact]
    public void Defeated_hero_is_revived_only_by_request()
    {
        var anna = EnterWorld("anna", out var id, occupation: 2);
        Assert.Equal(0, UseGate(anna, id, 10));
        anna.ReportMapLoaded(id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != DeadlyMonster);
        anna.Cast(2, (5, 5), (5, 6), 300, monster.RoleID);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(2));
        anna.Client.Wait((int)CMD_SPR_ACTTION); // the poisoned monster attacks
        SpriteInjuredData damage;
        do
        {
            Time.Advance(TimeSpan.FromSeconds(1));
            damage = (SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!;
        }
        while (damage.injuredRoleID != id || damage.injuredRoleLife > 0);
        var lamp = anna.Client.Wait((int)CMD_SPR_NEWFAKEROLE).GetObject<FakeRoleData>()!.FakeRoleID;
        Assert.Equal(-17, UseGate(anna, id, 20));
        // The lamp stays as long as she is defeated, even after a reconnect.
        anna.JoinGameServer();
        Assert.Equal(0, anna.Enter(id).LifeV);
        anna.ReportMapLoaded(id);
        for (var i = 0; i < 70; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(1));
            anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        }
        // A revival on the spot costs an item that she does not have.
        anna.Client.Send((int)CMD_SPR_REALIVE, $"{id}:550:550:0");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_REALIVE, $"{id}:-1:-1:0");
        // The lamp disappears, because her name is shown above her hero again.
        Assert.Equal([$"{lamp}"], anna.Client.Wait((int)CMD_SPR_DELFAKEROLE).SVFields!);
        Assert.Equal(id, anna.Client.Wait((int)CMD_SPR_REALIVE).GetObject<MonsterRealiveData>()!.RoleID);
    }

    /// <summary>The lamp must not show the hero's name while she stands elsewhere.</summary>
    [Fact]
    public void Lamp_of_a_defeated_hero_is_gone_after_a_long_absence()
    {
        var bert = EnterWorld("bert", out _);
        var olga = EnterWorld(GameMaster, out var id);
        DefeatHero(olga, id);
        olga.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        AdvanceSeconds(182);
        olga.JoinGameServer();
        Assert.True(olga.Enter(id).LifeV > 0);
        olga.ReportMapLoaded(id);
        Assert.DoesNotContain(AdvanceAndReceive(olga), static message => message.CmdID == (int)CMD_SPR_NEWFAKEROLE
            && message.GetObject<FakeRoleData>()!.MyRoleDataMini!.RoleName == GameMaster);
    }

    [Fact]
    public void Player_who_leaves_during_a_map_change_is_saved_on_the_new_map()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var options = new RealmOptions { Time = Time, DatabaseFile = Path.Combine(folder, "world.db"), MapFile = TestMapFile.Create() };
        try
        {
            var id = 0;
            for (var map = 1; map <= 2; map++)
            {
                using var realm = Realm.Start(options);
                using var player = new TestPlayer(realm.Address);
                player.LogIn("anna", "secret");
                player.JoinGameServer();
                player.ListRoles();
                if (map == 1) id = player.CreateRole("anna").RoleID;
                Assert.Equal(map, player.Enter(id).MapCode);
                player.ReportMapLoaded(id);
                if (map == 1) UseGate(player, id, 10);
            }
        }
        finally
        {
            Directory.Delete(folder, true);
            File.Delete(options.MapFile!);
        }
    }

    /// <summary>The client asks for another map, which the server ignores.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(11, -13)]
    [InlineData(12, -13)]
    public void Gate_leads_to_its_own_target_if_the_hero_is_near(int gate, int state)
    {
        var anna = EnterWorld("anna", out var id);
        var request = new SCMapChange(id, gate, 7, 100, 100, 0, 0);
        anna.Client.Send((int)CMD_SPR_MAPCHANGE, DataHelper.ObjectToBytes(request));
        var answer = anna.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
        Assert.Equal(state, answer.State);
        if (state != 0)
            return;
        Assert.Equal((2, 550, 550), (answer.NewMapCode, answer.ToNewMapX, answer.ToNewMapY));
        // The client may load the map twice, after a reconnect or when another gate has sent it there.
        for (var i = 0; i < 2; i++)
        {
            anna.ReportMapLoaded(id);
            Assert.Equal(302, anna.Client.Wait((int)CMD_SPR_NEWNPC).GetObject<NPCRole>()!.NpcID);
        }
    }

    [Fact]
    public void Kill_gives_experience_and_quest_progress()
    {
        var anna = EnterWorld("anna", out var id);
        var monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        anna.Client.Send((int)CMD_SPR_NEWTASK, $"{id}:301:1001");
        Assert.Equal(1001, anna.Client.Wait((int)CMD_SPR_NEWTASK).GetObject<TaskData>()!.DoingTaskID);
        Attack(anna, id, monster.RoleID, x, y, skill: 101);
        Assert.Equal(id, ((SpriteRelifeData)anna.Client.Wait((int)CMD_SPR_RELIFE).objectData!).roleID);
        for (var attackCount = 0; attackCount < 20; attackCount++)
        {
            Attack(anna, id, monster.RoleID, x, y, skill: 100);
            Assert.Equal(100, ((SpriteMagicCodeData)anna.Client.Wait((int)CMD_SPR_MAGICCODE).objectData!).magicCode);
            Time.Advance(TimeSpan.FromSeconds(1));
            if (((SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!) is { injuredRoleLife: 0 })
                break;
        }
        // The level needs 10 experience, and the kill gives 12.
        Assert.Equal([$"{id}", "2", "2", "12", "1", "0"], anna.Client.Wait((int)CMD_SPR_EXPCHANGE).SVFields!);
        // A side quest begins by itself.
        Assert.Equal(1101, anna.Client.Wait((int)CMD_SPR_NEWTASK).GetObject<TaskData>()!.DoingTaskID);
        Assert.Equal([$"{id}", "1001", "1", "0"], anna.Client.Wait((int)CMD_SPR_MODTASK).SVFields!);
        // This quest ends a chapter. The hero gets a title, and all players are told.
        anna.Client.Send((int)CMD_SPR_COMPTASK, $"{id}:301:1101");
        Assert.Equal([$"{id}", "30", "1"], anna.Client.Wait((int)CMD_SPR_ROLEPARAMSCHANGE).SVFields!);
        Assert.Equal("11:anna", anna.Client.Wait((int)CMD_SPR_NOTIFYMSGWITHGOODS).GetObject<NotifyMsgWithGoodsData>()!.param1);
    }

    [Fact]
    public void Quest_can_be_completed_with_a_full_bag()
    {
        const int apple = 1021, later = 20;
        var anna = EnterWorld("anna", out var id);
        var master = EnterWorld(GameMaster, out _);
        SendGmCommands(master, "-quest anna 1102");
        SendGmCommands(master, "-additem anna 2001 58");
        for (var i = 0; i < 58; i++) anna.Client.Wait((int)CMD_SPR_ADD_GOODS);
        anna.Client.Send((int)CMD_SPR_COMPTASK, $"{id}:301:1102");
        var done = anna.Client.Wait((int)CMD_SPR_COMPTASK);
        while (done.GetObject<SCCompTask>()!.taskID != 1102) done = anna.Client.Wait((int)CMD_SPR_COMPTASK);
        AdvanceAndUpdate(10);
        Assert.Equal(later, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:3:20");
        anna.Client.Wait((int)CMD_SPR_MOD_GOODS);
        AdvanceAndUpdate();
        Assert.Equal(apple, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
    }

    /// <summary>Other players see the corpse appear and disappear.</summary>
    [Theory]
    [InlineData("loots")]
    [InlineData("stays")]
    [InlineData("leaves")]
    public void Corpse_of_a_boss_can_be_looted_once_by_its_winner(string ending)
    {
        var anna = EnterWorld("anna", out var id);
        var monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        var bert = EnterWorld("bert", out var bertID);
        SpriteInjuredData damage;
        var messages = new List<SVSocketConnectEventArgs>();
        do
        {
            Attack(anna, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
            damage = (SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE, messages).objectData!;
        }
        while (damage.injuredRoleLife > 0);
        var body = bert.Client.Wait((int)CMD_SPR_NEWFAKEROLE).GetObject<FakeRoleData>()!;
        Assert.Equal((damage.enemyFakeRoleID, monster.ExtensionID, 0), (body.FakeRoleID, body.BossID, body.isFirst));
        // Only the other players are told when the boss respawns.
        Assert.Equal((true, 0), (body.lParam1 > 0,
            messages.Find(static message => message.CmdID == (int)CMD_SPR_NEWFAKEROLE)!.GetObject<FakeRoleData>()!.lParam1));
        Assert.NotEqual(0, TryLoot(bert, bertID, CMD_SPR_CAIJI_START));
        // With a full bag the item is delivered later. The same happens if the corpse is not looted.
        const int apple = 1021, later = 20;
        SendGmCommands(EnterWorld(GameMaster, out _), "-additem anna 2001 58");
        for (var i = 0; i < 58; i++) anna.Client.Wait((int)CMD_SPR_ADD_GOODS);
        if (ending != "loots")
        {
            if (ending == "leaves") anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
            AdvanceAndUpdate(61);
            if (ending == "leaves") anna.ReportMapLoaded(id);
        }
        else
        {
            Assert.Equal(0, TryLoot(anna, id, CMD_SPR_CAIJI_START));
            Time.Advance(TimeSpan.FromSeconds(2));
            anna.Client.Send((int)CMD_SPR_CAIJI_FINISH, $"{id}:{body.FakeRoleID}");
            Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_CAIJI_FINISH).SVFields![2]);
            Assert.NotEqual(0, TryLoot(anna, id, CMD_SPR_CAIJI_START));
            // The player is told only after the fight that an item waits for room in the bag.
            AdvanceAndUpdate(61);
            Assert.Equal(later, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        }
        Assert.Equal([$"{body.FakeRoleID}"], bert.Client.Wait((int)CMD_SPR_DELFAKEROLE).SVFields!);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:3:20");
        anna.Client.Wait((int)CMD_SPR_MOD_GOODS);
        AdvanceAndUpdate();
        Assert.Equal(apple, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        AdvanceAndUpdate();
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(1, anna.Enter(id).GoodsDataList!.Where(static item => item.GoodsID == apple).Sum(static item => item.GCount));

        int TryLoot(TestPlayer player, int roleID, TCPGameServerCmds command)
        {
            player.Client.Send((int)command, $"{roleID}:{body.FakeRoleID}");
            return int.Parse(player.Client.Wait((int)command).SVFields![2]);
        }
    }

    [Fact]
    public void Monster_without_opponents_returns_and_heals()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        Attack(anna, id, monster.RoleID, 32, 15, skill: 100);
        AdvanceAndUpdate();
        anna.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        for (var i = 0; i < 5; i++) AdvanceAndUpdate();
        var lifeChange = (SpriteRelifeData)bert.Client.Wait((int)CMD_SPR_RELIFE).objectData!;
        Assert.Equal((monster.RoleID, monster.MaxLifeV), (lifeChange.roleID, lifeChange.lifeV));
    }

    [Fact]
    public void Invalid_table_row_is_named_in_the_error()
    {
        var file = Path.GetTempFileName();
        using (var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        using (var table = new StreamWriter(archive.CreateEntry("tables/FuBenMap.xml").Open()))
            table.Write("<F><Copy MapCode=\"7\" CopyID=\"7\"/><Copy MapCode=\"8\" CopyID=\"7\"/></F>");
        Assert.StartsWith("tables/FuBenMap.xml: Copy MapCode=\"8\": ",
            Assert.Throws<IOException>(() => Realm.Start(new RealmOptions { MapFile = file })).Message);
        File.Delete(file);
    }

    private static int UseGate(TestPlayer player, int id, int gate) =>
        player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, gate, 0, 0, 0, 0, 0)).State;

    internal static void Attack(TestPlayer player, int id, int enemy, int x, int y, int skill) =>
        player.Cast(1, (32, 14), (x, y), skill, enemy);

    internal static void Walk(TestPlayer player, int id, params int[] path) => player.Walk(1, [.. path]);
}
