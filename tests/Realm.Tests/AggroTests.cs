using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Realms.Tests;

/// <summary>Whom monsters hunt and how far, and what counts of what has been done to them.</summary>
public sealed class AggroTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Gentle = 15, GentleLife = 1000;

    private const int Tough = 16, Great = 17, Deadly = 6, Crusher = 20, ToughLife = 300, CrusherLife = 200, Worth = 1000;

    private const int Apples = 1021, Ring = 2003, Coins = 5001;

    /// <summary>Four metres before it, and he never strikes. A common one's country ends twenty-three metres from where it lives, a boss's ten metres
    /// before the eastern gate and four before the villager in the west.</summary>
    [Theory]
    [InlineData(14, -1, 23)]
    [InlineData(15, 1, 18)]
    [InlineData(15, -1, 20)]
    public void NobodyLeadsAMonsterFromItsCountryByOnlyBeingSeen(int monsterID, int direction, int maxDistance)
    {
        var olga = Playing(Master, out _);
        var monster = Summon(olga, monsterID);
        var farthestDistance = 0;
        for (var distance = 0; distance <= 28; distance++)
        {
            Order(olga, $"-moveto 1 {3250 + distance * direction * 100} 1450");
            for (var i = 0; i < 5; i++)
                foreach (var message in HearOn(olga))
                    if (message.objectData is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID) farthestDistance = Math.Max(farthestDistance, (move.toX - 32) * direction);
        }
        Assert.InRange(farthestDistance, 10, maxDistance);
    }

    /// <summary>Venom works for eight seconds, but not on who has gone home whole, nor for who has left the land.</summary>
    [Theory]
    [InlineData("1 6150 1450")]
    [InlineData("2 550 550")]
    public void NobodyIsGreenForLongerThanItHurts(string destination)
    {
        const int poisonSkill = 300, poisonBuff = 43;
        var olga = Playing(Master, out var id, occupation: 2);
        var anna = Playing("anna", out _);
        var monster = Summon(olga, Gentle);
        WorldTests.Strike(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, poisonSkill);
        var ends = new List<int>();
        for (var i = 0; i < 60; i++)
        {
            if (i == 10) Order(olga, $"-moveto {destination}");
            ends.AddRange(HearOn(anna).Where(message => message.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA
                && message.GetObject<OtherBufferData>() is { BufferID: poisonBuff } buff && buff.RoleID == monster.RoleID)
                .Select(static message => message.GetObject<OtherBufferData>()!.BufferSecs));
        }
        Assert.Equal([8, -1], ends);
    }

    /// <summary>Two of one camp have followed her, and come home together.</summary>
    [Fact]
    public void WhoGoesHomeStandsInNobody()
    {
        const int aggressiveMonster = 14;
        var olga = Playing(Master, out _);
        var goals = new Dictionary<int, (int X, int Y)> { [Summon(olga, aggressiveMonster).RoleID] = default, [Summon(olga, aggressiveMonster).RoleID] = default };
        foreach (var x in (int[])[.. Enumerable.Range(0, 15).Select(static distance => 3250 + distance * 100), 6150])
        {
            Order(olga, $"-moveto 1 {x} 1450");
            for (var i = 0; i < (x > 5000 ? 80 : 5); i++)
                foreach (var message in HearOn(olga))
                    if (message.objectData is SpriteNotifyOtherMoveData move && goals.ContainsKey(move.roleID)) goals[move.roleID] = (move.toX, move.toY);
        }
        Assert.Distinct(goals.Values);
    }

    /// <summary>Five of a camp, each longer than a cell.</summary>
    [Fact]
    public void WhoStrollsStandsInNobody()
    {
        const int large = 12, length = 120;
        var olga = Playing(Master, out _);
        var places = new Dictionary<int, Position>();
        while (places.Count < 5)
        {
            var monster = Summon(olga, large);
            places[monster.RoleID] = new((int)monster.PosX, (int)monster.PosY);
        }
        for (var i = 0; i < 400; i++)
            foreach (var message in HearOn(olga))
                if (message.objectData is SpriteNotifyOtherMoveData move && places.ContainsKey(move.roleID))
                {
                    var goal = places[move.roleID] = Position.CellCenter(move.toX, move.toY);
                    Assert.DoesNotContain(places, other => other.Key != move.roleID && other.Value.DistanceTo(goal) < length);
                }
    }

    /// <summary>The first boss of the story strolled into the tent beside its home.</summary>
    [Fact]
    public void AGreatOneStrollsIntoNothingThatStandsThere()
    {
        const int largeBoss = 27, wall = 30;
        var olga = Playing(Master, out _);
        Order(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        var monster = Summon(olga, largeBoss);
        Order(olga, "-moveto 1 1250 1750");
        var strolls = 0;
        for (var i = 0; i < 2000; i++)
            foreach (var message in HearOn(olga))
                if (message.objectData is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID)
                {
                    strolls++;
                    Assert.True(move.toY < wall - 1);
                }
        Assert.NotEqual(0, strolls);
        // Nor does it come into the world there.
        Order(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        for (var i = 0; i < 20; i++) Assert.InRange(Summon(olga, largeBoss).PosY, 0, (wall - 1) * 100 - 1);
    }

    /// <summary>From where he sees it first a wall may stand between it and its goal, and he would see it run round that.</summary>
    [Fact]
    public void WhoComesWhileAMonsterRunsIsToldItsWholeWay()
    {
        const int aggressiveMonster = 14;
        var olga = Playing(Master, out _);
        var monster = Summon(olga, aggressiveMonster);
        Order(olga, "-moveto 1 3950 1450");
        while (!HearOn(olga).Exists(message => IsItsWay(message) is { pathString: null })) { }
        HearOn(olga);
        var anna = Playing("anna", out _);
        SpriteNotifyOtherMoveData? move;
        do move = IsItsWay(anna.Client.Wait((int)CMD_SPR_MOVE));
        while (move == null);
        Assert.Equal([move.toX, move.toY], move.pathString![2..]);

        SpriteNotifyOtherMoveData? IsItsWay(SVSocketConnectEventArgs message) => message.objectData is SpriteNotifyOtherMoveData way && way.roleID == monster.RoleID ? way : null;
    }

    /// <summary>It went after him at once, and the blow came from nowhere.</summary>
    [Fact]
    public void WhoeverRunsOnSeesWhatHasStruckHim()
    {
        const int aggressiveMonster = 14;
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, aggressiveMonster);
        while (!HearOn(olga).Exists(static message => message.CmdID == (int)CMD_SPR_ACTTION)) { }
        Order(olga, "-moveto 1 3750 1450");
        object? first;
        do first = HearOn(olga).Select(static message => message.objectData)
            .FirstOrDefault(news => news is SpriteInjuredData damage && damage.injuredRoleID == id || news is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID);
        while (first == null);
        Assert.IsType<SpriteInjuredData>(first);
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
        var olga = Playing(Master, out var olgaID);
        var anna = Playing("anna", out var id);
        Order(olga, "-setlev anna 20", $"-setlev {Master} 100");
        var monster = Summon(olga, Tough);
        FightOn(anna, id, monster, life => life < ToughLife / 2);
        var messages = FightOn(olga, olgaID, monster, static life => life == 0, anna);
        Assert.InRange(Learned(messages, id), Worth / 2, Worth * 9 / 10);
    }

    /// <summary>Its great blows are weak by then, and so is what it gets by them: else who cannot step aside never wins, however far on he comes back.</summary>
    [Fact]
    public void ABossDrinksLittleFromWhoeverHasOutgrownIt()
    {
        const int drainingBoss = 10, share = 999;
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 100");
        var monster = Summon(olga, drainingBoss);
        var life = 0.0;
        var drainedLife = 0.0;
        FightOn(olga, id, monster, _ => drainedLife > 0, onMessage: message =>
        {
            if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID) life = damage.injuredRoleLife;
            if (message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == monster.RoleID) drainedLife = lifeChange.lifeV - life;
        });
        Assert.Equal(share / 5, drainedLife);
    }

    /// <summary>Who fell before the end has done his part; but when nobody fights on, it is whole again though he wakes at once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatSomebodyHasDoneCountsUntilItsFoeIsWhole(bool hasCompany)
    {
        var olga = Playing(Master, out var olgaID);
        var anna = Playing("anna", out var id);
        Order(olga, "-setlev anna 10");
        var monster = Summon(olga, Tough);
        if (hasCompany) FightOn(olga, olgaID, monster, static life => life < ToughLife);
        var isDefeated = false;
        FightOn(anna, id, monster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        if (hasCompany)
        {
            Order(olga, $"-setlev {Master} 100");
            Assert.InRange(Learned(FightOn(olga, olgaID, monster, static life => life == 0, anna), id), Worth / 5, Worth);
            return;
        }
        Order(olga, "-recover anna");
        var hasFullLife = false;
        FightOn(anna, id, monster, _ => hasFullLife, onMessage: message => hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE
            && message.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>Anna lies there, and the line of the friend who could fight on breaks for some seconds.</summary>
    [Fact]
    public void ABossInADungeonWaitsForWhoeverCouldFightOn()
    {
        const int giant = 11, giantLife = 9999;
        var olga = Playing(Master, out var olgaID);
        var anna = Playing("anna", out var id);
        TeamTests.GoTogether(olga, anna);
        TravelTests.Enter(olga, olgaID);
        Step();
        TravelTests.Enter(anna, id);
        Order(olga, $"-setlev {Master} 100");
        var isDefeated = false;
        var deadlyMonster = Summon(olga, Deadly);
        FightOn(anna, id, deadlyMonster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        // It may have struck both.
        Order(olga, $"-recover {Master}");
        Strike(deadlyMonster, 0);
        var monster = Summon(olga, giant);
        Strike(monster, giantLife - 1);
        Assert.True(olga.JoinGameServer() > 0);
        for (var i = 0; i < 20; i++) Step();
        Assert.True(olga.Enter(olgaID).LifeV > 0);
        olga.ReportMapLoaded(olgaID);
        MonsterData found;
        do found = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (found.RoleID != monster.RoleID);
        Assert.InRange(found.LifeV, 1, giantLife - 1);

        void Strike(MonsterData foe, double until)
        {
            var life = double.MaxValue;
            for (var i = 0; life > until; i++)
            {
                Assert.True(i < 300);
                olga.Client.Send((int)CMD_SPR_ACTTION, DataHelper.ObjectToBytes(new SpriteActionData(olgaID, 3, 0, 6, 5, 5, 5, 5, 0, 0, 100, foe.RoleID, 1, 0, 0)));
                foreach (var message in HearOn(olga))
                    if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == foe.RoleID) life = damage.injuredRoleLife;
            }
        }
    }

    /// <summary>It heals itself, and forgets that when a skill strikes it, for longer than after a blow in vain; a plain blow is not enough.</summary>
    [Theory]
    [InlineData(100, 0)]
    [InlineData(105, 5)]
    public void WhatFaltersIsPutOutByASkill(int skill, int stunSeconds)
    {
        const int healingMonster = 21;
        var olga = Playing(Master, out var id);
        if (skill != 100) SkillTests.Learn(olga, id, skill);
        var monster = Summon(olga, healingMonster);
        var hasHealed = false;
        var seconds = 0;
        FightOn(olga, id, monster, _ => hasHealed || seconds > 0, onMessage: message =>
        {
            hasHealed |= message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>()!.roleID == monster.RoleID;
            if (message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == monster.RoleID) seconds = status.SlotSeconds;
        }, skill: skill);
        Assert.Equal((stunSeconds == 0, stunSeconds), (hasHealed, seconds));
    }

    /// <summary>The first has fallen by then.</summary>
    [Fact]
    public void OnesSignLeavesTimeBeforeTheNext()
    {
        const int healingMonster = 26, ability = 906;
        var olga = Playing(Master, out var id);
        var first = Await();
        Order(olga, $"-setlev {Master} 100");
        FightOn(olga, id, first.Whose, static life => life == 0);
        Order(olga, $"-setlev {Master} 1");
        // The line may have brought the first sign a moment late.
        Assert.InRange(Await().When - first.When, 6, 12);

        // Whoever is struck only once lives to show it.
        (double When, MonsterData Whose) Await()
        {
            var monster = Summon(olga, healingMonster);
            WorldTests.Strike(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, 100);
            for (var i = 0; i < 300; i++)
                if (HearOn(olga).Exists(message => message.objectData is SpriteMagicCodeData { magicCode: ability } cast && cast.roleID == monster.RoleID))
                    return (Time.GetUtcNow().TimeOfDay.TotalSeconds, monster);
            throw new TimeoutException("no sign");
        }
    }

    /// <summary>The land's wall stands thirty cells from the south, and she is behind it.</summary>
    [Fact]
    public void NobodyLeapsOverAWall()
    {
        const int rushingBoss = 24, wall = 30;
        var olga = Playing(Master, out _);
        Order(olga, "-moveto 1 3250 2650");
        Summon(olga, rushingBoss);
        Order(olga, $"-moveto 1 3250 {wall * 100 + 150}");
        MonsterPushed? leap = null;
        for (var i = 0; leap == null; i++)
        {
            Assert.True(i < 100);
            leap = HearOn(olga).Find(static message => message.CmdID == (int)CMD_MONSTER_SPRINT)?.GetObject<MonsterPushed>();
        }
        Assert.InRange(leap.Y, 0, wall * 100);
    }

    /// <summary>It springs at her just then, seven metres or more.</summary>
    [Fact]
    public void LightningStrikesWhomItIsForWhereverHeSprings()
    {
        const int rushingBoss = 24, lightning = 108;
        var olga = Playing(Master, out var id);
        Assert.Equal(0, olga.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{lightning}").GetObject<SCSkillLevelUp>()!.State);
        var monster = Summon(olga, rushingBoss);
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        Order(olga, $"-moveto 1 {x * 100 + 50} {(y + 8) * 100 + 50}");
        var isCast = false;
        var hasRushed = false;
        var isHit = false;
        for (var i = 0; !isHit; i++)
        {
            Assert.True(i < 100);
            foreach (var message in HearOn(olga))
            {
                hasRushed |= isCast && message.CmdID == (int)CMD_MONSTER_SPRINT;
                isHit |= message.objectData is SpriteHitedData hit && hit.enemy == monster.RoleID && hit.magicCode == lightning;
                // It has lifted its arm.
                if (isCast || message.objectData is not SpriteActionData action || action.roleID != monster.RoleID)
                    continue;
                isCast = true;
                olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, x, y + 8, action.toX, action.toY, 0, 0, lightning, monster.RoleID, 1, 0, 0).toBytes());
            }
        }
        Assert.True(hasRushed);
    }

    /// <summary>Before it blows hardly harm it, behind it each counts double, and nothing falls there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AShieldStandsOnlyBeforeIt(bool isBehind)
    {
        const int shieldedMonster = 22, shield = 8000, circle = 9050, radius = 50;
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, shieldedMonster);
        var at = default((int X, int Y));
        var wall = default((int X, int Y));
        var circles = new List<Position>();
        FightOn(olga, id, monster, _ => wall != default, onMessage: message =>
        {
            if (message.objectData is SpriteActionData action && action.roleID == monster.RoleID) at = (action.toX, action.toY);
            if (message.CmdID != (int)CMD_SPR_NEWDECO || message.GetObject<DecorationData>() is not { } effect)
                return;
            if (effect.DecoID == shield) wall = (effect.PosX, effect.PosY);
            else if (effect.DecoID == circle) circles.Add(new Position(effect.PosX, effect.PosY));
        });
        var x = at.X * 100 + 50;
        var y = at.Y * 100 + 50;
        Assert.NotEmpty(circles);
        Assert.All(circles, spot => Assert.True(spot.DistanceTo(new Position(x, y)) > radius));
        var (toX, toY) = isBehind ? (2 * x - wall.X, 2 * y - wall.Y) : wall;
        Order(olga, $"-moveto 1 {toX} {toY}");
        Settle(olga);
        SpriteInjuredData? damage = null;
        for (var i = 0; damage == null; i++)
        {
            Assert.True(i < 20);
            if (i % 10 == 0)
                olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, toX / 100, toY / 100, at.X, at.Y, 0, 0, 100, monster.RoleID, 1, 0, 0).toBytes());
            damage = HearOn(olga).Select(static message => message.objectData).OfType<SpriteInjuredData>().FirstOrDefault(hit => hit.injuredRoleID == monster.RoleID && hit.injure > 0);
        }
        Assert.Equal(isBehind ? Combat.VulnerableHit : Combat.NormalHit, damage.burst);
    }

    [Fact]
    public void ACommonOneCallsNoMoreThanAHeroCanFight()
    {
        const int summoner = 25, minion = 5, helpers = 3;
        var olga = Playing(Master, out var id);
        FightOn(olga, id, Summon(olga, summoner), static life => life < double.MaxValue);
        var helperCount = 0;
        for (var i = 0; i < 400; i++) helperCount += HearOn(olga).Count(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>() is { ExtensionID: minion });
        Assert.Equal(helpers, helperCount);
    }

    [Fact]
    public void ThoseWhomABossHasCalledGoWhenItIsWhole()
    {
        const int summoner = 11, minion = 5;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var boss = Summon(olga, summoner);
        Step();
        foreach (var (player, role) in new[] { (olga, id), (bert, bertID) })
            player.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{role}:{summoner}:1:0:0:0:0:0:0");
        Settle(bert);
        var helpers = new HashSet<int>();
        FightOn(olga, id, boss, _ => helpers.Count > 1, bert, Hear);
        Order(olga, "-moveto 1 3250 6050");
        for (var i = 0; i < 100 && helpers.Count > 0; i++)
            foreach (var message in HearOn(bert)) Hear(message);
        Assert.Empty(helpers);

        void Hear(SVSocketConnectEventArgs message)
        {
            if (message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>() is { ExtensionID: minion } one) helpers.Add(one.RoleID);
            if (message.CmdID == (int)CMD_OBJECTS_LEAVE) helpers.ExceptWith(message.GetObject<SC_RemoveCreature>()!.otherIds ?? []);
        }
    }

    /// <summary>Fifteen metres from its home; the friend has struck once and waits where it never comes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyWinsByWakingWhereHeFell(bool hasFriend)
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var monster = Summon(olga, Tough);
        if (hasFriend)
        {
            FightOn(bert, bertID, monster, static life => life < ToughLife);
            WorldTests.Walk(bert, bertID, 32, 14, 58, 14);
        }
        FightOn(olga, id, monster, static life => life < ToughLife);
        Order(olga, "-moveto 1 1750 1450");
        for (var i = 0; i < 40; i++) HearOn(olga);
        var isDefeated = false;
        var isDamaged = false;
        var hasFullLife = false;
        FightOn(olga, id, monster, _ => hasFullLife, onMessage: message =>
        {
            if (!isDefeated && message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id)
            {
                isDefeated = true;
                Order(olga, $"-recover {Master}");
            }
            isDamaged |= isDefeated && message.objectData is SpriteInjuredData wound && wound.injuredRoleID == monster.RoleID;
            hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } lifeChange && lifeChange.roleID == monster.RoleID;
        });
        Assert.Equal((true, false), (isDefeated, isDamaged));
    }

    /// <summary>She leads it to the eastern end of its country and steps out, or to the wall in the south and stands behind it. Then she comes back.</summary>
    [Theory]
    [InlineData(4950, 1450, 5450, 1450)]
    [InlineData(3250, 2950, 3250, 3150)]
    public void WhereAFoeMayNotComeNobodyHarmsItAndNobodyLosesIt(int x, int y, int toX, int toY)
    {
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 20");
        var monster = Summon(olga, Gentle);
        FightOn(olga, id, monster, static life => life < GentleLife / 2);
        Order(olga, $"-moveto 1 {x} {y}");
        for (var i = 0; i < 80; i++) HearOn(olga);
        Order(olga, $"-moveto 1 {toX} {toY}");
        var messages = HearOn(olga);
        var rounds = 0;
        var remainingLife = 0.0;
        messages.AddRange(FightOn(olga, id, monster, _ => ++rounds > 60));
        Assert.DoesNotContain(messages, message => message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID);
        Assert.Contains(messages, message => Rests(message, monster) == true);
        Order(olga, "-moveto 1 3250 1450");
        FightOn(olga, id, monster, life => (remainingLife = life) < GentleLife);
        Assert.InRange(remainingLife, 1, GentleLife * 3 / 4);
    }

    /// <summary>No way leads there. While one of them is looked at, the other's blows do not count either; but who shoots at it when it is whole hears
    /// what it thinks of that.</summary>
    [Fact]
    public void FriendsBehindAWallWinNothing()
    {
        var friends = new[] { Playing(Master, out _), Playing(OtherMaster, out _) };
        Order(friends[0], "-moveto 1 3250 2850");
        var monster = Summon(friends[0], Gentle);
        foreach (var friend in friends) Order(friend, "-moveto 1 3250 3150");
        foreach (var friend in friends) Settle(friend);
        var healed = 0;
        var words = 0;
        for (var i = 0; i < 250; i++)
        {
            if (i % 9 is 0 or 3) WorldTests.Strike(friends[i % 9 / 3], friends[i % 9 / 3].RoleID, monster.RoleID, 32, 28, 100);
            foreach (var message in HearOn(friends[0]))
                if (Rests(message, monster) == true) words++;
                else if (message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: GentleLife } lifeChange && lifeChange.roleID == monster.RoleID) healed++;
        }
        Assert.True(healed > 1 && words > 1, $"{healed} {words}");
    }

    /// <summary>She leads it to the end of its country and steps out, while he shoots from within. On its way home it hears nobody who does not stand
    /// before it; then he has to go after it.</summary>
    [Fact]
    public void FriendsWhoShootInTurnsWinNothing()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing(OtherMaster, out var bertID, occupation: 1);
        var monster = Summon(olga, Gentle);
        Order(olga, $"-setlev {Master} 20");
        FightOn(olga, id, monster, static life => life < GentleLife / 2);
        Order(olga, "-moveto 1 4950 1450");
        for (var i = 0; i < 80; i++) HearOn(olga);
        Order(bert, "-moveto 1 4850 1850");
        Settle(bert);
        Assert.Contains(Shoot(30), IsWound);
        Order(olga, "-moveto 1 5550 1450");
        Settle(bert);
        Assert.DoesNotContain(Shoot(60), IsWound);
        Order(bert, "-moveto 1 3550 1450");
        Settle(bert);
        Assert.Contains(Shoot(60), IsWound);

        List<SVSocketConnectEventArgs> Shoot(int steps)
        {
            var messages = new List<SVSocketConnectEventArgs>();
            for (var i = 0; i < steps; i++)
            {
                if (i % 10 == 0) WorldTests.Strike(bert, bertID, monster.RoleID, 32, 14, 200);
                messages.AddRange(HearOn(bert));
            }
            return messages;
        }

        bool IsWound(SVSocketConnectEventArgs message) => message.objectData is SpriteInjuredData { injure: > 0 } damage && damage.injuredRoleID == monster.RoleID;
    }

    /// <summary>Olga goes away to rest, and so does it.</summary>
    [Fact]
    public void AStrangerWhoFallsElsewhereMakesNoFoeWhole()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var isDefeated = false;
        Order(olga, $"-setlev {Master} 20");
        var monster = Summon(olga, Gentle);
        FightOn(olga, id, monster, static life => life < GentleLife / 2);
        Order(olga, "-moveto 1 5850 2450");
        var deadlyMonster = Summon(olga, Deadly);
        Order(olga, "-moveto 1 5350 1450");
        WorldTests.Walk(bert, bertID, 32, 14, 57, 23);
        for (var i = 0; i < 60; i++) HearOn(olga);
        var messages = FightOn(bert, bertID, deadlyMonster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) messages.AddRange(HearOn(bert));
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: GentleLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>Olga has wounded it and gone to rest three times when bert fells it.</summary>
    [Fact]
    public void AWoundThatHasHealedIsNoPartOfTheVictory()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        Order(olga, $"-setlev {Master} 20", "-setlev bert 100");
        var monster = Summon(olga, Great);
        for (var round = 0; round < 3; round++)
        {
            Order(olga, "-moveto 1 3250 1450");
            FightOn(olga, id, monster, static life => life < ToughLife / 2);
            Order(olga, "-moveto 1 5350 1450");
            for (var i = 0; i < 150; i++) HearOn(olga);
        }
        Assert.InRange(Learned(FightOn(bert, bertID, monster, static life => life == 0), bertID), Worth * 2 / 3, Worth * 19 / 20);
    }

    /// <summary>She stands three metres beyond its country when he falls.</summary>
    [Fact]
    public void AFoeIsNotWholeWhenAFriendHasOnlyJustSteppedOut()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        Order(olga, $"-setlev {Master} 20");
        var monster = Summon(olga, Tough);
        var isDefeated = false;
        FightOn(bert, bertID, monster, static life => life < ToughLife);
        FightOn(olga, id, monster, static life => life < ToughLife / 2);
        Order(olga, "-moveto 1 5350 1450");
        var messages = FightOn(bert, bertID, monster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) messages.AddRange(HearOn(bert));
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>The friend only stands there. Before the last blow the leader sends him away, or goes and founds another team.</summary>
    [Theory]
    [InlineData(false, TeamCmds.Remove)]
    [InlineData(false, TeamCmds.Leave, TeamCmds.CreateTeam)]
    [InlineData(true, TeamCmds.Remove)]
    public void WhoHaveFoughtTogetherWinTogether(bool joinsLater, params TeamCmds[] parting)
    {
        const int ring = 2003;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        if (!joinsLater) TeamTests.GoTogether(olga, bert);
        var monster = Summon(olga, Tough);
        FightOn(olga, id, monster, static life => life < ToughLife);
        if (joinsLater)
        {
            TeamTests.GoTogether(olga, bert);
            Order(olga, $"-setlev {Master} 10");
            var again = false;
            FightOn(olga, id, monster, _ => again, onMessage: message => again |= message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID);
        }
        foreach (var command in parting) olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)command}:{bertID}");
        Order(olga, $"-setlev {Master} 100");
        var messages = FightOn(olga, id, monster, static life => life == 0, bert);
        Assert.Equal($"{Master}:0:0:{Tough}:bert", messages.Find(static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGWITHGOODS)!.GetObject<NotifyMsgWithGoodsData>()!.param1);
        Assert.Equal(Worth, Learned(messages, bertID));
        Assert.Contains(messages, message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK && message.GetObject<NewGoodsPackData>() is { goodsID: ring } droppedItem
            && droppedItem.teamRoleIDs!.Split(',').Contains($"{bertID}"));
    }

    /// <summary>He takes carl along, who has struck the foe once: that is no part of what olga has done.</summary>
    [Fact]
    public void WhoWasSentAwayBringsNobodyIntoTheVictory()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        TeamTests.GoTogether(olga, bert);
        var monster = Summon(olga, Tough);
        FightOn(olga, id, monster, static life => life < ToughLife);
        olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Remove}:{bertID}");
        Settle(olga);
        TeamTests.GoTogether(bert, carl);
        var isHit = false;
        FightOn(carl, carlID, monster, _ => isHit, onMessage: message => isHit |= message.objectData is SpriteInjuredData damage
            && damage.injuredRoleID == monster.RoleID && damage.attackerRoleID == carlID && damage.injure > 0);
        Order(olga, $"-setlev {Master} 100");
        var messages = FightOn(olga, id, monster, static life => life == 0, carl);
        Assert.InRange(Learned(messages, carlID), 0, Worth / 2);
        Assert.Contains(Ring, Lying(Settle(olga), out _));
        Assert.Empty(Lying(messages, out _));
    }

    /// <summary>Both have fallen, and bert wakes where he lies and wins. Who has lost her line lies there for three minutes; who leaves the game, or comes
    /// later, wakes at once.</summary>
    [Theory]
    [InlineData("has fought beside him and lies there", Worth)]
    [InlineData("has done nothing and lies there", 0)]
    [InlineData("has fought beside him and gone", 0)]
    [InlineData("has fought beside him and is cut off", Worth, true)]
    [InlineData("has fought beside him and is cut off for long", Worth)]
    [InlineData("has fought beside him and leaves the game", 0)]
    public void WhoLiesBesideAFriendWinsWithHim(string state, int experience, bool staysDefeated = false)
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        TeamTests.GoTogether(olga, bert);
        var monster = Summon(olga, Tough);
        var standing = new HashSet<int> { id, bertID };
        if (state.StartsWith("has fought")) FightOn(olga, id, monster, static life => life < ToughLife);
        var deadlyMonster = Summon(olga, Deadly);
        FightOn(bert, bertID, monster, _ => standing.Count == 0, onMessage: message =>
        {
            if (message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage) standing.Remove(damage.injuredRoleID);
        });
        if (state.EndsWith("gone")) Order(olga, $"-recover {Master}", "-moveto 1 3250 6050");
        Settle(olga);
        Order(olga, "-recover bert", "-setlev bert 100");
        Settle(olga);
        if (state.EndsWith("game")) olga.LogOut();
        var isAway = state.EndsWith("game") || state.Contains("cut off");
        if (isAway) olga.JoinGameServer();
        foreach (var foe in new[] { deadlyMonster, monster }) FightOn(bert, bertID, foe, static life => life == 0);
        if (isAway)
        {
            if (state.EndsWith("long")) Pass(181);
            olga.JoinGameServer();
            Assert.Equal(staysDefeated, olga.Enter(id).LifeV == 0);
            olga.ReportMapLoaded(id);
        }
        Assert.Equal(experience, Learned(Settle(olga), id));
    }

    /// <summary>She still stands when her line breaks. Only a fight that has begun by then is hers.</summary>
    [Theory]
    [InlineData(true, false, Worth)]
    [InlineData(true, true, 0)]
    [InlineData(false, false, 0)]
    public void WhoIsCutOffInAFightWinsWithHerFriend(bool hasFought, bool hasQuit, int experience)
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        TeamTests.GoTogether(olga, bert);
        var monster = Summon(olga, Tough);
        if (hasFought) FightOn(olga, id, monster, static life => life < ToughLife);
        Order(olga, "-setlev bert 100");
        Settle(olga);
        if (hasQuit) olga.LogOut();
        olga.JoinGameServer();
        FightOn(bert, bertID, monster, static life => life == 0);
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        Assert.Equal(experience, Learned(Settle(olga), id));
    }

    /// <summary>The time to step back is no time to strike unharmed.</summary>
    [Fact]
    public void WhoStrikesAfterWakingIsStruckAtOnce()
    {
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, Tough);
        var isDefeated = false;
        FightOn(olga, id, monster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        Order(olga, $"-recover {Master}");
        Order(olga, $"-summon {Tough} 5");
        monster = Summon(olga, Tough);
        var isHit = false;
        var rounds = 0;
        FightOn(olga, id, monster, _ => isHit || ++rounds > 30, onMessage: message => isHit |= message.objectData is SpriteInjuredData damage && damage.injuredRoleID == id);
        Assert.True(isHit);
    }

    /// <summary>It rests for a minute between its tricks. Friends who strike hard had felled it before they saw any.</summary>
    [Fact]
    public void AGreatFoeShowsWhatItCanBeforeItFalls()
    {
        var olga = Playing(Master, out var id);
        Assert.InRange(FightUntilItGlows(olga, id), CrusherLife / 4, CrusherLife / 2);
    }

    /// <summary>Its trick is for who is nearer than it stands, but the circle reaches her there.</summary>
    [Fact]
    public void AtItsArmsLengthNobodyIsSafeFromItsTrick()
    {
        const int largeBoss = 27;
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, largeBoss);
        var hasTelegraph = false;
        var rounds = 0;
        FightOn(olga, id, monster, _ => hasTelegraph || ++rounds > 60, onMessage: message => hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9400);
        Assert.True(hasTelegraph);
    }

    [Fact]
    public void MagicDefenceTakesItsPartFromWhatMadeTheGroundGlow()
    {
        const int largeBoss = 27, boots = 3031, mostOfItsPlainBlow = 2;
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 100");
        Order(olga, $"-additem {Master} {boots} 1");
        var pair = olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        var monster = Summon(olga, largeBoss);
        var barefoot = Struck();
        olga.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{pair.id}:0");
        Settle(olga);
        Assert.Equal(barefoot - 2, Struck());

        int Struck()
        {
            var loss = 0;
            FightOn(olga, id, monster, _ => loss > 0, onMessage: message =>
            {
                if (message.objectData is SpriteInjuredData { injure: > mostOfItsPlainBlow } damage && damage.injuredRoleID == id) loss = damage.injure;
            });
            return loss;
        }
    }

    /// <summary>It strikes two seconds later, and the sign over it is part of that.</summary>
    [Fact]
    public void WhoeverComesWhileAFoeIsHeldKnowsWhatItIsAboutToDo()
    {
        const int largeBoss = 27, hold = 106, ability = 910;
        var olga = Playing(Master, out var id);
        var dora = Playing("dora", out var friend);
        SkillTests.Learn(dora, friend, hold);
        var monster = Summon(olga, largeBoss);
        var hasTelegraph = false;
        FightOn(olga, id, monster, _ => hasTelegraph, onMessage: message => hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9400);
        WorldTests.Strike(dora, friend, monster.RoleID, monster.PosX / 100, monster.PosY / 100, hold);
        for (var tenth = 0; tenth < 10; tenth++) HearOn(olga);
        var bert = Playing("bert", out _);
        var messages = Settle(bert).ConvertAll(static message => message.objectData is SpriteMagicCodeData { magicCode: ability }
            ? "sign" : message.CmdID == (int)CMD_SPR_NEWDECO ? "circle" : "");
        Assert.Equal(["circle", "sign"], messages.Where(static news => news != ""));
    }

    /// <summary>He goes when the blow has fallen and before the realm has heard whether he stepped out of it. In the other land nothing would wake him.</summary>
    [Fact]
    public void WhoeverIsStruckDownAsHeGoesArrivesAlive()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _);
        FightUntilItGlows(olga, id);
        for (var tenth = 0; tenth < 11; tenth++)
        {
            Time.Advance(TimeSpan.FromSeconds(0.1));
            Settle(bert);
        }
        Order(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        Settle(bert);
        olga.ReportMapLoaded(id);
        Assert.InRange(bert.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.LifeV, 1, 9999);
    }

    /// <returns>What is left of its life.</returns>
    private double FightUntilItGlows(TestPlayer olga, int id)
    {
        var monster = Summon(olga, Crusher);
        var hasTelegraph = false;
        var remainingLife = 0.0;
        FightOn(olga, id, monster, life => (remainingLife = life) >= 0 && hasTelegraph, onMessage: message => hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO
            && message.GetObject<DecorationData>()!.DecoID == 9300);
        return remainingLife;
    }

    /// <summary>His wish was on its way, and his client waits for the answer.</summary>
    [Fact]
    public void WhoFallsBeforeADungeonIsToldThatHeStaysOutside()
    {
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, Tough);
        var isDefeated = false;
        FightOn(olga, id, monster, _ => isDefeated, onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        olga.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:9:0");
        Assert.Contains(Settle(olga), static message => message.CmdID == (int)CMD_SPR_MAPCHANGE && message.GetObject<SCMapChange>()!.State < 0);
    }

    /// <summary>Nobody else is in its land.</summary>
    [Fact]
    public void WhoGoesThroughAGateAndComesBackFindsItsFoeWhole()
    {
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, Tough);
        FightOn(olga, id, monster, static life => life < ToughLife);
        Order(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        for (var i = 0; i < 10; i++) Step();
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        var seen = Settle(olga).Where(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER).Select(static message => message.GetObject<MonsterData>()!);
        Assert.Equal(ToughLife, seen.First(one => one.RoleID == monster.RoleID).LifeV);
    }

    /// <summary>His picture of the land is still before him, and nobody is seen in it yet. A client that never tells of its end is believed for ten seconds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyStrikesOrIsStruckBeforeHeSees(bool isReported)
    {
        const int boss = 15;
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, boss);
        Order(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        for (var i = 0; i < 90; i++)
        {
            if (i % 10 == 0) WorldTests.Strike(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            Assert.DoesNotContain(HearOn(olga), IsBlow);
        }
        if (isReported) olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        var wait = 0;
        while (!HearOn(olga).Exists(IsBlow)) Assert.True(++wait < 50);
        Assert.Equal(isReported, wait < 10);

        static bool IsBlow(SVSocketConnectEventArgs message) => message.CmdID is (int)CMD_SPR_ACTTION or (int)CMD_SPR_MAGICCODE;
    }

    /// <summary>Nothing harms him for ten seconds if his client never tells that he sees the land, and he would drink. Else he would win by coming back often.</summary>
    [Fact]
    public void WhoComesBackWoundedDoesNotRestUnharmed()
    {
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 12");
        var isDamaged = false;
        FightOn(olga, id, Summon(olga, Tough), _ => isDamaged, onMessage: message => isDamaged |= message.objectData is SpriteInjuredData damage && damage.injuredRoleID == id && damage.injure > 0);
        olga.JoinGameServer();
        var potion = olga.Enter(id).GoodsDataList!.Find(static goods => goods.GoodsID == 1001)!;
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        olga.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = (int)potion.Id, GoodsId = potion.GoodsID, UseNum = 1 }.toBytes());
        var isRegenerating = false;
        for (var i = 0; i < 90; i++) isRegenerating |= HearOn(olga).Exists(IsRelief);
        Assert.False(isRegenerating);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        for (var i = 0; i < 60; i++) isRegenerating |= HearOn(olga).Exists(IsRelief);
        Assert.True(isRegenerating);

        bool IsRelief(SVSocketConnectEventArgs message) => message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>()!.roleID == id;
    }

    /// <summary>Two blows lead nobody far; after three the way back would take the best part of its breath.</summary>
    [Theory]
    [InlineData(19, 3)]
    [InlineData(18, 4)]
    public void WhoStrikesOftenInVainIsOutOfBreathForLonger(int monsterID, int expected)
    {
        var olga = Playing(Master, out var id);
        var monster = Summon(olga, monsterID);
        var seconds = 0;
        FightOn(olga, id, monster, _ => seconds > 0, onMessage: message =>
        {
            if (message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == monster.RoleID) seconds = status.SlotSeconds;
        });
        Assert.Equal(expected, seconds);
    }

    /// <summary>The stranger could wear one of the two, and may take neither.</summary>
    [Fact]
    public void WhatFallsIsOfUseToThoseWhoMayTakeIt()
    {
        const int ring = 2003;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID, occupation: 1);
        var monster = Summon(olga, Tough);
        FightOn(bert, bertID, monster, static life => life < ToughLife, skill: 200);
        Order(olga, $"-setlev {Master} 100");
        var messages = FightOn(olga, id, monster, static life => life == 0);
        Assert.Equal([ring], messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK).Select(static message => message.GetObject<NewGoodsPackData>()!.goodsID));
    }

    /// <summary>Olga, who has beaten it alone beside him, does not even see his staff: she could neither use it nor give it to him.</summary>
    [Fact]
    public void WhatOnlyOneFriendCanUseIsHis()
    {
        const int staff = 2002;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _, occupation: 1);
        TeamTests.GoTogether(olga, bert);
        Order(olga, $"-setlev {Master} 100");
        Assert.Equal([Ring], Lying(FightOn(olga, id, Summon(olga, Tough), static life => life == 0), out _));
        Assert.Equal([staff, Ring], Lying(Settle(bert), out _));
        Step(91);
        Step();
        Assert.Equal([staff], Gained(bert));
        Assert.Equal([Ring], Gained(olga));
    }

    /// <summary>Carl has struck it once, and dora comes into the team before the last blow: both have fought it, but not won. They see nothing of what it
    /// leaves, and get none of it when a common one's goods are free for all.</summary>
    [Fact]
    public void WhatAGreatOneLeavesIsForThoseWhoHaveWon()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        var dora = Playing("dora", out _);
        TeamTests.GoTogether(olga, bert);
        var monster = Summon(olga, Great);
        FightOn(carl, carlID, monster, static life => life < ToughLife);
        Order(olga, $"-setlev {Master} 20");
        FightOn(olga, id, monster, static life => life < ToughLife / 4);
        Order(olga, $"-setlev {Master} 1");
        FightOn(olga, id, monster, static life => life < ToughLife / 12);
        TeamTests.GoTogether(olga, dora);
        Assert.Equal([Apples, Coins, Ring], Lying(FightOn(olga, id, monster, static life => life == 0), out var packs));
        Assert.Equal([Apples, Coins, Ring], Lying(Settle(bert), out var others));
        Assert.Equal((packs[^1], 5), (others[^1], packs.Union(others).Count()));
        foreach (var stranger in new[] { carl, dora })
        {
            Assert.Empty(Lying(Settle(stranger), out _));
            Ask(stranger, packs);
        }
        Ask(bert, packs);
        Step(61);
        foreach (var stranger in new[] { carl, dora })
        {
            Ask(stranger, packs);
            Assert.Empty(Gained(stranger));
        }
        Assert.Equal([Ring], Gained(bert));
        Ask(bert, others);
        Assert.Equal([Apples], Gained(bert));
        Step(30);
        Step();
        Assert.Equal([Apples], Gained(olga));
    }

    /// <summary>There is no room in her bag when it falls.</summary>
    [Theory]
    [InlineData("stays")]
    [InlineData("goes")]
    [InlineData("loses her line")]
    [InlineData("lies defeated")]
    public void WhatNobodyHasTakenWaitsForWhoeverHasWonIt(string state)
    {
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        var monster = Summon(olga, Great);
        Order(olga, "-setlev anna 100", "-additem anna 2001 58");
        Assert.Equal([Apples, Coins, Ring], Lying(FightOn(anna, id, monster, static life => life == 0), out var packs));
        if (state == "goes") anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
        if (state == "loses her line") anna.JoinGameServer();
        if (state == "lies defeated")
        {
            Order(olga, "-setlev anna 1", "-moveto 1 3250 1650", $"-summon {Deadly} 3");
            for (var isAlive = true; isAlive;) isAlive = !HearOn(anna).Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        }
        Step(61);
        Ask(bert, packs);
        Step(30);
        if (state == "loses her line") Assert.DoesNotContain(anna.Enter(id).GoodsDataList!, static item => item.GoodsID is Apples or Ring);
        if (state is "goes" or "loses her line") anna.ReportMapLoaded(id);
        Assert.Empty(Gained(bert));
        if (state == "lies defeated") Order(olga, "-recover anna");
        Settle(olga);
        if (state == "stays")
            Assert.Equal([$"{Apples}", $"{Ring}"], Assert.Single(Settle(anna).Where(static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGNEW)
                .Select(static message => message.GetObject<NotityInfo>()!.ExtTagText), static goods => goods.Length > 0).Split(',').Order());
        foreach (var item in new[] { 4, 5 }) anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{item}:1");
        Step();
        Assert.Equal([Apples, Ring], Gained(anna));
        Step(30);
        Assert.Empty(Gained(anna));
    }

    /// <summary>What a player has seen fall.</summary>
    private static List<int> Lying(List<SVSocketConnectEventArgs> messages, out List<int> numbers)
    {
        var packs = messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK).Select(static message => message.GetObject<NewGoodsPackData>()!).ToList();
        numbers = packs.ConvertAll(static droppedItem => droppedItem.autoID);
        return packs.ConvertAll(static droppedItem => droppedItem.goodsID);
    }

    private static void Ask(TestPlayer player, List<int> packs) => packs.ForEach(pack => player.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{player.RoleID}:{pack}"));

    private static IEnumerable<int> Gained(TestPlayer player) =>
        Settle(player).Where(static message => message.CmdID == (int)CMD_SPR_ADD_GOODS).Select(static message => message.GetObject<AddGoodsData>()!.goodsID).Order();

    private static MonsterData Summon(TestPlayer master, int monsterID)
    {
        Order(master, $"-summon {monsterID} 1");
        while (true)
            if (master.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster && monster.ExtensionID == monsterID)
                return monster;
    }

    /// <summary>Strikes again and again; a blow may miss.</summary>
    /// <returns>All that the listener, else the fighter himself, has heard meanwhile.</returns>
    private List<SVSocketConnectEventArgs> FightOn(TestPlayer fighter, int id, MonsterData monster, Func<double, bool> isDone,
        TestPlayer? observer = null, Action<SVSocketConnectEventArgs>? onMessage = null, int skill = 100)
    {
        var messages = new List<SVSocketConnectEventArgs>();
        var life = double.MaxValue;
        for (var i = 0; !isDone(life); i++)
        {
            Assert.True(i < 300);
            if (i % 10 == 0) WorldTests.Strike(fighter, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill);
            foreach (var message in HearOn(observer ?? fighter))
            {
                messages.Add(message);
                onMessage?.Invoke(message);
                if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID) life = damage.injuredRoleLife;
            }
        }
        return messages;
    }

    /// <summary>Whether a great foe has begun to rest, or to hunt again; null for all other news.</summary>
    private static bool? Rests(SVSocketConnectEventArgs message, MonsterData monster) =>
        message.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA && message.GetObject<OtherBufferData>() is { BufferID: MonsterBuffs.Resting } buff
            && buff.RoleID == monster.RoleID ? buff.BufferSecs > 0 : null;

    private static int Learned(List<SVSocketConnectEventArgs> messages, int id) =>
        messages.Where(message => message.CmdID == (int)CMD_SPR_EXPCHANGE && message.SVFields![0] == $"{id}").Sum(static message => int.Parse(message.SVFields![3]));
}
