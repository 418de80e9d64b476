using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What he does after a blow, whom the next one hits, and when a skill comes that has to wait.</summary>
public sealed class AttackTests : FightStage
{
    [Fact]
    public void One_press_brings_the_leader_to_his_enemy_and_lets_him_strike_until_it_falls()
    {
        Draw(1, 1, []);
        var slime = Monster(9, 7, 1);
        Scene.SelectedSprite = slime;
        Scene.AttackSelected();
        Play(1.5);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, slime.Coordinate), 0, 260);
        Play(3);
        Assert.InRange(_casts.Count(static skill => skill == Plain), 4, 8);
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        _casts.Clear();
        Play(2);
        Assert.Empty(_casts);
        Assert.Equal((AutoAttack.None, 0), (Scene.LeaderAutoAttack, Scene.AttackingTargetID));
    }

    /// <summary>His skill strikes along eight directions only. Whether a stone could stop him hung on where he began and when he looked.</summary>
    [Fact]
    public void A_stone_beside_his_way_keeps_nobody_from_his_foe()
    {
        for (var start = 500; start < 600; start += 5)
        {
            Scene.Close();
            Draw(12, 5, ["", "", "", "", "", "...........#"]);
            Hero.Coordinate = new Point(1250, start);
            Scene.SelectedSprite = Monster(9, 6 + start / 5 % 3, 7);
            Scene.AttackSelected();
            Play(4 + start % 10 * 0.01);
            Assert.Null(Scene.AttackController.ApproachCast);
        }
    }

    /// <summary>A click has sent him a few steps away. Whoever strikes then wants to fight, also when a foe has stopped him on his way, and does not run
    /// there after the fight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_takes_the_place_of_a_walk(bool isThrown)
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 1, 7);
        Scene.GoTo(Hero, Cell(10, 1));
        Play(0.3);
        if (isThrown) Scene.CMD_SPR_BUMPRespond(Hero.RoleID, 150, 150, 0, 2, 0, 0.1f, 0);
        Play(0.2);
        Scene.ExternalSkillAttack(Heavy, true);
        Look(12);
        // He has gone nearer for it, and has not forgotten it there.
        Assert.Equal([Heavy, Heavy], _casts.Take(2));
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Hero.Action = GActions.Stand;
        Look(8);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(1, 7)), 0, 350);
    }

    /// <summary>He is on a route. Whom the player wants struck comes first, as far as he can be had; then the hero goes on.</summary>
    [Theory]
    [InlineData("falls", true)]
    [InlineData("stands in reach", true)]
    [InlineData("goes", false)]
    [InlineData("stands behind water", false)]
    public void A_route_waits_for_a_fight_and_goes_on_after_it(string foe, bool isStruck)
    {
        Draw(1, 1, foe == "stands behind water" ? [.. Enumerable.Repeat("", 5), new string('#', 16)] : []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = foe == "stands in reach" ? Monster(9, 5, 2) : Monster(9, 4, 8);
        Assert.True(Scene.AutoFindRoad(1, Cell(13, 1), ArrivalAction.None));
        Look(2);
        Scene.ExternalSkillAttack(Heavy, true);
        Look(2);
        if (foe == "goes") Scene.ServerRoleLeave(9);
        Look(14);
        Assert.Equal(isStruck, Scene.SelectedSprite is { } struck && Global.InCircle(Hero.Coordinate, struck.Coordinate, 350) && _casts.Count > 2);
        // He has gone nearer for it, and has not forgotten it there.
        if (foe == "falls") Assert.Equal([Heavy, Heavy], _casts.Take(2));
        if (isStruck) Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Hero.Action = GActions.Stand;
        Look(16);
        Assert.False(Global.HasRoute);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(13, 1)), 0, 200);
    }

    /// <summary>Whoever was caught by a web and struck back at once stood idle before the spider when he was free.</summary>
    [Theory]
    [InlineData(Plain)]
    [InlineData(Heavy)]
    public void What_is_asked_for_in_a_web_is_done_by_whoever_is_free(int skill)
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 1, 0);
        if (skill == Plain) Scene.AttackSelected();
        else Scene.ExternalSkillAttack(skill, true);
        Assert.Empty(_casts);
        Play(1.3);
        Assert.Equal(skill, _casts.FirstOrDefault());
    }

    /// <summary>Over a long line he would strike a quarter less often.</summary>
    [Fact]
    public void A_blow_rests_from_its_beginning_however_late_the_answer_comes()
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.5);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, Heavy);
        Assert.InRange(CooldownManager.PublicCd, 0, 0.35);
        Assert.InRange(CooldownManager.GetSkillCoolDownTimes(Heavy), 3.4, 3.6);
        // The next hero has struck nobody.
        CooldownManager.ResetForNewRole();
        Assert.Equal((false, 0), (CooldownManager.IsInPublicCD(), CooldownManager.GetSkillCoolDownTimes(Heavy)));
    }

    /// <summary>The second press came before the answer, was kept, and done by itself as soon as the skill had rested.</summary>
    [Fact]
    public void A_key_pressed_twice_over_a_long_line_casts_once()
    {
        Draw(1, 1, []);
        Leader.MagicV = 1000;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.12);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.1);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, Heavy);
        Play(5);
        Assert.Single(_casts, Heavy);
    }

    /// <summary>A sweep ahead waited for its moment while he ran on: by then its end lay behind him, and he struck there.</summary>
    [Fact]
    public void A_way_that_is_aimed_goes_along_with_who_runs_on()
    {
        Draw(1, 1, []);
        CooldownManager.PublicCd = 0.5f;
        Scene.ExternalSkillAttack(Sweep, true, 0.7f, 0.7f);
        var aimed = Scene.AttackController.QueuedCast!.TargetPosition;
        var from = Hero.Coordinate;
        Hero.Coordinate = Cell(9, 9);
        Play(0.8);
        Assert.Equal([Sweep], _casts);
        Assert.Equal((aimed.X - from.X, aimed.Y - from.Y), (Hero.EnemyTarget.X - Hero.cx, Hero.EnemyTarget.Y - Hero.cy));
    }

    /// <summary>What waited for its moment made him forget the foe whom he had struck on the run. Whoever let go of one key before he pressed the next
    /// lost what he had asked for.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_asked_for_on_the_run_comes_when_he_turns_and_when_he_stops(bool turns)
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        var stick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        Pull(new Vector2(28, 28));
        Scene.AttackSelected();
        Pull(new Vector2(28, 28));
        Scene.ExternalSkillAttack(Mend, true);
        Pull(Vector2.Zero);
        if (turns) Pull(new Vector2(-28, 28));
        Play(3);
        EngineObject.DestroyNow(stick.Host);
        Global.Joystick = null;
        Assert.Equal(turns ? [Plain, Mend] : [Plain, Mend, Plain], _casts.Take(3));

        void Pull(Vector2 way)
        {
            stick.position = way;
            Scene.UpdateLeaderDirection(false);
        }
    }

    /// <summary>He still stood after his last blow when he asked for it, and ran a moment later: the skill was lost. Who strikes and then runs from a
    /// danger is not held up by one more blow, nor taken back by a charge, or by a skill that reaches his foe no more.</summary>
    [Theory]
    [InlineData(Mend, 28, 28, new[] { Plain, Mend })]
    [InlineData(Plain, 28, 28, new[] { Plain })]
    [InlineData(Charge, 28, 28, new[] { Plain, Charge })]
    [InlineData(Charge, -28, -28, new[] { Plain })]
    [InlineData(Charge, -28, 28, new[] { Plain, Charge })]
    [InlineData(Charge, 28, -28, new[] { Plain })]
    [InlineData(Whirl, -28, -28, new[] { Plain })]
    [InlineData(Whirl, -28, -28, new[] { Plain, Whirl }, true)]
    public void A_skill_that_is_asked_for_just_before_he_runs_comes_on_the_run(int skill, int way, int then, int[] casts, bool isFollowed = false)
    {
        Draw(7, 4, []);
        var slime = Scene.SelectedSprite = Monster(9, 8, 4);
        var wolf = isFollowed ? Monster(10, 7, 5) : null;
        Scene.AttackSelected();
        slime.Coordinate = Cell(14, 4);
        Scene.ExternalSkillAttack(skill, true);
        var stick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        stick.position = new Vector2(way, way);
        for (var i = 0; i < 20; i++)
        {
            if (i == 3) stick.position = new Vector2(then, then);
            if (wolf != null) (wolf.Coordinate, wolf.AttackingSprite, wolf.LastAttackTicks) = (Hero.Coordinate, Hero, Global.GetCorrectLocalTime());
            Scene.UpdateLeaderDirection(false);
            Play(0.1);
        }
        EngineObject.DestroyNow(stick.Host);
        Global.Joystick = null;
        Assert.Equal(casts, _casts);
    }

    [Fact]
    public void Who_walks_on_while_the_leader_comes_is_struck_where_he_is()
    {
        Draw(1, 1, []);
        var slime = Scene.SelectedSprite = Monster(9, 8, 1);
        Scene.ExternalSkillAttack(Plain, true);
        Play(0.5);
        slime.Coordinate = Cell(5, 3);
        Play(3);
        Assert.Equal((null, slime.Coordinate), (Scene.AttackController.ApproachCast, Hero.EnemyTarget));
    }

    [Fact]
    public void An_enemy_who_has_gone_is_not_fought()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 12, 1);
        Scene.AttackSelected();
        Play(0.5);
        Assert.Equal(GActions.Run, Hero.Action);
        _casts.Clear();
        Scene.ServerRoleLeave(9);
        Play(2);
        Assert.Equal((GActions.Stand, 0, null), (Hero.Action, Scene.AttackingTargetID, Scene.AttackController.ApproachCast));
        Assert.Empty(_casts);
    }

    [Fact]
    public void Nobody_runs_back_to_a_fight_that_he_has_left()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackSelected();
        Play(0.5);
        (Scene.SelectedSprite, Scene.LeaderAutoAttack) = (null, AutoAttack.None);
        Hero.Coordinate = Cell(13, 13);
        Play(2);
        Scene.AttackSelected();
        Play(1);
        Assert.Equal((0, Cell(13, 13)), (Scene.AttackingTargetID, Hero.Coordinate));
    }

    /// <summary>Between them is a wall from one end of the map to the other.</summary>
    [Fact]
    public void Whom_no_way_leads_to_is_given_up_and_the_next_one_fought()
    {
        Draw(1, 1, [.. Enumerable.Repeat("......#", 16)]);
        Scene.SelectedSprite = Monster(9, 8, 1);
        Scene.AttackSelected();
        Play(4);
        Assert.Equal((GActions.Stand, null, AutoAttack.None), (Hero.Action, Scene.AttackController.ApproachCast, Scene.LeaderAutoAttack));
        Play(30);
        Scene.SelectedSprite = null;
        Monster(10, 1, 11);
        FightByItself(4);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    /// <summary>In the midst of a blow the next one has to wait.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(1.2)]
    public void Whom_the_player_strikes_instead_is_fought_to_the_end(double after)
    {
        Draw(1, 1, []);
        Monster(10, 1, 2);
        Scene.SelectedSprite = Monster(9, 2, 1);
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

    /// <summary>A chase is measured from where it was begun, not from where the one before it was.</summary>
    [Fact]
    public void The_way_to_the_first_foe_does_not_shorten_the_fight_with_the_next()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 9, 9);
        Monster(10, 14, 14);
        Scene.AttackSelected();
        for (var steps = 0; Hero.Action != GActions.Magic && steps < 100; steps++) Play(0.05);
        Scene.SelectedTargetID = 10;
        Scene.AttackSelected();
        Play(3);
        _casts.Clear();
        Play(3);
        Assert.InRange(_casts.Count, 2, 5);
    }

    /// <summary>He holds the key, or chooses somebody before or just after the first one falls.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 0, 10)]
    [InlineData(false, 9, 10)]
    [InlineData(false, 10, 10)]
    public void After_one_foe_comes_the_next_one_only_if_the_player_wants_it(bool isHeld, int chosenWith, int expected)
    {
        Draw(1, 1, []);
        Monster(10, 1, 3).Start();
        var first = Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackSelected();
        Scene.AttackController.IsKeyHeld = isHeld;
        Play(1);
        if (chosenWith == 9) Scene.SelectedTargetID = 10;
        Fall(first!);
        if (chosenWith != 9) Scene.SelectedSprite = first; // a click on the fallen comes too late
        Assert.NotEqual(9, Scene.SelectedTargetID);
        if (chosenWith == 10) Scene.SelectedTargetID = 10;
        _casts.Clear();
        Play(2);
        Assert.Equal((expected, expected != 0), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void A_blow_takes_no_skill_s_place_on_the_way_to_a_foe()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.3);
        Scene.AttackSelected();
        Play(3);
        Assert.Equal([Heavy, Plain], _casts.Distinct());
    }

    /// <summary>It has to rest a little longer, and a blow for somebody else comes first.</summary>
    [Fact]
    public void A_skill_that_waits_is_still_for_whom_it_puts_out()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        var breathless = Monster(9, 2, 1);
        breathless.Start();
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
        Scene.ServerMagicCode(9, Scene.MapCode, Rush);
        Play(0.8);
        breathless.AddBuff(OutOfBreath, StatusEffects.Endless);
        Monster(10, 1, 3).AttackingSprite = Hero;
        Scene.ServerMagicCode(10, Scene.MapCode, Howl);
        CooldownManager.AddToSkillDic(Heavy, 0.9);
        Scene.ExternalSkillAttack(Heavy, true);
        Scene.AttackSelected();
        Assert.Equal((9, 10), (Scene.AttackingTargetID, Scene.AttackController.QueuedCast?.Target?.RoleID));
    }

    [Fact]
    public void Where_monsters_are_moves_nobody_who_has_stopped_fighting()
    {
        Draw(1, 1, []);
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, 1, Slime, (int)ExtActionTypes.EXTACTION_KILLMONSTER);
        Play(1);
        Assert.Equal(Cell(1, 1), Hero.Coordinate);
    }

    [Fact]
    public void A_skill_may_bring_the_next_one_with_it()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!.NextMagicID = Heavy;
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Plain, true, 3, 3);
        Hero.Action = GActions.Stand;
        Scene.ProcessLeaderChangeAction(Hero, new SpriteChangeActionEventArgs { Action = (int)GActions.Magic });
        Play(1);
        Assert.Equal([Plain, Heavy], _casts);
    }

    [Fact]
    public void Who_asks_for_a_skill_between_two_blows_gets_it_though_he_presses_on()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackSelected();
        Play(0.2);
        Scene.ExternalSkillAttack(Heavy, true);
        Scene.AttackSelected();
        Play(1);
        Assert.Equal([Plain, Heavy], _casts);
    }

    /// <summary>By hand and in the automatic fight, which would use something else.</summary>
    [Theory]
    [InlineData(0.8, false, true)]
    [InlineData(0.8, true, true)]
    [InlineData(1.5, false, false)]
    public void A_skill_that_is_asked_for_a_little_too_early_comes_as_soon_as_it_has_rested(double rest, bool byItself, bool comes)
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Leader.SkillDataListNew!.RemoveAll(static skill => skill.SkillID == Cleave);
        foreach (var skill in Leader.SkillDataListNew) skill.AutoUse = 0;
        Scene.SelectedSprite = Monster(9, 2, 1);
        CooldownManager.AddToSkillDic(Heavy, rest);
        Scene.ExternalSkillAttack(Heavy, true);
        if (byItself) FightByItself(2.5);
        else Play(2.5);
        Assert.Equal(comes, _casts.Contains(Heavy));
    }

    [Fact]
    public void A_skill_without_a_foe_is_spared_but_not_one_that_is_aimed()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.ExternalSkillAttack(Heavy, true);
        Assert.Empty(_casts);
        Scene.ExternalSkillAttack(Heavy, true, 0, 1);
        Assert.Equal([Heavy], _casts);
    }
}
