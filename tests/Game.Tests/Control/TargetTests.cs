using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Targets of key presses and auto-attack, and when the leader is in combat.</summary>
public sealed class TargetTests : CombatTestBase
{
    /// <summary>Regression: while several monsters attacked, the arrow flashed up whenever one of them died.</summary>
    [Fact]
    public void Quest_arrow_is_hidden_while_the_leader_is_attacked()
    {
        LoadMap(1, 1, []);
        Super.GData.LeadInfo.MapCode = 1;
        Super.GData.LeadInfo.TaskTargetPos = new Vector3(12, 0, 1);
        var arrow = new SceneObject("arrow").AddComponent<SpriteLeadDeco>().Transform;
        Assert.True(IsShown());
        var slime = AddMonster(9, 2, 1);
        (slime.AttackingSprite, slime.LastAttackTicks) = (LeaderSprite, Global.GetCorrectLocalTime());
        Assert.False(IsShown());
        LeaderSprite.Action = GActions.Run;
        Assert.True(IsShown());
        LeaderSprite.Action = GActions.Stand;
        slime.VLife = 0;
        Assert.True(IsShown());
        Super.GData.LeadInfo.MapCode = 0;

        bool IsShown()
        {
            GameLoop.Step(0.05);
            return arrow.LocalScale.X > 0;
        }
    }

