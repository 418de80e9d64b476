using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Targets of attacks, heals and buffs.</summary>
public sealed class CastTargetTests : CombatTestBase
{
    /// <summary>The skill hits all enemies around the leader. Regression: a mage under attack left the wolves around him and ran to the
    /// selected enemy before he cast it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Skill_around_the_leader_when_attacked_is_cast_in_place(bool isAttacked)
    {
        LoadMap(1, 1, []);
        var wolf = AddMonster(10, 2, 1);
        if (isAttacked) (wolf.AttackingSprite, wolf.LastAttackTicks) = (LeaderSprite, Global.GetCorrectLocalTime());
        var selected = Scene.SelectedSprite = AddMonster(9, 9, 1);
        Scene.ExternalSkillAttack(SkillAroundLeader, true);
        Assert.Equal((isAttacked, selected), (Scene.AttackController.ApproachCast == null, Scene.SelectedSprite));
    }

    [Fact]
    public void Buff_during_auto_attack_does_not_end_it()
    {
        LoadMap(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!.TargetType = 2;
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.AttackSelected();
        Play(1);
        Scene.ExternalSkillAttack(StrongSkill, true, 3, 3);
        Play(1);
        Assert.Contains(StrongSkill, _casts);
        _casts.Clear();
        Play(2);
        Assert.Contains(BasicAttack, _casts);
    }

    [Fact]
    public void Attack_with_a_selected_friend_in_a_safe_zone_finds_an_enemy()
    {
        LoadMap(1, 1, ["", "...S"]);
        AddMonster(9, 5, 1).Start();
        Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 3, 1);
        Scene.AttackSelected();
        Assert.Equal(9, Scene.AttackingTargetID);
    }

    [Fact]
    public void Heal_in_a_safe_zone_targets_the_selected_friend()
    {
        LoadMap(1, 1, ["", "SSSSSS"]);
        ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!.TargetType = 2;
        Leader.MagicV = 100;
        var friend = Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 9, 3, 1);
        Play(1);
        Scene.ExternalSkillAttack(StrongSkill, true, 3, 3);
        Assert.Equal(friend, LeaderSprite.AttackingSprite);
    }

    /// <summary>A heal is for the selected friend, unless he has full life. It also frees him if he is rooted.</summary>
    [Theory]
    [InlineData(5, false, true)]
    [InlineData(10, true, true)]
    [InlineData(10, false, false)]
    public void Heal_targets_the_selected_friend_only_if_he_is_wounded_or_rooted(int life, bool isRooted, bool isForFriend)
    {
        LoadMap(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        skill.TargetType = Cast.ForFriends;
        skill.SkillType = Cast.HealSkillType;
        Leader.MaxLifeV = 100;
        Leader.LifeV = 20;
        var friend = Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.VLife, friend.DingShenEndTime) = (10, life, isRooted ? Global.GetCorrectLocalTime() + 3000 : 0);
        Assert.Equal(isForFriend ? friend : LeaderSprite, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target);
        Assert.Equal(friend, Scene.SelectedSprite);
    }

    /// <summary>An icon tells teammates that a heal frees a rooted player. So the leader's heal goes to the rooted teammate, unless the
    /// leader himself is near death. Regression: he healed himself, because he had lost more life.</summary>
    [Theory]
    [InlineData(50, true, true)]
    [InlineData(50, false, false)]
    [InlineData(20, true, false)]
    public void Heal_frees_a_rooted_teammate_unless_the_leader_is_near_death(int life, bool isTeammate, bool isForTeammate)
    {
        LoadMap(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        skill.TargetType = Cast.ForFriends;
        skill.SkillType = Cast.HealSkillType;
        (Leader.MaxLifeV, Leader.LifeV, LeaderSprite.VLifeMax, LeaderSprite.VLife) = (100, life, 100, life);
        var friend = AddSprite(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.DingShenEndTime) = (11, Global.GetCorrectLocalTime() + 3000);
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = isTeammate ? [new() { RoleID = 12 }] : [] };
        Assert.Equal(isForTeammate ? friend : LeaderSprite, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target);
        Assert.Equal(LeaderSprite, Cast.Create(Scene, skill, CastTrigger.AutoFight).Target);
        Global.Data.CurrentTeamData = null;
    }

    /// <summary>The leader must not run to a wounded player far away.</summary>
    [Fact]
    public void Heal_without_target_ignores_distant_players()
    {
        LoadMap(1, 1, []);
        var near = AddSprite(GSpriteTypes.Other, 12, 9, 1);
        var far = AddSprite(GSpriteTypes.Other, 13, 13, 1);
        near.VLifeMax = 20;
        far.VLifeMax = 100;
        Assert.Equal(near, UIGlobal.GetLeastBloodSpriteFromAround(StrongSkill));
    }

    [Theory]
    [InlineData(2, 0, 9)] // at the enemy
    [InlineData(3, 0, 9)] // anywhere
    [InlineData(1, 0, 9)] // around the leader
    [InlineData(2, 2, 12)] // for friends
    public void Skill_with_a_selected_target_ignores_the_enemy_under_attack(int targetPos, int targetType, int expected)
    {
        LoadMap(4, 4, []);
        var attacked = AddMonster(8, 5, 5);
        var selected = AddMonster(9, 4, 2);
        var friend = AddSprite(GSpriteTypes.Other, 12, 4, 5);
        (Scene.SelectedSprite, Scene.AttackingSprite) = (targetType == Cast.ForFriends ? friend : selected, attacked);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        skill.TargetPos = targetPos;
        skill.TargetType = targetType;
        Assert.Equal(expected, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target?.RoleID);
    }
}
