using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Dungeons, teleport scrolls, gates, plants and lamps.</summary>
public sealed class TravelTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    private const int FirstNpcID = 2130706432, Lamp = FirstNpcID + 303, Scroll = 30801001, RewardItem = 2001, BarrierDungeon = 8;

    [Fact]
    public void Players_without_a_team_have_separate_dungeons_and_rewards()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        var boss = EnterDungeon(anna, id);
        Assert.NotEqual(boss.RoleID, EnterDungeon(bert, bertID).RoleID);
        Kill(anna, id, boss);
        Assert.Equal(500, anna.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!.Value);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.FinishNum);

        // A player who leaves after the victory returns to where he came from, and so does one who stays until the dungeon closes.
        Assert.True(anna.JoinGameServer() > 0);
        var saved = anna.Enter(id);
        Assert.Equal((1, 3250), (saved.MapCode, saved.PosX));
        AdvanceSeconds(61);
        Assert.Equal(12, bert.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        var back = bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
        Assert.Equal((0, 1), (back.State, back.NewMapCode));
        bert.ReportMapLoaded(bertID);
        EnterDungeon(bert, bertID);
        bert.Client.Send((int)CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 30, 0, 0, 0, 0, 0).toBytes());
        Assert.Equal(1, bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        bert.ReportMapLoaded(bertID);
        Assert.Equal(-12, RequestMapChange(bert, CMD_SPR_ENTERFUBEN, $"{bertID}:9:0").State);
    }

    /// <summary>This dungeon closes after a minute.</summary>
    [Theory]
    [InlineData(30, 3)]
    [InlineData(61, 1)]
    public void Disconnected_player_returns_to_his_dungeon_until_it_closes(int seconds, int map)
    {
        var anna = EnterWorld("anna", out var id);
        var boss = EnterDungeon(anna, id);
        anna.Client.Dispose();
        AdvanceSeconds(seconds);
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(map, anna.Enter(id).MapCode);
        anna.ReportMapLoaded(id);
        Assert.Equal(map == 3, anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!.RoleID == boss.RoleID);
    }

    /// <summary>Two entries are allowed each day.</summary>
    [Fact]
    public void Dungeon_entry_counts_only_after_the_arrival()
    {
        var anna = EnterWorld("anna", out var id);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(0, RequestMapChange(anna, CMD_SPR_ENTERFUBEN, $"{id}:9:0").State);
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal(1, anna.Enter(id).MapCode);
            anna.ReportMapLoaded(id);
        }
        EnterDungeon(anna, id);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    /// <summary>A broken connection must not cost the whole fight.</summary>
    [Fact]
    public void Dungeon_monster_does_not_heal_while_its_opponent_reconnects()
    {
        const int life = 1000;
        var olga = EnterWorld(GameMaster, out var id);
        EnterDungeon(olga, id);
        SendGmCommands(olga, $"-summon {ToughMonster} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        // An attack may miss.
        SpriteInjuredData damage;
        do
        {
            olga.Cast(3, (5, 5), (5, 6), 100, monster.RoleID);
            AdvanceAndUpdate();
            do damage = (SpriteInjuredData)olga.Client.Wait((int)CMD_SPR_INJURE).objectData!;
            while (damage.injuredRoleID != monster.RoleID);
        }
        while (damage.injuredRoleLife == life);
        Assert.True(olga.JoinGameServer() > 0);
        AdvanceAndUpdate();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        for (var i = 0; i < 5; i++) AdvanceAndUpdate();
        var messages = new List<SVSocketConnectEventArgs>();
        olga.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
        olga.Client.Wait((int)CMD_SYNC_TIME, messages);
        Assert.Contains(messages, message => message.CmdID == (int)CMD_SYSTEM_MONSTER
            && message.GetObject<MonsterData>()!.RoleID == monster.RoleID);
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE
            && ((SpriteRelifeData)message.objectData!).roleID == monster.RoleID);
    }

    /// <summary>The barrier of the boss room opens at the same time. The hero gets the items that the monsters have dropped, even if he
    /// does not pick them up or is disconnected.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Boss_appears_when_all_other_monsters_of_the_dungeon_are_dead(bool isDisconnected)
    {
        var anna = EnterWorld("anna", out var id);
        Kill(anna, id, EnterDungeon(anna, id, BarrierDungeon, 5), map: 5);
        Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_MAPAIEVENT).SVFields![0]);
        var boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        anna.Walk(5, [32, 14, 32, 25]);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        for (var i = 0; i < 3; i++) AdvanceAndUpdate();
        Kill(anna, id, boss, map: 5);
        if (isDisconnected)
        {
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal(1, anna.Enter(id).MapCode);
            anna.ReportMapLoaded(id);
        }
        else
        {
            AdvanceAndUpdate(91);
        }
        for (var i = 0; i < 3; i++) AdvanceAndUpdate();
        Assert.Contains(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS
            && message.GetObject<AddGoodsData>()!.goodsID == RewardItem);
    }

    [Fact]
    public void Dungeon_with_a_boss_only_has_no_closed_barrier()
    {
        var anna = EnterWorld("anna", out var id);
        Assert.Equal(DungeonBoss, EnterDungeon(anna, id, dungeon: 7, map: 6).ExtensionID);
        Assert.Equal("0", anna.Client.Wait((int)CMD_SPR_MAPAIEVENT).SVFields![0]);
    }

    /// <summary>A dungeon waits three minutes for a missing player. Entering a new one costs another entry. A defeated hero is revived
    /// outside.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Player_who_is_loading_when_his_dungeon_closes_arrives_outside(bool isDefeated)
    {
        var olga = EnterWorld(GameMaster, out var id);
        EnterDungeon(olga, id, BarrierDungeon, 5);
        if (isDefeated) SendGmCommands(olga, $"-summon {DeadlyMonster} 1");
        while (isDefeated && !AdvanceAndReceive(olga)
            .Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id))
        {
        }
        olga.JoinGameServer();
        AdvanceSeconds(170);
        Assert.True(olga.JoinGameServer() > 0);
        var role = olga.Enter(id);
        Assert.Equal((5, isDefeated), (role.MapCode, role.LifeV == 0));
        AdvanceSeconds(20);
        olga.ReportMapLoaded(id);
        Assert.Equal(1, olga.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        olga.ReportMapLoaded(id);
        if (isDefeated) olga.Client.Wait((int)CMD_SPR_REALIVE);
        EnterDungeon(olga, id, BarrierDungeon, 5);
        Assert.Equal(2, olga.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    /// <summary>The reward is not lost by a reconnect.</summary>
    [Fact]
    public void Dungeon_reward_waits_for_room_in_the_bag()
    {
        const int freeSlots = 58, potions = 2;
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, $"-additem {GameMaster} {Scroll} {freeSlots}");
        for (var i = 0; i < freeSlots; i++) olga.Client.Wait((int)CMD_SPR_ADD_GOODS);
        Kill(olga, id, EnterDungeon(olga, id));
        Assert.Equal([RewardItem], olga.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.GoodsIDList!);
        AdvanceAndUpdate();
        olga.JoinGameServer();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        olga.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{potions}:20");
        AdvanceAndUpdate();
        Assert.Equal(RewardItem, olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
    }

    [Fact]
    public void Teammate_can_enter_the_dungeon_of_a_disconnected_player()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Invite}:{bertID}");
        bert.Client.Wait((int)CMD_SPR_TEAM);
        bert.Client.Send((int)CMD_SPR_TEAM, $"{bertID}:{(int)TeamCmds.Accept}:{id}");
        while (anna.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>()?.TeamRoles?.Count != 2) { }
        var boss = EnterDungeon(anna, id);
        anna.JoinGameServer();
        Assert.Equal(boss.RoleID, EnterDungeon(bert, bertID).RoleID);
    }

    [Fact]
    public void Poison_stops_while_its_caster_is_disconnected()
    {
        var anna = EnterWorld("anna", out var id, occupation: 2);
        var boss = EnterDungeon(anna, id);
        anna.Cast(3, (5, 5), (5, 6), 300, boss.RoleID);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(0.2));
        anna.Client.Wait((int)CMD_SPR_NOTIFYOTHERBUFFERDATA);
        Assert.True(anna.JoinGameServer() > 0);
        for (var i = 0; i < 9; i++) AdvanceAndUpdate();
        anna.Enter(id);
        anna.ReportMapLoaded(id);
        Assert.Equal(boss.RoleID, anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!.RoleID);
    }

    /// <summary>A hero alone behind the barrier could never open it, because the monsters in front of it must die first.</summary>
    [Fact]
    public void Random_teleport_never_leads_behind_a_closed_barrier()
    {
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out var id);
        SendGmCommands(olga, "-additem anna 30801101 20");
        var scrolls = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        EnterDungeon(anna, id, BarrierDungeon, 5);
        for (var i = 0; i < 20; i++)
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            Assert.InRange(int.Parse(anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![2]), 0, 2000);
        }
    }

    [Fact]
    public void Random_teleport_leads_at_least_20_meters_away()
    {
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out var id);
        SendGmCommands(olga, "-additem anna 30801101 20");
        var scrolls = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        (double X, double Y)? last = null;
        for (var i = 0; i < 20; i++)
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            var position = anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields!;
            var x = double.Parse(position[1]);
            var y = double.Parse(position[2]);
            if (last is { } before) Assert.InRange(Math.Sqrt(Math.Pow(x - before.X, 2) + Math.Pow(y - before.Y, 2)), 2000, 100000);
            last = (x, y);
        }
    }

    /// <summary>Regression: a boss followed the hero, and reached him in ten seconds.</summary>
    [Fact]
    public void Random_teleport_leads_out_of_reach_of_the_attacker()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-additem olga 30801101 9");
        var scrolls = olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        for (var i = 0; i < 4; i++)
        {
            SendGmCommands(olga, "-recover olga", "-moveto 1 3250 1450", $"-summon {HarmlessBoss} 1");
            int attackerID;
            for (var attempts = 0; (attackerID = Attacker()) == 0; attempts++) Assert.True(attempts < 200);
            WorldTests.Attack(olga, id, attackerID, 32, 14, 100);
            AdvanceAndReceive(olga);
            olga.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = scrolls }.toBytes());
            AdvanceAndReceive(olga);
            for (var attempts = 0; attempts < 150; attempts++) Assert.Equal(0, Attacker());
        }

        int Attacker() => AdvanceAndReceive(olga).Select(static message => message.objectData).OfType<SpriteInjuredData>()
            .FirstOrDefault(damage => damage.injuredRoleID == id)?.attackerRoleID ?? 0;
    }

    /// <summary>A gate only takes heroes when they walk into it. A hero could not use it if he appeared inside.</summary>
    [Fact]
    public void Hero_who_logs_out_inside_a_gate_comes_back_beside_it()
    {
        var anna = EnterWorld("anna", out var id);
        WorldTests.Walk(anna, id, 32, 14, 32, 11);
        AdvanceAndUpdate(5);
        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal(3, Math.Max(Math.Abs(role.PosX / 100 - 32), Math.Abs(role.PosY / 100 - 11)));
    }

    [Fact]
    public void Teleport_scroll_leads_to_another_map_and_is_used_up()
    {
        var anna = EnterWorld("anna", out var id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:2");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:3:1");
        Assert.Equal(Scroll, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        Assert.Equal(-15, RequestMapChange(anna, CMD_SPR_GOTOMAP, $"{id}:1").State);
        Assert.Equal(-2, RequestMapChange(anna, CMD_SPR_GOTOMAP, $"{id}:3").State);
        var result = RequestMapChange(anna, CMD_SPR_FINDMONSTERTRANSPORT, $"{id}:2:{DeadlyMonster}");
        Assert.Equal((0, 2, 650), (result.State, result.NewMapCode, result.ToNewMapY));
        anna.ReportMapLoaded(id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:1");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
    }

    [Fact]
    public void Gathering_a_plant_or_lighting_a_lamp_takes_two_seconds()
    {
        var anna = EnterWorld("anna", out var id);
        MonsterData plant;
        do plant = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != Herb);
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // no quest needs it yet
        anna.Client.Send((int)CMD_SPR_NEWTASK, $"{id}:301:1001");
        anna.Client.Wait((int)CMD_SPR_NEWTASK);

        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, plant.RoleID));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // already lit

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

    /// <summary>Anna, Bert and Dora are a team, Carl is not in it. Bert begins a second later, and Dora stops early.</summary>
    [Fact]
    public void Teammates_can_gather_the_same_plant()
    {
        const int Quest = 1103;
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out _);
        var carl = EnterWorld("carl", out _);
        var dora = EnterWorld("dora", out var doraID);
        MonsterData plant;
        do plant = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != Herb);
        TeamTests.FormTeam(anna, bert, dora);
        SendGmCommands(olga, $"-quest anna {Quest}", $"-quest bert {Quest}", $"-quest carl {Quest}");
        ReceiveAll(olga);
        foreach (var player in new[] { anna, carl, dora }) Assert.Equal((0, 0, false), Gather(player, CMD_SPR_CAIJI_START));
        AdvanceSeconds(1);
        Assert.Equal((0, 0, false), Gather(bert, CMD_SPR_CAIJI_START));
        AdvanceSeconds(1);
        Assert.Equal((0, 1, true), Gather(anna, CMD_SPR_CAIJI_FINISH));
        Assert.Equal((-8, 0, true), Gather(carl, CMD_SPR_CAIJI_FINISH));
        Assert.Equal((-13, 0, false), Gather(bert, CMD_SPR_CAIJI_FINISH));
        Assert.DoesNotContain(ReceiveAll(dora), IsPlantRemoved);
        WorldTests.Walk(dora, doraID, 32, 14, 32, 15);
        Assert.Contains(ReceiveAll(dora), IsPlantRemoved);
        AdvanceSeconds(1);
        Assert.Equal((0, 1, true), Gather(bert, CMD_SPR_CAIJI_FINISH));
        foreach (var player in new[] { anna, bert, dora }) Assert.Equal((-8, 0, false), Gather(player, CMD_SPR_CAIJI_START));

        // Returns the result, the number of quest updates, and whether the plant has disappeared.
        (int, int, bool) Gather(TestPlayer player, TCPGameServerCmds command)
        {
            var messages = new List<SVSocketConnectEventArgs>();
            player.Client.Send((int)command, $"{player.RoleID}:{plant.RoleID}");
            return (int.Parse(player.Client.Wait((int)command, messages).SVFields![2]),
                messages.Count(static message => message.CmdID == (int)CMD_SPR_MODTASK), messages.Exists(IsPlantRemoved));
        }

        bool IsPlantRemoved(SVSocketConnectEventArgs message) =>
            message.objectData is SpriteInjuredData { injure: < 0 } damage && damage.injuredRoleID == plant.RoleID;
    }

    internal static MonsterData EnterDungeon(TestPlayer player, int id, int dungeon = 9, int map = 3)
    {
        Assert.Equal((0, map), RequestMapChange(player, CMD_SPR_ENTERFUBEN, $"{id}:{dungeon}:0") is var answer
            ? (answer.State, answer.NewMapCode)
            : default);
        player.ReportMapLoaded(id);
        return player.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
    }

    private static SCMapChange RequestMapChange(TestPlayer player, TCPGameServerCmds command, string request)
    {
        player.Client.Send((int)command, request);
        return player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
    }
}