    /// <summary>The player holds the attack key while the leader follows a friend.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Held_attack_key_interrupts_following_a_player_only_if_an_enemy_is_near(bool hasEnemy)
    {
        LoadMap(1, 1, []);
        AddSprite(GSpriteTypes.Other, 5, 12, 1);
        Scene.StartFollowTarget(5, 1, 1250, 150);
        PlayWithRouteChecks(1);
        Scene.AttackController.IsKeyHeld = true;
        if (hasEnemy) AddMonster(9, 5, 2).SetThe3DGameObjectValue(new SceneObject("enemy"));
        Scene.ReStartFollowTarget(5, 1, 1250, 650);
        PlayWithRouteChecks(12);
        Assert.Equal(hasEnemy, _casts.Count > 0);
        if (hasEnemy) Kill(ObjectsManager.FindSprite(9)!);
        LeaderSprite.Action = GActions.Stand;
        PlayWithRouteChecks(12);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(12, 6)), 0, 300);
    }

    /// <summary>The player attacks without a selected enemy, and his quest needs wolves.</summary>
    [Theory]
    [InlineData(4, 0, 12)]
    [InlineData(7, 0, 11)]
    [InlineData(4, 11, 11)]
    public void Attack_without_target_prefers_quest_monsters_of_similar_distance(int wolf, int attacker, int expected)
    {
        StartWolfQuest();
        LoadMap(1, 1, []);
        AddMonster(11, 3, 1);
        AddMonster(12, wolf, 1).ExtensionID = Wolf;
        foreach (var id in new[] { 11, 12 }) ObjectsManager.FindSprite(id)!.SetThe3DGameObjectValue(new SceneObject($"{id}"));
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(attacker);
        Assert.Equal(expected, Scene.FindEnemyForAttack(1000)?.RoleID);
    }

    /// <summary>A river with a bridge in some row separates the leader from one enemy. The other one is farther away on his
    /// side.</summary>
    [Theory]
    [InlineData(14, 9, 12)]
    [InlineData(2, 9, 11)]
    [InlineData(14, 15, 11)] // out of reach
    public void Attack_without_target_avoids_long_detours(int bridgeRow, int other, int expected)
    {
        LoadMap(4, 1, [.. Enumerable.Range(0, 16).Select(row => row == bridgeRow ? "" : "......#")]);
        foreach (var enemy in new[] { AddMonster(11, 8, 1), AddMonster(12, 4, other) })
            enemy.SetThe3DGameObjectValue(new SceneObject("enemy"));
        Assert.Equal(expected, Scene.FindEnemyForAttack(1000)?.RoleID);
    }

    /// <summary>The camera looks east. One enemy is visible 9 m ahead, the other one is behind the camera.</summary>
    [Theory]
    [InlineData(5, true, 11)]
    [InlineData(2, true, 12)] // close by
    [InlineData(5, false, 12)]
    public void Attack_without_target_prefers_visible_enemies(int distanceBehind, bool hasVisibleEnemy, int expected)
    {
        LoadMap(6, 1, []);
        if (hasVisibleEnemy) Stand(11, 15);
        Stand(12, 6 - distanceBehind);
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Global.MainCamera.Transform.Position = Place(LeaderSprite);
        Global.MainCamera.Transform.Rotation = Angles.LookAlong(Vector3.UnitX);
        var found = Scene.FindEnemyForAttack(1000)?.RoleID;
        Global.MainCamera = null;
        Assert.Equal(expected, found);

        void Stand(int id, int x)
        {
            var enemy = AddMonster(id, x, 1);
            var body = new SceneObject($"{id}");
            enemy.SetThe3DGameObjectValue(body);
            body.Transform.Position = Place(enemy);
        }

        static Vector3 Place(GSprite sprite) => new(sprite.cx / 100f, 0, sprite.cy / 100f);
    }

    /// <summary>Spectators of the fight get no warning.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(9, false)]
    public void Warning_of_an_elite_is_shown_only_to_threatened_players(int x, bool isWarned)
    {
        LoadMap(1, 1, []);
        AddElite(x);
        Scene.Telegraphs.Add(new DecorationData
        {
            DecoID = 9200,
            MapCode = Scene.MapCode,
            PosX = x * 100 + 50,
            PosY = 150,
            OwnerID = 9,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60_000
        });
        Super.goodsHintDict.Clear();
        Scene.ServerMagicCode(9, Scene.MapCode, MonsterCharge);
        Assert.Equal(isWarned, Super.goodsHintDict.Count > 0);
        Super.goodsHintDict.Clear();
    }

    [Fact]
    public void Boss_warning_after_the_leaders_death_is_shown_again()
    {
        LoadMap(1, 1, []);
        var boss = AddElite(3);
        Assert.Equal((1, 0), (Told(), Told()));
        Scene.ServerRealive(Leader.RoleID, Cell(7, 1).X, Cell(7, 1).Y, 0, Scene.MapCode);
        Assert.Equal(1, Told());

        int Told()
        {
            Super.goodsHintDict.Clear();
            Scene.WarnOfBossAttacks(boss);
            var hintCount = Super.goodsHintDict.Count;
            Super.goodsHintDict.Clear();
            return hintCount;
        }
    }

    /// <summary>Each step selects a target (0 for a click on the ground), attacks, and checks which enemy is attacked.</summary>
    [Fact]
    public void Attacks_in_a_boss_fight_return_to_the_boss()
    {
        LoadMap(3, 1, []);
        Seen(9, 5, 1).MonsterType = MonsterTypes.Boss;
        Seen(8, 4, 1);
        Seen(10, 3, 3);
        // A selected enemy is attacked until it dies. Afterwards the leader returns to the boss.
        foreach (var (chosen, attacked) in new[] { (0, 8), (9, 9), (0, 9), (10, 10), (0, 10) })
            Assert.Equal((chosen, attacked), (chosen, Attack(chosen)));
        Scene.ServerInjured(Leader.RoleID, 10, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Assert.Equal(9, Attack(0));
        // After the leader's death his attacks still prefer the boss.
        Scene.ProcessLeaderDead(null, EventArgs.Empty);
        Assert.Equal(9, Attack(0));
        // The boss is left behind, and forgotten in the next fight.
        LeaderSprite.Coordinate = Cell(14, 14);
        Seen(11, 13, 14);
        Assert.Equal(11, Attack(0));
        LeaderSprite.Coordinate = Cell(3, 1);
        Assert.Equal(8, Attack(0));

        GSprite Seen(int id, int x, int y)
        {
            var monster = AddMonster(id, x, y);
            monster.SetThe3DGameObjectValue(new SceneObject($"{id}"));
            return monster;
        }

        int Attack(int chosen)
        {
            Scene.SelectedTargetID = chosen;
            Scene.AttackController.Cancel();
            Scene.AttackSelected();
            Play(1);
            return Scene.AttackingTargetID;
        }
    }

    /// <summary>The leader attacks, or he is attacked.</summary>
    [Theory]
    [InlineData(7, 9)]
    [InlineData(9, 7)]
    public void Combat_starts_with_a_hit_and_ends_seconds_after_the_last(int attacker, int victim)
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"), ("TurnZhanDou", "5"));
        LoadMap(1, 1, []);
        var wolf = AddMonster(9, 3, 1);
        wolf.Start();
        Leader.LastHorseID = 1;
        Assert.True(Global.CanAutoUseHorse());
        foreach (var pause in new[] { 3, 4 })
        {
            Scene.ServerInjured(attacker, victim, 0, 1, 9, 1, 0, 0, 0, 0, 0, 0);
            Play(pause);
            LeaderSprite.OnFrameRender();
            Assert.Equal((true, false, true), (LeaderSprite.FightState > 0, Global.CanAutoUseHorse(), Leader.BufferDataList!.Count == 1));
        }
        Play(2);
        LeaderSprite.OnFrameRender();
        Assert.Equal((0L, true), (LeaderSprite.FightState, Global.CanAutoUseHorse()));
        // A walking monster shows no hit animation, or it would slide.
        Scene.ServerLinearMove(9, GActions.Walk, 950, 150, 0.2, 0, 0, [3, 1, 9, 1]);
        Play(0.2);
        Scene.ServerInjured(7, 9, 0, 1, 8, 1, 0, 0, 0, 0, 0, 0);
        Assert.Equal(GActions.Walk, wolf.Action);
    }

    /// <summary>The player clicks on the ground to dodge, which ends the attack. The camera must still show the boss.</summary>
    [Theory]
    [InlineData(true, 6, 3, true)]
    [InlineData(true, 10, 3, false)]    // healed completely
    [InlineData(true, 6, 14, false)]    // left behind
    [InlineData(false, 6, 3, false)]
    public void Opponent_after_a_sidestep_is_still_the_wounded_boss(bool isBoss, int life, int cell, bool isSeen)
    {
        LoadMap(3, 1, []);
        var enemy = AddMonster(9, 5, 1);
        enemy.SetThe3DGameObjectValue(new SceneObject("enemy"));
        if (isBoss) enemy.MonsterType = MonsterTypes.Boss;
        enemy.VLife = life;
        enemy.VLifeMax = 10;
        Scene.SelectedSprite = enemy;
        Scene.AttackSelected();
        Play(1);
        Assert.Equal(enemy, Scene.Targets.Opponent);
        Scene.SelectedSprite = null;
        Scene.AttackController.Cancel();
        LeaderSprite.Coordinate = Cell(cell, cell);
        Assert.Equal(isSeen ? enemy : null, Scene.Targets.Opponent);
    }

    [Fact]
    public void Attack_on_a_player_in_a_safe_zone_shows_one_hint()
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"), ("ConstPKNeedLevel", "1"));
        LoadMap(1, 1, ["", "........SSS"]);
        (Leader.Level, LeaderSprite.PKMode) = (5, GPKModes.Whole);
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = 5 };
        var enemy = Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 9, 7, 1);
        Scene.AttackSelected();
        Play(0.3);
        enemy.Coordinate = Cell(9, 1);
        Play(5);
        Assert.Equal((null, 1), (Scene.AttackController.ApproachCast, Super.goodsHintDict.Values.Sum(static copies => copies.Count)));
    }

    /// <summary>The selected and the attacked enemy both have a ring on the ground. Without this rule two rings would be visible.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void New_selection_clears_the_attacked_enemy(int next)
    {
        LoadMap(1, 1, []);
        AddMonster(10, 1, 5);
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Assert.Equal((9, 9), (Scene.SelectedTargetID, Scene.AttackingTargetID));
        Scene.SelectedTargetID = next;
        Assert.Equal((next, 0), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>The leader fights one enemy, which the player selected before the warning, after it or not at all. Another enemy announces
    /// an attack that can be interrupted, or is stunned. Checks the target of the next key press.</summary>
    [Theory]
    [InlineData("misses", BasicAttack, 10)]
    [InlineData("misses", StrongSkill, 10)]
    [InlineData("misses", 0, 9)] // auto-attack keeps its target
    [InlineData("misses", BasicAttack, 10, "before")]
    [InlineData("misses", BasicAttack, 9, "after")]
    [InlineData("misses twice", BasicAttack, 10)] // the second hit misses too
    [InlineData("misses afar", BasicAttack, 9)] // the attack was aimed at another player
    [InlineData("misses", BasicAttack, 9, "", MonsterTypes.Boss)]
    [InlineData("misses", StrongSkill, 9, "", MonsterTypes.Boss)]
    [InlineData("summons", BasicAttack, 9)] // a basic attack cannot interrupt it
    [InlineData("summons", StrongSkill, 10)]
    [InlineData("summons", StrongSkill, 10, "", MonsterTypes.Boss)]
    [InlineData("summons", 0, 9)]
    [InlineData("summons", StrongSkill, 10, "before")]
    [InlineData("summons", StrongSkill, 9, "after")]
    [InlineData("summons", StrongSkill, 10, "friend")] // a friend is selected
    [InlineData("summons against another", StrongSkill, 9)]
    public void Key_press_prefers_interruptible_and_stunned_enemies(string announcement, int skill, int expected, string clicked = "",
        MonsterTypes first = MonsterTypes.Normal)
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        var enemy = AddMonster(9, 2, 1);
        enemy.MonsterType = first;
        enemy.Start();
        var friend = AddSprite(GSpriteTypes.Other, 12, 1, 4);
        var other = AddMonster(10, 1, 3);
        other.AttackingSprite = announcement.EndsWith("another") ? friend : LeaderSprite;
        if (clicked == "before") Scene.SelectedTargetID = 9;
        Scene.AttackSelected();
        Play(1);
        if (announcement.StartsWith("summons")) Scene.ServerMagicCode(10, Scene.MapCode, MonsterSummon);
        else
        {
            Scene.Telegraphs.Add(new DecorationData
            {
                DecoID = 9100,
                MapCode = Scene.MapCode,
                PosX = announcement.EndsWith("afar")
                ? 850 : 150,
                PosY = 150,
                OwnerID = 10,
                StartTicks = Global.GetCorrectLocalTime(),
                MaxLiveTicks = 500
            });
            for (var parts = announcement.EndsWith("twice") ? 2 : 1; parts > 0; parts--)
            {
                Scene.ServerMagicCode(10, Scene.MapCode, MonsterCharge);
                Play(0.8);
            }
            other.AddBuff(StunEffect, StatusEffects.Endless);
        }
        Play(0.1);
        if (clicked == "after") Scene.SelectedTargetID = 9;
        if (clicked == "friend") Scene.SelectedTargetID = 12;
        if (skill == BasicAttack) Scene.AttackSelected();
        else if (skill != 0) Scene.ExternalSkillAttack(skill, true);
        Assert.Equal(expected, Scene.SelectedTargetID);
        Play(2);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    /// <summary>Two enemies are stunned, and the leader fights the one that is farther away.</summary>
    [Fact]
    public void Key_press_with_two_stunned_enemies_keeps_the_current_one()
    {
        LoadMap(1, 1, []);
        GSprite[] enemies = [AddMonster(9, 1, 3), AddMonster(10, 2, 1)];
        Scene.SelectedTargetID = 9;
        Scene.AttackSelected();
        Play(1);
        foreach (var enemy in enemies)
        {
            Scene.Telegraphs.Add(new DecorationData
            {
                AutoID = enemy.RoleID,
                DecoID = 9100,
                MapCode = Scene.MapCode,
                PosX = 150,
                PosY = 150,
                OwnerID = enemy.RoleID,
                StartTicks = Global.GetCorrectLocalTime(),
                MaxLiveTicks = 500
            });
            Scene.ServerMagicCode(enemy.RoleID, Scene.MapCode, MonsterCharge);
        }
        Play(0.8);
        foreach (var enemy in enemies) enemy.AddBuff(StunEffect, StatusEffects.Endless);
        Play(0.1);
        Scene.AttackSelected();
        Assert.Equal(9, Scene.SelectedTargetID);
    }

    /// <summary>A common enemy that has reset and healed is left for others. A boss is followed, and so is an enemy that only heals itself
    /// during the fight.</summary>
    [Theory]
    [InlineData(MonsterTypes.Boss, true, 9)]
    [InlineData(MonsterTypes.Normal, true, 10)]
    [InlineData(MonsterTypes.Normal, false, 9)]
    public void Auto_fight_after_a_reset_pursues_only_bosses(MonsterTypes rank, bool isResetting, int expected)
    {
        const int Boss = 102;
        LoadMap(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Boss] = new MonsterVO { ID = Boss, MonsterType = (int)rank, Camp = 2, Select = 1 };
        var enemy = Scene.SelectedSprite = AddMonster(9, 2, 1);
        (enemy.ExtensionID, enemy.MonsterType, enemy.VLifeMax, Global.Data.AutoFightData!.DontAttackBigBoss) = (Boss, rank, 20, false);
        PlayAutoFight(1);
        AddMonster(10, 1, 2);
        if (isResetting)
        {
            enemy.Coordinate = Cell(8, 1);
            enemy.AddBuff(MonsterBuffs.Resting, StatusEffects.Endless);
        }
        Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        PlayAutoFight(4);
        Assert.Equal((expected, expected), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    [Fact]
    public void Retaliation_keeps_the_selected_enemy()
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 7, 1);
        Scene.AutoRetaliation.Start(AddMonster(10, 2, 1));
        Play(1);
        Assert.Equal((9, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>Adds an elite with role id 9 that has a charge.</summary>
    private GSprite AddElite(int x)
    {
        const int Elite = 111;
        ConfigMonsters.MonsterXmlNode[Elite] = new MonsterVO { ID = Elite, MonsterType = 301, SkillIDs = [MonsterCharge] };
        var enemy = AddMonster(9, x, 3);
        enemy.ExtensionID = Elite;
        enemy.MonsterType = MonsterTypes.Rarity;
        return enemy;
    }
}
