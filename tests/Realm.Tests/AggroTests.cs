using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Realms.Tests;

/// <summary>Aggro, leash areas, rewards and loot of monsters.</summary>
public sealed class AggroTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    private const int HarmlessBossLife = 1000, BossLife = 300, CrushingBossLife = 200, BossExperience = 1000;

    private const int Apple = 1021, Ring = 2003, Coins = 5001;

    /// <summary>The hero moves away in small steps and never attacks. A common monster follows up to 23 m from its spawn point. The leash
    /// area of the boss ends 10 m before the eastern gate and 9 m before the NPC in the west.</summary>
    [Theory]
    [InlineData(AggressiveMonster, -1, 23)]
    [InlineData(HarmlessBoss, 1, 18)]
    [InlineData(HarmlessBoss, -1, 15)]
    public void Monster_chasing_a_passive_hero_stays_within_its_leash_area(int monsterID, int direction, int maxDistance)
    {
        var olga = EnterWorld(GameMaster, out _);
        var monster = Summon(olga, monsterID);
        var farthestDistance = 0;
        for (var distance = 0; distance <= 28; distance++)
        {
            SendGmCommands(olga, $"-moveto 1 {3250 + distance * direction * 100} 1450");
            for (var i = 0; i < 5; i++)
                foreach (var message in AdvanceAndReceive(olga))
                    if (message.objectData is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID)
                        farthestDistance = Math.Max(farthestDistance, (move.toX - 32) * direction);
        }
        Assert.InRange(farthestDistance, 10, maxDistance);
    }

    /// <summary>Poison lasts 8 s. Other players must also see when it ends early.</summary>
    [Theory]
    [InlineData("1 6150 1450")]
    [InlineData("2 550 550")]
    public void Poison_effect_ends_when_the_monster_resets_or_the_caster_leaves(string destination)
    {
        const int poisonSkill = 300, poisonBuff = 43;
        var olga = EnterWorld(GameMaster, out var id, occupation: 2);
        var anna = EnterWorld("anna", out _);
        var monster = Summon(olga, HarmlessBoss);
        WorldTests.Attack(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, poisonSkill);
        var ends = new List<int>();
        for (var i = 0; i < 60; i++)
        {
            if (i == 10) SendGmCommands(olga, $"-moveto {destination}");
            ends.AddRange(AdvanceAndReceive(anna).Where(message => message.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA
                && message.GetObject<OtherBufferData>() is { BufferID: poisonBuff } buff && buff.RoleID == monster.RoleID)
                .Select(static message => message.GetObject<OtherBufferData>()!.BufferSecs));
        }
        Assert.Equal([8, -1], ends);
    }

    /// <summary>Two monsters with the same spawn point have followed the hero, and return at the same time.</summary>
    [Fact]
    public void Returning_monsters_do_not_overlap()
    {
        var olga = EnterWorld(GameMaster, out _);
        var destinations = new Dictionary<int,
            (int X, int Y)>
        { [Summon(olga, AggressiveMonster).RoleID] = default, [Summon(olga, AggressiveMonster).RoleID] = default };
        foreach (var x in (int[])[.. Enumerable.Range(0, 15).Select(static distance => 3250 + distance * 100), 6150])
        {
            SendGmCommands(olga, $"-moveto 1 {x} 1450");
            for (var i = 0; i < (x > 5000 ? 80 : 5); i++)
                foreach (var message in AdvanceAndReceive(olga))
                    if (message.objectData is SpriteNotifyOtherMoveData move && destinations.ContainsKey(move.roleID))
                        destinations[move.roleID] = (move.toX, move.toY);
        }
        Assert.Distinct(destinations.Values);
    }

    /// <summary>Five monsters wander around one spawn point. Each is longer than a cell.</summary>
    [Fact]
    public void Wandering_monsters_do_not_overlap()
    {
        const int length = 120;
        var olga = EnterWorld(GameMaster, out _);
        var places = new Dictionary<int, Position>();
        while (places.Count < 5)
        {
            var monster = Summon(olga, LargeMonster);
            places[monster.RoleID] = new((int)monster.PosX, (int)monster.PosY);
        }
        for (var i = 0; i < 400; i++)
            foreach (var message in AdvanceAndReceive(olga))
                if (message.objectData is SpriteNotifyOtherMoveData move && places.ContainsKey(move.roleID))
                {
                    var goal = places[move.roleID] = Position.CellCenter(move.toX, move.toY);
                    Assert.DoesNotContain(places, other => other.Key != move.roleID && other.Value.DistanceTo(goal) < length);
                }
    }

    /// <summary>Regression: the first boss of the story walked into the tent beside its spawn point.</summary>
    [Fact]
    public void Large_boss_keeps_its_distance_from_walls()
    {
        const int wall = 30;
        var olga = EnterWorld(GameMaster, out _);
        SendGmCommands(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        var monster = Summon(olga, LargeBoss);
        SendGmCommands(olga, "-moveto 1 1250 1750");
        var moveCount = 0;
        for (var i = 0; i < 2000; i++)
            foreach (var message in AdvanceAndReceive(olga))
                if (message.objectData is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID)
                {
                    moveCount++;
                    Assert.True(move.toY < wall - 1);
                }
        Assert.NotEqual(0, moveCount);
        // It does not spawn there either.
        SendGmCommands(olga, $"-moveto 1 1250 {(wall - 3) * 100 + 50}");
        for (var i = 0; i < 20; i++) Assert.InRange(Summon(olga, LargeBoss).PosY, 0, (wall - 1) * 100 - 1);
    }

    /// <summary>With the destination alone, the client might choose another way around a wall.</summary>
    [Fact]
    public void Player_who_arrives_during_a_chase_gets_the_path_of_the_monster()
    {
        var olga = EnterWorld(GameMaster, out _);
        var monster = Summon(olga, AggressiveMonster);
        SendGmCommands(olga, "-moveto 1 3950 1450");
        while (!AdvanceAndReceive(olga).Exists(message => ToMonsterMove(message) is { pathString: null })) { }
        AdvanceAndReceive(olga);
        var anna = EnterWorld("anna", out _);
        SpriteNotifyOtherMoveData? move;
        do move = ToMonsterMove(anna.Client.Wait((int)CMD_SPR_MOVE));
        while (move == null);
        Assert.Equal([move.toX, move.toY], move.pathString![2..]);

        SpriteNotifyOtherMoveData? ToMonsterMove(SVSocketConnectEventArgs message) =>
            message.objectData is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID ? move : null;
    }

    /// <summary>The hero must be able to see what has hit him.</summary>
    [Fact]
    public void Monster_follows_a_running_hero_only_after_its_attack_has_hit()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, AggressiveMonster);
        while (!AdvanceAndReceive(olga).Exists(static message => message.CmdID == (int)CMD_SPR_ACTTION)) { }
        SendGmCommands(olga, "-moveto 1 3750 1450");
        object? first;
        do first = AdvanceAndReceive(olga).Select(static message => message.objectData)
            .FirstOrDefault(data => data is SpriteInjuredData damage && damage.injuredRoleID == id
                || data is SpriteNotifyOtherMoveData move && move.roleID == monster.RoleID);
        while (first == null);
        Assert.IsType<SpriteInjuredData>(first);
    }

    /// <summary>The client moves the hero to the monster that the server returns. A boss would attack him there.</summary>
    [Fact]
    public void Search_for_any_monster_prefers_common_monsters()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-moveto 1 1450 1450");
        Summon(olga, SummoningBoss);
        olga.Client.Send((int)CMD_SPR_FINDMONSTER, new SCFindMonster(id, 1450, 1450, 200, 0, 0).toBytes());
        Assert.InRange(olga.Client.Wait((int)CMD_SPR_FINDMONSTER).GetObject<SCFindMonster>()!.X, 2500, 4000);
    }

    [Fact]
    public void Damage_beyond_the_remaining_life_does_not_count()
    {
        var olga = EnterWorld(GameMaster, out var olgaID);
        var anna = EnterWorld("anna", out var id);
        SendGmCommands(olga, "-setlev anna 20", $"-setlev {GameMaster} 100");
        var monster = Summon(olga, Boss);
        AttackUntil(anna, id, monster, life => life < BossLife / 2);
        var messages = AttackUntil(olga, olgaID, monster, static life => life == 0, anna);
        Assert.InRange(ExperienceOf(messages, id), BossExperience / 2, BossExperience * 9 / 10);
    }

    /// <summary>With a high level a player must be able to win without dodging.</summary>
    [Fact]
    public void Boss_drains_less_life_from_a_hero_of_a_higher_level()
    {
        const int share = 999;
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        var monster = Summon(olga, DrainingBoss);
        var life = 0.0;
        var drainedLife = 0.0;
        AttackUntil(olga, id, monster, _ => drainedLife > 0, onMessage: message =>
        {
            if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID) life = damage.injuredRoleLife;
            if (message.objectData is SpriteRelifeData lifeChange && lifeChange.roleID == monster.RoleID)
                drainedLife = lifeChange.lifeV - life;
        });
        Assert.Equal(share / 5, drainedLife);
    }

    /// <summary>The defeated hero gets his share if another hero fights on. If not, the monster resets, even if he is revived at
    /// once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Damage_of_a_defeated_hero_counts_until_the_monster_resets(bool isOtherHeroFighting)
    {
        var olga = EnterWorld(GameMaster, out var olgaID);
        var anna = EnterWorld("anna", out var id);
        SendGmCommands(olga, "-setlev anna 10");
        var monster = Summon(olga, Boss);
        if (isOtherHeroFighting) AttackUntil(olga, olgaID, monster, static life => life < BossLife);
        var isDefeated = false;
        AttackUntil(anna, id, monster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
                && damage.injuredRoleID == id);
        if (isOtherHeroFighting)
        {
            SendGmCommands(olga, $"-setlev {GameMaster} 100");
            Assert.InRange(ExperienceOf(AttackUntil(olga, olgaID, monster, static life => life == 0, anna), id), BossExperience / 5,
                BossExperience);
            return;
        }
        SendGmCommands(olga, "-recover anna");
        var hasFullLife = false;
        AttackUntil(anna, id, monster, _ => hasFullLife, onMessage: message => hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE
            && message.GetObject<SpriteRelifeData>() is { lifeV: BossLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>Anna is defeated, and Olga, who could fight on, is disconnected for some seconds.</summary>
    [Fact]
    public void Dungeon_monster_does_not_heal_while_the_last_living_hero_reconnects()
    {
        const int bossLife = 9999;
        var olga = EnterWorld(GameMaster, out var olgaID);
        var anna = EnterWorld("anna", out var id);
        TeamTests.FormTeam(olga, anna);
        TravelTests.EnterDungeon(olga, olgaID);
        AdvanceAndUpdate();
        TravelTests.EnterDungeon(anna, id);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        var isDefeated = false;
        var deadlyMonster = Summon(olga, DeadlyMonster);
        AttackUntil(anna, id, deadlyMonster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
                && damage.injuredRoleID == id);
        // The monster may have defeated both heroes.
        SendGmCommands(olga, $"-recover {GameMaster}");
        Attack(deadlyMonster, 0);
        var monster = Summon(olga, SummoningBoss);
        Attack(monster, bossLife - 1);
        Assert.True(olga.JoinGameServer() > 0);
        for (var i = 0; i < 20; i++) AdvanceAndUpdate();
        Assert.True(olga.Enter(olgaID).LifeV > 0);
        olga.ReportMapLoaded(olgaID);
        MonsterData found;
        do found = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (found.RoleID != monster.RoleID);
        Assert.InRange(found.LifeV, 1, bossLife - 1);

        void Attack(MonsterData target, double until)
        {
            var life = double.MaxValue;
            for (var i = 0; life > until; i++)
            {
                Assert.True(i < 300);
                olga.Cast(3, (5, 5), (5, 5), 100, target.RoleID);
                foreach (var message in AdvanceAndReceive(olga))
                    if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == target.RoleID)
                        life = damage.injuredRoleLife;
            }
        }
    }

    /// <summary>The ability would heal the monster. After the interruption the monster is stunned for longer than after a miss.</summary>
    [Theory]
    [InlineData(100, 0)]
    [InlineData(105, 5)]
    public void Interruptible_ability_is_interrupted_by_a_skill_but_not_by_a_basic_attack(int skill, int stunSeconds)
    {
        var olga = EnterWorld(GameMaster, out var id);
        if (skill != 100) SkillTests.Learn(olga, id, skill);
        var monster = Summon(olga, HealingMonster);
        var hasHealed = false;
        var seconds = 0;
        AttackUntil(olga, id, monster, _ => hasHealed || seconds > 0, onMessage: message =>
        {
            hasHealed |= message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>()!.roleID == monster.RoleID;
            if (message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == monster.RoleID)
                seconds = status.SlotSeconds;
        }, skill: skill);
        Assert.Equal((stunSeconds == 0, stunSeconds), (hasHealed, seconds));
    }

    /// <summary>The first monster is already dead when the second one begins.</summary>
    [Fact]
    public void Abilities_of_two_monsters_do_not_follow_each_other_directly()
    {
        const int ability = 906;
        var olga = EnterWorld(GameMaster, out var id);
        var first = WaitForAbility();
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        AttackUntil(olga, id, first.Monster, static life => life == 0);
        SendGmCommands(olga, $"-setlev {GameMaster} 1");
        // The first message may have arrived a moment late.
        Assert.InRange(WaitForAbility().Time - first.Time, 6, 12);

        // Returns the time and the monster when its first ability begins. One attack does not kill the monster.
        (double Time, MonsterData Monster) WaitForAbility()
        {
            var monster = Summon(olga, AggressiveHealingMonster);
            WorldTests.Attack(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, 100);
            for (var i = 0; i < 300; i++)
                if (AdvanceAndReceive(olga).Exists(message => message.objectData is SpriteMagicCodeData { magicCode: ability } cast
                    && cast.roleID == monster.RoleID))
                    return (Time.GetUtcNow().TimeOfDay.TotalSeconds, monster);
            throw new TimeoutException("the monster has used no ability within 30 s");
        }
    }

    /// <summary>The wall is 30 cells from the southern edge of the map, and the hero stands behind it.</summary>
    [Fact]
    public void Rush_ends_at_a_wall()
    {
        const int wall = 30;
        var olga = EnterWorld(GameMaster, out _);
        SendGmCommands(olga, "-moveto 1 3250 2650");
        Summon(olga, RushingBoss);
        SendGmCommands(olga, $"-moveto 1 3250 {wall * 100 + 150}");
        MonsterPushed? rush = null;
        for (var i = 0; rush == null; i++)
        {
            Assert.True(i < 100);
            rush = AdvanceAndReceive(olga).Find(static message => message.CmdID == (int)CMD_MONSTER_SPRINT)?.GetObject<MonsterPushed>();
        }
        Assert.InRange(rush.Y, 0, wall * 100);
    }

    /// <summary>The boss rushes at least 7 m towards the hero after the cast.</summary>
    [Fact]
    public void Chain_skill_hits_a_target_that_has_moved_away()
    {
        const int lightning = 108;
        var olga = EnterWorld(GameMaster, out var id);
        Assert.Equal(0, olga.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{lightning}").GetObject<SCSkillLevelUp>()!.State);
        var monster = Summon(olga, RushingBoss);
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        SendGmCommands(olga, $"-moveto 1 {x * 100 + 50} {(y + 8) * 100 + 50}");
        var isCast = false;
        var hasRushed = false;
        var isHit = false;
        for (var i = 0; !isHit; i++)
        {
            Assert.True(i < 100);
            foreach (var message in AdvanceAndReceive(olga))
            {
                hasRushed |= isCast && message.CmdID == (int)CMD_MONSTER_SPRINT;
                isHit |= message.objectData is SpriteHitedData hit && hit.enemy == monster.RoleID && hit.magicCode == lightning;
                // Cast the skill as soon as the rush is announced.
                if (isCast || message.objectData is not SpriteActionData action || action.roleID != monster.RoleID)
                    continue;
                isCast = true;
                olga.Cast(1, (x, y + 8), (action.toX, action.toY), lightning, monster.RoleID);
            }
        }
        Assert.True(hasRushed);
    }

    /// <summary>Attacks from behind do double damage. The ability of the monster does not hit there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Shield_blocks_attacks_only_from_the_front(bool isBehind)
    {
        const int shield = 8000, circle = 9050, radius = 50;
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, ShieldedMonster);
        var monsterCell = default((int X, int Y));
        var wall = default((int X, int Y));
        var circles = new List<Position>();
        AttackUntil(olga, id, monster, _ => wall != default, onMessage: message =>
        {
            if (message.objectData is SpriteActionData action && action.roleID == monster.RoleID) monsterCell = (action.toX, action.toY);
            if (message.CmdID != (int)CMD_SPR_NEWDECO || message.GetObject<DecorationData>() is not { } effect)
                return;
            if (effect.DecoID == shield) wall = (effect.PosX, effect.PosY);
            else if (effect.DecoID == circle) circles.Add(new Position(effect.PosX, effect.PosY));
        });
        var x = monsterCell.X * 100 + 50;
        var y = monsterCell.Y * 100 + 50;
        Assert.NotEmpty(circles);
        Assert.All(circles, spot => Assert.True(spot.DistanceTo(new Position(x, y)) > radius));
        var (toX, toY) = isBehind ? (2 * x - wall.X, 2 * y - wall.Y) : wall;
        SendGmCommands(olga, $"-moveto 1 {toX} {toY}");
        ReceiveAll(olga);
        SpriteInjuredData? damage = null;
        for (var i = 0; damage == null; i++)
        {
            Assert.True(i < 20);
            if (i % 10 == 0)
                olga.Cast(1, (toX / 100, toY / 100), (monsterCell.X, monsterCell.Y), 100, monster.RoleID);
            damage = AdvanceAndReceive(olga).Select(static message => message.objectData).OfType<SpriteInjuredData>()
                .FirstOrDefault(hit => hit.injuredRoleID == monster.RoleID && hit.injure > 0);
        }
        Assert.Equal(isBehind ? Combat.VulnerableHit : Combat.NormalHit, damage.burst);
    }

    [Fact]
    public void Common_monster_summons_only_a_few_minions()
    {
        const int expectedCount = 3;
        var olga = EnterWorld(GameMaster, out var id);
        AttackUntil(olga, id, Summon(olga, SummoningMonster), static life => life < double.MaxValue);
        var count = 0;
        for (var i = 0; i < 400; i++)
            count += AdvanceAndReceive(olga).Count(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER
                && message.GetObject<MonsterData>() is { ExtensionID: WeakMonster });
        Assert.Equal(expectedCount, count);
    }

    [Fact]
    public void Minions_disappear_when_their_boss_resets()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var boss = Summon(olga, SummoningBoss);
        AdvanceAndUpdate();
        foreach (var (player, role) in new[] { (olga, id), (bert, bertID) })
            player.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{role}:{SummoningBoss}:1:0:0:0:0:0:0");
        ReceiveAll(bert);
        var minionIDs = new HashSet<int>();
        AttackUntil(olga, id, boss, _ => minionIDs.Count > 1, bert, TrackMinions);
        SendGmCommands(olga, "-moveto 1 3250 6050");
        for (var i = 0; i < 100 && minionIDs.Count > 0; i++)
            foreach (var message in AdvanceAndReceive(bert)) TrackMinions(message);
        Assert.Empty(minionIDs);

        void TrackMinions(SVSocketConnectEventArgs message)
        {
            if (message.CmdID == (int)CMD_SYSTEM_MONSTER && message.GetObject<MonsterData>() is { ExtensionID: WeakMonster } one)
                minionIDs.Add(one.RoleID);
            if (message.CmdID == (int)CMD_OBJECTS_LEAVE) minionIDs.ExceptWith(message.GetObject<SC_RemoveCreature>()!.otherIds ?? []);
        }
    }

    /// <summary>The hero fights 15 m from the monster's spawn point. The other player has hit the monster once, and waits outside of its
    /// leash area.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Monster_resets_before_a_revived_hero_can_attack_again(bool hasOtherPlayer)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var monster = Summon(olga, Boss);
        if (hasOtherPlayer)
        {
            AttackUntil(bert, bertID, monster, static life => life < BossLife);
            WorldTests.Walk(bert, bertID, 32, 14, 58, 14);
        }
        AttackUntil(olga, id, monster, static life => life < BossLife);
        SendGmCommands(olga, "-moveto 1 1750 1450");
        for (var i = 0; i < 40; i++) AdvanceAndReceive(olga);
        var isDefeated = false;
        var isDamaged = false;
        var hasFullLife = false;
        AttackUntil(olga, id, monster, _ => hasFullLife, onMessage: message =>
        {
            if (!isDefeated && message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id)
            {
                isDefeated = true;
                SendGmCommands(olga, $"-recover {GameMaster}");
            }
            isDamaged |= isDefeated && message.objectData is SpriteInjuredData wound && wound.injuredRoleID == monster.RoleID;
            hasFullLife |= message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>() is { lifeV: BossLife } lifeChange
                && lifeChange.roleID == monster.RoleID;
        });
        Assert.Equal((true, false), (isDefeated, isDamaged));
    }

    /// <summary>The hero leads the monster to the eastern edge of the area and steps out, or stands behind the wall in the north. The fight
    /// goes on when he comes back.</summary>
    [Theory]
    [InlineData(4950, 1450, 5450, 1450)]
    [InlineData(3250, 2950, 3250, 3150)]
    public void Monster_cannot_be_damaged_from_outside_its_leash_area(int x, int y, int toX, int toY)
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, $"-setlev {GameMaster} 20");
        var monster = Summon(olga, HarmlessBoss);
        AttackUntil(olga, id, monster, static life => life < HarmlessBossLife / 2);
        SendGmCommands(olga, $"-moveto 1 {x} {y}");
        for (var i = 0; i < 80; i++) AdvanceAndReceive(olga);
        SendGmCommands(olga, $"-moveto 1 {toX} {toY}");
        var messages = AdvanceAndReceive(olga);
        var rounds = 0;
        var remainingLife = 0.0;
        messages.AddRange(AttackUntil(olga, id, monster, _ => ++rounds > 60));
        Assert.DoesNotContain(messages, message => message.objectData is SpriteInjuredData damage
            && damage.injuredRoleID == monster.RoleID);
        Assert.Contains(messages, message => IsRestingShown(message, monster) == true);
        SendGmCommands(olga, "-moveto 1 3250 1450");
        AttackUntil(olga, id, monster, life => (remainingLife = life) < HarmlessBossLife);
        Assert.InRange(remainingLife, 1, HarmlessBossLife * 3 / 4);
    }

    /// <summary>The monster finds no path to either hero. It checks both at once, so that one cannot damage it while it looks for a path to
    /// the other.</summary>
    [Fact]
    public void Monster_heals_while_two_heroes_attack_from_behind_a_wall()
    {
        var friends = new[] { EnterWorld(GameMaster, out _), EnterWorld(OtherGameMaster, out _) };
        SendGmCommands(friends[0], "-moveto 1 3250 2850");
        var monster = Summon(friends[0], HarmlessBoss);
        foreach (var friend in friends) SendGmCommands(friend, "-moveto 1 3250 3150");
        foreach (var friend in friends) ReceiveAll(friend);
        var healCount = 0;
        var restCount = 0;
        for (var i = 0; i < 250; i++)
        {
            if (i % 9 is 0 or 3) WorldTests.Attack(friends[i % 9 / 3], friends[i % 9 / 3].RoleID, monster.RoleID, 32, 28, 100);
            foreach (var message in AdvanceAndReceive(friends[0]))
                if (IsRestingShown(message, monster) == true) restCount++;
                else if (message.CmdID == (int)CMD_SPR_RELIFE
                    && message.GetObject<SpriteRelifeData>() is { lifeV: HarmlessBossLife } lifeChange
                    && lifeChange.roleID == monster.RoleID)
                    healCount++;
        }
        Assert.True(healCount > 1 && restCount > 1, $"{healCount} {restCount}");
    }

    /// <summary>Olga leads the monster to the edge of its leash area and steps out, while Bert shoots from inside. When the monster
    /// returns, Bert has to follow it.</summary>
    [Fact]
    public void Returning_monster_can_be_damaged_only_from_nearby()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld(OtherGameMaster, out var bertID, occupation: 1);
        var monster = Summon(olga, HarmlessBoss);
        SendGmCommands(olga, $"-setlev {GameMaster} 20");
        AttackUntil(olga, id, monster, static life => life < HarmlessBossLife / 2);
        SendGmCommands(olga, "-moveto 1 4950 1450");
        for (var i = 0; i < 80; i++) AdvanceAndReceive(olga);
        SendGmCommands(bert, "-moveto 1 4850 1850");
        ReceiveAll(bert);
        Assert.Contains(AttackFor(30), IsDamage);
        SendGmCommands(olga, "-moveto 1 5550 1450");
        ReceiveAll(bert);
        Assert.DoesNotContain(AttackFor(60), IsDamage);
        SendGmCommands(bert, "-moveto 1 3550 1450");
        ReceiveAll(bert);
        Assert.Contains(AttackFor(60), IsDamage);

        List<SVSocketConnectEventArgs> AttackFor(int steps)
        {
            var messages = new List<SVSocketConnectEventArgs>();
            for (var i = 0; i < steps; i++)
            {
                if (i % 10 == 0) WorldTests.Attack(bert, bertID, monster.RoleID, 32, 14, 200);
                messages.AddRange(AdvanceAndReceive(bert));
            }
            return messages;
        }

        bool IsDamage(SVSocketConnectEventArgs message) =>
            message.objectData is SpriteInjuredData { injure: > 0 } damage && damage.injuredRoleID == monster.RoleID;
    }

    /// <summary>Olga has damaged the monster and left its area. Bert, who has not attacked it, is defeated elsewhere.</summary>
    [Fact]
    public void Defeat_of_another_hero_does_not_reset_a_monster()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var isDefeated = false;
        SendGmCommands(olga, $"-setlev {GameMaster} 20");
        var monster = Summon(olga, HarmlessBoss);
        AttackUntil(olga, id, monster, static life => life < HarmlessBossLife / 2);
        SendGmCommands(olga, "-moveto 1 5850 2450");
        var deadlyMonster = Summon(olga, DeadlyMonster);
        SendGmCommands(olga, "-moveto 1 5350 1450");
        WorldTests.Walk(bert, bertID, 32, 14, 57, 23);
        for (var i = 0; i < 60; i++) AdvanceAndReceive(olga);
        var messages = AttackUntil(bert, bertID, deadlyMonster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) messages.AddRange(AdvanceAndReceive(bert));
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE
            && message.GetObject<SpriteRelifeData>() is { lifeV: HarmlessBossLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>Olga damages the monster and lets it heal, three times. Then Bert kills it.</summary>
    [Fact]
    public void Damage_that_has_healed_gives_only_a_small_share_of_the_kill()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        SendGmCommands(olga, $"-setlev {GameMaster} 20", "-setlev bert 100");
        var monster = Summon(olga, Elite);
        for (var round = 0; round < 3; round++)
        {
            SendGmCommands(olga, "-moveto 1 3250 1450");
            AttackUntil(olga, id, monster, static life => life < BossLife / 2);
            SendGmCommands(olga, "-moveto 1 5350 1450");
            for (var i = 0; i < 150; i++) AdvanceAndReceive(olga);
        }
        Assert.InRange(ExperienceOf(AttackUntil(bert, bertID, monster, static life => life == 0), bertID), BossExperience * 2 / 3,
            BossExperience * 19 / 20);
    }

    /// <summary>Olga stands 3 m outside of the leash area when Bert is defeated.</summary>
    [Fact]
    public void Monster_does_not_reset_while_an_opponent_is_just_outside_its_area()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        SendGmCommands(olga, $"-setlev {GameMaster} 20");
        var monster = Summon(olga, Boss);
        var isDefeated = false;
        AttackUntil(bert, bertID, monster, static life => life < BossLife);
        AttackUntil(olga, id, monster, static life => life < BossLife / 2);
        SendGmCommands(olga, "-moveto 1 5350 1450");
        var messages = AttackUntil(bert, bertID, monster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == bertID);
        for (var i = 0; i < 10; i++) messages.AddRange(AdvanceAndReceive(bert));
        Assert.DoesNotContain(messages, message => message.CmdID == (int)CMD_SPR_RELIFE
            && message.GetObject<SpriteRelifeData>() is { lifeV: BossLife } lifeChange && lifeChange.roleID == monster.RoleID);
    }

    /// <summary>Bert does not attack the monster. Before the kill the leader removes him from the team, or leaves it and creates another
    /// one.</summary>
    [Theory]
    [InlineData(false, TeamCmds.Remove)]
    [InlineData(false, TeamCmds.Leave, TeamCmds.CreateTeam)]
    [InlineData(true, TeamCmds.Remove)]
    public void Teammates_share_a_kill_even_if_the_team_has_split_up(bool joinsLater, params TeamCmds[] commands)
    {
        const int ring = 2003;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        if (!joinsLater) TeamTests.FormTeam(olga, bert);
        var monster = Summon(olga, Boss);
        AttackUntil(olga, id, monster, static life => life < BossLife);
        if (joinsLater)
        {
            TeamTests.FormTeam(olga, bert);
            SendGmCommands(olga, $"-setlev {GameMaster} 10");
            var again = false;
            AttackUntil(olga, id, monster, _ => again, onMessage: message => again |= message.objectData is SpriteInjuredData damage
                && damage.injuredRoleID == monster.RoleID);
        }
        foreach (var command in commands) olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)command}:{bertID}");
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        var messages = AttackUntil(olga, id, monster, static life => life == 0, bert);
        Assert.Equal($"{GameMaster}:0:0:{Boss}:bert",
            messages.Find(static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGWITHGOODS)!.GetObject<NotifyMsgWithGoodsData>()!.param1);
        Assert.Equal(BossExperience, ExperienceOf(messages, bertID));
        Assert.Contains(messages, message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK
            && message.GetObject<NewGoodsPackData>() is { goodsID: ring } droppedItem
            && droppedItem.teamRoleIDs!.Split(',').Contains($"{bertID}"));
    }

    /// <summary>Carl, the new teammate, has hit the monster once. The damage that Olga has dealt does not count for him.</summary>
    [Fact]
    public void Removed_member_does_not_share_the_kill_with_his_new_teammate()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        TeamTests.FormTeam(olga, bert);
        var monster = Summon(olga, Boss);
        AttackUntil(olga, id, monster, static life => life < BossLife);
        olga.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Remove}:{bertID}");
        ReceiveAll(olga);
        TeamTests.FormTeam(bert, carl);
        var isHit = false;
        AttackUntil(carl, carlID, monster, _ => isHit, onMessage: message => isHit |= message.objectData is SpriteInjuredData damage
            && damage.injuredRoleID == monster.RoleID && damage.attackerRoleID == carlID && damage.injure > 0);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        var messages = AttackUntil(olga, id, monster, static life => life == 0, carl);
        Assert.InRange(ExperienceOf(messages, carlID), 0, BossExperience / 2);
        Assert.Contains(Ring, DroppedItems(ReceiveAll(olga), out _));
        Assert.Empty(DroppedItems(messages, out _));
    }

    /// <summary>Both heroes are defeated, then Bert is revived on the spot and wins. Olga gets her share if she has fought and is still
    /// there, even if she is disconnected. Her hero stays defeated for three minutes. If she quits or comes back later, he is revived at
    /// once.</summary>
    [Theory]
    [InlineData("has fought and stays defeated", BossExperience)]
    [InlineData("has not fought and stays defeated", 0)]
    [InlineData("has fought and moved far away", 0)]
    [InlineData("has fought and is disconnected", BossExperience, true)]
    [InlineData("has fought and is disconnected for long", BossExperience)]
    [InlineData("has fought and quits", 0)]
    public void Defeated_teammate_shares_the_kill_if_he_has_fought_and_is_still_there(string state, int experience,
        bool staysDefeated = false)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        TeamTests.FormTeam(olga, bert);
        var monster = Summon(olga, Boss);
        var aliveHeroes = new HashSet<int> { id, bertID };
        if (state.StartsWith("has fought")) AttackUntil(olga, id, monster, static life => life < BossLife);
        var deadlyMonster = Summon(olga, DeadlyMonster);
        AttackUntil(bert, bertID, monster, _ => aliveHeroes.Count == 0, onMessage: message =>
        {
            if (message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage) aliveHeroes.Remove(damage.injuredRoleID);
        });
        if (state.EndsWith("far away")) SendGmCommands(olga, $"-recover {GameMaster}", "-moveto 1 3250 6050");
        ReceiveAll(olga);
        SendGmCommands(olga, "-recover bert", "-setlev bert 100");
        ReceiveAll(olga);
        if (state.EndsWith("quits")) olga.LogOut();
        var isAway = state.EndsWith("quits") || state.Contains("disconnected");
        if (isAway) olga.JoinGameServer();
        foreach (var target in new[] { deadlyMonster, monster }) AttackUntil(bert, bertID, target, static life => life == 0);
        if (isAway)
        {
            if (state.EndsWith("long")) AdvanceSeconds(181);
            olga.JoinGameServer();
            Assert.Equal(staysDefeated, olga.Enter(id).LifeV == 0);
            olga.ReportMapLoaded(id);
        }
        Assert.Equal(experience, ExperienceOf(ReceiveAll(olga), id));
    }

    /// <summary>Olga is alive when her connection breaks. She gets her share only if the fight had begun by then and she has not
    /// quit.</summary>
    [Theory]
    [InlineData(true, false, BossExperience)]
    [InlineData(true, true, 0)]
    [InlineData(false, false, 0)]
    public void Disconnected_teammate_shares_the_kill_if_the_fight_had_begun(bool hasFought, bool hasQuit, int experience)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        TeamTests.FormTeam(olga, bert);
        var monster = Summon(olga, Boss);
        if (hasFought) AttackUntil(olga, id, monster, static life => life < BossLife);
        SendGmCommands(olga, "-setlev bert 100");
        ReceiveAll(olga);
        if (hasQuit) olga.LogOut();
        olga.JoinGameServer();
        AttackUntil(bert, bertID, monster, static life => life == 0);
        olga.Enter(id);
        olga.ReportMapLoaded(id);
        Assert.Equal(experience, ExperienceOf(ReceiveAll(olga), id));
    }

    [Fact]
    public void Attack_ends_the_protection_after_a_revival()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, Boss);
        var isDefeated = false;
        AttackUntil(olga, id, monster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
                && damage.injuredRoleID == id);
        SendGmCommands(olga, $"-recover {GameMaster}");
        SendGmCommands(olga, $"-summon {Boss} 5");
        monster = Summon(olga, Boss);
        var isHit = false;
        var rounds = 0;
        AttackUntil(olga, id, monster, _ => isHit
            || ++rounds > 30, onMessage: message => isHit |= message.objectData is SpriteInjuredData damage && damage.injuredRoleID == id);
        Assert.True(isHit);
    }

    /// <summary>The cooldown is a minute, and strong heroes kill the boss in less.</summary>
    [Fact]
    public void Boss_uses_an_ability_at_half_life_even_during_the_cooldown()
    {
        var olga = EnterWorld(GameMaster, out var id);
        Assert.InRange(AttackUntilTelegraph(olga, id), CrushingBossLife / 4, CrushingBossLife / 2);
    }

    /// <summary>The range of the ability itself is shorter.</summary>
    [Fact]
    public void Ability_with_a_large_circle_starts_from_the_range_of_a_basic_attack()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, LargeBoss);
        var hasTelegraph = false;
        var rounds = 0;
        AttackUntil(olga, id, monster, _ => hasTelegraph
            || ++rounds > 60, onMessage: message =>
            hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9400);
        Assert.True(hasTelegraph);
    }

    [Fact]
    public void Magic_defence_reduces_the_damage_of_abilities()
    {
        const int boots = 3031, maxBasicDamage = 2;
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        SendGmCommands(olga, $"-additem {GameMaster} {boots} 1");
        var addedItem = olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        var monster = Summon(olga, LargeBoss);
        var damageWithoutBoots = NextAbilityDamage();
        olga.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{addedItem.id}:0");
        ReceiveAll(olga);
        Assert.Equal(damageWithoutBoots - 2, NextAbilityDamage());

        int NextAbilityDamage()
        {
            var damageTaken = 0;
            AttackUntil(olga, id, monster, _ => damageTaken > 0, onMessage: message =>
            {
                if (message.objectData is SpriteInjuredData { injure: > maxBasicDamage } damage && damage.injuredRoleID == id)
                    damageTaken = damage.injure;
            });
            return damageTaken;
        }
    }

    /// <summary>A stun delays the ability by 2 s. Until then its telegraph and the warning above the monster have to stay.</summary>
    [Fact]
    public void Player_who_arrives_during_a_delayed_ability_sees_its_telegraph()
    {
        const int hold = 106, ability = 910;
        var olga = EnterWorld(GameMaster, out var id);
        var dora = EnterWorld("dora", out var friend);
        SkillTests.Learn(dora, friend, hold);
        var monster = Summon(olga, LargeBoss);
        var hasTelegraph = false;
        AttackUntil(olga, id, monster, _ => hasTelegraph, onMessage: message => hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO
            && message.GetObject<DecorationData>()!.DecoID == 9400);
        WorldTests.Attack(dora, friend, monster.RoleID, monster.PosX / 100, monster.PosY / 100, hold);
        for (var tenth = 0; tenth < 10; tenth++) AdvanceAndReceive(olga);
        var bert = EnterWorld("bert", out _);
        var messages = ReceiveAll(bert).ConvertAll(static message => message.objectData is SpriteMagicCodeData { magicCode: ability }
            ? "warning" : message.CmdID == (int)CMD_SPR_NEWDECO ? "circle" : "");
        Assert.Equal(["circle", "warning"], messages.Where(static data => data != ""));
    }

    /// <summary>The hero leaves after the ability has landed, but before the server knows whether he has dodged it. On the other map
    /// nothing would revive him.</summary>
    [Fact]
    public void Hero_who_is_defeated_while_changing_maps_arrives_alive()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _);
        AttackUntilTelegraph(olga, id);
        for (var tenth = 0; tenth < 11; tenth++)
        {
            Time.Advance(TimeSpan.FromSeconds(0.1));
            ReceiveAll(bert);
        }
        SendGmCommands(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        SendGmCommands(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        ReceiveAll(bert);
        olga.ReportMapLoaded(id);
        Assert.InRange(bert.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.LifeV, 1, 9999);
    }

    /// <summary>Attacks a boss until its telegraph appears.</summary>
    /// <returns>The remaining life of the boss.</returns>
    private double AttackUntilTelegraph(TestPlayer olga, int id)
    {
        var monster = Summon(olga, CrushingBoss);
        var hasTelegraph = false;
        var remainingLife = 0.0;
        AttackUntil(olga, id, monster, life => (remainingLife = life) >= 0
            && hasTelegraph, onMessage: message => hasTelegraph |= message.CmdID == (int)CMD_SPR_NEWDECO
            && message.GetObject<DecorationData>()!.DecoID == 9300);
        return remainingLife;
    }

    /// <summary>The client may have sent the request before the defeat, and waits for the answer.</summary>
    [Fact]
    public void Defeated_hero_cannot_enter_a_dungeon()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, Boss);
        var isDefeated = false;
        AttackUntil(olga, id, monster, _ => isDefeated,
            onMessage: message => isDefeated |= message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
                && damage.injuredRoleID == id);
        olga.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:9:0");
        Assert.Contains(ReceiveAll(olga), static message => message.CmdID == (int)CMD_SPR_MAPCHANGE
            && message.GetObject<SCMapChange>()!.State < 0);
    }

    [Fact]
    public void Monster_resets_when_its_only_opponent_changes_maps()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, Boss);
        AttackUntil(olga, id, monster, static life => life < BossLife);
        SendGmCommands(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        for (var i = 0; i < 10; i++) AdvanceAndUpdate();
        SendGmCommands(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        var seen = ReceiveAll(olga).Where(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER)
            .Select(static message => message.GetObject<MonsterData>()!);
        Assert.Equal(BossLife, seen.First(one => one.RoleID == monster.RoleID).LifeV);
    }

    /// <summary>If the client never reports that its loading screen has closed, the server assumes it after ten seconds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_fight_begins_before_the_loading_screen_has_closed(bool isReported)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, HarmlessBoss);
        SendGmCommands(olga, "-moveto 2 2550 550");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.ReportMapLoaded(id);
        SendGmCommands(olga, "-moveto 1 3250 1450");
        olga.Client.Wait((int)CMD_SPR_MAPCHANGE);
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        for (var i = 0; i < 90; i++)
        {
            if (i % 10 == 0) WorldTests.Attack(olga, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            Assert.DoesNotContain(AdvanceAndReceive(olga), IsAttack);
        }
        if (isReported) olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        var wait = 0;
        while (!AdvanceAndReceive(olga).Exists(IsAttack)) Assert.True(++wait < 50);
        Assert.Equal(isReported, wait < 10);

        static bool IsAttack(SVSocketConnectEventArgs message) => message.CmdID is (int)CMD_SPR_ACTTION or (int)CMD_SPR_MAGICCODE;
    }

    /// <summary>The client does not report that the loading screen has closed, and a potion is used meanwhile. If the hero regenerated, he
    /// could win by reconnecting often.</summary>
    [Fact]
    public void Hero_does_not_regenerate_while_he_is_protected_after_a_reconnect()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, $"-setlev {GameMaster} 12");
        var isDamaged = false;
        AttackUntil(olga, id, Summon(olga, Boss), _ => isDamaged,
            onMessage: message => isDamaged |= message.objectData is SpriteInjuredData damage && damage.injuredRoleID == id
                && damage.injure > 0);
        olga.JoinGameServer();
        var potion = olga.Enter(id).GoodsDataList!.Find(static goods => goods.GoodsID == 1001)!;
        olga.Ask(CMD_PLAY_GAME, $"{id}");
        olga.Client.Send((int)CMD_SPR_USEGOODS,
            new CS_SprUseGoods { RoleId = id, DbId = (int)potion.Id, GoodsId = potion.GoodsID, UseNum = 1 }.toBytes());
        var isRegenerating = false;
        for (var i = 0; i < 90; i++) isRegenerating |= AdvanceAndReceive(olga).Exists(IsRegeneration);
        Assert.False(isRegenerating);
        olga.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
        for (var i = 0; i < 60; i++) isRegenerating |= AdvanceAndReceive(olga).Exists(IsRegeneration);
        Assert.True(isRegenerating);

        bool IsRegeneration(SVSocketConnectEventArgs message) =>
            message.CmdID == (int)CMD_SPR_RELIFE && message.GetObject<SpriteRelifeData>()!.roleID == id;
    }

    /// <summary>Two dodges do not lead the hero far away. After three, the way back would take most of the stun.</summary>
    [Theory]
    [InlineData(DoubleAttackBoss, 3)]
    [InlineData(TripleAttackBoss, 4)]
    public void Boss_is_stunned_for_longer_after_a_long_combo(int monsterID, int expected)
    {
        var olga = EnterWorld(GameMaster, out var id);
        var monster = Summon(olga, monsterID);
        var seconds = 0;
        AttackUntil(olga, id, monster, _ => seconds > 0, onMessage: message =>
        {
            if (message.objectData is SC_StatusData { StatusID: (int)RoleStatusIDs.Stunned } status && status.RoleID == monster.RoleID)
                seconds = status.SlotSeconds;
        });
        Assert.Equal(expected, seconds);
    }

    /// <summary>Bert could use the staff, but has hit the boss only once, so he is not a winner.</summary>
    [Fact]
    public void Monster_drops_only_items_that_its_winners_can_use()
    {
        const int ring = 2003;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID, occupation: 1);
        var monster = Summon(olga, Boss);
        AttackUntil(bert, bertID, monster, static life => life < BossLife, skill: 200);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        var messages = AttackUntil(olga, id, monster, static life => life == 0);
        Assert.Equal([ring], messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK)
            .Select(static message => message.GetObject<NewGoodsPackData>()!.goodsID));
    }

    /// <summary>Olga has killed the boss alone, but does not even see the staff, because she could neither use it nor give it to
    /// Bert.</summary>
    [Fact]
    public void Item_for_one_occupation_is_reserved_for_the_teammate_who_can_use_it()
    {
        const int staff = 2002;
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out _, occupation: 1);
        TeamTests.FormTeam(olga, bert);
        SendGmCommands(olga, $"-setlev {GameMaster} 100");
        Assert.Equal([Ring], DroppedItems(AttackUntil(olga, id, Summon(olga, Boss), static life => life == 0), out _));
        Assert.Equal([staff, Ring], DroppedItems(ReceiveAll(bert), out _));
        AdvanceAndUpdate(91);
        AdvanceAndUpdate();
        Assert.Equal([staff], ReceivedItems(bert));
        Assert.Equal([Ring], ReceivedItems(olga));
    }

    /// <summary>Carl has hit the elite once, and Dora joins the team before the kill. Neither of them has won, so they can never take the
    /// loot. The loot of a common monster is free for all after a while.</summary>
    [Fact]
    public void Loot_of_an_elite_is_visible_only_to_its_winners()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        var dora = EnterWorld("dora", out _);
        TeamTests.FormTeam(olga, bert);
        var monster = Summon(olga, Elite);
        AttackUntil(carl, carlID, monster, static life => life < BossLife);
        SendGmCommands(olga, $"-setlev {GameMaster} 20");
        AttackUntil(olga, id, monster, static life => life < BossLife / 4);
        SendGmCommands(olga, $"-setlev {GameMaster} 1");
        AttackUntil(olga, id, monster, static life => life < BossLife / 12);
        TeamTests.FormTeam(olga, dora);
        Assert.Equal([Apple, Coins, Ring], DroppedItems(AttackUntil(olga, id, monster, static life => life == 0), out var dropIDs));
        Assert.Equal([Apple, Coins, Ring], DroppedItems(ReceiveAll(bert), out var others));
        Assert.Equal((dropIDs[^1], 5), (others[^1], dropIDs.Union(others).Count()));
        foreach (var other in new[] { carl, dora })
        {
            Assert.Empty(DroppedItems(ReceiveAll(other), out _));
            PickUp(other, dropIDs);
        }
        PickUp(bert, dropIDs);
        AdvanceAndUpdate(61);
        foreach (var other in new[] { carl, dora })
        {
            PickUp(other, dropIDs);
            Assert.Empty(ReceivedItems(other));
        }
        Assert.Equal([Ring], ReceivedItems(bert));
        PickUp(bert, others);
        Assert.Equal([Apple], ReceivedItems(bert));
        AdvanceAndUpdate(30);
        AdvanceAndUpdate();
        Assert.Equal([Apple], ReceivedItems(olga));
    }

    /// <summary>The winner's bag is full when the monster dies.</summary>
    [Theory]
    [InlineData("stays")]
    [InlineData("changes maps")]
    [InlineData("is disconnected")]
    [InlineData("is defeated")]
    public void Loot_that_was_not_picked_up_is_delivered_to_its_winner(string state)
    {
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        var monster = Summon(olga, Elite);
        SendGmCommands(olga, "-setlev anna 100", "-additem anna 2001 58");
        Assert.Equal([Apple, Coins, Ring], DroppedItems(AttackUntil(anna, id, monster, static life => life == 0), out var dropIDs));
        if (state == "changes maps") anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
        if (state == "is disconnected") anna.JoinGameServer();
        if (state == "is defeated")
        {
            SendGmCommands(olga, "-setlev anna 1", "-moveto 1 3250 1650", $"-summon {DeadlyMonster} 3");
            for (var isAlive = true; isAlive;)
                isAlive = !AdvanceAndReceive(anna)
                    .Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id);
        }
        AdvanceAndUpdate(61);
        PickUp(bert, dropIDs);
        AdvanceAndUpdate(30);
        if (state == "is disconnected") Assert.DoesNotContain(anna.Enter(id).GoodsDataList!, static item => item.GoodsID is Apple or Ring);
        if (state is "changes maps" or "is disconnected") anna.ReportMapLoaded(id);
        Assert.Empty(ReceivedItems(bert));
        if (state == "is defeated") SendGmCommands(olga, "-recover anna");
        ReceiveAll(olga);
        if (state == "stays")
            Assert.Equal([$"{Apple}", $"{Ring}"],
                Assert.Single(ReceiveAll(anna).Where(static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGNEW)
                .Select(static message => message.GetObject<NotityInfo>()!.ExtTagText), static goods =>
                    goods.Length > 0).Split(',').Order());
        foreach (var item in new[] { 4, 5 }) anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{item}:1");
        AdvanceAndUpdate();
        Assert.Equal([Apple, Ring], ReceivedItems(anna));
        AdvanceAndUpdate(30);
        Assert.Empty(ReceivedItems(anna));
    }

    /// <summary>Returns the items that a player has seen drop.</summary>
    /// <param name="dropIDs">Receives their IDs on the map.</param>
    private static List<int> DroppedItems(List<SVSocketConnectEventArgs> messages, out List<int> dropIDs)
    {
        var drops = messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWGOODSPACK)
            .Select(static message => message.GetObject<NewGoodsPackData>()!).ToList();
        dropIDs = drops.ConvertAll(static droppedItem => droppedItem.autoID);
        return drops.ConvertAll(static droppedItem => droppedItem.goodsID);
    }

    private static void PickUp(TestPlayer player, List<int> dropIDs) =>
        dropIDs.ForEach(pack => player.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{player.RoleID}:{pack}"));

    private static IEnumerable<int> ReceivedItems(TestPlayer player) =>
        ReceiveAll(player).Where(static message => message.CmdID == (int)CMD_SPR_ADD_GOODS)
            .Select(static message => message.GetObject<AddGoodsData>()!.goodsID).Order();

    private static MonsterData Summon(TestPlayer master, int monsterID)
    {
        SendGmCommands(master, $"-summon {monsterID} 1");
        while (true)
            if (master.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { } monster && monster.ExtensionID == monsterID)
                return monster;
    }

    /// <summary>Attacks a monster until a condition is met. An attack may miss.</summary>
    /// <returns>All messages that the observer has received meanwhile, or the attacker if there is no observer.</returns>
    private List<SVSocketConnectEventArgs> AttackUntil(TestPlayer fighter, int id, MonsterData monster, Func<double, bool> isDone,
        TestPlayer? observer = null, Action<SVSocketConnectEventArgs>? onMessage = null, int skill = 100)
    {
        var messages = new List<SVSocketConnectEventArgs>();
        var life = double.MaxValue;
        for (var i = 0; !isDone(life); i++)
        {
            Assert.True(i < 300);
            if (i % 10 == 0) WorldTests.Attack(fighter, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill);
            foreach (var message in AdvanceAndReceive(observer ?? fighter))
            {
                messages.Add(message);
                onMessage?.Invoke(message);
                if (message.objectData is SpriteInjuredData damage && damage.injuredRoleID == monster.RoleID) life = damage.injuredRoleLife;
            }
        }
        return messages;
    }

    /// <summary>Returns true if the message shows that the monster has begun to rest, false if it has stopped; null for other
    /// messages.</summary>
    private static bool? IsRestingShown(SVSocketConnectEventArgs message, MonsterData monster) =>
        message.CmdID == (int)CMD_SPR_NOTIFYOTHERBUFFERDATA
            && message.GetObject<OtherBufferData>() is { BufferID: MonsterBuffs.Resting } buff
            && buff.RoleID == monster.RoleID ? buff.BufferSecs > 0 : null;

    private static int ExperienceOf(List<SVSocketConnectEventArgs> messages, int id) =>
        messages.Where(message => message.CmdID == (int)CMD_SPR_EXPCHANGE && message.SVFields![0] == $"{id}")
            .Sum(static message => int.Parse(message.SVFields![3]));
}
