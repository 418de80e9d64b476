using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;

namespace Dawnmere.Realms.Tests;

/// <summary>Whom monsters hunt and how far, and what counts of what has been done to them.</summary>
public sealed class HuntTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Tough = 16, ToughLife = 300, Worth = 1000;

    /// <summary>Four metres before it, and he never strikes. A common one's country ends twenty-three metres from where it lives, a boss's ten metres before the eastern gate.</summary>
    [Theory]
    [InlineData(14, -1, 23)]
    [InlineData(15, 1, 18)]
    public void NobodyLeadsAMonsterFromItsCountryByOnlyBeingSeen(int kind, int direction, int most)
    {
        var olga = Playing(Master, out _);
        var beast = Summon(olga, kind);
        var farthest = 0;
        for (var far = 0; far <= 28; far++)
        {
            Order(olga, $"-moveto 1 {3250 + far * direction * 100} 1450");
            for (var i = 0; i < 5; i++)
                foreach (var news in HearOn(olga))
                    if (news.objectData is SpriteNotifyOtherMoveData way && way.roleID == beast.RoleID) farthest = Math.Max(farthest, (way.toX - 32) * direction);
        }
        Assert.InRange(farthest, 10, most);
    }

    /// <summary>Many spare great ones: whoever is sent to the nearest of them stands there, and is struck.</summary>
    [Fact]
    public void WhoLooksForAnybodyToFightIsSentToACommonOne()
    {
        var olga = Playing(Master, out var id);
        Order(olga, "-moveto 1 1450 1450");
        Summon(olga, 11);
        olga.Client.Send((int)CMD_SPR_FINDMONSTER, new SCFindMonster(id, 1450, 1450, 200, 0, 0).toBytes());
        Assert.InRange(olga.Client.Wait((int)CMD_SPR_FINDMONSTER).GetObject<SCFindMonster>()!.X, 2500, 4000);
    }

    /// <summary>However strong the blow is that ends it.</summary>
    [Fact]
    public void TheLastBlowCountsOnlyWhatLifeWasLeft()
    {
        var (olga, anna) = (Playing(Master, out var olgaID), Playing("anna", out var id));
        Order(olga, "-setlev anna 20", $"-setlev {Master} 100");
        var beast = Summon(olga, Tough);
        FightOn(anna, id, beast, life => life < ToughLife / 2);
        var news = FightOn(olga, olgaID, beast, static life => life == 0, anna);
        Assert.InRange(Learned(news, id), Worth / 2, Worth * 9 / 10);
    }

    /// <summary>Who fell before the end has done his part; but when nobody fights on, it is whole again though he wakes at once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatSomebodyHasDoneCountsUntilItsFoeIsWhole(bool hasCompany)
    {
        var (olga, anna) = (Playing(Master, out var olgaID), Playing("anna", out var id));
        Order(olga, "-setlev anna 10");
        var beast = Summon(olga, Tough);
        if (hasCompany) FightOn(olga, olgaID, beast, static life => life < ToughLife);
        var hasFallen = false;
        FightOn(anna, id, beast, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id);
        if (hasCompany)
        {
            Order(olga, $"-setlev {Master} 100");
            Assert.InRange(Learned(FightOn(olga, olgaID, beast, static life => life == 0, anna), id), Worth / 5, Worth);
            return;
        }
        Order(olga, "-recover anna");
        var isWhole = false;
        FightOn(anna, id, beast, _ => isWhole, hear: news => isWhole |= news.CmdID == (int)CMD_SPR_RELIFE && news.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } whole && whole.roleID == beast.RoleID);
    }

    [Fact]
    public void ThoseWhomABossHasCalledGoWhenItIsWhole()
    {
        const int caller = 11, called = 5;
        var (olga, bert) = (Playing(Master, out var id), Playing("bert", out var bertID));
        var boss = Summon(olga, caller);
        Step();
        foreach (var (player, role) in new[] { (olga, id), (bert, bertID) })
            player.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{role}:{caller}:1:0:0:0:0:0:0");
        Settle(bert);
        var helpers = new HashSet<int>();
        FightOn(olga, id, boss, _ => helpers.Count > 1, bert, Hear);
        Order(olga, "-moveto 1 3250 6050");
        for (var i = 0; i < 100 && helpers.Count > 0; i++)
            foreach (var news in HearOn(bert)) Hear(news);
        Assert.Empty(helpers);

        void Hear(SVSocketConnectEventArgs news)
        {
            if (news.CmdID == (int)CMD_SYSTEM_MONSTER && news.GetObject<MonsterData>() is { ExtensionID: called } one) helpers.Add(one.RoleID);
            if (news.CmdID == (int)CMD_OBJECTS_LEAVE) helpers.ExceptWith(news.GetObject<SC_RemoveCreature>()!.otherIds ?? []);
        }
    }

    /// <summary>Fifteen metres from its home; the friend has struck once and waits where it never comes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyWinsByWakingWhereHeFell(bool hasFriend)
    {
        var (olga, bert) = (Playing(Master, out var id), Playing("bert", out var bertID));
        var beast = Summon(olga, Tough);
        if (hasFriend)
        {
            FightOn(bert, bertID, beast, static life => life < ToughLife);
            WorldTests.Walk(bert, bertID, 32, 14, 58, 14);
        }
        FightOn(olga, id, beast, static life => life < ToughLife);
        Order(olga, "-moveto 1 1750 1450");
        for (var i = 0; i < 40; i++) HearOn(olga);
        var (hasFallen, isHurt, isWhole) = (false, false, false);
        FightOn(olga, id, beast, _ => isWhole, hear: news =>
        {
            if (!hasFallen && news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id)
            {
                hasFallen = true;
                Order(olga, $"-recover {Master}");
            }
            isHurt |= hasFallen && news.objectData is SpriteInjuredData wound && wound.injuredRoleID == beast.RoleID;
            isWhole |= news.CmdID == (int)CMD_SPR_RELIFE && news.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } whole && whole.roleID == beast.RoleID;
        });
        Assert.Equal((true, false), (hasFallen, isHurt));
    }

    /// <summary>The friend only stands there. Before the last blow the leader sends him away, or goes and founds another team.</summary>
    [Theory]
    [InlineData(false, TeamCmds.Remove)]
    [InlineData(false, TeamCmds.Leave, TeamCmds.Found)]
    [InlineData(true, TeamCmds.Remove)]
    public void WhoHaveFoughtTogetherWinTogether(bool comesLater, params TeamCmds[] parting)
    {
        const int ring = 2003;
        var (olga, bert) = (Playing(Master, out var id), Playing("bert", out var bertID));
        if (!comesLater) TeamTests.GoTogether(olga, bert);
        var beast = Summon(olga, Tough);
        FightOn(olga, id, beast, static life => life < ToughLife);
        if (comesLater)
        {
            TeamTests.GoTogether(olga, bert);
            Order(olga, $"-setlev {Master} 10");
            var again = false;
            FightOn(olga, id, beast, _ => again, hear: news => again |= news.objectData is SpriteInjuredData blow && blow.injuredRoleID == beast.RoleID);
        }
        foreach (var wish in parting) olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)wish}:{bertID}");
        Order(olga, $"-setlev {Master} 100");
        var news = FightOn(olga, id, beast, static life => life == 0, bert);
        Assert.Equal(Worth, Learned(news, bertID));
        Assert.Contains(news, one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK && one.GetObject<NewGoodsPackData>() is { goodsID: ring } pack && pack.teamRoleIDs!.Split(',').Contains($"{bertID}"));
    }

    /// <summary>He takes carl along, who has struck the foe once: that is no part of what olga has done.</summary>
    [Fact]
    public void WhoWasSentAwayBringsNobodyIntoTheVictory()
    {
        const int ring = 2003;
        var (olga, bert, carl) = (Playing(Master, out var id), Playing("bert", out var bertID), Playing("carl", out var carlID));
        TeamTests.GoTogether(olga, bert);
        var beast = Summon(olga, Tough);
        FightOn(olga, id, beast, static life => life < ToughLife);
        olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Remove}:{bertID}");
        Settle(olga);
        TeamTests.GoTogether(bert, carl);
        var isStruck = false;
        FightOn(carl, carlID, beast, _ => isStruck, hear: news => isStruck |= news.objectData is SpriteInjuredData blow && blow.injuredRoleID == beast.RoleID && blow.attackerRoleID == carlID && blow.injure > 0);
        Order(olga, $"-setlev {Master} 100");
        var news = FightOn(olga, id, beast, static life => life == 0, carl);
        Assert.InRange(Learned(news, carlID), 0, Worth / 2);
        Assert.Contains(news, static one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK && one.GetObject<NewGoodsPackData>()!.goodsID == ring);
        Assert.DoesNotContain(news, one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK && one.GetObject<NewGoodsPackData>()!.teamRoleIDs!.Split(',').Contains($"{carlID}"));
    }

    /// <summary>The time to step back is no time to strike unharmed.</summary>
    [Fact]
    public void WhoStrikesAfterWakingIsStruckAtOnce()
    {
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, Tough);
        var hasFallen = false;
        FightOn(olga, id, beast, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id);
        Order(olga, $"-recover {Master}");
        Order(olga, $"-summon {Tough} 5");
        beast = Summon(olga, Tough);
        var (isStruck, turns) = (false, 0);
        FightOn(olga, id, beast, _ => isStruck || ++turns > 30, hear: news => isStruck |= news.objectData is SpriteInjuredData blow && blow.injuredRoleID == id);
        Assert.True(isStruck);
    }

    /// <summary>His wish was on its way, and his client waits for the answer.</summary>
    [Fact]
    public void WhoFallsBeforeADungeonIsToldThatHeStaysOutside()
    {
        var olga = Playing(Master, out var id);
        var (beast, hasFallen) = (Summon(olga, Tough), false);
        FightOn(olga, id, beast, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id);
        olga.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:9:0");
        Assert.Contains(Settle(olga), static news => news.CmdID == (int)CMD_SPR_MAPCHANGE && news.GetObject<SCMapChange>()!.State < 0);
    }

    /// <summary>Nobody else is in its land.</summary>
    [Fact]
    public void WhoGoesThroughAGateAndComesBackFindsItsFoeWhole()
    {
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, Tough);
        FightOn(olga, id, beast, static life => life < ToughLife);
        Order(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.Play(id);
        for (var i = 0; i < 10; i++) Step();
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.Play(id);
        var seen = Settle(olga).Where(static news => news.CmdID == (int)CMD_SYSTEM_MONSTER).Select(static news => news.GetObject<MonsterData>()!);
        Assert.Equal(ToughLife, seen.First(one => one.RoleID == beast.RoleID).LifeV);
    }

    /// <summary>The stranger could wear one of the two, and may take neither.</summary>
    [Fact]
    public void WhatFallsIsOfUseToThoseWhoMayTakeIt()
    {
        const int ring = 2003;
        var (olga, bert) = (Playing(Master, out var id), Playing("bert", out var bertID, occupation: 1));
        var beast = Summon(olga, Tough);
        FightOn(bert, bertID, beast, static life => life < ToughLife, skill: 200);
        Order(olga, $"-setlev {Master} 100");
        var news = FightOn(olga, id, beast, static life => life == 0);
        Assert.Equal([ring], news.Where(static one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK).Select(static one => one.GetObject<NewGoodsPackData>()!.goodsID));
    }

    private static MonsterData Summon(TrialPlayer master, int kind)
    {
        Order(master, $"-summon {kind} 1");
        while (true)
            if (master.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } beast && beast.ExtensionID == kind)
                return beast;
    }

    /// <summary>Strikes again and again; a blow may miss.</summary>
    /// <returns>All that the listener, else the fighter himself, has heard meanwhile.</returns>
    private List<SVSocketConnectEventArgs> FightOn(TrialPlayer fighter, int id, MonsterData foe, Func<double, bool> isEnough, TrialPlayer? listener = null, Action<SVSocketConnectEventArgs>? hear = null, int skill = 100)
    {
        var (all, life) = (new List<SVSocketConnectEventArgs>(), double.MaxValue);
        for (var i = 0; !isEnough(life); i++)
        {
            Assert.True(i < 300);
            if (i % 10 == 0) WorldTests.Strike(fighter, id, foe.RoleID, foe.PosX / 100, foe.PosY / 100, skill);
            foreach (var news in HearOn(listener ?? fighter))
            {
                all.Add(news);
                hear?.Invoke(news);
                if (news.objectData is SpriteInjuredData blow && blow.injuredRoleID == foe.RoleID) life = blow.injuredRoleLife;
            }
        }
        return all;
    }

    private static int Learned(List<SVSocketConnectEventArgs> news, int id) =>
        news.Where(one => one.CmdID == (int)CMD_SPR_EXPCHANGE && one.SVFields![0] == $"{id}").Sum(static one => int.Parse(one.SVFields![3]));
}
