using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Skills of heroes, abilities and cutscenes of bosses.</summary>
public sealed class SkillTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    [Fact]
    public void Charge_ends_at_the_chosen_cell_or_before_a_wall()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Learn(anna, id, 102);
        // The wall is 30 cells from the southern edge of the map.
        WorldTests.Walk(anna, id, 32, 14, 32, 28);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        AdvanceSeconds(3);
        Assert.Equal((3250, 2950), Charge(32, 28, 32, 33));
        AdvanceSeconds(5);
        Assert.Equal((3650, 2950), Charge(32, 29, 36, 29));

        (int, int) Charge(int fromX, int fromY, int x, int y)
        {
            anna.Cast(1, (fromX, fromY), (x, y), 102);
            var seen = bert.Client.Wait((int)CMD_SPR_BUMP).SVFields!;
            Assert.Equal([$"{id}", "102", "0.3"], [seen[0], seen[5], seen[6]]);
            return (int.Parse(seen[1]), int.Parse(seen[2]));
        }
    }

    /// <summary>The client has already moved the hero. Other players have not seen it.</summary>
    [Fact]
    public void Hero_is_moved_back_after_a_refused_charge()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        // She has not learned the skill yet.
        Assert.Equal((CMD_SPR_CHANGEPOS, 3250, 1450), Charge(14, 20));
        Learn(anna, id, 102);
        ReceiveAll(bert);
        Assert.Equal((CMD_SPR_BUMP, 3250, 2050), Charge(14, 20));
        // The skill is on cooldown.
        Assert.Equal((CMD_SPR_CHANGEPOS, 3250, 2050), Charge(20, 26));
        Assert.Single(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_BUMP);

        (TCPGameServerCmds, int, int) Charge(int from, int to)
        {
            anna.Cast(1, (32, from), (32, to), 102);
            var reply = ReceiveAll(anna).Last(static message => message.CmdID is (int)CMD_SPR_BUMP or (int)CMD_SPR_CHANGEPOS);
            return ((TCPGameServerCmds)reply.CmdID, int.Parse(reply.SVFields![1]), int.Parse(reply.SVFields[2]));
        }
    }

    /// <summary>If a charge ended in another cell than on the client, the hero would be moved back each time, and a run-up of 3 m would
    /// count as 2 m.</summary>
    [Fact]
    public void Charge_ends_in_the_same_cell_as_on_the_client()
    {
        var anna = EnterWorld("anna", out var id);
        Learn(anna, id, 102);
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 1, 0, 3250, 1480, 0, 0, 0).toBytes());
        anna.Cast(1, (32, 14), (32, 17), 102);
        Assert.Equal("1750", anna.Client.Wait((int)CMD_SPR_BUMP).SVFields![2]);
    }

    /// <summary>Two monsters stand in one place, and the other one may be nearer to the end of the charge.</summary>
    [Theory]
    [InlineData(WeakMonster)]
    [InlineData(ToughMonster)]
    public void Charge_hits_the_chosen_target(int monsterID)
    {
        var anna = EnterWorld("anna", out var id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != monsterID);
        Learn(anna, id, 102);
        anna.Client.Send((int)CMD_SPR_ACTTION,
            new SpriteActionData(id, 1, 0, 6, 32, 14, 32, 17, 0, 0, 102, monster.RoleID, 1, monster.PosX, monster.PosY).toBytes());
        var messages = AdvanceAndReceive(anna);
        Assert.Equal("1750", messages.Find(static message => message.CmdID == (int)CMD_SPR_BUMP)!.SVFields![2]);
        Assert.Equal(monster.RoleID,
            ((SpriteHitedData)messages.Find(static message => message.CmdID == (int)CMD_SPR_HITED)!.objectData!).enemy);
    }

    /// <summary>The hero aims far behind the monster.</summary>
    [Fact]
    public void Charge_without_a_target_hits_a_monster_on_its_path()
    {
        var anna = EnterWorld("anna", out var id);
        Learn(anna, id, 102);
        anna.Cast(1, (32, 14), (32, 20), 102);
        Assert.Contains(AdvanceAndReceive(anna), static message => message.CmdID == (int)CMD_SPR_HITED);
    }

    /// <summary>The skill is centered on the caster, wherever the chosen target is. The target is hit even if it stands a little outside of
    /// the circle.</summary>
    [Theory]
    [InlineData(32, 14, WeakMonster, ToughMonster)]
    [InlineData(38, 21, LargeMonster)]
    public void Area_skill_around_the_caster_hits_the_monsters_near_her(int x, int y, params int[] expected)
    {
        const int Round = 107;
        var anna = EnterWorld("anna", out var id);
        var monsterIDs = new Dictionary<int, int>();
        while (!monsterIDs.ContainsValue(LargeMonster))
            if (anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster)
                monsterIDs[monster.RoleID] = monster.ExtensionID;
        Learn(anna, id, Round);
        WorldTests.Walk(anna, id, 32, 14, x, 14, x, y);
        AdvanceAndUpdate(9);
        anna.Cast(1, (x, y), (43, 21), Round, monsterIDs.First(static monster => monster.Value == LargeMonster).Key);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(expected, Array.ConvertAll(expected,
            _ => monsterIDs[((SpriteHitedData)anna.Client.Wait((int)CMD_SPR_HITED).objectData!).enemy]).Order());
    }

    /// <summary>Other players see the impact even if it hits no monster.</summary>
    [Theory]
    [InlineData(38, 12, -1)]
    [InlineData(43, 21, LargeMonster)]
    public void Area_skill_hits_the_place_where_it_was_aimed(int x, int y, int expected)
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        var monsterIDs = new Dictionary<int, int> { [-1] = -1 };
        while (!monsterIDs.ContainsValue(LargeMonster))
            if (anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster)
                monsterIDs[monster.RoleID] = monster.ExtensionID;
        Learn(anna, id, 109);
        WorldTests.Walk(anna, id, 32, 14, 38, 14);
        AdvanceAndUpdate(9);
        anna.Cast(1, (38, 14), (x, y), 109);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        var hit = (SpriteHitedData)bert.Client.Wait((int)CMD_SPR_HITED).objectData!;
        Assert.Equal((expected, x, y), (monsterIDs[hit.enemy], hit.enemyX / 100, hit.enemyY / 100));
    }

    /// <summary>Regression: other players saw the falling stone disappear in the air.</summary>
    [Fact]
    public void Impact_of_a_skill_is_shown_after_the_defeat_of_its_caster()
    {
        const int stone = 109;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _);
        Learn(olga, id, stone);
        SendGmCommands(olga, $"-summon {DeadlyMonster} 1");
        var isDefeated = false;
        var seen = new List<SpriteHitedData>();
        while (!isDefeated)
        {
            // She casts when the monster attacks. Its attack may miss.
            while (!AdvanceAndReceive(bert).Exists(message => message.objectData is SpriteActionData attack && attack.enemyID == id))
            {
            }
            olga.Cast(1, (32, 14), (38, 12), stone);
            for (var left = 12; left > 0; left--)
                foreach (var message in AdvanceAndReceive(bert))
                    if (message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id)
                        isDefeated = true;
                    else if (message.objectData is SpriteHitedData hit && hit.roleId == id && isDefeated) seen.Add(hit);
        }
        Assert.Equal([(-1, 38, 12)], seen.Select(static hit => (hit.enemy, hit.enemyX / 100, hit.enemyY / 100)));
    }

    /// <summary>Before the client learns of the refusal, it has moved the hero 2 m, attacked there, moved on and stopped. If the server
    /// accepted that, the hero would stand in different places on the server and on her own screen.</summary>
    [Fact]
    public void Messages_after_a_refused_charge_are_ignored()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        ReceiveAll(bert);
        anna.Cast(1, (32, 14), (32, 16), 102);
        anna.Cast(1, (32, 16), (32, 17), 100);
        WorldTests.Walk(anna, id, 32, 16, 33, 16);
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 1, 0, 3350, 1650, 0, 0, 0).toBytes());
        Assert.Single(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
        Assert.DoesNotContain(ReceiveAll(bert), static message => message.CmdID is (int)CMD_SPR_MOVE or (int)CMD_SPR_MOVEEND);
        // From her real position she can move on.
        WorldTests.Walk(anna, id, 32, 14, 33, 14);
        ReceiveAll(anna);
        Assert.Contains(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_MOVE);
    }

    /// <summary>The client continues its old move until it learns of the knockback. If the server accepted that move, it would have to move
    /// the hero back later.</summary>
    [Fact]
    public void Moves_from_before_a_knockback_are_ignored()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _);
        SendGmCommands(olga, $"-summon {KnockbackBoss} 1");
        MonsterData boss;
        do boss = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != KnockbackBoss);
        WorldTests.Attack(olga, id, boss.RoleID, boss.PosX / 100, boss.PosY / 100, skill: 100);
        string[]? knockback = null;
        for (var i = 0; knockback == null; i++)
        {
            Assert.True(i < 150);
            knockback = AdvanceAndReceive(olga).Find(static message => message.CmdID == (int)CMD_SPR_BUMP)?.SVFields;
        }
        var x = int.Parse(knockback[1]) / 100;
        var y = int.Parse(knockback[2]) / 100;
        ReceiveAll(bert);
        foreach (var isClientInformed in new[] { false, true })
        {
            WorldTests.Walk(olga, id, x, isClientInformed ? y : y + 2, x + 1, y);
            Assert.DoesNotContain(ReceiveAll(olga), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
            Assert.Equal(isClientInformed, ReceiveAll(bert)
                .Exists(message => message.objectData is SpriteNotifyOtherMoveData move && move.roleID == id));
        }
    }

    /// <summary>Each rank of the skill replaces the one before.</summary>
    [Fact]
    public void Skill_ranks_are_learned_in_order_for_coins()
    {
        const int FirstRank = 104, Second = 1042, Third = 1043, Denied = -13, Coins = -9;
        var olga = EnterWorld(GameMaster, out var id);
        Assert.Equal([(Denied, 2), (0, 1), (Denied, 3), (Coins, 2)], new[] { Second, FirstRank, Third, Second }.Select(Ask));
        SendGmCommands(olga, $"-addmoney {GameMaster} 5");
        Assert.Equal([(0, 2), (Denied, 1), (0, 3)], new[] { Second, FirstRank, Third }.Select(Ask));
        olga.JoinGameServer();
        Assert.Equal([100, Third], olga.Enter(id).SkillDataListNew!.Select(static skill => skill._SkillID));

        (int, int) Ask(int skill) => olga.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{skill}").GetObject<SCSkillLevelUp>() is { } result
            ? (result.State, result.SkillLevel) : default;
    }

    /// <summary>The windows of the skills and of the bag stay open after a defeat.</summary>
    [Fact]
    public void Defeated_hero_can_learn_skills_and_sort_the_bag()
    {
        var olga = EnterWorld(GameMaster, out var id);
        DefeatHero(olga, id);
        Learn(olga, id, 104);
        olga.Client.Send((int)CMD_SPR_MODKEYS, $"{id}:104,102");
        olga.Client.Send((int)CMD_SPR_SAVE_AUTO_SKILL, $"{id}:104:0");
        olga.Client.Send((int)CMD_SPR_RESETBAG, $"{id}");
        ReceiveAll(olga);
        olga.JoinGameServer();
        var role = olga.Enter(id);
        Assert.Equal(("104,102", 0), (role.mMainQuickBarKeys,
            role.SkillDataListNew!.Single(static skill => skill._SkillID == 104).AutoUse));
        Assert.Equal([0, 1], role.GoodsDataList!.Where(static item => item.Using == 0).Select(static item => item.BagIndex));
    }

    [Fact]
    public void Buffs_cooldowns_and_the_action_bar_survive_a_reconnect()
    {
        var anna = EnterWorld("anna", out var id);
        Learn(anna, id, 104);
        anna.Client.Send((int)CMD_SPR_MODKEYS, $"{id}:1,104|2:5");
        anna.Client.Send((int)CMD_SPR_SAVE_AUTO_SKILL, $"{id}:104:0");
        anna.Client.Send((int)CMD_SPR_MODDEFSKILLID, $"{id}:999");
        CastBuff();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(20, anna.Client.Wait((int)CMD_SPR_BUFFERDATA).GetObject<BufferData>()!.BufferVal);

        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal(("1,104|2:5", 100), (role.mMainQuickBarKeys, role.DefaultSkillID));
        Assert.Equal(0, role.SkillDataListNew!.Single(static skill => skill._SkillID == 104).AutoUse);
        Assert.Equal(1, role.BufferDataList!.Single().BufferID);
        anna.ReportMapLoaded(id);
        CastBuff();
        anna.Client.Wait((int)CMD_SPR_RELIFE); // still on cooldown
        AdvanceSeconds(30);
        CastBuff();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);

        // Without a target, at a cell nine columns and nine rows away.
        void CastBuff() => anna.Cast(1, (32, 14), (41, 23), 104);
    }

    /// <summary>Regression: other players saw the hero turn north, because there is no direction from a position to itself.</summary>
    [Fact]
    public void Hero_who_heals_herself_keeps_her_direction()
    {
        const int West = 6;
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Learn(anna, id, 309);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, West, 6, 32, 14, 32, 14, 270, 0, 309, id, 1, 0, 0).toBytes());
        Assert.Equal(West, ((SpriteActionData)bert.Client.Wait((int)CMD_SPR_ACTTION).objectData!).direction);
        // Other players see the effect of the healing.
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal((309, id), bert.Client.Wait((int)CMD_SPR_HITED).objectData is SpriteHitedData hit
            ? (hit.magicCode, hit.enemy) : default);
    }

    /// <summary>The ability also hits other heroes than its target. A second boss of the same kind helps the first one.</summary>
    [Fact]
    public void Boss_hits_all_heroes_in_its_circle_and_is_stunned_if_there_are_none()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        var dora = EnterWorld("dora", out var doraID);
        Learn(dora, doraID, 309);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID), (dora, doraID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        dora.Walk(4, [5, 5, 5, 12]);
        var pack = new List<int>();
        while (pack.Count < 3)
            if (bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { ExtensionID: DrainingBoss } monster)
                pack.Add(monster.RoleID);
        anna.Cast(4, (5, 5), (5, 6), 100, pack[0]);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        var clock = OpenCharacterList("carl");
        for (var i = 0; i < 90; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(0.1));
            clock.ListRoles();
        }
        // Two of the three monsters fight: the one that was attacked, and one that helps it. They started in the same cell, and stand apart
        // when they attack.
        var attackers = new Dictionary<int, (int, int)>();
        for (var i = 0; i < 10; i++)
            if (anna.Client.Wait((int)CMD_SPR_ACTTION).objectData is SpriteActionData attack)
                attackers[attack.roleID] = (attack.toX, attack.toY);
        Assert.Equal(2, attackers.Values.Distinct().Count());
        SpriteHitedData hit;
        do hit = (SpriteHitedData)bert.Client.Wait((int)CMD_SPR_HITED).objectData!;
        while (hit.magicCode != 901 || hit.enemy != bertID);

        // Healing ends a stun.
        var hasStunEnded = false;
        AdvanceUntil(() => hasStunEnded, message =>
        {
            if (message.objectData is not SC_StatusData status || status.RoleID != bertID)
                return;
            hasStunEnded = status.SlotSeconds == 0;
            if (!hasStunEnded)
                dora.Cast(4, (5, 12), (5, 5), 309, bertID);
        });
        // The boss is stunned if all heroes leave its telegraph.
        var isStunned = false;
        AdvanceUntil(() => isStunned, message =>
        {
            isStunned |= message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned, SlotSeconds: > 0 };
            if (message.CmdID != (int)CMD_SPR_NEWDECO || message.GetObject<DecorationData>()!.DecoID != 9300)
                return;
            foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
                player.Walk(4, [5, 5, 14, 14]);
        });

        void AdvanceUntil(Func<bool> isDone, Action<SVSocketConnectEventArgs> onMessage)
        {
            for (var i = 0; !isDone(); i++)
            {
                Assert.True(i < 150);
                foreach (var message in AdvanceAndReceive(bert)) onMessage(message);
            }
        }
    }

    /// <summary>Bert has dealt the most damage, and stays in the circle.</summary>
    [Fact]
    public void Boss_drains_no_more_life_than_the_hero_has_taken_from_it()
    {
        const int fullLife = 9999;
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out _);
        foreach (var player in new[] { anna, bert })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(player.RoleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(player.RoleID);
        }
        MonsterData boss;
        do boss = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DrainingBoss);
        double? remainingLife = null;
        for (var i = 0; remainingLife == null; i++)
        {
            Assert.True(i < 100);
            if (i % 9 == 0) Attack(bert);
            if (i == 10) Attack(anna);
            if (i == 12)
                anna.Walk(4, [5, 5, 14, 14]);
            foreach (var message in AdvanceAndReceive(bert))
                if (message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == boss.RoleID) remainingLife = lifeChange.lifeV;
        }
        Assert.InRange(remainingLife.Value, 1, fullLife - 1);

        void Attack(TestPlayer player) => player.Cast(4, (5, 5), (5, 6), 100, boss.RoleID);
    }

    /// <summary>Standing in the circle, or a single hit on the boss, must not keep it alive.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Hit_on_another_hero_neither_heals_the_boss_nor_prevents_its_stun(int attackCount)
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DrainingBoss);
        if (attackCount > 0) Attack(bert);
        for (var i = 0; i <= attackCount; i++)
        {
            Attack(anna);
            for (var wait = 0; wait < 8 * attackCount; wait++) AdvanceAndReceive(bert);
        }
        var isHit = false;
        var isStunned = false;
        var hasDrained = false;
        for (var i = 0; !isStunned; i++)
        {
            Assert.True(i < 150);
            foreach (var message in AdvanceAndReceive(bert))
            {
                isHit |= message.objectData is SpriteHitedData { magicCode: 901 } hit && hit.enemy == bertID && hit.roleId == boss.RoleID;
                isStunned |= message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned, SlotSeconds: > 0 } status
                    && status.RoleID == boss.RoleID;
                hasDrained |= message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == boss.RoleID;
                if (message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9300)
                    anna.Walk(4, [5, 5, 14, 14]);
            }
        }
        Assert.Equal((true, false), (isHit, hasDrained));

        void Attack(TestPlayer player) => player.Cast(4, (5, 5), (5, 6), 100, boss.RoleID);
    }

    /// <summary>Summons a boss that has a cutscene, and waits until the observer sees it.</summary>
    private MonsterData SummonBoss(TestPlayer master, TestPlayer observer)
    {
        Time.Advance(TimeSpan.FromSeconds(0.1));
        SendGmCommands(master, $"-summon {SummoningBoss} 1");
        MonsterData boss;
        do boss = observer.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != SummoningBoss);
        return boss;
    }

    /// <summary>The boss can be attacked as soon as one player has seen the end. Then it summons minions, up to a limit.</summary>
    [Fact]
    public void Boss_cannot_be_attacked_during_its_cutscene()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var boss = SummonBoss(olga, bert);
        // A hero can arrive directly in front of the boss by a scroll, and attack within a second.
        Time.Advance(TimeSpan.FromSeconds(0.1));
        bert.Client.Wait((int)CMD_SPR_PLAYBOSSANIMATION);
        Attack(bert, bertID);
        Assert.DoesNotContain(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_INJURE);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:{SummoningBoss}:1:0:0:0:0:0:0");
        olga.Ask(CMD_SYNC_TIME, $"{id}:1");
        Attack(olga, id);
        Assert.Equal(boss.RoleID, ((SpriteInjuredData)bert.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleID);
        var minionCount = 0;
        for (var i = 0; i < 400; i++)
            minionCount += AdvanceAndReceive(bert).Count(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER
                && message.GetObject<MonsterData>()!.ExtensionID == WeakMonster);
        Assert.Equal(6, minionCount);

        void Attack(TestPlayer player, int roleID)
        {
            WorldTests.Attack(player, roleID, boss.RoleID, 32, 15, skill: 100);
            AdvanceAndUpdate();
            AdvanceAndUpdate();
        }
    }

    /// <summary>One player has already seen the end of the cutscene, while the other still watches it.</summary>
    [Fact]
    public void Boss_does_not_move_while_a_player_watches_its_cutscene()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var otto = EnterWorld(OtherGameMaster, out _);
        SendGmCommands(olga, "-moveto 1 4550 4550");
        SendGmCommands(olga, $"-summon {SummoningBoss} 1");
        foreach (var player in new[] { olga, otto }) SendGmCommands(player, "-moveto 1 4550 5450");
        while (!AdvanceAndReceive(otto).Exists(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION)) { }
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:{SummoningBoss}:1:0:0:0:0:0:0");
        for (var i = 0; i < 60; i++)
            Assert.DoesNotContain(AdvanceAndReceive(otto), static message => message.CmdID == (int)CMD_SPR_MOVE);
    }

    /// <summary>If other players saw the boss walk on, their own cutscene would show the wrong place. A boss that stands still needs no
    /// message.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Boss_that_stops_for_a_cutscene_also_stops_for_other_players(bool isOnItsWay)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var otto = EnterWorld(OtherGameMaster, out var friend);
        SendGmCommands(olga, "-moveto 1 4550 4550", $"-summon {SummoningBoss} 1", "-moveto 1 4550 5450");
        WaitFor(CMD_SPR_PLAYBOSSANIMATION);
        if (isOnItsWay)
        {
            olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:{SummoningBoss}:1:0:0:0:0:0:0");
            WaitFor(CMD_SPR_MOVE);
        }
        SendGmCommands(otto, "-moveto 1 4550 5450");
        Assert.Equal(isOnItsWay, Enumerable.Range(0, 20)
            .Any(_ => AdvanceAndReceive(olga)
                .Exists(message => message.CmdID == (int)CMD_SPR_MOVEEND && message.GetObject<SCMoveEnd>()!.RoleID != friend)));

        void WaitFor(TCPGameServerCmds command)
        {
            while (!AdvanceAndReceive(olga).Exists(message => message.CmdID == (int)command)) { }
        }
    }

    /// <summary>The cutscene starts once after each login, until the player has seen its end.</summary>
    [Fact]
    public void Interrupted_cutscene_is_shown_again()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-moveto 1 4550 4550", $"-summon {SummoningBoss} 1", "-moveto 1 4550 5450");
        Assert.Equal(1, CountCutscenes());
        Reconnect();
        Assert.Equal(1, CountCutscenes());
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:{SummoningBoss}:1:0:0:0:0:0:0");
        Reconnect();
        Assert.Equal(0, CountCutscenes());

        int CountCutscenes() => Enumerable.Range(0, 120)
            .Sum(_ => AdvanceAndReceive(olga).Count(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION));

        void Reconnect()
        {
            olga.JoinGameServer();
            olga.Enter(id);
            olga.ReportMapLoaded(id);
        }
    }

    /// <summary>Regression: a player who reconnected during the cutscene again and again kept all others from attacking the boss.</summary>
    [Fact]
    public void Boss_waits_only_once_for_the_same_player()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var boss = SummonBoss(olga, bert);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        bert.Client.Wait((int)CMD_SPR_PLAYBOSSANIMATION);
        bert.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{bertID}:{SummoningBoss}:1:0:0:0:0:0:0");
        olga.JoinGameServer();
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:1:0:0:0:0:0:0");
        while (!AdvanceAndReceive(olga).Exists(static message => message.CmdID == (int)CMD_SPR_PLAYBOSSANIMATION)) { }
        WorldTests.Attack(bert, bertID, boss.RoleID, 32, 15, skill: 100);
        Assert.Contains(Enumerable.Range(0, 20)
            .SelectMany(_ => AdvanceAndReceive(bert)), message =>
                message.objectData is SpriteInjuredData damage && damage.injuredRoleID == boss.RoleID);
    }

    [Fact]
    public void Charge_with_a_run_up_interrupts_a_boss()
    {
        var anna = EnterWorld("anna", out var id);
        Learn(anna, id, 102);
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 14, 0, 0, 0, 0, 0));
        anna.ReportMapLoaded(id);
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DrainingBoss);
        Attack(100, 5, 5);
        var telegraphAt = 0;
        var isInterrupted = false;
        for (var i = 0; i < 100 && !isInterrupted; i++)
        {
            foreach (var message in AdvanceAndReceive(anna))
            {
                isInterrupted |= message.CmdID == (int)CMD_SPR_DELDECO;
                if (message.CmdID != (int)CMD_SPR_NEWDECO || telegraphAt > 0)
                    continue;
                telegraphAt = i;
                anna.Walk(4, [5, 5, 5, 12]);
            }
            if (telegraphAt > 0 && i == telegraphAt + 7) Attack(102, 5, 9);
        }
        Assert.True(isInterrupted);

        // Some clients send only the end of a charge, without its target.
        void Attack(int skill, int x, int y) =>
            anna.Cast(4, (x, y), (5, 6), skill, skill == 100 ? boss.RoleID : -1);
    }

    /// <summary>The clock of the client may be a little ahead. A hero who moves much earlier is moved back, even if a lag delays the
    /// message.</summary>
    [Theory]
    [InlineData(0.2, 0, (int)CMD_SPR_MOVE)]
    [InlineData(1.5, 0, (int)CMD_SPR_CHANGEPOS)]
    [InlineData(1.5, 2, (int)CMD_SPR_CHANGEPOS)]
    public void Stunned_hero_cannot_move_before_the_end_of_the_stun(double early, double lagSeconds, int answer)
    {
        var (anna, bert, id, seconds) = StunByBoss();
        Time.Advance(TimeSpan.FromSeconds(seconds - early));
        var clock = Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;
        Time.Advance(TimeSpan.FromSeconds(lagSeconds));
        ReceiveAll(bert);
        anna.Walk(4, [5, 5, 5, 12], clock);
        var messages = ReceiveAll(anna).Concat(ReceiveAll(bert)).Select(static message => message.CmdID).ToList();
        Assert.Contains(answer, messages);
    }

    /// <summary>A stunned hero must not avoid the next attack by claiming that he had stopped elsewhere.</summary>
    [Fact]
    public void Stunned_hero_stays_in_place_whatever_his_client_reports()
    {
        var (anna, bert, id, _) = StunByBoss();
        Time.Advance(TimeSpan.FromSeconds(0.5));
        ReceiveAll(bert);
        var clock = Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 4, 0, 550, 800, 0, 0, clock).toBytes());
        var messages = ReceiveAll(anna).Concat(ReceiveAll(bert)).ToList();
        Assert.DoesNotContain(messages, static message => message.objectData is SCMoveEnd { ToMapY: 800 });
        Assert.Contains(messages, static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>Lets a boss stun Anna, while Bert watches. Returns her ID and the duration in seconds, too.</summary>
    private (TestPlayer Anna, TestPlayer Bert, int ID, int Seconds) StunByBoss()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        foreach (var (player, roleID) in new[] { (anna, id), (bert, bertID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(roleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(roleID);
        }
        MonsterData boss;
        do boss = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DrainingBoss);
        anna.Cast(4, (5, 5), (5, 6), 100, boss.RoleID);
        var seconds = 0;
        for (var i = 0; seconds == 0; i++)
        {
            Assert.True(i < 150);
            seconds = AdvanceAndReceive(anna)
                .Select(static message => message.objectData).OfType<SC_StatusData>()
                .LastOrDefault(status => status.RoleID == id)?.SlotSeconds ?? 0;
        }
        return (anna, bert, id, seconds);
    }

    /// <summary>Without the reset a hero could kill the monster from behind a wall.</summary>
    [Fact]
    public void Monster_without_a_path_to_its_opponent_resets()
    {
        const int life = 1000;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _);
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        // An attack may miss.
        SpriteInjuredData damage;
        do
        {
            olga.Cast(1, (32, 14), (32, 15), 100, monster.RoleID);
            while (bert.Client.Wait((int)CMD_SPR_ACTTION).objectData is SpriteActionData action && action.roleID != id) { }
            AdvanceAndUpdate();
            do damage = (SpriteInjuredData)bert.Client.Wait((int)CMD_SPR_INJURE).objectData!;
            while (damage.injuredRoleID != monster.RoleID);
        }
        while (damage.injuredRoleLife == life);
        SendGmCommands(olga, "-moveto 1 3250 3250");
        var hasFullLife = false;
        for (var i = 0; i < 40 && !hasFullLife; i++)
        {
            AdvanceAndUpdate();
            hasFullLife = ReceiveAll(bert)
                .Exists(message => message.CmdID == (int)CMD_SPR_RELIFE
                    && message.GetObject<SpriteRelifeData>() is { lifeV: life } lifeChange && lifeChange.roleID == monster.RoleID);
        }
        Assert.True(hasFullLife);
    }

    /// <summary>The monster turns back at the edge of its leash area. If the hero stays away, it heals.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Monster_that_turns_back_fights_on_if_the_hero_follows(bool follows)
    {
        const int life = 1000, turnBackLine = 952;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _);
        var hasTurnedBack = false;
        MonsterData monster;
        do monster = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        // An attack may miss.
        for (var isDamaged = false; !isDamaged;)
        {
            WorldTests.Attack(olga, id, monster.RoleID, 32, 15, skill: 100);
            AdvanceAndUpdate();
            isDamaged = ReceiveAll(bert).Exists(message => message.objectData is SpriteInjuredData { injure: > 0 } damage
                && damage.injuredRoleID == monster.RoleID);
        }
        // 18 m from the monster's spawn point, then 27 m. The monster first follows to the edge of its leash area.
        SendGmCommands(olga, "-moveto 1 1450 1450");
        HealsWithin(8);
        Assert.False(hasTurnedBack);
        SendGmCommands(olga, "-moveto 1 550 1450");
        HealsWithin(3);
        Assert.True(hasTurnedBack);
        if (follows) SendGmCommands(olga, "-moveto 1 2450 1450");
        Assert.Equal(!follows, HealsWithin(8));

        bool HealsWithin(int seconds)
        {
            var hasFullLife = false;
            for (var i = 0; i < seconds * 10; i++)
                foreach (var message in AdvanceAndReceive(bert))
                {
                    hasTurnedBack |= message.objectData is SpriteMagicCodeData { magicCode: turnBackLine };
                    hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE
                        && message.GetObject<SpriteRelifeData>() is { lifeV: life } lifeChange && lifeChange.roleID == monster.RoleID;
                }
            return hasFullLife;
        }
    }

    /// <summary>Without the healing a hero could rest out of the monster's sight, and win by coming back often.</summary>
    [Fact]
    public void Monster_heals_while_the_hero_is_away()
    {
        const int life = 1000;
        var olga = EnterWorld(GameMaster, out var id);
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        for (var isDamaged = false; !isDamaged;)
        {
            WorldTests.Attack(olga, id, monster.RoleID, 32, 15, skill: 100);
            AdvanceAndUpdate();
            isDamaged = ReceiveAll(olga).Exists(message => message.objectData is SpriteInjuredData { injure: > 0 } damage
                && damage.injuredRoleID == monster.RoleID);
        }
        SendGmCommands(olga, "-moveto 1 550 1450");
        var messages = Enumerable.Range(0, 150).SelectMany(_ => AdvanceAndReceive(olga)).ToList();
        SendGmCommands(olga, "-moveto 1 3250 1450");
        // The monster may have been in view all the time, so that it is not sent again.
        for (var i = 0; i < 3; i++) messages.AddRange(AdvanceAndReceive(olga));
        Assert.Equal(life, messages.Select(LifeOf).Last(static value => value != null));

        double? LifeOf(SVSocketConnectEventArgs message) =>
            message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>() is { } seen && seen.RoleID == monster.RoleID
                ? seen.LifeV
            : message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { } lifeChange
            && lifeChange.roleID == monster.RoleID ? lifeChange.lifeV : null;
    }

    /// <summary>The monster walks around the rock first.</summary>
    [Fact]
    public void Monster_does_not_attack_through_a_rock()
    {
        var olga = EnterWorld(GameMaster, out var id);
        // The rock is between the hero and the monster.
        SendGmCommands(olga, "-moveto 1 4550 2150");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != LargeMonster);
        SpriteActionData? attack = null;
        for (var i = 0; i < 20 && attack == null; i++)
        {
            // The attack may miss.
            WorldTests.Attack(olga, id, monster.RoleID, 43, 21, skill: 100);
            AdvanceAndUpdate();
            attack = ReceiveAll(olga).Select(static message => message.objectData).OfType<SpriteActionData>()
                .FirstOrDefault(action => action.roleID == monster.RoleID);
        }
        Assert.NotNull(attack);
        Assert.NotEqual((43, 21), (attack.toX, attack.toY));
    }

    internal static void Learn(TestPlayer player, int id, int skill) =>
        Assert.Equal(0, player.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{skill}").GetObject<SCSkillLevelUp>()!.State);
}
