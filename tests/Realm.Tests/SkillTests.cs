using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>What skills do beyond a blow, and what stays with the role.</summary>
public sealed class SkillTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    [Fact]
    public void AChargeEndsBeforeItsFoeAndAtWalls()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Learn(anna, id, 102);
        // The land's wall stands thirty cells from the south.
        WorldTests.Walk(anna, id, 32, 14, 32, 28);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        Pass(3);
        Assert.Equal((3250, 2950), Charge(32, 28, 32, 33));
        Pass(5);
        Assert.Equal((3650, 2950), Charge(32, 29, 36, 29));

        (int, int) Charge(int fromX, int fromY, int x, int y)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, fromX, fromY, x, y, 0, 0, 102, -1, 1, 0, 0).toBytes());
            var seen = bert.Client.Wait((int)CMD_SPR_BUMP).SVFields!;
            Assert.Equal([$"{id}", "102", "0.3"], [seen[0], seen[5], seen[6]]);
            return (int.Parse(seen[1]), int.Parse(seen[2]));
        }
    }

    /// <summary>On her own screen she has run already. Nobody else has seen her do so.</summary>
    [Fact]
    public void WhoMayNotChargeHearsWhereSheIs()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        // She has not learnt it yet.
        Assert.Equal((CMD_SPR_CHANGEPOS, 3250, 1450), Charge(14, 20));
        Learn(anna, id, 102);
        Settle(bert);
        Assert.Equal((CMD_SPR_BUMP, 3250, 2050), Charge(14, 20));
        // It has to rest.
        Assert.Equal((CMD_SPR_CHANGEPOS, 3250, 2050), Charge(20, 26));
        Assert.Single(Settle(bert), static message => message.CmdID == (int)CMD_SPR_BUMP);

        (TCPGameServerCmds, int, int) Charge(int from, int to)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, from, 32, to, 0, 0, 102, -1, 1, 0, 0).toBytes());
            var reply = Settle(anna).Last(static message => message.CmdID is (int)CMD_SPR_BUMP or (int)CMD_SPR_CHANGEPOS);
            return ((TCPGameServerCmds)reply.CmdID, int.Parse(reply.SVFields![1]), int.Parse(reply.SVFields[2]));
        }
    }

    /// <summary>Else she would be drawn back there each time, and three metres of run-up would be two.</summary>
    [Fact]
    public void AChargeEndsInTheCellWhereItsClientHasItEnd()
    {
        var anna = Playing("anna", out var id);
        Learn(anna, id, 102);
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 1, 0, 3250, 1480, 0, 0, 0).toBytes());
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 17, 0, 0, 102, -1, 1, 0, 0).toBytes());
        Assert.Equal("1750", anna.Client.Wait((int)CMD_SPR_BUMP).SVFields![2]);
    }

    /// <summary>Two stand in one place. Whoever is nearer to the end of the charge, the one that she has chosen is struck.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(7)]
    public void AChargeStrikesWhomItIsFor(int monsterID)
    {
        var anna = Playing("anna", out var id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != monsterID);
        Learn(anna, id, 102);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 17, 0, 0, 102, monster.RoleID, 1, monster.PosX, monster.PosY).toBytes());
        var messages = HearOn(anna);
        Assert.Equal("1750", messages.Find(static message => message.CmdID == (int)CMD_SPR_BUMP)!.SVFields![2]);
        Assert.Equal(monster.RoleID, ((SpriteHitedData)messages.Find(static message => message.CmdID == (int)CMD_SPR_HITED)!.objectData!).enemy);
    }

    /// <summary>She has aimed far behind him.</summary>
    [Fact]
    public void AChargeStrikesWhomItRunsOver()
    {
        var anna = Playing("anna", out var id);
        Learn(anna, id, 102);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 20, 0, 0, 102, -1, 1, 0, 0).toBytes());
        Assert.Contains(HearOn(anna), static message => message.CmdID == (int)CMD_SPR_HITED);
    }

    /// <summary>Wherever the one stands whom she has chosen; and he, though he has gone a little further.</summary>
    [Theory]
    [InlineData(32, 14, 5, 7)]
    [InlineData(38, 21, 12)]
    public void ABlowAllAroundStrikesThoseAroundHer(int x, int y, params int[] struck)
    {
        const int Round = 107, Chosen = 12;
        var anna = Playing("anna", out var id);
        var monsterIDs = new Dictionary<int, int>();
        while (!monsterIDs.ContainsValue(Chosen))
            if (anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster) monsterIDs[monster.RoleID] = monster.ExtensionID;
        Learn(anna, id, Round);
        WorldTests.Walk(anna, id, 32, 14, x, 14, x, y);
        Step(9);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, x, y, 43, 21, 0, 0, Round, monsterIDs.First(static foe => foe.Value == Chosen).Key, 1, 0, 0).toBytes());
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(struck, Array.ConvertAll(struck, _ => monsterIDs[((SpriteHitedData)anna.Client.Wait((int)CMD_SPR_HITED).objectData!).enemy]).Order());
    }

    /// <summary>A stone from the sky strikes the ground, too, and those who stand by see it.</summary>
    [Theory]
    [InlineData(38, 12, -1)]
    [InlineData(43, 21, 12)]
    public void WhatIsAimedAtAPlaceLandsThere(int x, int y, int struck)
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        var monsterIDs = new Dictionary<int, int> { [-1] = -1 };
        while (!monsterIDs.ContainsValue(12))
            if (anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster) monsterIDs[monster.RoleID] = monster.ExtensionID;
        Learn(anna, id, 109);
        WorldTests.Walk(anna, id, 32, 14, 38, 14);
        Step(9);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 38, 14, x, y, 0, 0, 109, -1, 1, 0, 0).toBytes());
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        var hit = (SpriteHitedData)bert.Client.Wait((int)CMD_SPR_HITED).objectData!;
        Assert.Equal((struck, x, y), (monsterIDs[hit.enemy], hit.enemyX / 100, hit.enemyY / 100));
    }

    /// <summary>Friends saw the stone vanish in the air.</summary>
    [Fact]
    public void WhatTheDeadHaveCalledFromTheSkyComesDown()
    {
        const int deadlyMonster = 6, stone = 109;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _);
        Learn(olga, id, stone);
        Order(olga, $"-summon {deadlyMonster} 1");
        var isDefeated = false;
        var seen = new List<SpriteHitedData>();
        while (!isDefeated)
        {
            // She casts when it has lifted its arm, and it may miss her.
            while (!HearOn(bert).Exists(message => message.objectData is SpriteActionData attack && attack.enemyID == id))
            {
            }
            olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 38, 12, 0, 0, stone, -1, 1, 0, 0).toBytes());
            for (var left = 12; left > 0; left--)
                foreach (var message in HearOn(bert))
                    if (message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id) isDefeated = true;
                    else if (message.objectData is SpriteHitedData hit && hit.roleId == id && isDefeated) seen.Add(hit);
        }
        Assert.Equal([(-1, 38, 12)], seen.Select(static hit => (hit.enemy, hit.enemyX / 100, hit.enemyY / 100)));
    }

    /// <summary>She has run two metres, struck there, gone on a little and stopped before she can hear that she may not. Else she would stand there for
    /// the realm, and here on her screen.</summary>
    [Fact]
    public void WhatSheHasDoneSinceAChargeThatWasNoneIsNothing()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Settle(bert);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 16, 0, 0, 102, -1, 1, 0, 0).toBytes());
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 16, 32, 17, 0, 0, 100, -1, 1, 0, 0).toBytes());
        WorldTests.Walk(anna, id, 32, 16, 33, 16);
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 1, 0, 3350, 1650, 0, 0, 0).toBytes());
        Assert.Single(Settle(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
        Assert.DoesNotContain(Settle(bert), static message => message.CmdID is (int)CMD_SPR_MOVE or (int)CMD_SPR_MOVEEND);
        // From where she is she goes on as ever.
        WorldTests.Walk(anna, id, 32, 14, 33, 14);
        Settle(anna);
        Assert.Contains(Settle(bert), static message => message.CmdID == (int)CMD_SPR_MOVE);
    }

    /// <summary>She runs on until she hears of it. Else the realm would see her go on from where she was, and she would be drawn back later.</summary>
    [Fact]
    public void WhoIsThrownBackGoesOnFromThere()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _);
        Order(olga, "-summon 23 1");
        MonsterData boss;
        do boss = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 23);
        WorldTests.Strike(olga, id, boss.RoleID, boss.PosX / 100, boss.PosY / 100, skill: 100);
        string[]? thrown = null;
        for (var i = 0; thrown == null; i++)
        {
            Assert.True(i < 150);
            thrown = HearOn(olga).Find(static message => message.CmdID == (int)CMD_SPR_BUMP)?.SVFields;
        }
        var x = int.Parse(thrown[1]) / 100;
        var y = int.Parse(thrown[2]) / 100;
        Settle(bert);
        foreach (var isHeard in new[] { false, true })
        {
            WorldTests.Walk(olga, id, x, isHeard ? y : y + 2, x + 1, y);
            Assert.DoesNotContain(Settle(olga), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
            Assert.Equal(isHeard, Settle(bert).Exists(message => message.objectData is SpriteNotifyOtherMoveData move && move.roleID == id));
        }
    }

    /// <summary>One rank after the other; each takes the place of the one before.</summary>
    [Fact]
    public void ASkillRisesStepByStepForCoins()
    {
        const int Cry = 104, Second = 1042, Third = 1043, Denied = -13, Coins = -9;
        var olga = Playing(Master, out var id);
        Assert.Equal([(Denied, 2), (0, 1), (Denied, 3), (Coins, 2)], new[] { Second, Cry, Third, Second }.Select(Ask));
        Order(olga, $"-addmoney {Master} 5");
        Assert.Equal([(0, 2), (Denied, 1), (0, 3)], new[] { Second, Cry, Third }.Select(Ask));
        olga.JoinGameServer();
        Assert.Equal([100, Third], olga.Enter(id).SkillDataListNew!.Select(static skill => skill._SkillID));

        (int, int) Ask(int skill) => olga.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{skill}").GetObject<SCSkillLevelUp>() is { } news ? (news.State, news.SkillLevel) : default;
    }

    /// <summary>The windows that were open when she fell stay open, and she has time.</summary>
    [Fact]
    public void WhoHasFallenLearnsAndPutsHerThingsInOrder()
    {
        var olga = Playing(Master, out var id);
        Fall(olga, id);
        Learn(olga, id, 104);
        olga.Client.Send((int)CMD_SPR_MODKEYS, $"{id}:104,102");
        olga.Client.Send((int)CMD_SPR_SAVE_AUTO_SKILL, $"{id}:104:0");
        olga.Client.Send((int)CMD_SPR_RESETBAG, $"{id}");
        Settle(olga);
        olga.JoinGameServer();
        var role = olga.Enter(id);
        Assert.Equal(("104,102", 0), (role.mMainQuickBarKeys, role.SkillDataListNew!.Single(static skill => skill._SkillID == 104).AutoUse));
        Assert.Equal([0, 1], role.GoodsDataList!.Where(static item => item.Using == 0).Select(static item => item.BagIndex));
    }

    /// <summary>A cry that makes stronger, and the wait for the next one, last over a new login and another land.</summary>
    [Fact]
    public void StatesCoolDownsAndTheBarOutliveALogin()
    {
        var anna = Playing("anna", out var id);
        Learn(anna, id, 104);
        anna.Client.Send((int)CMD_SPR_MODKEYS, $"{id}:1,104|2:5");
        anna.Client.Send((int)CMD_SPR_SAVE_AUTO_SKILL, $"{id}:104:0");
        anna.Client.Send((int)CMD_SPR_MODDEFSKILLID, $"{id}:999");
        Cry();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(20, anna.Client.Wait((int)CMD_SPR_BUFFERDATA).GetObject<BufferData>()!.BufferVal);

        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal(("1,104|2:5", 100), (role.mMainQuickBarKeys, role.DefaultSkillID));
        Assert.Equal(0, role.SkillDataListNew!.Single(static skill => skill._SkillID == 104).AutoUse);
        Assert.Equal(1, role.BufferDataList!.Single().BufferID);
        anna.ReportMapLoaded(id);
        Cry();
        anna.Client.Wait((int)CMD_SPR_RELIFE); // too early
        Pass(30);
        Cry();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);

        // At nobody, nine cells askew.
        void Cry() => anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 41, 23, 0, 0, 104, -1, 1, 0, 0).toBytes());
    }

    /// <summary>From a place to itself there is no direction: friends saw her turn north.</summary>
    [Fact]
    public void WhoHealsHerselfStaysAsSheLooks()
    {
        const int West = 6;
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Learn(anna, id, 309);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, West, 6, 32, 14, 32, 14, 270, 0, 309, id, 1, 0, 0).toBytes());
        Assert.Equal(West, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).direction);
        // Who is healed glows, for his friends too.
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal((309, id), bert.Client.Wait((int)CMD_SPR_HITED).objectData is SpriteHitedData hit ? (hit.magicCode, hit.enemy) : default);
    }

    /// <summary>It shows where it will strike, gets whoever is there and not only whom it hunts, and is out of breath when nobody is.</summary>
    [Fact]
    public void BossesStrikeWhoStaysInTheirCircleAndOthersCallHelp()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        var dora = Playing("dora", out var doraID);
        Learn(dora, doraID, 309);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID), (dora, doraID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        dora.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(doraID, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 5, 12])));
        var pack = new List<int>();
        while (pack.Count < 3)
            if (bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { ExtensionID: 10 } monster) pack.Add(monster.RoleID);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, pack[0], 1, 0, 0).toBytes());
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        var clock = Choosing("carl");
        for (var i = 0; i < 90; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(0.1));
            clock.ListRoles();
        }
        // The one that was struck, and one that came to help; the third minds its own business. All began in one cell, and none strikes from there.
        var strikers = new Dictionary<int, (int, int)>();
        for (var i = 0; i < 10; i++)
            if (anna.Client.Wait((int)CMD_SPR_ACTTION).objectData is SpriteActionData attack) strikers[attack.roleID] = (attack.toX, attack.toY);
        Assert.Equal(2, strikers.Values.Distinct().Count());
        SpriteHitedData hit;
        do hit = (SpriteHitedData)bert.Client.Wait((int)CMD_SPR_HITED).objectData!;
        while (hit.magicCode != 901 || hit.enemy != bertID);

        // Whom it holds a friend sets free.
        var isFree = false;
        Play(() => isFree, message =>
        {
            if (message.objectData is not SC_StatusData status || status.RoleID != bertID)
                return;
            isFree = status.SlotSeconds == 0;
            if (!isFree) dora.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(doraID, 4, 0, 6, 5, 12, 5, 5, 0, 0, 309, bertID, 1, 0, 0).toBytes());
        });
        // Nobody waits for the next blow.
        var isStunned = false;
        Play(() => isStunned, message =>
        {
            isStunned |= message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned, SlotSeconds: > 0 };
            if (message.CmdID != (int)CMD_SPR_NEWDECO || message.GetObject<DecorationData>()!.DecoID != 9300)
                return;
            foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
                player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(roleID, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 14, 14])));
        });

        void Play(Func<bool> isDone, Action<SVSocketConnectEventArgs> onMessage)
        {
            for (var i = 0; !isDone(); i++)
            {
                Assert.True(i < 150);
                foreach (var message in HearOn(bert)) onMessage(message);
            }
        }
    }

    /// <summary>Bert has hurt it most, and stays in its circle.</summary>
    [Fact]
    public void ABossDrinksFromNobodyMoreThanHeHasTakenFromIt()
    {
        const int whole = 9999;
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out _);
        foreach (var player in new[] { anna, bert })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(player.RoleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(player.RoleID);
        }
        MonsterData boss;
        do boss = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 10);
        double? remainingLife = null;
        for (var i = 0; remainingLife == null; i++)
        {
            Assert.True(i < 100);
            if (i % 9 == 0) Strike(bert);
            if (i == 10) Strike(anna);
            if (i == 12) anna.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(anna.RoleID, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 14, 14])));
            foreach (var message in HearOn(bert))
                if (message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == boss.RoleID) remainingLife = lifeChange.lifeV;
        }
        Assert.InRange(remainingLife.Value, 1, whole - 1);

        void Strike(TestPlayer player) => player.Client.Send((int)CMD_SPR_ACTTION,
            new SpriteActionData(player.RoleID, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, boss.RoleID, 1, 0, 0).toBytes());
    }

    /// <summary>Else a boss lives for ever by somebody who only stands there, or has struck it once for that, and never gets out of breath.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AStrangerInTheCircleIsStruckButNeitherFeedsABossNorSparesItItsBreath(int attackCount)
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 10);
        if (attackCount > 0) Strike(bert);
        for (var i = 0; i <= attackCount; i++)
        {
            Strike(anna);
            for (var wait = 0; wait < 8 * attackCount; wait++) HearOn(bert);
        }
        var isHit = false;
        var isStunned = false;
        var hasDrained = false;
        for (var i = 0; !isStunned; i++)
        {
            Assert.True(i < 150);
            foreach (var message in HearOn(bert))
            {
                isHit |= message.objectData is SpriteHitedData { magicCode: 901 } hit && hit.enemy == bertID && hit.roleId == boss.RoleID;
                isStunned |= message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned, SlotSeconds: > 0 } status && status.RoleID == boss.RoleID;
                hasDrained |= message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == boss.RoleID;
                if (message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9300)
                    anna.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 14, 14])));
            }
        }
        Assert.Equal((true, false), (isHit, hasDrained));

        void Strike(TestPlayer player) => player.Client.Send((int)CMD_SPR_ACTTION,
            new SpriteActionData(player.RoleID, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, boss.RoleID, 1, 0, 0).toBytes());
    }

    /// <summary>A master calls a boss who enters with a film, and somebody else sees him.</summary>
    private MonsterData CallBoss(TestPlayer master, TestPlayer observer)
    {
        Time.Advance(TimeSpan.FromSeconds(0.1));
        Order(master, "-summon 11 1");
        MonsterData boss;
        do boss = observer.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 11);
        return boss;
    }

    /// <summary>Whoever has seen it enter ends the film for all; then it fights, and calls others, though never a crowd.</summary>
    [Fact]
    public void NobodyStrikesABossWhoIsJustEntering()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var boss = CallBoss(olga, bert);
        // A scroll leads right before it, and the first blow falls in less than a second.
        Time.Advance(TimeSpan.FromSeconds(0.1));
        bert.Client.Wait((int)CMD_SPR_PLAYBOSSANIMATION);
        Strike(bert, bertID);
        Assert.DoesNotContain(Settle(bert), static message => message.CmdID == (int)CMD_SPR_INJURE);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:11:1:0:0:0:0:0:0");
        olga.Ask(CMD_SYNC_TIME, $"{id}:1");
        Strike(olga, id);
        Assert.Equal(boss.RoleID, ((SpriteInjuredData)bert.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleID);
        var helpers = 0;
        for (var i = 0; i < 400; i++)
            helpers += HearOn(bert).Count(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>()!.ExtensionID == 5);
        Assert.Equal(6, helpers);

        void Strike(TestPlayer player, int roleID)
        {
            WorldTests.Strike(player, roleID, boss.RoleID, 32, 15, skill: 100);
            Step();
            Step();
        }
    }

    /// <summary>A friend who came a little earlier has seen it already: it does not turn its back on the other one.</summary>
    [Fact]
    public void ABossStaysInThePictureOfWhoStillWatchesIt()
    {
        var olga = Playing(Master, out var id);
        var otto = Playing(OtherMaster, out _);
        Order(olga, "-moveto 1 4550 4550");
        Order(olga, "-summon 11 1");
        foreach (var player in new[] { olga, otto }) Order(player, "-moveto 1 4550 5450");
        while (!HearOn(otto).Exists(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION)) { }
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:11:1:0:0:0:0:0:0");
        for (var i = 0; i < 60; i++)
            Assert.DoesNotContain(HearOn(otto), static message => message.CmdID == (int)CMD_SPR_MOVE);
    }

    /// <summary>Friends see a boss stop on its way when it enters for somebody else: else it strolls on for them, and out of the film that they see later.
    /// Who comes while it still enters for a friend does not turn it in his picture.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABossWhoEntersStopsForFriends(bool isOnItsWay)
    {
        var olga = Playing(Master, out var id);
        var otto = Playing(OtherMaster, out var friend);
        Order(olga, "-moveto 1 4550 4550", "-summon 11 1", "-moveto 1 4550 5450");
        WaitFor(CMD_SPR_PLAYBOSSANIMATION);
        if (isOnItsWay)
        {
            olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:11:1:0:0:0:0:0:0");
            WaitFor(CMD_SPR_MOVE);
        }
        Order(otto, "-moveto 1 4550 5450");
        Assert.Equal(isOnItsWay, Enumerable.Range(0, 20)
            .Any(_ => HearOn(olga).Exists(message => message.CmdID == (int)CMD_SPR_MOVEEND && message.GetObject<SCMoveEnd>()!.RoleID != friend)));

        void WaitFor(TCPGameServerCmds command)
        {
            while (!HearOn(olga).Exists(message => message.CmdID == (int)command)) { }
        }
    }

    /// <summary>Whoever closes the game in the middle of a film sees it when he is back. It begins once each time, and no more when he has seen its end.</summary>
    [Fact]
    public void AFilmIsSeenWhenItIsOver()
    {
        var olga = Playing(Master, out var id);
        Order(olga, "-moveto 1 4550 4550", "-summon 11 1", "-moveto 1 4550 5450");
        Assert.Equal(1, CountFilms());
        Return();
        Assert.Equal(1, CountFilms());
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:11:1:0:0:0:0:0:0");
        Return();
        Assert.Equal(0, CountFilms());

        int CountFilms() => Enumerable.Range(0, 120).Sum(_ => HearOn(olga).Count(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION));

        void Return()
        {
            olga.JoinGameServer();
            olga.Enter(id);
            olga.ReportMapLoaded(id);
        }
    }

    /// <summary>Whoever closed the game in its film and came back, again and again, kept everybody else from it.</summary>
    [Fact]
    public void ABossWaitsForNobodyTwice()
    {
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out var bertID);
        var boss = CallBoss(olga, bert);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        bert.Client.Wait((int)CMD_SPR_PLAYBOSSANIMATION);
        bert.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{bertID}:11:1:0:0:0:0:0:0");
        olga.JoinGameServer();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:1:0:0:0:0:0:0");
        while (!HearOn(olga).Exists(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION)) { }
        WorldTests.Strike(bert, bertID, boss.RoleID, 32, 15, skill: 100);
        Assert.Contains(Enumerable.Range(0, 20).SelectMany(_ => HearOn(bert)), message => message.objectData is SpriteInjuredData damage && damage.injuredRoleID == boss.RoleID);
    }

    /// <summary>Whoever steps back and charges in again spares everybody the blow.</summary>
    [Fact]
    public void ARunUpPutsABossOut()
    {
        var anna = Playing("anna", out var id);
        Learn(anna, id, 102);
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 14, 0, 0, 0, 0, 0));
        anna.ReportMapLoaded(id);
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 10);
        Strike(100, 5, 5);
        var shown = 0;
        var isInterrupted = false;
        for (var i = 0; i < 100 && !isInterrupted; i++)
        {
            foreach (var message in HearOn(anna))
            {
                isInterrupted |= message.CmdID == (int)CMD_SPR_DELDECO;
                if (message.CmdID != (int)CMD_SPR_NEWDECO || shown > 0)
                    continue;
                shown = i;
                anna.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 5, 12])));
            }
            if (shown > 0 && i == shown + 7) Strike(102, 5, 9);
        }
        Assert.True(isInterrupted);

        // Older clients tell of a charge only where it ends.
        void Strike(int skill, int x, int y) =>
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 4, 0, 6, x, y, 5, 6, 0, 0, skill, skill == 100 ? boss.RoleID : -1, 1, 0, 0).toBytes());
    }

    /// <summary>His client's clock may be a little ahead. Whoever sets out much earlier is told where he is, also when a halted line tells of it only later,
    /// or when he says that he has arrived.</summary>
    [Theory]
    [InlineData(0.2, 0, (int)CMD_SPR_MOVE)]
    [InlineData(1.5, 0, (int)CMD_SPR_CHANGEPOS)]
    [InlineData(1.5, 2, (int)CMD_SPR_CHANGEPOS)]
    public void WhoIsHeldSetsOutWhenHeIsFree(double early, double lagSeconds, int answer)
    {
        var (anna, bert, id, seconds) = Catch();
        Time.Advance(TimeSpan.FromSeconds(seconds - early));
        var clock = Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;
        Time.Advance(TimeSpan.FromSeconds(lagSeconds));
        Settle(bert);
        anna.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, 4, 2, 0, 0, 0, 0, 0, clock, [5, 5, 5, 12])));
        var messages = Settle(anna).Concat(Settle(bert)).Select(static message => message.CmdID).ToList();
        Assert.Contains(answer, messages);
    }

    /// <summary>Else he would be out of it by saying that he had stopped elsewhere, and the blow that follows would miss him.</summary>
    [Fact]
    public void WhoIsHeldIsWhereHeWasCaughtWhateverHisClientSays()
    {
        var (anna, bert, id, _) = Catch();
        Time.Advance(TimeSpan.FromSeconds(0.5));
        Settle(bert);
        var clock = Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 4, 0, 550, 800, 0, 0, clock).toBytes());
        var messages = Settle(anna).Concat(Settle(bert)).ToList();
        Assert.DoesNotContain(messages, static message => message.objectData is SCMoveEnd { ToMapY: 800 });
        Assert.Contains(messages, static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>A boss holds Anna for some seconds, and Bert looks on.</summary>
    private (TestPlayer Anna, TestPlayer Bert, int ID, int Seconds) Catch()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 10);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, boss.RoleID, 1, 0, 0).toBytes());
        var seconds = 0;
        for (var i = 0; seconds == 0; i++)
        {
            Assert.True(i < 150);
            seconds = HearOn(anna).Select(static message => message.objectData).OfType<SC_StatusData>().LastOrDefault(status => status.RoleID == id)?.SlotSeconds ?? 0;
        }
        return (anna, bert, id, seconds);
    }

    /// <summary>Else one could strike it from behind a wall until it falls.</summary>
    [Fact]
    public void WhoCannotGetAtItsFoeRunsHomeAndIsWholeAgain()
    {
        const int toughMonster = 7, life = 1000;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _);
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != toughMonster);
        // A blow may miss.
        SpriteInjuredData damage;
        do
        {
            olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 15, 0, 0, 100, monster.RoleID, 1, 0, 0).toBytes());
            while (bert.Client.Wait((int)CMD_SPR_ACTTION).objectData is SpriteActionData action && action.roleID != id) { }
            Step();
            do damage = (SpriteInjuredData)bert.Client.Wait((int)CMD_SPR_INJURE).objectData!;
            while (damage.injuredRoleID != monster.RoleID);
        }
        while (damage.injuredRoleLife == life);
        Order(olga, "-moveto 1 3250 3250");
        var hasFullLife = false;
        for (var i = 0; i < 40 && !hasFullLife; i++)
        {
            Step();
            hasFullLife = Settle(bert).Exists(message => message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: life } lifeChange && lifeChange.roleID == monster.RoleID);
        }
        Assert.True(hasFullLife);
    }

    /// <summary>It turns back where its land ends, and whoever goes after it fights on; whoever stays away finds it whole.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoDrawsAFoeTooFarCanCallItBack(bool follows)
    {
        const int toughMonster = 7, life = 1000, invitation = 952;
        var olga = Playing(Master, out var id);
        var bert = Playing("bert", out _);
        var isLeaving = false;
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != toughMonster);
        // A blow may miss.
        for (var isDamaged = false; !isDamaged;)
        {
            WorldTests.Strike(olga, id, monster.RoleID, 32, 15, skill: 100);
            Step();
            isDamaged = Settle(bert).Exists(message => message.objectData is SpriteInjuredData { injure: > 0 } damage && damage.injuredRoleID == monster.RoleID);
        }
        // Eighteen metres from its home, then twenty-seven: it follows to the end of its country first.
        Order(olga, "-moveto 1 1450 1450");
        Watch(8);
        Assert.False(isLeaving);
        Order(olga, "-moveto 1 550 1450");
        Watch(3);
        Assert.True(isLeaving);
        if (follows) Order(olga, "-moveto 1 2450 1450");
        Assert.Equal(!follows, Watch(8));

        bool Watch(int seconds)
        {
            var hasFullLife = false;
            for (var i = 0; i < seconds * 10; i++)
                foreach (var message in HearOn(bert))
                {
                    isLeaving |= message.objectData is SpriteMagicCodeData { magicCode: invitation };
                    hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: life } lifeChange && lifeChange.roleID == monster.RoleID;
                }
            return hasFullLife;
        }
    }

    /// <summary>Else one could rest out of its sight, and win by coming back often.</summary>
    [Fact]
    public void WhoLeavesAFoeForAWhileFindsItWhole()
    {
        const int toughMonster = 7, life = 1000;
        var olga = Playing(Master, out var id);
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != toughMonster);
        for (var isDamaged = false; !isDamaged;)
        {
            WorldTests.Strike(olga, id, monster.RoleID, 32, 15, skill: 100);
            Step();
            isDamaged = Settle(olga).Exists(message => message.objectData is SpriteInjuredData { injure: > 0 } damage && damage.injuredRoleID == monster.RoleID);
        }
        Order(olga, "-moveto 1 550 1450");
        var messages = Enumerable.Range(0, 150).SelectMany(_ => HearOn(olga)).ToList();
        Order(olga, "-moveto 1 3250 1450");
        // She may have seen it all the time.
        for (var i = 0; i < 3; i++) messages.AddRange(HearOn(olga));
        Assert.Equal(life, messages.Select(LifeOf).Last(static known => known != null));

        double? LifeOf(SVSocketConnectEventArgs message) =>
            message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>() is { } seen && seen.RoleID == monster.RoleID ? seen.LifeV
            : message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { } lifeChange && lifeChange.roleID == monster.RoleID ? lifeChange.lifeV : null;
    }

    /// <summary>It steps round the rock first. One that struck from where it stood never came to its tricks.</summary>
    [Fact]
    public void NobodyStrikesThroughARock()
    {
        const int large = 12;
        var olga = Playing(Master, out var id);
        // The rock lies between them.
        Order(olga, "-moveto 1 4550 2150");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != large);
        SpriteActionData? attack = null;
        for (var i = 0; i < 20 && attack == null; i++)
        {
            // It may miss.
            WorldTests.Strike(olga, id, monster.RoleID, 43, 21, skill: 100);
            Step();
            attack = Settle(olga).Select(static message => message.objectData).OfType<SpriteActionData>().FirstOrDefault(action => action.roleID == monster.RoleID);
        }
        Assert.NotNull(attack);
        Assert.NotEqual((43, 21), (attack.toX, attack.toY));
    }

    internal static void Learn(TestPlayer player, int id, int skill) => Assert.Equal(0, player.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{skill}").GetObject<SCSkillLevelUp>()!.State);
}
