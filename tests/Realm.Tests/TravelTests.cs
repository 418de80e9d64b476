using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Dungeons, scrolls, and what one picks and lights on the way.</summary>
public sealed class TravelTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int FirstVillager = 2130706432, Lamp = FirstVillager + 303, Scroll = 30801001, Treasure = 2001, Curtained = 8;

    [Fact]
    public void ADungeonIsForOneAloneAndPaysWhenItsBossFalls()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        var boss = Enter(anna, id);
        Assert.NotEqual(boss.RoleID, Enter(bert, bertID).RoleID);
        Fell(anna, id, boss);
        Assert.Equal(500, anna.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!.Value);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.FinishNum);

        // Whoever leaves when it is done comes back to where it came from; whoever stays too long, too.
        Assert.True(anna.JoinGameServer() > 0);
        var saved = anna.Enter(id);
        Assert.Equal((1, 3250), (saved.MapCode, saved.PosX));
        Pass(61);
        Assert.Equal(12, bert.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        var back = bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
        Assert.Equal((0, 1), (back.State, back.NewMapCode));
        bert.ReportMapLoaded(bertID);
        Enter(bert, bertID);
        bert.Client.Send((int)CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 30, 0, 0, 0, 0, 0).toBytes());
        Assert.Equal(1, bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        bert.ReportMapLoaded(bertID);
        Assert.Equal(-12, Ask(bert, CMD_SPR_ENTERFUBEN, $"{bertID}:9:0").State);
    }

    /// <summary>This one closes after a minute.</summary>
    [Theory]
    [InlineData(30, 3)]
    [InlineData(61, 1)]
    public void WhoeverIsCutOffInADungeonFindsItAsItWas(int seconds, int map)
    {
        var anna = Playing("anna", out var id);
        var boss = Enter(anna, id);
        anna.Client.Dispose();
        Pass(seconds);
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(map, anna.Enter(id).MapCode);
        anna.ReportMapLoaded(id);
        Assert.Equal(map == 3, anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!.RoleID == boss.RoleID);
    }

    /// <summary>Two visits a day are allowed.</summary>
    [Fact]
    public void OnlyWhoeverArrivesInADungeonHasBeenThere()
    {
        var anna = Playing("anna", out var id);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(0, Ask(anna, CMD_SPR_ENTERFUBEN, $"{id}:9:0").State);
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal(1, anna.Enter(id).MapCode);
            anna.ReportMapLoaded(id);
        }
        Enter(anna, id);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    /// <summary>Else a broken line would cost the whole fight.</summary>
    [Fact]
    public void WhomSomebodyFoughtWhenHisLineBrokeStillHasItsWounds()
    {
        const int toughMonster = 7, life = 1000;
        var olga = Playing(Master, out var id);
        Enter(olga, id);
        Order(olga, $"-summon {toughMonster} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != toughMonster);
        // A blow may miss.
        SpriteInjuredData damage;
        do
        {
            olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 3, 0, 6, 5, 5, 5, 6, 0, 0, 100, monster.RoleID, 1, 0, 0).toBytes());
            Step();
            do damage = (SpriteInjuredData)olga.Client.Wait((int)CMD_SPR_INJURE).objectData!;
            while (damage.injuredRoleID != monster.RoleID);
        }
        while (damage.injuredRoleLife == life);
        Assert.True(olga.JoinGameServer() > 0);
        Step();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        for (var i = 0; i < 5; i++) Step();
        var messages = new List<SVSocketConnectEventArgs>();
        olga.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
        olga.Client.Wait((int)CMD_SYNC_TIME, messages);
        Assert.Contains(messages, message => message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>()!.RoleID == monster.RoleID);
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE && ((SpriteRelifeData)message.objectData!).roleID == monster.RoleID);
    }

    /// <summary>When all before it have fallen the curtain lifts, and the boss comes. What they have left is his who has fought, however he goes.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADungeonIsDoneWhenItsBossHasFallen(bool isCutOff)
    {
        var anna = Playing("anna", out var id);
        Fell(anna, id, Enter(anna, id, Curtained, 5), map: 5);
        Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_MAPAIEVENT).SVFields![0]);
        var boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        anna.Client.Send((int)CMD_SPR_MOVE, new SpriteMoveData(id, 5, 2, 0, 0, 0, 0, 0, 0, [32, 14, 32, 25]).toBytes());
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        for (var i = 0; i < 3; i++) Step();
        Fell(anna, id, boss, map: 5);
        if (isCutOff)
        {
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal(1, anna.Enter(id).MapCode);
            anna.ReportMapLoaded(id);
        }
        else
        {
            Step(91);
        }
        for (var i = 0; i < 3; i++) Step();
        Assert.Contains(Settle(anna), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS && message.GetObject<AddGoodsData>()!.goodsID == Treasure);
    }

    [Fact]
    public void NoCurtainHangsWhereNobodyStandsBeforeIt()
    {
        var anna = Playing("anna", out var id);
        Assert.Equal(9, Enter(anna, id, dungeon: 7, map: 6).ExtensionID);
        Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_MAPAIEVENT).SVFields![0]);
    }

    /// <summary>Three minutes a dungeon waits for whoever is missing, and no more: a new one is another visit, and begins at its door. Who lay in it wakes outside.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverLoadsADungeonUntilItHasClosedStandsBeforeIt(bool isDefeated)
    {
        const int deadlyMonster = 6;
        var olga = Playing(Master, out var id);
        Enter(olga, id, Curtained, 5);
        if (isDefeated) Order(olga, $"-summon {deadlyMonster} 1");
        while (isDefeated && !HearOn(olga).Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id))
        {
        }
        olga.JoinGameServer();
        Pass(170);
        Assert.True(olga.JoinGameServer() > 0);
        var role = olga.Enter(id);
        Assert.Equal((5, isDefeated), (role.MapCode, role.LifeV == 0));
        Pass(20);
        olga.ReportMapLoaded(id);
        Assert.Equal(1, olga.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        olga.ReportMapLoaded(id);
        if (isDefeated) olga.Client.Wait((int)CMD_SPR_REALIVE);
        Enter(olga, id, Curtained, 5);
        Assert.Equal(2, olga.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    /// <summary>It is won only once.</summary>
    [Fact]
    public void TheTreasureOfADungeonWaitsForRoomInTheBag()
    {
        const int free = 58, potions = 2;
        var olga = Playing(Master, out var id);
        Order(olga, $"-additem {Master} {Scroll} {free}");
        for (var i = 0; i < free; i++) olga.Client.Wait((int)CMD_SPR_ADD_GOODS);
        Fell(olga, id, Enter(olga, id));
        Assert.Equal([Treasure], olga.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.GoodsIDList!);
        Step();
        olga.JoinGameServer();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        olga.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{potions}:20");
        Step();
        Assert.Equal(Treasure, olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
    }

    [Fact]
    public void AFriendFindsTheDungeonOfWhoeverIsMissing()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Invite}:{bertID}");
        bert.Client.Wait((int)CMD_SPR_TEAM);
        bert.Client.Send((int)CMD_SPR_TEAM, $"{bertID}:{(int)TeamCmds.Accept}:{id}");
        while (anna.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>()?.TeamRoles?.Count != 2) { }
        var boss = Enter(anna, id);
        anna.JoinGameServer();
        Assert.Equal(boss.RoleID, Enter(bert, bertID).RoleID);
    }

    [Fact]
    public void PoisonKillsNoBossBehindTheBackOfWhoeverIsMissing()
    {
        var anna = Playing("anna", out var id, occupation: 2);
        var boss = Enter(anna, id);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 3, 0, 6, 5, 5, 5, 6, 0, 0, 300, boss.RoleID, 1, 0, 0).toBytes());
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(0.2));
        anna.Client.Wait((int)CMD_SPR_NOTIFYOTHERBUFFERDATA);
        Assert.True(anna.JoinGameServer() > 0);
        for (var i = 0; i < 9; i++) Step();
        anna.Enter(id);
        anna.ReportMapLoaded(id);
        Assert.Equal(boss.RoleID, anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!.RoleID);
    }

    /// <summary>Alone behind it, nobody could ever fell those before it.</summary>
    [Fact]
    public void NoScrollLeadsBehindACurtainThatHangs()
    {
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out var id);
        Order(olga, "-additem anna 30801101 20");
        var scrolls = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        Enter(anna, id, Curtained, 5);
        for (var i = 0; i < 20; i++)
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            Assert.InRange(int.Parse(anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![2]), 0, 2000);
        }
    }

    [Fact]
    public void AScrollLeadsOutOfAFight()
    {
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out var id);
        Order(olga, "-additem anna 30801101 20");
        var scrolls = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        (double X, double Y)? last = null;
        for (var i = 0; i < 20; i++)
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            var place = anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!;
            var x = double.Parse(place[1]);
            var y = double.Parse(place[2]);
            if (last is { } before) Assert.InRange(Math.Sqrt(Math.Pow(x - before.X, 2) + Math.Pow(y - before.Y, 2)), 2000, 100000);
            last = (x, y);
        }
    }

    /// <summary>A boss came after whoever had read it, and was there in ten seconds.</summary>
    [Fact]
    public void AScrollLeadsToWhereNobodyFollows()
    {
        const int boss = 15;
        var olga = Playing(Master, out var id);
        Order(olga, "-additem olga 30801101 9");
        var scrolls = olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        for (var i = 0; i < 4; i++)
        {
            Order(olga, "-recover olga", "-moveto 1 3250 1450", $"-summon {boss} 1");
            int foe;
            for (var looks = 0; (foe = Attacker()) == 0; looks++) Assert.True(looks < 200);
            WorldTests.Strike(olga, id, foe, 32, 14, 100);
            HearOn(olga);
            olga.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            HearOn(olga);
            for (var looks = 0; looks < 150; looks++) Assert.Equal(0, Attacker());
        }

        int Attacker() => HearOn(olga).Select(static message => message.objectData).OfType<SpriteInjuredData>().FirstOrDefault(damage => damage.injuredRoleID == id)?.attackerRoleID ?? 0;
    }

    /// <summary>In it he would stand as one whom it has taken already.</summary>
    [Fact]
    public void WhoHasLeftInAGateComesBackBesideIt()
    {
        var anna = Playing("anna", out var id);
        WorldTests.Walk(anna, id, 32, 14, 32, 11);
        Step(5);
        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal(3, Math.Max(Math.Abs(role.PosX / 100 - 32), Math.Abs(role.PosY / 100 - 11)));
    }

    [Fact]
    public void AScrollLeadsToOtherLandsAndIsUsedUp()
    {
        var anna = Playing("anna", out var id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:2");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:3:1");
        Assert.Equal(Scroll, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        Assert.Equal(-15, Ask(anna, CMD_SPR_GOTOMAP, $"{id}:1").State);
        Assert.Equal(-2, Ask(anna, CMD_SPR_GOTOMAP, $"{id}:3").State);
        var there = Ask(anna, CMD_SPR_FINDMONSTERTRANSPORT, $"{id}:2:6");
        Assert.Equal((0, 2, 650), (there.State, there.NewMapCode, there.ToNewMapY));
        anna.ReportMapLoaded(id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:1");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
    }

    [Fact]
    public void WhatGrowsIsPickedAndLampsAreLitInTwoSeconds()
    {
        var anna = Playing("anna", out var id);
        MonsterData plant;
        do plant = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != 8);
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // nobody has asked for it yet
        anna.Client.Send((int)CMD_SPR_NEWTASK, $"{id}:301:1001");
        anna.Client.Wait((int)CMD_SPR_NEWTASK);

        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, plant.RoleID));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // lit already

        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, plant.RoleID));
        WorldTests.Walk(anna, id, 32, 14, 32, 15);
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, plant.RoleID));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, plant.RoleID));
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_FINISH, plant.RoleID));
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, plant.RoleID));

        int Gather(TCPGameServerCmds command, int sprite) => int.Parse(anna.Ask(command, $"{id}:{sprite}").SVFields![2]);
    }

    /// <summary>Bert and dora are anna's friends, carl is a stranger. Bert begins a second later, and dora lets go.</summary>
    [Fact]
    public void FriendsWhoPickTheSamePlantEachHaveIt()
    {
        const int Herb = 8, Quest = 1103;
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out _);
        var carl = Playing("carl", out _);
        var dora = Playing("dora", out var doraID);
        MonsterData plant;
        do plant = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != Herb);
        TeamTests.GoTogether(anna, bert, dora);
        Order(olga, $"-quest anna {Quest}", $"-quest bert {Quest}", $"-quest carl {Quest}");
        Settle(olga);
        foreach (var player in new[] { anna, carl, dora }) Assert.Equal((0, 0, false), Gather(player, CMD_SPR_CAIJI_START));
        Pass(1);
        Assert.Equal((0, 0, false), Gather(bert, CMD_SPR_CAIJI_START));
        Pass(1);
        Assert.Equal((0, 1, true), Gather(anna, CMD_SPR_CAIJI_FINISH));
        Assert.Equal((-8, 0, true), Gather(carl, CMD_SPR_CAIJI_FINISH));
        Assert.Equal((-13, 0, false), Gather(bert, CMD_SPR_CAIJI_FINISH));
        Assert.DoesNotContain(Settle(dora), IsPicked);
        WorldTests.Walk(dora, doraID, 32, 14, 32, 15);
        Assert.Contains(Settle(dora), IsPicked);
        Pass(1);
        Assert.Equal((0, 1, true), Gather(bert, CMD_SPR_CAIJI_FINISH));
        foreach (var player in new[] { anna, bert, dora }) Assert.Equal((-8, 0, false), Gather(player, CMD_SPR_CAIJI_START));

        // The answer, what the quest has counted, and whether the plant is gone.
        (int, int, bool) Gather(TestPlayer player, TCPGameServerCmds command)
        {
            var messages = new List<SVSocketConnectEventArgs>();
            player.Client.Send((int)command, $"{player.RoleID}:{plant.RoleID}");
            return (int.Parse(player.Client.Wait((int)command, messages).SVFields![2]), messages.Count(static message => message.CmdID == (int)CMD_SPR_MODTASK), messages.Exists(IsPicked));
        }

        bool IsPicked(SVSocketConnectEventArgs message) => message.objectData is SpriteInjuredData { injure: < 0 } damage && damage.injuredRoleID == plant.RoleID;
    }

    internal static MonsterData Enter(TestPlayer player, int id, int dungeon = 9, int map = 3)
    {
        Assert.Equal((0, map), Ask(player, CMD_SPR_ENTERFUBEN, $"{id}:{dungeon}:0") is var answer ? (answer.State, answer.NewMapCode) : default);
        player.ReportMapLoaded(id);
        return player.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
    }

    private static SCMapChange Ask(TestPlayer player, TCPGameServerCmds command, string request)
    {
        player.Client.Send((int)command, request);
        return player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
    }
}
