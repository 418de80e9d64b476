using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Attacks of the player: auto-attack, queued skills, and the choice of the next enemy.</summary>
public sealed class AttackTests : CombatTestBase
{
    [Fact]
    public void Attack_key_with_distant_enemy_approaches_and_attacks_until_its_death()
    {
        LoadMap(1, 1, []);
        var slime = AddMonster(9, 7, 1);
        Scene.SelectedSprite = slime;
        Scene.AttackSelected();
        Play(1.5);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, slime.Coordinate), 0, 260);
        Play(3);
        Assert.InRange(_casts.Count(static skill => skill == BasicAttack), 4, 8);
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        _casts.Clear();
        Play(2);
        Assert.Empty(_casts);
        Assert.Equal((AutoAttack.None, 0), (Scene.LeaderAutoAttack, Scene.AttackingTargetID));
    }

    /// <summary>The basic attack works along eight directions only. Regression: the leader got stuck at the rock, depending on his exact
    /// starting point.</summary>
    [Fact]
    public void Approach_past_a_rock_reaches_the_enemy()
    {
        for (var start = 500; start < 600; start += 5)
        {
            Scene.Close();
            LoadMap(12, 5, ["", "", "", "", "", "...........#"]);
            LeaderSprite.Coordinate = new Point(1250, start);
            Scene.SelectedSprite = AddMonster(9, 6 + start / 5 % 3, 7);
            Scene.AttackSelected();
            Play(4 + start % 10 * 0.01);
            Assert.Null(Scene.AttackController.ApproachCast);
        }
    }

    /// <summary>A click has sent the leader a few steps away. An attack replaces this walk, even after a knockback has interrupted it, and
    /// he does not go on walking after the fight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Attack_during_a_walk_replaces_the_walk(bool isKnockedBack)
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = AddMonster(9, 1, 7);
        Scene.GoTo(LeaderSprite, Cell(10, 1));
        Play(0.3);
        if (isKnockedBack) Scene.CMD_SPR_BUMPRespond(LeaderSprite.RoleID, 150, 150, 0, 2, 0, 0.1f, 0);
        Play(0.2);
        Scene.ExternalSkillAttack(StrongSkill, true);
        PlayWithRouteChecks(12);
        // The leader walks into range first, and then casts the requested skill.
        Assert.Equal([StrongSkill, StrongSkill], _casts.Take(2));
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        LeaderSprite.Action = GActions.Stand;
        PlayWithRouteChecks(8);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(1, 7)), 0, 350);
    }

    /// <summary>The leader is on a route. He attacks the enemy first, if he can reach it, and then continues the route.</summary>
    [Theory]
    [InlineData("dies", true)]
    [InlineData("is in range", true)]
    [InlineData("disappears", false)]
    [InlineData("is across a river", false)]
    public void Route_interrupted_by_an_attack_continues_after_the_fight(string enemyState, bool isAttacked)
    {
        LoadMap(1, 1, enemyState == "is across a river" ? [.. Enumerable.Repeat("", 5), new string('#', 16)] : []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = enemyState == "is in range" ? AddMonster(9, 5, 2) : AddMonster(9, 4, 8);
        Assert.True(Scene.AutoFindRoad(1, Cell(13, 1), ArrivalAction.None));
        PlayWithRouteChecks(2);
        Scene.ExternalSkillAttack(StrongSkill, true);
        PlayWithRouteChecks(2);
        if (enemyState == "disappears") Scene.ServerRoleLeave(9);
        PlayWithRouteChecks(14);
        Assert.Equal(isAttacked, Scene.SelectedSprite is { } selected && Global.InCircle(LeaderSprite.Coordinate, selected.Coordinate, 350)
            && _casts.Count > 2);
        // The leader walks into range first, and then casts the requested skill.
        if (enemyState == "dies") Assert.Equal([StrongSkill, StrongSkill], _casts.Take(2));
        if (isAttacked) Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        LeaderSprite.Action = GActions.Stand;
        PlayWithRouteChecks(16);
        Assert.False(Global.HasRoute);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(13, 1)), 0, 200);
    }

    /// <summary>Regression: after a web the leader stood idle if he had attacked at once.</summary>
    [Theory]
    [InlineData(BasicAttack)]
    [InlineData(StrongSkill)]
    public void Attack_requested_while_rooted_starts_when_the_leader_is_free(int skill)
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.ServerRoleStatusChanged(LeaderSprite.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 1, 0);
        if (skill == BasicAttack) Scene.AttackSelected();
        else Scene.ExternalSkillAttack(skill, true);
        Assert.Empty(_casts);
        Play(1.3);
        Assert.Equal(skill, _casts.FirstOrDefault());
    }

    /// <summary>Regression: with high latency the leader attacked 25 % less often.</summary>
    [Fact]
    public void Cooldown_with_late_server_answer_counts_from_the_cast()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Play(0.5);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, StrongSkill);
        Assert.InRange(CooldownManager.PublicCd, 0, 0.35);
        Assert.InRange(CooldownManager.GetSkillCoolDownTimes(StrongSkill), 3.4, 3.6);
        // The next character has no cooldowns.
        CooldownManager.ResetForNewRole();
        Assert.Equal((false, 0), (CooldownManager.IsInPublicCD(), CooldownManager.GetSkillCoolDownTimes(StrongSkill)));
    }

    /// <summary>Regression: the second press came before the server's answer. It was queued, and the skill was cast again after the
    /// cooldown.</summary>
    [Fact]
    public void Skill_key_pressed_twice_with_high_latency_casts_once()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 1000;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Play(0.12);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Play(0.1);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, StrongSkill);
        Play(5);
        Assert.Single(_casts, StrongSkill);
    }

    /// <summary>Regression: a queued skill kept its old end point, which lay behind the leader by the time it was cast.</summary>
    [Fact]
    public void Queued_direction_skill_while_running_keeps_its_direction()
    {
        LoadMap(1, 1, []);
        CooldownManager.PublicCd = 0.5f;
        Scene.ExternalSkillAttack(DirectionSkill, true, 0.7f, 0.7f);
        var aimed = Scene.AttackController.QueuedCast!.TargetPosition;
        var from = LeaderSprite.Coordinate;
        LeaderSprite.Coordinate = Cell(9, 9);
        Play(0.8);
        Assert.Equal([DirectionSkill], _casts);
        Assert.Equal((aimed.X - from.X, aimed.Y - from.Y),
            (LeaderSprite.EnemyTarget.X - LeaderSprite.cx, LeaderSprite.EnemyTarget.Y - LeaderSprite.cy));
    }

    /// <summary>Regression: a skill that was queued while running replaced the requested attack, and releasing one key before pressing the
    /// next one dropped both.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Attacks_requested_while_running_start_after_a_turn_or_stop(bool isTurning)
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        var joystick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        Pull(new Vector2(28, 28));
        Scene.AttackSelected();
        Pull(new Vector2(28, 28));
        Scene.ExternalSkillAttack(FriendSkill, true);
        Pull(Vector2.Zero);
        if (isTurning) Pull(new Vector2(-28, 28));
        Play(3);
        EngineObject.DestroyNow(joystick.Host);
        Global.Joystick = null;
        Assert.Equal(isTurning ? [BasicAttack, FriendSkill] : [BasicAttack, FriendSkill, BasicAttack], _casts.Take(3));

        void Pull(Vector2 direction)
        {
            joystick.position = direction;
            Scene.UpdateLeaderDirection(false);
        }
    }

    /// <summary>Regression: the skill was lost if the leader was still in his last attack when the player requested it and then ran. While
    /// he runs, neither a basic attack, nor a charge, nor a skill that is out of range may stop him or lead him back.</summary>
    [Theory]
    [InlineData(FriendSkill, 28, 28, new[] { BasicAttack, FriendSkill })]
    [InlineData(BasicAttack, 28, 28, new[] { BasicAttack })]
    [InlineData(ChargeSkill, 28, 28, new[] { BasicAttack, ChargeSkill })]
    [InlineData(ChargeSkill, -28, -28, new[] { BasicAttack })]
    [InlineData(ChargeSkill, -28, 28, new[] { BasicAttack, ChargeSkill })]
    [InlineData(ChargeSkill, 28, -28, new[] { BasicAttack })]
    [InlineData(SkillAroundLeader, -28, -28, new[] { BasicAttack })]
    [InlineData(SkillAroundLeader, -28, -28, new[] { BasicAttack, SkillAroundLeader }, true)]
    public void Skill_requested_just_before_running_is_cast_unless_it_leads_back(int skill, int firstPull, int secondPull, int[] casts,
        bool isFollowed = false)
    {
        LoadMap(7, 4, []);
        var slime = Scene.SelectedSprite = AddMonster(9, 8, 4);
        var wolf = isFollowed ? AddMonster(10, 7, 5) : null;
        Scene.AttackSelected();
        slime.Coordinate = Cell(14, 4);
        Scene.ExternalSkillAttack(skill, true);
        var joystick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        joystick.position = new Vector2(firstPull, firstPull);
        for (var i = 0; i < 20; i++)
        {
            if (i == 3) joystick.position = new Vector2(secondPull, secondPull);
            if (wolf != null)
                (wolf.Coordinate, wolf.AttackingSprite, wolf.LastAttackTicks) = (LeaderSprite.Coordinate, LeaderSprite,
                    Global.GetCorrectLocalTime());
            Scene.UpdateLeaderDirection(false);
            Play(0.1);
        }
        EngineObject.DestroyNow(joystick.Host);
        Global.Joystick = null;
        Assert.Equal(casts, _casts);
    }

    [Fact]
    public void Approach_to_a_moving_enemy_attacks_its_current_position()
    {
        LoadMap(1, 1, []);
        var slime = Scene.SelectedSprite = AddMonster(9, 8, 1);
        Scene.ExternalSkillAttack(BasicAttack, true);
        Play(0.5);
        slime.Coordinate = Cell(5, 3);
        Play(3);
        Assert.Equal((null, slime.Coordinate), (Scene.AttackController.ApproachCast, LeaderSprite.EnemyTarget));
    }

    [Fact]
    public void Attack_on_a_removed_enemy_stops()
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 12, 1);
        Scene.AttackSelected();
        Play(0.5);
        Assert.Equal(GActions.Run, LeaderSprite.Action);
        _casts.Clear();
        Scene.ServerRoleLeave(9);
        Play(2);
        Assert.Equal((GActions.Stand, 0, null), (LeaderSprite.Action, Scene.AttackingTargetID, Scene.AttackController.ApproachCast));
        Assert.Empty(_casts);
    }

    [Fact]
    public void Attack_key_far_from_the_last_enemy_does_not_lead_back()
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Play(0.5);
        (Scene.SelectedSprite, Scene.LeaderAutoAttack) = (null, AutoAttack.None);
        LeaderSprite.Coordinate = Cell(13, 13);
        Play(2);
        Scene.AttackSelected();
        Play(1);
        Assert.Equal((0, Cell(13, 13)), (Scene.AttackingTargetID, LeaderSprite.Coordinate));
    }

    /// <summary>A wall across the whole map separates the leader from his enemy.</summary>
    [Fact]
    public void Unreachable_enemy_is_given_up_for_the_next_one()
    {
        LoadMap(1, 1, [.. Enumerable.Repeat("......#", 16)]);
        Scene.SelectedSprite = AddMonster(9, 8, 1);
        Scene.AttackSelected();
        Play(4);
        Assert.Equal((GActions.Stand, null, AutoAttack.None),
            (LeaderSprite.Action, Scene.AttackController.ApproachCast, Scene.LeaderAutoAttack));
        Play(30);
        Scene.SelectedSprite = null;
        AddMonster(10, 1, 11);
        PlayAutoFight(4);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    /// <summary>The attack on the first enemy may still be running when the player selects the second one.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(1.2)]
    public void Newly_selected_enemy_is_attacked_until_its_death(double after)
    {
        LoadMap(1, 1, []);
        AddMonster(10, 1, 2);
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Play(after);
        Scene.SelectedTargetID = 10;
        Scene.AttackSelected();
        Play(1);
        _casts.Clear();
        Play(3);
        Assert.Equal((10, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
        Assert.InRange(_casts.Count, 2, 5);
    }

    /// <summary>The chase range is measured from where the current chase began, not the previous one.</summary>
    [Fact]
    public void Chase_range_for_the_second_enemy_starts_anew()
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 9, 9);
        AddMonster(10, 14, 14);
        Scene.AttackSelected();
        for (var steps = 0; LeaderSprite.Action != GActions.Magic && steps < 100; steps++) Play(0.05);
        Scene.SelectedTargetID = 10;
        Scene.AttackSelected();
        Play(3);
        _casts.Clear();
        Play(3);
        Assert.InRange(_casts.Count, 2, 5);
    }

    /// <summary>The player does nothing, holds the attack key, or selects the second enemy before or just after the first one
    /// dies.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 0, 10)]
    [InlineData(false, 9, 10)]
    [InlineData(false, 10, 10)]
    public void Next_enemy_after_a_kill_is_attacked_only_if_requested(bool isKeyHeld, int selectedWhen, int expected)
    {
        LoadMap(1, 1, []);
        AddMonster(10, 1, 3).Start();
        var first = Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Scene.AttackController.IsKeyHeld = isKeyHeld;
        Play(1);
        if (selectedWhen == 9) Scene.SelectedTargetID = 10;
        Kill(first!);
        if (selectedWhen != 9) Scene.SelectedSprite = first; // a click on the dead enemy has no effect
        Assert.NotEqual(9, Scene.SelectedTargetID);
        if (selectedWhen == 10) Scene.SelectedTargetID = 10;
        _casts.Clear();
        Play(2);
        Assert.Equal((expected, expected != 0), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void Attack_key_while_approaching_for_a_skill_keeps_the_skill()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddMonster(9, 9, 1);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Play(0.3);
        Scene.AttackSelected();
        Play(3);
        Assert.Equal([StrongSkill, BasicAttack], _casts.Distinct());
    }

    /// <summary>The player requests the skill shortly before its cooldown ends, and the basic attack in between is for another
    /// enemy.</summary>
    [Fact]
    public void Queued_interrupting_skill_keeps_its_target()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        var stunned = AddMonster(9, 2, 1);
        stunned.Start();
        Scene.Telegraphs.Add(new DecorationData
        {
            DecoID = 9100,
            MapCode = Scene.MapCode,
            PosX = 150,
            PosY = 150,
            OwnerID = 9,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 500
        });
        Scene.ServerMagicCode(9, Scene.MapCode, MonsterCharge);
        Play(0.8);
        stunned.AddBuff(StunEffect, StatusEffects.Endless);
        AddMonster(10, 1, 3).AttackingSprite = LeaderSprite;
        Scene.ServerMagicCode(10, Scene.MapCode, MonsterSummon);
        CooldownManager.AddToSkillDic(StrongSkill, 0.9);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Scene.AttackSelected();
        Assert.Equal((9, 10), (Scene.AttackingTargetID, Scene.AttackController.QueuedCast?.Target?.RoleID));
    }

    [Fact]
    public void Monster_position_after_the_fight_is_ignored()
    {
        LoadMap(1, 1, []);
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, 1, Slime, (int)ExtActionTypes.EXTACTION_KILLMONSTER);
        Play(1);
        Assert.Equal(Cell(1, 1), LeaderSprite.Coordinate);
    }

    [Fact]
    public void Skill_with_a_next_skill_casts_both()
    {
        LoadMap(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!.NextMagicID = StrongSkill;
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.ExternalSkillAttack(BasicAttack, true, 3, 3);
        LeaderSprite.Action = GActions.Stand;
        Scene.ProcessLeaderChangeAction(LeaderSprite, new SpriteChangeActionEventArgs { Action = (int)GActions.Magic });
        Play(1);
        Assert.Equal([BasicAttack, StrongSkill], _casts);
    }

    [Fact]
    public void Skill_requested_between_basic_attacks_is_cast_next()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Play(0.2);
        Scene.ExternalSkillAttack(StrongSkill, true);
        Scene.AttackSelected();
        Play(1);
        Assert.Equal([BasicAttack, StrongSkill], _casts);
    }

    /// <summary>The skill is queued in manual combat, and also in the auto-fight, which would otherwise choose another skill.</summary>
    [Theory]
    [InlineData(0.8, false, true)]
    [InlineData(0.8, true, true)]
    [InlineData(1.5, false, false)]
    public void Skill_requested_shortly_before_its_cooldown_ends_is_queued(double cooldown, bool isAutoFight, bool isCast)
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        Leader.SkillDataListNew!.RemoveAll(static skill => skill.SkillID == AreaSkill);
        foreach (var skill in Leader.SkillDataListNew) skill.AutoUse = 0;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        CooldownManager.AddToSkillDic(StrongSkill, cooldown);
        Scene.ExternalSkillAttack(StrongSkill, true);
        if (isAutoFight) PlayAutoFight(2.5);
        else Play(2.5);
        Assert.Equal(isCast, _casts.Contains(StrongSkill));
    }

    [Fact]
    public void Skill_without_target_is_cast_only_if_aimed()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        Scene.ExternalSkillAttack(StrongSkill, true);
        Assert.Empty(_casts);
        Scene.ExternalSkillAttack(StrongSkill, true, 0, 1);
        Assert.Equal([StrongSkill], _casts);
    }
}
