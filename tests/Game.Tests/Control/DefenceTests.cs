using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Who fights back while he stands or works.</summary>
public sealed class DefenceTests : FightStage
{
    /// <summary>Whoever reads or talks does not want to be led away, and another foe who only looks on is none of his business.</summary>
    [Theory]
    [InlineData("1", 2, 9)]
    [InlineData("1", 8, 0)] // out of reach: he does not leave his place
    [InlineData("0", 2, 0)]
    [InlineData("", 2, 0)]
    public void Who_is_struck_while_he_stands_strikes_back_and_then_stands_again(string patience, int x, int foe)
    {
        SetSystemParameters(("AutoGuaJi", patience), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var attacker = Monster(9, x, 1);
        Monster(10, 1, 2);
        BeStruck(attacker, 4);
        Assert.Equal((foe, Cell(1, 1), foe > 0), (Scene.AttackingTargetID, Hero.Coordinate, _casts.Count > 0));
        Assert.Null(Scene.Targets.Selected);
        Fall(attacker);
        _casts.Clear();
        Play(3);
        Assert.Equal((Cell(1, 1), false, 0), (Hero.Coordinate, Global.IsAutoFighting(), _casts.Count));
    }

    /// <summary>Also who was told to sit twice, or sat down out of a bow.</summary>
    [Theory]
    [InlineData("zuoxia", "zuoxia")]
    [InlineData("xingli", "zuoxia")]
    public void Who_is_struck_while_he_sits_gets_up_and_strikes_back(params string[] deeds)
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        foreach (var deed in deeds) Scene.DoInteractionAction(deed);
        Assert.Equal(GActions.Zuoxia, Hero.Action);
        BeStruck(Monster(9, 2, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void Who_heals_a_friend_keeps_him_in_sight_while_he_defends_himself()
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        BeStruck(Monster(9, 2, 1), 4);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Selected));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)] // he has better things to do now
    public void Who_is_struck_at_his_work_goes_after_that_one_and_then_works_on(bool turnsAway, int expected)
    {
        Draw(1, 1, []);
        var attacker = Monster(9, 7, 1);
        var worksOn = 0;
        Scene.AutoRetaliation.Start(attacker, () => worksOn++);
        Play(3);
        Assert.Equal((9, 0), (Scene.AttackingTargetID, worksOn));
        if (turnsAway) Scene.StartAutoFight(-1, true);
        if (turnsAway) Global.Data.AutoFightData!.Fighting = true;
        Play(0.5);
        Fall(attacker);
        Play(2);
        Assert.Equal(expected, worksOn);
    }

    /// <summary>A question keeps him from his talk, not from defending himself.</summary>
    [Fact]
    public void Who_waits_for_his_talk_strikes_back()
    {
        Draw(1, 1, []);
        var foe = Monster(9, 2, 1);
        WindowManage.AddWindows(new SceneObject("question").AddComponent<UIPanel>(), isModel: true);
        Scene.AutoFindRoad(1, Cell(7, 1), ArrivalAction.TalkTo(5));
        Scene.AutoRetaliation.Start(foe);
        Play(1);
        WindowManage.ClearAll();
        Assert.Equal((9, true), (Scene.AttackingTargetID, Global.HasRoute));
    }

    /// <summary>Two wolves came upon him, and he left the arrows in their stumps.</summary>
    [Fact]
    public void Who_is_struck_by_two_at_his_work_works_on_too()
    {
        Draw(1, 1, []);
        var one = Monster(9, 2, 1);
        var other = Monster(10, 3, 1);
        var worksOn = 0;
        Scene.AutoRetaliation.Start(one, () => worksOn++);
        Play(1);
        Scene.AutoRetaliation.Start(other);
        Fall(one);
        Fall(other);
        Play(1);
        Assert.Equal(1, worksOn);
    }

    /// <summary>Turning to whoever had bitten last, he left a pack of wounded wolves about him and fell.</summary>
    [Fact]
    public void Who_is_bitten_by_two_strikes_one_until_he_falls_and_then_the_other()
    {
        Draw(1, 1, []);
        var one = Monster(9, 2, 1);
        var other = Monster(10, 1, 2);
        Scene.AutoRetaliation.Start(one);
        for (var bites = 0; bites < 3; bites++)
        {
            Play(1);
            Assert.Equal(9, Scene.AttackingTargetID);
            Scene.AutoRetaliation.Start(other);
        }
        Fall(one);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
        Fall(other);
        Play(1);
        Assert.False(Scene.AutoRetaliation.IsActive);
    }

    /// <summary>He has run off, or rests where nobody harms him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_bitten_by_another_leaves_a_foe_whom_he_cannot_strike(bool rests)
    {
        Draw(1, 1, []);
        var one = Monster(9, rests ? 2 : 7, 1);
        var other = Monster(10, 1, 2);
        if (rests) one.StatusEffects.Show(MonsterStates.Resting, long.MaxValue);
        Scene.AutoRetaliation.Start(one);
        Scene.AutoRetaliation.Start(other);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    /// <summary>He ran after the one who had left him, with the other one at his heels, or struck in vain at one who rests.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Whose_foe_leaves_or_rests_turns_to_the_other_one_who_bites(bool rests, bool works)
    {
        Draw(1, 1, []);
        var one = Monster(9, 2, 1);
        var other = Monster(10, 1, 2);
        var worksOn = 0;
        Scene.AutoRetaliation.Start(one, works ? () => worksOn++ : null);
        Play(1);
        Scene.AutoRetaliation.Start(other);
        if (rests) one.StatusEffects.Show(MonsterStates.Resting, long.MaxValue);
        else one.Coordinate = Cell(9, 1);
        Play(2);
        Assert.Equal(10, Scene.AttackingTargetID);
        Fall(other);
        Play(1);
        Assert.Equal(works ? 1 : 0, worksOn);
    }
}
