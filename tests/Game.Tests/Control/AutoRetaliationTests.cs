using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Retaliation of a leader who stands or works.</summary>
public sealed class AutoRetaliationTests : CombatTestBase
{
    /// <summary>An idle leader does not leave his place, and ignores enemies that do not attack him.</summary>
    [Theory]
    [InlineData("1", 2, 9)]
    [InlineData("1", 8, 0)] // out of reach
    [InlineData("0", 2, 0)]
    [InlineData("", 2, 0)]
    public void Idle_leader_when_attacked_retaliates_without_leaving_his_place(string autoRetaliationSetting, int x, int expectedTarget)
    {
        SetSystemParameters(("AutoGuaJi", autoRetaliationSetting), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var attacker = AddMonster(9, x, 1);
        AddMonster(10, 1, 2);
        HitLeader(attacker, 4);
        Assert.Equal((expectedTarget, Cell(1, 1), expectedTarget > 0),
            (Scene.AttackingTargetID, LeaderSprite.Coordinate, _casts.Count > 0));
        Assert.Null(Scene.Targets.Selected);
        Kill(attacker);
        _casts.Clear();
        Play(3);
        Assert.Equal((Cell(1, 1), false, 0), (LeaderSprite.Coordinate, Global.IsAutoFighting(), _casts.Count));
    }

    /// <summary>The leader sits after two commands to sit, or after a greeting and a command to sit.</summary>
    [Theory]
    [InlineData("zuoxia", "zuoxia")]
    [InlineData("xingli", "zuoxia")]
    public void Sitting_leader_when_attacked_retaliates(params string[] gestures)
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        foreach (var gesture in gestures) Scene.DoInteractionAction(gesture);
        Assert.Equal(GActions.Zuoxia, LeaderSprite.Action);
        HitLeader(AddMonster(9, 2, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void Retaliation_with_a_selected_friend_keeps_him_selected()
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var friend = Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 4, 5);
        HitLeader(AddMonster(9, 2, 1), 4);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Selected));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)] // the player has given another command
    public void Working_leader_when_attacked_resumes_his_work_after_the_kill(bool isInterrupted, int expected)
    {
        LoadMap(1, 1, []);
        var attacker = AddMonster(9, 7, 1);
        var resumeCount = 0;
        Scene.AutoRetaliation.Start(attacker, () => resumeCount++);
        Play(3);
        Assert.Equal((9, 0), (Scene.AttackingTargetID, resumeCount));
        if (isInterrupted) Scene.StartAutoFight(-1, true);
        if (isInterrupted) Global.Data.AutoFightData!.Fighting = true;
        Play(0.5);
        Kill(attacker);
        Play(2);
        Assert.Equal(expected, resumeCount);
    }

    /// <summary>An open message box delays the talk, but not the retaliation.</summary>
    [Fact]
    public void Leader_who_waits_for_a_talk_retaliates()
    {
        LoadMap(1, 1, []);
        var enemy = AddMonster(9, 2, 1);
        WindowManage.AddWindows(new SceneObject("question").AddComponent<UIPanel>(), isModel: true);
        Scene.AutoFindRoad(1, Cell(7, 1), ArrivalAction.TalkTo(5));
        Scene.AutoRetaliation.Start(enemy);
        Play(1);
        WindowManage.ClearAll();
        Assert.Equal((9, true), (Scene.AttackingTargetID, Global.HasRoute));
    }

    /// <summary>Regression: two wolves attacked the leader, and he did not resume his work afterwards.</summary>
    [Fact]
    public void Working_leader_attacked_by_two_resumes_his_work()
    {
        LoadMap(1, 1, []);
        var one = AddMonster(9, 2, 1);
        var other = AddMonster(10, 3, 1);
        var resumeCount = 0;
        Scene.AutoRetaliation.Start(one, () => resumeCount++);
        Play(1);
        Scene.AutoRetaliation.Start(other);
        Kill(one);
        Kill(other);
        Play(1);
        Assert.Equal(1, resumeCount);
    }

    /// <summary>Regression: the leader switched to the latest attacker on each hit. He wounded the whole group and died.</summary>
    [Fact]
    public void Leader_attacked_by_two_kills_one_after_the_other()
    {
        LoadMap(1, 1, []);
        var one = AddMonster(9, 2, 1);
        var other = AddMonster(10, 1, 2);
        Scene.AutoRetaliation.Start(one);
        for (var hits = 0; hits < 3; hits++)
        {
            Play(1);
            Assert.Equal(9, Scene.AttackingTargetID);
            Scene.AutoRetaliation.Start(other);
        }
        Kill(one);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
        Kill(other);
        Play(1);
        Assert.False(Scene.AutoRetaliation.IsActive);
    }

    /// <summary>The attacked enemy has fled, or it resets and takes no damage.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Retaliation_against_an_unreachable_enemy_switches_to_the_next_attacker(bool isResetting)
    {
        LoadMap(1, 1, []);
        var one = AddMonster(9, isResetting ? 2 : 7, 1);
        var other = AddMonster(10, 1, 2);
        if (isResetting) one.StatusEffects.Show(MonsterBuffs.Resting, long.MaxValue);
        Scene.AutoRetaliation.Start(one);
        Scene.AutoRetaliation.Start(other);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    /// <summary>Regression: the leader chased the enemy that had fled while the other one attacked him, or attacked an enemy that resets
    /// and takes no damage.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Retaliation_after_the_enemy_flees_or_resets_switches_to_the_next_attacker(bool isResetting, bool isWorking)
    {
        LoadMap(1, 1, []);
        var one = AddMonster(9, 2, 1);
        var other = AddMonster(10, 1, 2);
        var resumeCount = 0;
        Scene.AutoRetaliation.Start(one, isWorking ? () => resumeCount++ : null);
        Play(1);
        Scene.AutoRetaliation.Start(other);
        if (isResetting) one.StatusEffects.Show(MonsterBuffs.Resting, long.MaxValue);
        else one.Coordinate = Cell(9, 1);
        Play(2);
        Assert.Equal(10, Scene.AttackingTargetID);
        Kill(other);
        Play(1);
        Assert.Equal(isWorking ? 1 : 0, resumeCount);
    }
}
