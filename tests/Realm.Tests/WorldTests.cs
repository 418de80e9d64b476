using System.IO.Compression;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>A small land with a wall, a gate and a neighbour: who sees whom, and what is not believed.</summary>
public sealed class WorldTests : RealmFixture
{
    private const int Size = 64;

    public WorldTests() : base(world: MakeWorld())
    {
    }

    [Fact]
    public void PlayersSeeEachOtherComeWalkAndLeave()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Assert.Equal(bertID, anna.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleID);
        Assert.Equal("anna", bert.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleName);

        Walk(anna, annaID, 32, 14, 32, 20, 38, 20);
        var way = (SpriteNotifyOtherMoveData)bert.Client.Wait((int)CMD_SPR_MOVE).objectData!;
        Assert.Equal((annaID, 38, 20), (way.roleID, way.toX, way.toY));
        Assert.Equal([32, 14, 32, 20, 38, 20], way.pathString!);

        // After a second she has come six metres far, and stops there.
        Time.Advance(TimeSpan.FromSeconds(1));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = annaID }));
        var end = (SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!;
        Assert.Equal((3250, 2050), (end.ToMapX, end.ToMapY));

        // They see to whom she turns there, also after a step to and fro, of whose end nobody is told.
        for (var turn = 0; turn < 2; turn++)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(annaID, 1, 6, 0, 32, 20, 32, 20, 0, 0, 0, -1, 0, -1, -1).toBytes());
            Assert.Equal([$"{annaID}", "6", "-1"], bert.Client.Wait((int)CMD_SPR_CHANGEANGLE).SVFields!);
            Walk(anna, annaID, 32, 20, 33, 20, 32, 20);
            Time.Advance(TimeSpan.FromSeconds(1));
        }

        // Others see a greeting where she stands. Who comes later still finds her sitting.
        const int Wave = 29, Sit = 37;
        foreach (var deed in new[] { Wave, Sit })
        {
            Do(deed);
            var greeting = (SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!;
            Assert.Equal((annaID, deed, 2, -1), (greeting.roleID, greeting.action, greeting.direction, greeting.toX));
        }
        var carl = Playing("carl", out _);
        var seen = Enumerable.Range(0, 2).Select(_ => carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!)
            .ToDictionary(static role => role.RoleID, static role => role.CurrentAction);
        Assert.Equal((Sit, 0), (seen[annaID], seen[bertID]));

        // She gets up, or is put back from where she cannot be and stands there on her own screen.
        foreach (var getUp in new[] { () => Do(0), () => Walk(anna, annaID, 38, 20, 38, 19) })
        {
            Do(Sit);
            Assert.Equal(Sit, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).action);
            getUp();
            Assert.Equal(0, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).action);
        }

        anna.Client.Dispose();
        Assert.Equal([annaID], bert.Client.Wait((int)CMD_OBJECTS_LEAVE).GetObject<SC_RemoveCreature>()!.otherIds!);
        Assert.True(anna.LogOn() > 0);
        Assert.Equal(2050, anna.Enter(annaID).PosY);

        void Do(int deed) => anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(annaID, 1, 2, deed, 32, 20, 32, 20, 0, 0, 0, -1, 0, -1, -1).toBytes());
    }

    /// <summary>On a slow network the way and its end are told in one moment.</summary>
    [Fact]
    public void RealmAndPlayerAgreeWhereSomebodyStopped()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Walk(anna, id, 32, 14, 32, 20, 38, 20);
        Stop(3250, 1950);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Assert.Equal((32, 19), bert.Client.Wait((int)CMD_SPR_MOVE).objectData is SpriteNotifyOtherMoveData way ? (way.toX, way.toY) : default);
        Time.Advance(TimeSpan.FromSeconds(2));
        Stop(3250, 1950);
        Assert.Equal(1950, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);

        // Who stands cannot be elsewhere, and hears so.
        Stop(3850, 1950);
        Assert.Equal([$"{id}", "3250", "1950", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);

        void Stop(int x, int y) => anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, x, y, 0, 0, 0)));
    }

    /// <summary>Each time his client goes on from where he is, which is seldom the middle of a cell.</summary>
    [Fact]
    public void WhoeverChangesHisMindAgainAndAgainIsNotPutBack()
    {
        const int Stride = 250;
        var anna = Playing("anna", out var id);
        var chance = new Random(1);
        var x = 3250.0;
        var y = 1450.0;
        for (var turn = 0; turn < 500; turn++)
        {
            var column = chance.Next(32, 37);
            var row = chance.Next(21, 29);
            Walk(anna, id, (int)x / 100, (int)y / 100, column, row);
            Assert.DoesNotContain(Settle(anna), static news => news.CmdID == (int)CMD_SPR_CHANGEPOS);
            Time.Advance(TimeSpan.FromSeconds(Stride / 600.0));
            var dx = column * 100 + 50 - x;
            var dy = row * 100 + 50 - y;
            var part = Math.Min(1, Stride / Math.Max(1, Math.Sqrt(dx * dx + dy * dy)));
            x = x + dx * part;
            y = y + dy * part;
        }
    }

    [Fact]
    public void NobodyWalksThroughWallsOrLeapsOverTheMap()
    {
        var anna = Playing("anna", out var id);
        Walk(anna, id, 32, 14, 32, 40);
        Walk(anna, id, 50, 14, 50, 15);
        Assert.Equal([$"{id}", "3250", "1450", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);

        // The wall is thin: who is a little ahead could be behind it.
        Walk(anna, id, 32, 14, 32, 29);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        Pass(4);
        Walk(anna, id, 32, 31, 32, 40);
        Assert.Equal([$"{id}", "3250", "2950", "0", "0"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!);
        // What she tells next she may have said before she could hear that. She hears it again if she never begins there.
        anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, 3250, 3150, 0, 0, 0)));
        foreach (var isTold in new[] { false, true })
        {
            Assert.Equal(isTold ? [["3250", "2950"]] : [], Settle(anna).Where(static news => news.CmdID == (int)CMD_SPR_CHANGEPOS).Select(static news => news.SVFields![1..3]));
            Pass(12);
        }
        Walk(anna, id, 32, 29, 32, 14);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        Pass(4);

        // A number of a cell so large that its place in centimetres comes out on the map again.
        var bert = Playing("bert", out _);
        Walk(anna, id, (1 << 30) + 32, (1 << 30) + 14);
        Walk(anna, id, 32, 14, 33, 14);
        Assert.Equal(33, ((SpriteNotifyOtherMoveData)bert.Client.Wait((int)CMD_SPR_MOVE).objectData!).toX);

        // One may be a little ahead, but not again and again.
        for (var x = 3450; x <= 4450; x += 200)
            anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, x, 1450, 0, 0, 0)));
        Settle(anna);
        Assert.Equal([3450], Settle(bert).Select(static news => news.objectData).OfType<SCMoveEnd>().Select(static end => end.ToMapX));
    }

    /// <summary>Others saw whoever was put back run on to the end of his way.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverIsStoppedOnHisWayIsSeenToStop(bool loadsAgain)
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Walk(anna, id, 32, 14, 32, 24);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(1));
        if (loadsAgain) anna.Client.Send((int)CMD_PLAY_GAME, $"{id}");
        else Walk(anna, id, 32, 28, 32, 29);
        Assert.Equal(2050, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);
    }

    /// <summary>Askew the way leads over the edge of a rock. Nobody can go on from there, and no client puts anybody there.</summary>
    [Fact]
    public void WhoeverStopsAtACornerStandsBesideTheRock()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Walk(anna, id, 32, 14, 43, 20);
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(3));
        Walk(anna, id, 43, 20, 45, 21);
        // What Bert hears next may be about somebody else.
        Settle(anna);
        Time.Advance(TimeSpan.FromSeconds(0.24));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = id }));
        Assert.Equal((4450, 2050), bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData is SCMoveEnd end ? (end.ToMapX, end.ToMapY) : default);
    }

    [Fact]
    public void WhoeverHearsOfAWayTooLateStillBringsTheRoleToItsEnd()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Walk(anna, id, 32, 14, 32, 24);
        anna.Client.Send((int)CMD_SPR_MOVEEND, DataHelper.ObjectToBytes(new SCMoveEnd(id, 1, 0, 3250, 2450, 0, 0, 0)));
        bert.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(2));
        anna.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = id }));
        Assert.Equal(2450, ((SCMoveEnd)bert.Client.Wait((int)CMD_SPR_MOVEEND).objectData!).ToMapY);
    }

    /// <summary>The poison of a dead role brings it another level.</summary>
    [Fact]
    public void OnlyWakingGivesLifeToTheDead()
    {
        var anna = Playing("anna", out var id, occupation: 2);
        Assert.Equal(0, GoThroughGate(anna, id, 10));
        anna.Play(id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != 6);
        anna.Client.Send((int)CMD_SPR_ACTTION, DataHelper.ObjectToBytes(
            new SpriteActionData(id, 2, 0, 6, 5, 5, 5, 6, 0, 0, 300, monster.RoleID, 1, 0, 0)));
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(2));
        anna.Client.Wait((int)CMD_SPR_ACTTION); // the monster lifts its hand, poisoned already
        SpriteInjuredData blow;
        do
        {
            Time.Advance(TimeSpan.FromSeconds(1));
            blow = (SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!;
        }
        while (blow.injuredRoleID != id || blow.injuredRoleLife > 0);
        var lamp = anna.Client.Wait((int)CMD_SPR_NEWFAKEROLE).GetObject<FakeRoleData>()!.FakeRoleID;
        Assert.Equal(-17, GoThroughGate(anna, id, 20));
        // It burns for as long as she lies there, also when her line has been broken.
        anna.LogOn();
        Assert.Equal(0, anna.Enter(id).LifeV);
        anna.Play(id);
        for (var i = 0; i < 70; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(1));
            anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        }
        // On the spot it takes something that she does not have.
        anna.Client.Send((int)CMD_SPR_REALIVE, $"{id}:550:550:0");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_REALIVE, $"{id}:-1:-1:0");
        // Her name stands over herself again.
        Assert.Equal([$"{lamp}"], anna.Client.Wait((int)CMD_SPR_DELFAKEROLE).SVFields!);
        Assert.Equal(id, anna.Client.Wait((int)CMD_SPR_REALIVE).GetObject<MonsterRealiveData>()!.RoleID);
    }

    /// <summary>Else it burns under her name, while she stands elsewhere.</summary>
    [Fact]
    public void WhoWakesAfterALongAbsenceFindsNoLampOfHers()
    {
        var bert = Playing("bert", out _);
        var olga = Playing(Master, out var id);
        Fall(olga, id);
        olga.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        Pass(182);
        olga.LogOn();
        Assert.True(olga.Enter(id).LifeV > 0);
        olga.Play(id);
        Assert.DoesNotContain(HearOn(olga), static news => news.CmdID == (int)CMD_SPR_NEWFAKEROLE && news.GetObject<FakeRoleData>()!.MyRoleDataMini!.RoleName == Master);
    }

    [Fact]
    public void WhoLeavesBetweenTwoMapsIsSaved()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var options = new RealmOptions { Time = Time, DatabaseFile = Path.Combine(folder, "world.db"), MapFile = MakeWorld() };
        try
        {
            var id = 0;
            for (var map = 1; map <= 2; map++)
            {
                using var realm = Realm.Start(options);
                using var player = new TestPlayer(realm.Address);
                player.LogIn("anna", "secret");
                player.LogOn();
                player.ListRoles();
                if (map == 1) id = player.CreateRole("anna").RoleID;
                Assert.Equal(map, player.Enter(id).MapCode);
                player.Play(id);
                if (map == 1) GoThroughGate(player, id, 10);
            }
        }
        finally
        {
            Directory.Delete(folder, true);
            File.Delete(options.MapFile!);
        }
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(11, -13)]
    [InlineData(12, -13)]
    public void AGateLeadsWhereItDoes(int gate, int state)
    {
        var anna = Playing("anna", out var id);
        var wish = new SCMapChange(id, gate, 7, 100, 100, 0, 0);
        anna.Client.Send((int)CMD_SPR_MAPCHANGE, DataHelper.ObjectToBytes(wish));
        var answer = anna.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
        Assert.Equal(state, answer.State);
        if (state != 0)
            return;
        Assert.Equal((2, 550, 550), (answer.NewMapCode, answer.ToNewMapX, answer.ToNewMapY));
        // Once more, if a line that broke or another gate has made her load the land again.
        for (var i = 0; i < 2; i++)
        {
            anna.Play(id);
            Assert.Equal(302, anna.Client.Wait((int)CMD_SPR_NEWNPC).GetObject<NPCRole>()!.NpcID);
        }
    }

    /// <summary>The skill reaches two metres; the monster has no more life than one blow takes.</summary>
    [Fact]
    public void AFightIsDecidedHere()
    {
        var anna = Playing("anna", out var id);
        var monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        anna.Client.Send((int)CMD_SPR_NEWTASK, $"{id}:301:1001");
        Assert.Equal(1001, anna.Client.Wait((int)CMD_SPR_NEWTASK).GetObject<TaskData>()!.DoingTaskID);
        Strike(anna, id, monster.RoleID, x, y, skill: 101);
        Assert.Equal(id, ((SpriteRelifeData)anna.Client.Wait((int)CMD_SPR_RELIFE).objectData!).roleID);
        for (var blows = 0; blows < 20; blows++)
        {
            Strike(anna, id, monster.RoleID, x, y, skill: 100);
            Assert.Equal(100, ((SpriteMagicCodeData)anna.Client.Wait((int)CMD_SPR_MAGICCODE).objectData!).magicCode);
            Time.Advance(TimeSpan.FromSeconds(1));
            if (((SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!) is { injuredRoleLife: 0 })
                break;
        }
        // A level takes ten, and the kill brings twelve.
        Assert.Equal([$"{id}", "2", "2", "12", "1", "0"], anna.Client.Wait((int)CMD_SPR_EXPCHANGE).SVFields!);
        // What lies beside the story comes unasked.
        Assert.Equal(1101, anna.Client.Wait((int)CMD_SPR_NEWTASK).GetObject<TaskData>()!.DoingTaskID);
        Assert.Equal([$"{id}", "1001", "1", "0"], anna.Client.Wait((int)CMD_SPR_MODTASK).SVFields!);
        // It ends a chapter: that gives a title, and everybody hears of it.
        anna.Client.Send((int)CMD_SPR_COMPTASK, $"{id}:301:1101");
        Assert.Equal([$"{id}", "30", "1"], anna.Client.Wait((int)CMD_SPR_ROLEPARAMSCHANGE).SVFields!);
        Assert.Equal("11:anna", anna.Client.Wait((int)CMD_SPR_NOTIFYMSGWITHGOODS).GetObject<NotifyMsgWithGoodsData>()!.param1);
    }

    [Fact]
    public void AQuestCanBeHandedInWithAFullBag()
    {
        const int apple = 1021, later = 20;
        var anna = Playing("anna", out var id);
        var master = Playing(Master, out _);
        Order(master, "-quest anna 1102");
        Order(master, "-additem anna 2001 58");
        for (var i = 0; i < 58; i++) anna.Client.Wait((int)CMD_SPR_ADD_GOODS);
        anna.Client.Send((int)CMD_SPR_COMPTASK, $"{id}:301:1102");
        var done = anna.Client.Wait((int)CMD_SPR_COMPTASK);
        while (done.GetObject<SCCompTask>()!.taskID != 1102) done = anna.Client.Wait((int)CMD_SPR_COMPTASK);
        Step(10);
        Assert.Equal(later, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:3:20");
        anna.Client.Wait((int)CMD_SPR_MOD_GOODS);
        Step();
        Assert.Equal(apple, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
    }

    /// <summary>Others see it lie there, and see it go.</summary>
    [Theory]
    [InlineData("searches")]
    [InlineData("stays")]
    [InlineData("leaves")]
    public void TheBodyOfABossIsSearchedOnceByWhoeverHasFought(string ends)
    {
        var anna = Playing("anna", out var id);
        var monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        var bert = Playing("bert", out var other);
        SpriteInjuredData blow;
        var seen = new List<SVSocketConnectEventArgs>();
        do
        {
            Strike(anna, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
            blow = (SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE, seen).objectData!;
        }
        while (blow.injuredRoleLife > 0);
        var body = bert.Client.Wait((int)CMD_SPR_NEWFAKEROLE).GetObject<FakeRoleData>()!;
        Assert.Equal((blow.enemyFakeRoleID, monster.ExtensionID, 0), (body.FakeRoleID, body.BossID, body.isFirst));
        // When the boss comes back is told to all but the winner.
        Assert.Equal((true, 0), (body.lParam1 > 0, seen.Find(static news => news.CmdID == (int)CMD_SPR_NEWFAKEROLE)!.GetObject<FakeRoleData>()!.lParam1));
        Assert.NotEqual(0, Search(bert, other, CMD_SPR_CAIJI_START));
        // A full bag gets it later. So does whoever never searches, wherever he is.
        const int apple = 1021, later = 20;
        Order(Playing(Master, out _), "-additem anna 2001 58");
        for (var i = 0; i < 58; i++) anna.Client.Wait((int)CMD_SPR_ADD_GOODS);
        if (ends != "searches")
        {
            if (ends == "leaves") anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
            Step(61);
            if (ends == "leaves") anna.Play(id);
        }
        else
        {
            Assert.Equal(0, Search(anna, id, CMD_SPR_CAIJI_START));
            Time.Advance(TimeSpan.FromSeconds(2));
            anna.Client.Send((int)CMD_SPR_CAIJI_FINISH, $"{id}:{body.FakeRoleID}");
            Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_CAIJI_FINISH).SVFields![2]);
            Assert.NotEqual(0, Search(anna, id, CMD_SPR_CAIJI_START));
            // He reads it once the fight is over.
            Step(61);
            Assert.Equal(later, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        }
        Assert.Equal([$"{body.FakeRoleID}"], bert.Client.Wait((int)CMD_SPR_DELFAKEROLE).SVFields!);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:3:20");
        anna.Client.Wait((int)CMD_SPR_MOD_GOODS);
        Step();
        Assert.Equal(apple, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        Step();
        Assert.True(anna.LogOn() > 0);
        Assert.Equal(1, anna.Enter(id).GoodsDataList!.Where(static item => item.GoodsID == apple).Sum(static item => item.GCount));

        int Search(TestPlayer player, int role, TCPGameServerCmds command)
        {
            player.Client.Send((int)command, $"{role}:{body.FakeRoleID}");
            return int.Parse(player.Client.Wait((int)command).SVFields![2]);
        }
    }

    [Fact]
    public void AMonsterWithoutPreyGoesHomeAndHeals()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != 7);
        Strike(anna, id, monster.RoleID, 32, 15, skill: 100);
        Step();
        anna.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        for (var i = 0; i < 5; i++) Step();
        var healed = (SpriteRelifeData)bert.Client.Wait((int)CMD_SPR_RELIFE).objectData!;
        Assert.Equal((monster.RoleID, monster.MaxLifeV), (healed.roleID, healed.lifeV));
    }

    [Fact]
    public void ARowThatMakesNoSenseIsNamed()
    {
        var file = Path.GetTempFileName();
        using (var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        using (var table = new StreamWriter(archive.CreateEntry("tables/FuBenMap.xml").Open()))
            table.Write("<F><Copy MapCode=\"7\" CopyID=\"7\"/><Copy MapCode=\"8\" CopyID=\"7\"/></F>");
        Assert.StartsWith("tables/FuBenMap.xml: Copy MapCode=\"8\": ", Assert.Throws<IOException>(() => Realm.Start(new RealmOptions { MapFile = file })).Message);
        File.Delete(file);
    }

    private static int GoThroughGate(TestPlayer player, int id, int gate) =>
        player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, gate, 0, 0, 0, 0, 0)).State;

    internal static void Strike(TestPlayer player, int id, int enemy, int x, int y, int skill) => player.Client.Send((int)CMD_SPR_ACTTION,
        DataHelper.ObjectToBytes(new SpriteActionData(id, 1, 0, 6, 32, 14, x, y, 0, 0, skill, enemy, 1, 0, 0)));

    internal static void Walk(TestPlayer player, int id, params int[] path) => player.Client.Send((int)CMD_SPR_MOVE,
        DataHelper.ObjectToBytes(new SpriteMoveData(id, 1, 2, 0, 0, 0, 0, 0, 0, [.. path])));

    /// <param name="functionLevel">From which level on the wheel, medals and envelopes are there.</param>
    /// <param name="hasNotes">Two, for quest 1104 alone.</param>
    internal static string MakeWorld(int functionLevel = 0, bool hasNotes = false)
    {
        var file = Path.GetTempFileName();
        using var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create);
        Add("tables/Monsters.xml", """
            <M><Monster ID="5" Level="1" MaxLife="10" MonsterType="101" Experience="12" FallAward="5001,3,1000|2001/2002,1,1000|2002,1,1000"/>
            <Monster ID="7" Level="1" MaxLife="1000" MonsterType="101"/><Monster ID="8" MonsterType="1101"/><Monster ID="28" MonsterType="1101"/>
            <Monster ID="14" Level="1" MaxLife="1000" MonsterType="101" SeedRange="6"/>
            <Monster ID="15" Level="1" MaxLife="1000" MonsterType="401" SeedRange="6"/><Monster ID="16" FallAward="2002,1,1000|2003,1,1000" Level="1" MaxLife="300" MonsterType="401" Experience="1000" MinAttackPercent="200" MaxAttackPercent="200"/>
            <Monster ID="17" Level="1" MaxLife="300" MonsterType="301" Experience="1000" FallAward="1021,2,1000|2003,1,1000|5001,3,1000"/>
            <Monster ID="9" Level="1" MaxLife="25" MonsterType="401" FallAward="1021,2,1000|2003,1,1000"/><Monster ID="12" Level="1" MaxLife="1000" MonsterType="101" CollideSize="1,1,1.2"/>
            <Monster ID="20" Level="1" MaxLife="200" MonsterType="401" MinAttackPercent="1" MaxAttackPercent="1" SkillIDs="905"/>
            <Monster ID="18" Level="1" MaxLife="9999" MonsterType="401" SkillIDs="903"/><Monster ID="19" Level="1" MaxLife="9999" MonsterType="401" SkillIDs="904"/>
            <Monster ID="11" Level="1" MaxLife="9999" MonsterType="401" SkillIDs="902"/><Monster ID="27" Level="1" MaxLife="9999" MonsterType="401" CollideSize="1,1,2.4" SkillIDs="910"/>
            <Monster ID="21" Level="1" MaxLife="9999" MonsterType="101" SkillIDs="906"/><Monster ID="22" Level="1" MaxLife="9999" MonsterType="101" SkillIDs="907"/><Monster ID="23" Level="1" MaxLife="9999" MonsterType="401" SkillIDs="908"/><Monster ID="24" Level="1" MaxLife="9999" MonsterType="401" SeedRange="9" SkillIDs="909"/><Monster ID="25" Level="1" MaxLife="9999" MonsterType="101" SkillIDs="902"/><Monster ID="26" Level="1" MaxLife="100" MonsterType="101" SeedRange="9" SkillIDs="906"/>
            <Monster ID="10" Level="4" MaxLife="9999" MonsterType="401" MinAttackPercent="1" MaxAttackPercent="1" SkillIDs="901"/>
            <Monster ID="6" Level="1" MaxLife="30" MonsterType="101" Experience="12" SeedRange="6" MinAttackPercent="9999" MaxAttackPercent="9999"/></M>
            """);
        Add("tables/Boss_YiLuo.xml",
            """<B><Boss_Yiluo BOSSid="5" HotExtended="401" Goods_Show="1021,1,1000"/><Boss_Yiluo BOSSid="9" HotExtended="401" Goods_Show="1021,1,1000"/></B>""");
        Add("tables/Magics.xml", """
            <M><Magic ID="100" SkillType="100" AttackDistance="200" PubCDTime="800"/><Magic ID="200" SkillType="200" AttackDistance="200"/><Magic ID="101" SkillType="101" AttackDistance="200"/>
            <Magic ID="102" SkillType="102" AttackDistance="600" CDTime="3000"/><Magic ID="104" SkillType="104" AttackDistance="900" CDTime="30000" MagicScripts="TeamBuff(0.2,30,1)"/>
            <Magic ID="105" SkillType="105" AttackDistance="200" BaseMagic="1"/><Magic ID="106" SkillType="106" AttackDistance="900" MagicScripts="Hold(2)"/><Magic ID="107" SkillType="107" AttackDistance="300" TargetPos="1" ScanType="ROUNDSCAN(300)" MaxNum="9"/><Magic ID="108" SkillType="108" AttackDistance="900" MaxNum="3" DamageDelay="700"/><Magic ID="109" SkillType="109" AttackDistance="900" ScanType="ROUNDSCAN(300)" MaxNum="9" DamageDelay="900"/><Magic ID="906" AttackDistance="500" CDTime="9000" DamageDelay="2500" MagicScripts="Mend(0.5)|Falter()"/>
            <Magic ID="907" AttackDistance="500" TargetPos="2" ScanType="ROUNDSCAN(50)" CDTime="9000" DamageDelay="2500" MagicScripts="Shield()|Lane(200)|Crush(0.01)"/>
            <Magic ID="910" AttackDistance="200" TargetPos="1" ScanType="ROUNDSCAN(400)" CDTime="4000" DamageDelay="500" MagicScripts="Crush(0.01)"/><Magic ID="902" AttackDistance="500" CDTime="2000" DamageDelay="500" MagicScripts="Call(5,2)"/>
            <Magic ID="903" AttackDistance="500" TargetPos="1" ScanType="ROUNDSCAN(50)" CDTime="4000" DamageDelay="500" MagicScripts="Ring(800)|Hit(1)|Again(2)"/>
            <Magic ID="904" AttackDistance="500" TargetPos="1" ScanType="ROUNDSCAN(50)" CDTime="4000" DamageDelay="500" MagicScripts="Ring(800)|Hit(1)|Again(1)"/>
            <Magic ID="909" AttackDistance="900" TargetPos="2" ScanType="ROUNDSCAN(50)" CDTime="0" DamageDelay="500" MagicScripts="Rush()|Crush(0.01)"/>
            <Magic ID="908" AttackDistance="500" TargetPos="1" ScanType="ROUNDSCAN(300)" CDTime="4000" DamageDelay="500" MagicScripts="Throw(2)"/>
            <Magic ID="905" AttackDistance="500" TargetPos="1" ScanType="ROUNDSCAN(300)" CDTime="60000" DamageDelay="900" MagicScripts="Crush(9)"/>
            <Magic ID="901" AttackDistance="500" TargetPos="1" ScanType="ROUNDSCAN(300)" MaxNum="9" CDTime="4000" DamageDelay="900" MagicScripts="Hit(1.5)|Hold(3)|Drink(0.1)"/><Magic ID="309" SkillType="309" AttackDistance="900" MagicScripts="Heal(0.25)"/><Magic ID="300" SkillType="300" AttackDistance="900" MagicScripts="Buff(1,8,43)"/></M>
            """);
        Add("tables/Goods.xml", """
            <G><Goods ID="1001" Categoriy="100" CDTime="5" GridNum="99" ToOccupation="-1" ToSex="-1" ExecMagic="AddLife(100)" PriceOne="8" SaleStatus="1"/>
            <Goods ID="1002" Categoriy="101" GridNum="99" ToOccupation="-1" ToSex="-1"/><Goods ID="1021" Categoriy="103" GridNum="99" ToOccupation="-1" ToSex="-1"/>
            <Goods ID="30801001" Categoriy="300" ToOccupation="-1" ToSex="-1"/><Goods ID="30801101" Categoriy="300" GridNum="99" ToOccupation="-1" ToSex="-1" ExecMagic="Random(1)"/><Goods ID="5001" Categoriy="400" ToOccupation="-1" ToSex="-1"/><Goods ID="2002" Categoriy="12" ToOccupation="1" ToSex="-1"/><Goods ID="2003" Categoriy="19" ToOccupation="-1" ToSex="-1"/>
            <Goods ID="3031" Categoriy="4" ToOccupation="-1" ToSex="-1" EquipProps="0,0,0,0,0,2,2"/>
            <Goods ID="2001" Categoriy="19" ToOccupation="-1" ToSex="-1" EquipProps="0,0,0,0,0,0,0,8,13"/></G>
            """);
        Add("tables/MoBaiChengZhu.xml", """<M><MoBaiChengZhu EventTime="13:00-14:00" CP="32,14" xy="5,5" MapID="1"/></M>""");
        Add("Gifts/QianDaoGift.xml", """<G><QianDaoGift Day="1" GoodsOne="2001,1,1"/><QianDaoGift Day="2" GoodsOne="2002,1,1"/></G>""");
        Add("Gifts/UpLevelGift.xml", """<G><Item ID="1" ToLevel="3" GoodsIDs="2001,1,1"/></G>""");
        Add("JieRiGifts/JieRiDuoBei.xml", """<F><Activities FromDate="2026-01-01 00:00:00" ToDate="2026-05-08 00:00:00"/><JieRiDuoBei TypeID="2" Multiplying="3" Effective="1" Days="5"/><JieRiDuoBei TypeID="1" Multiplying="2" Effective="1" Days="6,7"/></F>""");
        Add("Gifts/OBLoginNumGift.xml", """<G><Item ID="1" LoginTime="2" ShowGoods="2001,1,1"/></G>""");
        Add("Gifts/NewHuoDongLoginNumGift.xml", """<G><Gift ID="1" TimeOl="3" GoodsID1="2002,1,1" GoodsID2="2001,1,1"/></G>""");
        Add("tables/StarRand.xml", """<S><StarRand ID="0" Star="1,1"/></S>""");
        Add("tables/StarProperty.xml", """<S><StarProperty StarNum="1" Max="1,1"/></S>""");
        Add("tables/ExcellencePorpID.xml", """<E><ExcellencePorp ID="1" PorpID="13" Value="30"/></E>""");
        Add("tables/MagicsLevel.xml", """
            <M><Skill SkillID="101" SkillType="101" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="102" SkillType="102" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="105" SkillType="105" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="106" SkillType="106" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="107" SkillType="107" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="108" SkillType="108" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="109" SkillType="109" Level="1" ToOcuupation="1" XinFaLevel="0,1"/>
            <Skill SkillID="104" SkillType="104" Level="1" ToOcuupation="1" XinFaLevel="0,1"/><Skill SkillID="309" SkillType="309" Level="1" ToOcuupation="1" XinFaLevel="0,1"/>
            <Skill SkillID="1042" SkillType="104" Level="2" ToOcuupation="1" XinFaLevel="0,1" NeedJinBi="5"/><Skill SkillID="1043" SkillType="104" Level="3" ToOcuupation="1" XinFaLevel="0,1"/></M>
            """);
        Add("tables/npcs.xml", """<N><NPC ID="301" SName="老约翰" SaleID="1" FunID="273"/><NPC ID="302" SaleID="2"/><NPC ID="303" FunID="125"/></N>""");
        Add("tables/Language.xml", """<L><Text ChineseText="老约翰" OtherLangText="Old Jo"/><Text ChineseText="苹果" OtherLangText="Apple"/></L>""");
        Add("tables/GoodsMergeItems.xml", """<I><Item ID="1" NewGoodsID="1021" OrigGoodsIDs="1001,8,0,0" Level="0,1"/><Item ID="2" NewGoodsID="1021" OrigGoodsIDs="1001,1,0,0" Money="5" Level="0,1"/><Item ID="3" NewGoodsID="1021" OrigGoodsIDs="1001,1,0,0" Level="0,2"/></I>""");
        Add("tables/GoodsMergeItems2.xml", """<I><Item ID="4" NewGoodsID="2003,0" GoodsMain="1001,1,0" GoodsBasic="2001,0" Money="1,0" Level="0,1|999,999"/></I>""");
        Add("ShangCheng/NewMall.xml", """<M><Goods ID="1" TabID="1" GoodsID="1021,1,0" Price="3"/><Goods ID="3" TabID="1" GoodsID="30801001,1,0" Price="3"/><Goods ID="2" TabID="2" GoodsID="1021,1,0" Price="1"/><Goods ID="4" TabID="1" GoodsID="5002,9,0" Price="1"/><Goods ID="5" TabID="1" GoodsID="5003,7,0" Price="1"/></M>""");
        Add("tables/LevelUp.xml", """<L><ExperienceBar Level="1" Value="10"/></L>""");
        Add("tables/SystemTasks.xml", """
            <T><Task ID="1001" PrevTask="-1" SourceNPC="301" DestNPC="301" TargetType1="1" TargetNPC1="5" TargetNum1="2" TargetType2="8" TargetNPC2="303" TargetNum2="1"/>
            <Task ID="1002" PrevTask="1001" MinLevel="3" SourceNPC="301" DestNPC="301"/><Task ID="1102" TaskClass="1" PrevTask="1002" MinLevel="3" SourceNPC="301" DestNPC="301" Taskaward="1021,1,1"/>
            <Task ID="1101" TaskClass="1" PrevTask="-1" MinLevel="2" SourceNPC="301" DestNPC="301"/>
            <Task ID="1103" TaskClass="1" PrevTask="-1" MinLevel="90" SourceNPC="301" DestNPC="301" TargetType1="2" TargetNPC1="8" TargetNum1="3"/>
            <Task ID="1104" TaskClass="1" PrevTask="-1" MinLevel="90" SourceNPC="301" DestNPC="301" TargetType1="2" TargetNPC1="28" TargetNum1="1"/></T>
            """);
        Add("tables/TaskZhangJie.xml", """<C><ZhangJie ID="1" EndTaskID="1101"/></C>""");
        Add("tables/Settings.xml", """<S><Map Code="1" ResName="a.awb"/><Map Code="2" ResName="a.awb"/><Map Code="3" ResName="a.awb"/><Map Code="4" ResName="a.awb"/><Map Code="5" ResName="a.awb"/><Map Code="6" ResName="a.awb"/></S>""");
        Add("maps/1.xml", """
            <Map><Teleports><Teleport Key="10" X="3250" Y="1150" Radius="300" To="2" ToX="550" ToY="550"/>
            <Teleport Key="14" X="3250" Y="1150" Radius="300" To="4" ToX="550" ToY="550"/><Teleport Key="13" X="6050" Y="1450" Radius="300" To="3" ToX="550" ToY="550"/>
            <Teleport Key="11" X="6050" Y="1250" Radius="300" To="2" ToX="550" ToY="550"/></Teleports>
            <NPCs><NPC Code="301" X="3250" Y="1650"/><NPC Code="303" X="3350" Y="1450"/><NPC Code="304" X="850" Y="1450"/></NPCs><Monsters><Monster Code="5" X="3250" Y="1550" Num="1" Radius="10"/>
            <Monster Code="7" X="3250" Y="1550" Num="1" Radius="10"/><Monster Code="8" X="3150" Y="1450" Num="1" Radius="10"/><Monster Code="12" X="4350" Y="2150" Num="1" Radius="10"/>NOTES</Monsters></Map>
            """.Replace("NOTES", hasNotes ? """<Monster Code="28" X="3350" Y="1350" Num="2" Radius="100" ForQuest="1"/>""" : ""));
        Add("maps/2.xml", """
            <Map><Teleports><Teleport Key="20" X="550" Y="550" Radius="300" To="1"/></Teleports><NPCs><NPC Code="302" X="650" Y="650"/></NPCs>
            <Monsters><Monster Code="6" X="550" Y="650" Num="1" Radius="10"/></Monsters></Map>
            """);
        Add("maps/3.xml", """<Map><Teleports><Teleport Key="30" X="550" Y="550" Radius="300" To="1" ToX="3250" ToY="1450"/></Teleports><Monsters><Monster Code="9" X="550" Y="650" Num="1" Radius="10"/></Monsters></Map>""");
        Add("maps/4.xml", """<Map><Monsters><Monster Code="10" X="550" Y="650" Num="3" Radius="10"/></Monsters></Map>""");
        // A curtain from west to east, twenty cells from the south.
        Add("maps/5.xml", """
            <Map><Monsters><Monster Code="5" X="3250" Y="1550" Num="1" Radius="10"/><Monster Code="9" X="3250" Y="2650" Num="1" Radius="10"/></Monsters>
            <GuangMus><Item ZuDang="50_2050,6350_2050"/></GuangMus></Map>
            """);
        Add("maps/6.xml", """<Map><Monsters><Monster Code="9" X="3250" Y="2650" Num="1" Radius="10"/></Monsters><GuangMus><Item ZuDang="50_2050,6350_2050"/></GuangMus></Map>""");
        Add("tables/SettingsSon.xml", """<S><Alive GoodsID="1021" MaxLevel="0"/></S>""");
        Add("tables/SystemParams.xml", """<P><Param Name="WeiYiSkill" Value="102"/><Param Name="ChouJiangMoney" Value="30"/><Param Name="BossFilm" Value="11,1"/></P>""");
        Add("tables/SystemOpen.xml", string.Concat("<S>",
            string.Concat(new[] { 98, 227, 290 }.Select(window => $"""<System UIID="{window}" TimeParameters="0,{functionLevel}"/>""")), "</S>"));
        Add("tables/ChouJiang.xml", """<P><Prize ID="1" GoodsID="1021" Count="5" Chance="0"/><Prize ID="2" GoodsID="1021" Count="3" Chance="1"/></P>""");
        Add("tables/RedPacket.xml", """<R><RedPacket RedPacketsTime="60" RedPacketsLimit="2,3,1,8"/></R>""");
        Add("tables/ShengWangXunZhang.xml", """<S><M ID="1" QiangHua="0,5,1,1,1|2,1" LifeV="10" AddAttack="2" AddDefense="2" HitV="2"/><M ID="2" QiangHua="0,7,1,1,1|1,0" LifeV="7" AddAttack="1" AddDefense="1" HitV="1"/></S>""");
        Add("tables/filterwords.txt", "badge；；");
        Add("tables/FuBen.xml", """<F><Copy ID="9" MapCode="3" MinLevel="1" EnterNumber="2" BossID="9" MaxTime="1"/><Copy ID="8" MapCode="5" MinLevel="1" BossID="9" MaxTime="9"/><Copy ID="7" MapCode="6" MinLevel="1" BossID="9" MaxTime="9"/></F>""");
        Add("tables/FuBenMap.xml", """<F><Copy CopyID="9" FirstGold="500" FirstGoodsID="2001,1,1" Moneyaward="200"/></F>""");
        // A wall from west to east, thirty cells from the south, and a rock before it.
        Add("land/a.txt", string.Join('\n', Enumerable.Range(0, Size)
            .Select(static row => row == Size - 22 ? new string('.', 44) + '#' + new string('.', Size - 45) : new string(row == Size - 31 ? '#' : '.', Size))));
        return file;

        void Add(string name, string text)
        {
            using var writer = new StreamWriter(archive.CreateEntry(name).Open());
            writer.Write(text);
        }
    }
}
