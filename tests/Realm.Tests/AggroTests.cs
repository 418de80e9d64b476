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

    /// <summary>Venom works for eight seconds, but not on who has gone home whole, nor for who has left the land.</summary>
    [Theory]
    [InlineData("1 6150 1450")]
    [InlineData("2 550 550")]
    public void NobodyIsGreenForLongerThanItHurts(string place)
    {
        const int venom = 300, green = 43;
        var olga = Playing(Master, out var id, occupation: 2);
        var anna = Playing("anna", out _);
        var beast = Summon(olga, Gentle);
        WorldTests.Strike(olga, id, beast.RoleID, beast.PosX / 100, beast.PosY / 100, venom);
        var ends = new List<int>();
        for (var i = 0; i < 60; i++)
        {
            if (i == 10) Order(olga, $"-moveto {place}");
            ends.AddRange(HearOn(anna).Where(news => news.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA
                && news.GetObject<OtherBufferData>() is { BufferID: green } state && state.RoleID == beast.RoleID)
                .Select(static news => news.GetObject<OtherBufferData>()!.BufferSecs));
        }
        Assert.Equal([8, -1], ends);
    }

    /// <summary>Two of one camp have followed her, and come home together.</summary>
    [Fact]
    public void WhoGoesHomeStandsInNobody()
    {
        const int wary = 14;
        var olga = Playing(Master, out _);
        var goals = new Dictionary<int, (int X, int Y)> { [Summon(olga, wary).RoleID] = default, [Summon(olga, wary).RoleID] = default };
        foreach (var x in (int[])[.. Enumerable.Range(0, 15).Select(static far => 3250 + far * 100), 6150])
        {
            Order(olga, $"-moveto 1 {x} 1450");
            for (var i = 0; i < (x > 5000 ? 80 : 5); i++)
                foreach (var news in HearOn(olga))
                    if (news.objectData is SpriteNotifyOtherMoveData way && goals.ContainsKey(way.roleID)) goals[way.roleID] = (way.toX, way.toY);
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
            var beast = Summon(olga, large);
            places[beast.RoleID] = new((int)beast.PosX, (int)beast.PosY);
        }
        for (var i = 0; i < 400; i++)
            foreach (var news in HearOn(olga))
                if (news.objectData is SpriteNotifyOtherMoveData way && places.ContainsKey(way.roleID))
                {
                    var goal = places[way.roleID] = Position.CellCenter(way.toX, way.toY);
                    Assert.DoesNotContain(places, other => other.Key != way.roleID && other.Value.DistanceTo(goal) < length);
                }
    }

    /// <summary>The first boss of the story strolled into the tent beside its home.</summary>
    [Fact]
    public void AGreatOneStrollsIntoNothingThatStandsThere()
    {
        const int longArmed = 27, wall = 30;
        var olga = Playing(Master, out _);
        Order(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        var beast = Summon(olga, longArmed);
        Order(olga, "-moveto 1 1250 1750");
        var strolls = 0;
        for (var i = 0; i < 2000; i++)
            foreach (var news in HearOn(olga))
                if (news.objectData is SpriteNotifyOtherMoveData way && way.roleID == beast.RoleID)
                {
                    strolls++;
                    Assert.True(way.toY < wall - 1);
                }
        Assert.NotEqual(0, strolls);
        // Nor does it come into the world there.
        Order(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        for (var i = 0; i < 20; i++) Assert.InRange(Summon(olga, longArmed).PosY, 0, (wall - 1) * 100 - 1);
    }

    /// <summary>From where he sees it first a wall may stand between it and its goal, and he would see it run round that.</summary>
    [Fact]
    public void WhoComesWhileAMonsterRunsIsToldItsWholeWay()
    {
        const int wary = 14;
        var olga = Playing(Master, out _);
        var beast = Summon(olga, wary);
        Order(olga, "-moveto 1 3950 1450");
        while (!HearOn(olga).Exists(news => IsItsWay(news) is { pathString: null })) { }
        HearOn(olga);
        var anna = Playing("anna", out _);
        SpriteNotifyOtherMoveData? way;
        do way = IsItsWay(anna.Client.Wait((int)CMD_SPR_MOVE));
        while (way == null);
        Assert.Equal([way.toX, way.toY], way.pathString![2..]);

        SpriteNotifyOtherMoveData? IsItsWay(SVSocketConnectEventArgs news) => news.objectData is SpriteNotifyOtherMoveData way && way.roleID == beast.RoleID ? way : null;
    }

    /// <summary>It went after him at once, and the blow came from nowhere.</summary>
    [Fact]
    public void WhoeverRunsOnSeesWhatHasStruckHim()
    {
        const int wary = 14;
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, wary);
        while (!HearOn(olga).Exists(static news => news.CmdID == (int)CMD_SPR_ACTTION)) { }
        Order(olga, "-moveto 1 3750 1450");
        object? first;
        do first = HearOn(olga).Select(static news => news.objectData)
            .FirstOrDefault(news => news is SpriteInjuredData blow && blow.injuredRoleID == id || news is SpriteNotifyOtherMoveData way && way.roleID == beast.RoleID);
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
        var beast = Summon(olga, Tough);
        FightOn(anna, id, beast, life => life < ToughLife / 2);
        var news = FightOn(olga, olgaID, beast, static life => life == 0, anna);
        Assert.InRange(Learned(news, id), Worth / 2, Worth * 9 / 10);
    }

    /// <summary>Its great blows are weak by then, and so is what it gets by them: else who cannot step aside never wins, however far on he comes back.</summary>
    [Fact]
    public void ABossDrinksLittleFromWhoeverHasOutgrownIt()
    {
        const int drinker = 10, share = 999;
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 100");
        var beast = Summon(olga, drinker);
        var life = 0.0;
        var drunk = 0.0;
        FightOn(olga, id, beast, _ => drunk > 0, hear: news =>
        {
            if (news.objectData is SpriteInjuredData blow && blow.injuredRoleID == beast.RoleID) life = blow.injuredRoleLife;
            if (news.objectData is SpriteRelifeData more && more.roleID == beast.RoleID) drunk = more.lifeV - life;
        });
        Assert.Equal(share / 5, drunk);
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
        FightOn(anna, id, beast, _ => isWhole, hear: news => isWhole |= news.CmdID == (int)CMD_SPR_RELIFE
            && news.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } whole && whole.roleID == beast.RoleID);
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
        var hasFallen = false;
        var deadly = Summon(olga, Deadly);
        FightOn(anna, id, deadly, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id);
        // It may have struck both.
        Order(olga, $"-recover {Master}");
        Strike(deadly, 0);
        var beast = Summon(olga, giant);
        Strike(beast, giantLife - 1);
        Assert.True(olga.JoinGameServer() > 0);
        for (var i = 0; i < 20; i++) Step();
        Assert.True(olga.Enter(olgaID).LifeV > 0);
        olga.ReportMapLoaded(olgaID);
        MonsterData found;
        do found = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (found.RoleID != beast.RoleID);
        Assert.InRange(found.LifeV, 1, giantLife - 1);

        void Strike(MonsterData foe, double until)
        {
            var life = double.MaxValue;
            for (var i = 0; life > until; i++)
            {
                Assert.True(i < 300);
                olga.Client.Send((int)CMD_SPR_ACTTION, DataHelper.ObjectToBytes(new SpriteActionData(olgaID, 3, 0, 6, 5, 5, 5, 5, 0, 0, 100, foe.RoleID, 1, 0, 0)));
                foreach (var news in HearOn(olga))
                    if (news.objectData is SpriteInjuredData blow && blow.injuredRoleID == foe.RoleID) life = blow.injuredRoleLife;
            }
        }
    }

    /// <summary>It heals itself, and forgets that when a skill strikes it, for longer than after a blow in vain; a plain blow is not enough.</summary>
    [Theory]
    [InlineData(100, 0)]
    [InlineData(105, 5)]
    public void WhatFaltersIsPutOutByASkill(int skill, int breath)
    {
        const int mending = 21;
        var olga = Playing(Master, out var id);
        if (skill != 100) SkillTests.Learn(olga, id, skill);
        var beast = Summon(olga, mending);
        var hasHealed = false;
        var seconds = 0;
        FightOn(olga, id, beast, _ => hasHealed || seconds > 0, hear: news =>
        {
            hasHealed |= news.CmdID == (int)CMD_SPR_RELIFE && news.GetObject<SpriteRelifeData>()!.roleID == beast.RoleID;
            if (news.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == beast.RoleID) seconds = status.SlotSeconds;
        }, skill: skill);
        Assert.Equal((breath == 0, breath), (hasHealed, seconds));
    }

    /// <summary>The first has fallen by then.</summary>
    [Fact]
    public void OnesSignLeavesTimeBeforeTheNext()
    {
        const int mending = 26, trick = 906;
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
            var beast = Summon(olga, mending);
            WorldTests.Strike(olga, id, beast.RoleID, beast.PosX / 100, beast.PosY / 100, 100);
            for (var i = 0; i < 300; i++)
                if (HearOn(olga).Exists(news => news.objectData is SpriteMagicCodeData { magicCode: trick } sign && sign.roleID == beast.RoleID))
                    return (Time.GetUtcNow().TimeOfDay.TotalSeconds, beast);
            throw new TimeoutException("no sign");
        }
    }

    /// <summary>The land's wall stands thirty cells from the south, and she is behind it.</summary>
    [Fact]
    public void NobodyLeapsOverAWall()
    {
        const int leaping = 24, wall = 30;
        var olga = Playing(Master, out _);
        Order(olga, "-moveto 1 3250 2650");
        Summon(olga, leaping);
        Order(olga, $"-moveto 1 3250 {wall * 100 + 150}");
        MonsterPushed? leap = null;
        for (var i = 0; leap == null; i++)
        {
            Assert.True(i < 100);
            leap = HearOn(olga).Find(static news => news.CmdID == (int)CMD_MONSTER_SPRINT)?.GetObject<MonsterPushed>();
        }
        Assert.InRange(leap.Y, 0, wall * 100);
    }

    /// <summary>It springs at her just then, seven metres or more.</summary>
    [Fact]
    public void LightningStrikesWhomItIsForWhereverHeSprings()
    {
        const int leaping = 24, lightning = 108;
        var olga = Playing(Master, out var id);
        Assert.Equal(0, olga.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{lightning}").GetObject<SCSkillLevelUp>()!.State);
        var beast = Summon(olga, leaping);
        var x = beast.PosX / 100;
        var y = beast.PosY / 100;
        Order(olga, $"-moveto 1 {x * 100 + 50} {(y + 8) * 100 + 50}");
        var isCast = false;
        var hasSprung = false;
        var isStruck = false;
        for (var i = 0; !isStruck; i++)
        {
            Assert.True(i < 100);
            foreach (var news in HearOn(olga))
            {
                hasSprung |= isCast && news.CmdID == (int)CMD_MONSTER_SPRINT;
                isStruck |= news.objectData is SpriteHitedData hit && hit.enemy == beast.RoleID && hit.magicCode == lightning;
                // It has lifted its arm.
                if (isCast || news.objectData is not SpriteActionData act || act.roleID != beast.RoleID)
                    continue;
                isCast = true;
                olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, x, y + 8, act.toX, act.toY, 0, 0, lightning, beast.RoleID, 1, 0, 0).toBytes());
            }
        }
        Assert.True(hasSprung);
    }

    /// <summary>Before it blows hardly harm it, behind it each counts double, and nothing falls there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AShieldStandsOnlyBeforeIt(bool goesBehind)
    {
        const int shielded = 22, shield = 8000, circle = 9050, radius = 50;
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, shielded);
        var at = default((int X, int Y));
        var wall = default((int X, int Y));
        var circles = new List<Position>();
        FightOn(olga, id, beast, _ => wall != default, hear: news =>
        {
            if (news.objectData is SpriteActionData act && act.roleID == beast.RoleID) at = (act.toX, act.toY);
            if (news.CmdID != (int)CMD_SPR_NEWDECO || news.GetObject<DecorationData>() is not { } mark)
                return;
            if (mark.DecoID == shield) wall = (mark.PosX, mark.PosY);
            else if (mark.DecoID == circle) circles.Add(new Position(mark.PosX, mark.PosY));
        });
        var x = at.X * 100 + 50;
        var y = at.Y * 100 + 50;
        Assert.NotEmpty(circles);
        Assert.All(circles, spot => Assert.True(spot.DistanceTo(new Position(x, y)) > radius));
        var (toX, toY) = goesBehind ? (2 * x - wall.X, 2 * y - wall.Y) : wall;
        Order(olga, $"-moveto 1 {toX} {toY}");
        Settle(olga);
        SpriteInjuredData? blow = null;
        for (var i = 0; blow == null; i++)
        {
            Assert.True(i < 20);
            if (i % 10 == 0)
                olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, toX / 100, toY / 100, at.X, at.Y, 0, 0, 100, beast.RoleID, 1, 0, 0).toBytes());
            blow = HearOn(olga).Select(static news => news.objectData).OfType<SpriteInjuredData>().FirstOrDefault(hit => hit.injuredRoleID == beast.RoleID && hit.injure > 0);
        }
        Assert.Equal(goesBehind ? Combat.VulnerableHit : Combat.NormalHit, blow.burst);
    }

    [Fact]
    public void ACommonOneCallsNoMoreThanAHeroCanFight()
    {
        const int caller = 25, called = 5, helpers = 3;
        var olga = Playing(Master, out var id);
        FightOn(olga, id, Summon(olga, caller), static life => life < double.MaxValue);
        var come = 0;
        for (var i = 0; i < 400; i++) come += HearOn(olga).Count(static news => news.CmdID == (int)CMD_SYSTEM_MONSTER && news.GetObject<MonsterData>() is { ExtensionID: called });
        Assert.Equal(helpers, come);
    }

    [Fact]
    public void ThoseWhomABossHasCalledGoWhenItIsWhole()
    {
        const int caller = 11, called = 5;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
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
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var beast = Summon(olga, Tough);
        if (hasFriend)
        {
            FightOn(bert, bertID, beast, static life => life < ToughLife);
            WorldTests.Walk(bert, bertID, 32, 14, 58, 14);
        }
        FightOn(olga, id, beast, static life => life < ToughLife);
        Order(olga, "-moveto 1 1750 1450");
        for (var i = 0; i < 40; i++) HearOn(olga);
        var hasFallen = false;
        var isHurt = false;
        var isWhole = false;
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

    /// <summary>She leads it to the eastern end of its country and steps out, or to the wall in the south and stands behind it. Then she comes back.</summary>
    [Theory]
    [InlineData(4950, 1450, 5450, 1450)]
    [InlineData(3250, 2950, 3250, 3150)]
    public void WhereAFoeMayNotComeNobodyHarmsItAndNobodyLosesIt(int x, int y, int toX, int toY)
    {
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 20");
        var beast = Summon(olga, Gentle);
        FightOn(olga, id, beast, static life => life < GentleLife / 2);
        Order(olga, $"-moveto 1 {x} {y}");
        for (var i = 0; i < 80; i++) HearOn(olga);
        Order(olga, $"-moveto 1 {toX} {toY}");
        var news = HearOn(olga);
        var turns = 0;
        var left = 0.0;
        news.AddRange(FightOn(olga, id, beast, _ => ++turns > 60));
        Assert.DoesNotContain(news, one => one.objectData is SpriteInjuredData blow && blow.injuredRoleID == beast.RoleID);
        Assert.Contains(news, one => Rests(one, beast) == true);
        Order(olga, "-moveto 1 3250 1450");
        FightOn(olga, id, beast, life => (left = life) < GentleLife);
        Assert.InRange(left, 1, GentleLife * 3 / 4);
    }

    /// <summary>No way leads there. While one of them is looked at, the other's blows do not count either; but who shoots at it when it is whole hears
    /// what it thinks of that.</summary>
    [Fact]
    public void FriendsBehindAWallWinNothing()
    {
        var friends = new[] { Playing(Master, out _), Playing(OtherMaster, out _) };
        Order(friends[0], "-moveto 1 3250 2850");
        var beast = Summon(friends[0], Gentle);
        foreach (var friend in friends) Order(friend, "-moveto 1 3250 3150");
        foreach (var friend in friends) Settle(friend);
        var healed = 0;
        var words = 0;
        for (var i = 0; i < 250; i++)
        {
            if (i % 9 is 0 or 3) WorldTests.Strike(friends[i % 9 / 3], friends[i % 9 / 3].RoleID, beast.RoleID, 32, 28, 100);
            foreach (var news in HearOn(friends[0]))
                if (Rests(news, beast) == true) words++;
                else if (news.CmdID == (int)CMD_SPR_RELIFE && news.GetObject<SpriteRelifeData>() is { lifeV: GentleLife } whole && whole.roleID == beast.RoleID) healed++;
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
        var beast = Summon(olga, Gentle);
        Order(olga, $"-setlev {Master} 20");
        FightOn(olga, id, beast, static life => life < GentleLife / 2);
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
            var news = new List<SVSocketConnectEventArgs>();
            for (var i = 0; i < steps; i++)
            {
                if (i % 10 == 0) WorldTests.Strike(bert, bertID, beast.RoleID, 32, 14, 200);
                news.AddRange(HearOn(bert));
            }
            return news;
        }

        bool IsWound(SVSocketConnectEventArgs news) => news.objectData is SpriteInjuredData { injure: > 0 } blow && blow.injuredRoleID == beast.RoleID;
    }

    /// <summary>Olga goes away to rest, and so does it.</summary>
    [Fact]
    public void AStrangerWhoFallsElsewhereMakesNoFoeWhole()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var hasFallen = false;
        Order(olga, $"-setlev {Master} 20");
        var beast = Summon(olga, Gentle);
        FightOn(olga, id, beast, static life => life < GentleLife / 2);
        Order(olga, "-moveto 1 5850 2450");
        var deadly = Summon(olga, Deadly);
        Order(olga, "-moveto 1 5350 1450");
        WorldTests.Walk(bert, bertID, 32, 14, 57, 23);
        for (var i = 0; i < 60; i++) HearOn(olga);
        var news = FightOn(bert, bertID, deadly, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow
            && blow.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) news.AddRange(HearOn(bert));
        Assert.DoesNotContain(news, one => one.CmdID == (int)CMD_SPR_RELIFE && one.GetObject<SpriteRelifeData>() is { lifeV: GentleLife } whole && whole.roleID == beast.RoleID);
    }

    /// <summary>Olga has wounded it and gone to rest three times when bert fells it.</summary>
    [Fact]
    public void AWoundThatHasHealedIsNoPartOfTheVictory()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        Order(olga, $"-setlev {Master} 20", "-setlev bert 100");
        var beast = Summon(olga, Great);
        for (var round = 0; round < 3; round++)
        {
            Order(olga, "-moveto 1 3250 1450");
            FightOn(olga, id, beast, static life => life < ToughLife / 2);
            Order(olga, "-moveto 1 5350 1450");
            for (var i = 0; i < 150; i++) HearOn(olga);
        }
        Assert.InRange(Learned(FightOn(bert, bertID, beast, static life => life == 0), bertID), Worth * 2 / 3, Worth * 19 / 20);
    }

    /// <summary>She stands three metres beyond its country when he falls.</summary>
    [Fact]
    public void AFoeIsNotWholeWhenAFriendHasOnlyJustSteppedOut()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        Order(olga, $"-setlev {Master} 20");
        var beast = Summon(olga, Tough);
        var hasFallen = false;
        FightOn(bert, bertID, beast, static life => life < ToughLife);
        FightOn(olga, id, beast, static life => life < ToughLife / 2);
        Order(olga, "-moveto 1 5350 1450");
        var news = FightOn(bert, bertID, beast, _ => hasFallen, hear: news => hasFallen |= news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow
            && blow.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) news.AddRange(HearOn(bert));
        Assert.DoesNotContain(news, one => one.CmdID == (int)CMD_SPR_RELIFE && one.GetObject<SpriteRelifeData>() is { lifeV: ToughLife } whole && whole.roleID == beast.RoleID);
    }

    /// <summary>The friend only stands there. Before the last blow the leader sends him away, or goes and founds another team.</summary>
    [Theory]
    [InlineData(false, TeamCmds.Remove)]
    [InlineData(false, TeamCmds.Leave, TeamCmds.CreateTeam)]
    [InlineData(true, TeamCmds.Remove)]
    public void WhoHaveFoughtTogetherWinTogether(bool comesLater, params TeamCmds[] parting)
    {
        const int ring = 2003;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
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
        Assert.Equal($"{Master}:0:0:{Tough}:bert", news.Find(static one => one.CmdID == (int)CMD_SPR_NOTIFYMSGWITHGOODS)!.GetObject<NotifyMsgWithGoodsData>()!.param1);
        Assert.Equal(Worth, Learned(news, bertID));
        Assert.Contains(news, one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK && one.GetObject<NewGoodsPackData>() is { goodsID: ring } pack
            && pack.teamRoleIDs!.Split(',').Contains($"{bertID}"));
    }

    /// <summary>He takes carl along, who has struck the foe once: that is no part of what olga has done.</summary>
    [Fact]
    public void WhoWasSentAwayBringsNobodyIntoTheVictory()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        TeamTests.GoTogether(olga, bert);
        var beast = Summon(olga, Tough);
        FightOn(olga, id, beast, static life => life < ToughLife);
        olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Remove}:{bertID}");
        Settle(olga);
        TeamTests.GoTogether(bert, carl);
        var isStruck = false;
        FightOn(carl, carlID, beast, _ => isStruck, hear: news => isStruck |= news.objectData is SpriteInjuredData blow
            && blow.injuredRoleID == beast.RoleID && blow.attackerRoleID == carlID && blow.injure > 0);
        Order(olga, $"-setlev {Master} 100");
        var news = FightOn(olga, id, beast, static life => life == 0, carl);
        Assert.InRange(Learned(news, carlID), 0, Worth / 2);
        Assert.Contains(Ring, Lying(Settle(olga), out _));
        Assert.Empty(Lying(news, out _));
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
    public void WhoLiesBesideAFriendWinsWithHim(string what, int worth, bool liesOn = false)
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        TeamTests.GoTogether(olga, bert);
        var beast = Summon(olga, Tough);
        var standing = new HashSet<int> { id, bertID };
        if (what.StartsWith("has fought")) FightOn(olga, id, beast, static life => life < ToughLife);
        var deadly = Summon(olga, Deadly);
        FightOn(bert, bertID, beast, _ => standing.Count == 0, hear: news =>
        {
            if (news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow) standing.Remove(blow.injuredRoleID);
        });
        if (what.EndsWith("gone")) Order(olga, $"-recover {Master}", "-moveto 1 3250 6050");
        Settle(olga);
        Order(olga, "-recover bert", "-setlev bert 100");
        Settle(olga);
        if (what.EndsWith("game")) olga.LogOut();
        var isAway = what.EndsWith("game") || what.Contains("cut off");
        if (isAway) olga.JoinGameServer();
        foreach (var foe in new[] { deadly, beast }) FightOn(bert, bertID, foe, static life => life == 0);
        if (isAway)
        {
            if (what.EndsWith("long")) Pass(181);
            olga.JoinGameServer();
            Assert.Equal(liesOn, olga.Enter(id).LifeV == 0);
            olga.ReportMapLoaded(id);
        }
        Assert.Equal(worth, Learned(Settle(olga), id));
    }

    /// <summary>She still stands when her line breaks. Only a fight that has begun by then is hers.</summary>
    [Theory]
    [InlineData(true, false, Worth)]
    [InlineData(true, true, 0)]
    [InlineData(false, false, 0)]
    public void WhoIsCutOffInAFightWinsWithHerFriend(bool hasFought, bool leaves, int worth)
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        TeamTests.GoTogether(olga, bert);
        var beast = Summon(olga, Tough);
        if (hasFought) FightOn(olga, id, beast, static life => life < ToughLife);
        Order(olga, "-setlev bert 100");
        Settle(olga);
        if (leaves) olga.LogOut();
        olga.JoinGameServer();
        FightOn(bert, bertID, beast, static life => life == 0);
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        Assert.Equal(worth, Learned(Settle(olga), id));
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
        var isStruck = false;
        var turns = 0;
        FightOn(olga, id, beast, _ => isStruck || ++turns > 30, hear: news => isStruck |= news.objectData is SpriteInjuredData blow && blow.injuredRoleID == id);
        Assert.True(isStruck);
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
        const int longArmed = 27;
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, longArmed);
        var glows = false;
        var turns = 0;
        FightOn(olga, id, beast, _ => glows || ++turns > 60, hear: news => glows |= news.CmdID == (int)CMD_SPR_NEWDECO && news.GetObject<DecorationData>()!.DecoID == 9400);
        Assert.True(glows);
    }

    [Fact]
    public void MagicDefenceTakesItsPartFromWhatMadeTheGroundGlow()
    {
        const int longArmed = 27, boots = 3031, mostOfItsPlainBlow = 2;
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 100");
        Order(olga, $"-additem {Master} {boots} 1");
        var pair = olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        var beast = Summon(olga, longArmed);
        var barefoot = Struck();
        olga.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{pair.id}:0");
        Settle(olga);
        Assert.Equal(barefoot - 2, Struck());

        int Struck()
        {
            var loss = 0;
            FightOn(olga, id, beast, _ => loss > 0, hear: news =>
            {
                if (news.objectData is SpriteInjuredData { injure: > mostOfItsPlainBlow } blow && blow.injuredRoleID == id) loss = blow.injure;
            });
            return loss;
        }
    }

    /// <summary>It strikes two seconds later, and the sign over it is part of that.</summary>
    [Fact]
    public void WhoeverComesWhileAFoeIsHeldKnowsWhatItIsAboutToDo()
    {
        const int longArmed = 27, hold = 106, trick = 910;
        var olga = Playing(Master, out var id);
        var dora = Playing("dora", out var friend);
        SkillTests.Learn(dora, friend, hold);
        var beast = Summon(olga, longArmed);
        var glows = false;
        FightOn(olga, id, beast, _ => glows, hear: news => glows |= news.CmdID == (int)CMD_SPR_NEWDECO && news.GetObject<DecorationData>()!.DecoID == 9400);
        WorldTests.Strike(dora, friend, beast.RoleID, beast.PosX / 100, beast.PosY / 100, hold);
        for (var tenth = 0; tenth < 10; tenth++) HearOn(olga);
        var bert = Playing("bert", out _);
        var heard = Settle(bert).ConvertAll(static news => news.objectData is SpriteMagicCodeData { magicCode: trick }
            ? "sign" : news.CmdID == (int)CMD_SPR_NEWDECO ? "circle" : "");
        Assert.Equal(["circle", "sign"], heard.Where(static news => news != ""));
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
        var beast = Summon(olga, Crusher);
        var glows = false;
        var left = 0.0;
        FightOn(olga, id, beast, life => (left = life) >= 0 && glows, hear: news => glows |= news.CmdID == (int)CMD_SPR_NEWDECO
            && news.GetObject<DecorationData>()!.DecoID == 9300);
        return left;
    }

    /// <summary>His wish was on its way, and his client waits for the answer.</summary>
    [Fact]
    public void WhoFallsBeforeADungeonIsToldThatHeStaysOutside()
    {
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, Tough);
        var hasFallen = false;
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
        olga.ReportMapLoaded(id);
        for (var i = 0; i < 10; i++) Step();
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        var seen = Settle(olga).Where(static news => news.CmdID == (int)CMD_SYSTEM_MONSTER).Select(static news => news.GetObject<MonsterData>()!);
        Assert.Equal(ToughLife, seen.First(one => one.RoleID == beast.RoleID).LifeV);
    }

    /// <summary>His picture of the land is still before him, and nobody is seen in it yet. A client that never tells of its end is believed for ten seconds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyStrikesOrIsStruckBeforeHeSees(bool tells)
    {
        const int watchful = 15;
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, watchful);
        Order(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        Order(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        for (var i = 0; i < 90; i++)
        {
            if (i % 10 == 0) WorldTests.Strike(olga, id, beast.RoleID, beast.PosX / 100, beast.PosY / 100, skill: 100);
            Assert.DoesNotContain(HearOn(olga), IsBlow);
        }
        if (tells) olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        var wait = 0;
        while (!HearOn(olga).Exists(IsBlow)) Assert.True(++wait < 50);
        Assert.Equal(tells, wait < 10);

        static bool IsBlow(SVSocketConnectEventArgs news) => news.CmdID is (int)CMD_SPR_ACTTION or (int)CMD_SPR_MAGICCODE;
    }

    /// <summary>Nothing harms him for ten seconds if his client never tells that he sees the land, and he would drink. Else he would win by coming back often.</summary>
    [Fact]
    public void WhoComesBackWoundedDoesNotRestUnharmed()
    {
        var olga = Playing(Master, out var id);
        Order(olga, $"-setlev {Master} 12");
        var isHurt = false;
        FightOn(olga, id, Summon(olga, Tough), _ => isHurt, hear: news => isHurt |= news.objectData is SpriteInjuredData blow && blow.injuredRoleID == id && blow.injure > 0);
        olga.JoinGameServer();
        var potion = olga.Enter(id).GoodsDataList!.Find(static goods => goods.GoodsID == 1001)!;
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        olga.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = (int)potion.Id, GoodsId = potion.GoodsID, UseNum = 1 }.toBytes());
        var rests = false;
        for (var i = 0; i < 90; i++) rests |= HearOn(olga).Exists(IsRelief);
        Assert.False(rests);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        for (var i = 0; i < 60; i++) rests |= HearOn(olga).Exists(IsRelief);
        Assert.True(rests);

        bool IsRelief(SVSocketConnectEventArgs news) => news.CmdID == (int)CMD_SPR_RELIFE && news.GetObject<SpriteRelifeData>()!.roleID == id;
    }

    /// <summary>Two blows lead nobody far; after three the way back would take the best part of its breath.</summary>
    [Theory]
    [InlineData(19, 3)]
    [InlineData(18, 4)]
    public void WhoStrikesOftenInVainIsOutOfBreathForLonger(int kind, int expected)
    {
        var olga = Playing(Master, out var id);
        var beast = Summon(olga, kind);
        var seconds = 0;
        FightOn(olga, id, beast, _ => seconds > 0, hear: news =>
        {
            if (news.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == beast.RoleID) seconds = status.SlotSeconds;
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
        var beast = Summon(olga, Tough);
        FightOn(bert, bertID, beast, static life => life < ToughLife, skill: 200);
        Order(olga, $"-setlev {Master} 100");
        var news = FightOn(olga, id, beast, static life => life == 0);
        Assert.Equal([ring], news.Where(static one => one.CmdID == (int)CMD_SPR_NEWGOODSPACK).Select(static one => one.GetObject<NewGoodsPackData>()!.goodsID));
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
        var beast = Summon(olga, Great);
        FightOn(carl, carlID, beast, static life => life < ToughLife);
        Order(olga, $"-setlev {Master} 20");
        FightOn(olga, id, beast, static life => life < ToughLife / 4);
        Order(olga, $"-setlev {Master} 1");
        FightOn(olga, id, beast, static life => life < ToughLife / 12);
        TeamTests.GoTogether(olga, dora);
        Assert.Equal([Apples, Coins, Ring], Lying(FightOn(olga, id, beast, static life => life == 0), out var packs));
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
    public void WhatNobodyHasTakenWaitsForWhoeverHasWonIt(string what)
    {
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        var beast = Summon(olga, Great);
        Order(olga, "-setlev anna 100", "-additem anna 2001 58");
        Assert.Equal([Apples, Coins, Ring], Lying(FightOn(anna, id, beast, static life => life == 0), out var packs));
        if (what == "goes") anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
        if (what == "loses her line") anna.JoinGameServer();
        if (what == "lies defeated")
        {
            Order(olga, "-setlev anna 1", "-moveto 1 3250 1650", $"-summon {Deadly} 3");
            for (var isAlive = true; isAlive;) isAlive = !HearOn(anna).Exists(news => news.objectData is SpriteInjuredData { injuredRoleLife: 0 } blow && blow.injuredRoleID == id);
        }
        Step(61);
        Ask(bert, packs);
        Step(30);
        if (what == "loses her line") Assert.DoesNotContain(anna.Enter(id).GoodsDataList!, static item => item.GoodsID is Apples or Ring);
        if (what is "goes" or "loses her line") anna.ReportMapLoaded(id);
        Assert.Empty(Gained(bert));
        if (what == "lies defeated") Order(olga, "-recover anna");
        Settle(olga);
        if (what == "stays")
            Assert.Equal([$"{Apples}", $"{Ring}"], Assert.Single(Settle(anna).Where(static news => news.CmdID == (int)CMD_SPR_NOTIFYMSGNEW)
                .Select(static news => news.GetObject<NotityInfo>()!.ExtTagText), static goods => goods.Length > 0).Split(',').Order());
        foreach (var item in new[] { 4, 5 }) anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{item}:1");
        Step();
        Assert.Equal([Apples, Ring], Gained(anna));
        Step(30);
        Assert.Empty(Gained(anna));
    }

    /// <summary>What a player has seen fall.</summary>
    private static List<int> Lying(List<SVSocketConnectEventArgs> heard, out List<int> numbers)
    {
        var packs = heard.Where(static news => news.CmdID == (int)CMD_SPR_NEWGOODSPACK).Select(static news => news.GetObject<NewGoodsPackData>()!).ToList();
        numbers = packs.ConvertAll(static pack => pack.autoID);
        return packs.ConvertAll(static pack => pack.goodsID);
    }

    private static void Ask(TestPlayer player, List<int> packs) => packs.ForEach(pack => player.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{player.RoleID}:{pack}"));

    private static IEnumerable<int> Gained(TestPlayer player) =>
        Settle(player).Where(static news => news.CmdID == (int)CMD_SPR_ADD_GOODS).Select(static news => news.GetObject<AddGoodsData>()!.goodsID).Order();

    private static MonsterData Summon(TestPlayer master, int kind)
    {
        Order(master, $"-summon {kind} 1");
        while (true)
            if (master.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } beast && beast.ExtensionID == kind)
                return beast;
    }

    /// <summary>Strikes again and again; a blow may miss.</summary>
    /// <returns>All that the listener, else the fighter himself, has heard meanwhile.</returns>
    private List<SVSocketConnectEventArgs> FightOn(TestPlayer fighter, int id, MonsterData foe, Func<double, bool> isEnough,
        TestPlayer? listener = null, Action<SVSocketConnectEventArgs>? hear = null, int skill = 100)
    {
        var all = new List<SVSocketConnectEventArgs>();
        var life = double.MaxValue;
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

    /// <summary>Whether a great foe has begun to rest, or to hunt again; null for all other news.</summary>
    private static bool? Rests(SVSocketConnectEventArgs news, MonsterData beast) =>
        news.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA && news.GetObject<OtherBufferData>() is { BufferID: MonsterBuffs.Resting } state
            && state.RoleID == beast.RoleID ? state.BufferSecs > 0 : null;

    private static int Learned(List<SVSocketConnectEventArgs> news, int id) =>
        news.Where(one => one.CmdID == (int)CMD_SPR_EXPCHANGE && one.SVFields![0] == $"{id}").Sum(static one => int.Parse(one.SVFields![3]));
}
