using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whom a blow hits, and whom a blessing is for.</summary>
public sealed class CastTests : FightStage
{
    /// <summary>A mage whom wolves bit ran out from among them, up to the foe in the frame, before he froze those around him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_strikes_all_around_is_for_those_who_bite_him_there(bool isBitten)
    {
        Draw(1, 1, []);
        var wolf = Monster(10, 2, 1);
        if (isBitten) (wolf.AttackingSprite, wolf.LastAttackTicks) = (Hero, Global.GetCorrectLocalTime());
        var chosen = Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Whirl, true);
        Assert.Equal((isBitten, chosen), (Scene.AttackController.ApproachCast == null, Scene.SelectedSprite));
    }

    [Fact]
    public void A_blessing_ends_no_fight()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!.TargetType = 2;
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackSelected();
        Play(1);
        Scene.ExternalSkillAttack(Heavy, true, 3, 3);
        Play(1);
        Assert.Contains(Heavy, _casts);
        _casts.Clear();
        Play(2);
        Assert.Contains(Plain, _casts);
    }

    [Fact]
    public void A_chosen_friend_in_safety_keeps_nobody_from_fighting()
    {
        Draw(1, 1, ["", "...S"]);
        Monster(9, 5, 1).Start();
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 3, 1);
        Scene.AttackSelected();
        Assert.Equal(9, Scene.AttackingTargetID);
    }

    [Fact]
    public void Friends_are_healed_where_nobody_is_fought()
    {
        Draw(1, 1, ["", "SSSSSS"]);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!.TargetType = 2;
        Leader.MagicV = 100;
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 9, 3, 1);
        Play(1);
        Scene.ExternalSkillAttack(Heavy, true, 3, 3);
        Assert.Equal(friend, Hero.AttackingSprite);
    }

    /// <summary>Who is healed: the friend who is chosen, unless he is whole. Healing frees him, too.</summary>
    [Theory]
    [InlineData(5, false, true)]
    [InlineData(10, true, true)]
    [InlineData(10, false, false)]
    public void Whoever_has_healed_his_friend_can_heal_himself(int life, bool isHeld, bool isForFriend)
    {
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        skill.TargetType = Cast.ForFriends;
        skill.SkillType = Cast.HealSkillType;
        Leader.MaxLifeV = 100;
        Leader.LifeV = 20;
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.VLife, friend.DingShenEndTime) = (10, life, isHeld ? Global.GetCorrectLocalTime() + 3000 : 0);
        Assert.Equal(isForFriend ? friend : Hero, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target);
        Assert.Equal(friend, Scene.SelectedSprite);
    }

    /// <summary>A sign tells who is held that a friend's healing frees him. The friend had lost more, and healed himself. But whoever is about to fall comes first.</summary>
    [Theory]
    [InlineData(50, true, true)]
    [InlineData(50, false, false)]
    [InlineData(20, true, false)]
    public void Who_heals_frees_a_friend_who_is_held(int life, bool isMate, bool isForMate)
    {
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        skill.TargetType = Cast.ForFriends;
        skill.SkillType = Cast.HealSkillType;
        (Leader.MaxLifeV, Leader.LifeV, Hero.VLifeMax, Hero.VLife) = (100, life, 100, life);
        var friend = Put(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.DingShenEndTime) = (11, Global.GetCorrectLocalTime() + 3000);
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = isMate ? [new() { RoleID = 12 }] : [] };
        Assert.Equal(isForMate ? friend : Hero, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target);
        Assert.Equal(Hero, Cast.Create(Scene, skill, CastTrigger.AutoFight).Target);
        Global.Data.CurrentTeamData = null;
    }

    /// <summary>He would run to a stranger who is hurt at the other end of the meadow.</summary>
    [Fact]
    public void Who_heals_looks_no_farther_than_who_fights()
    {
        Draw(1, 1, []);
        var near = Put(GSpriteTypes.Other, 12, 9, 1);
        var far = Put(GSpriteTypes.Other, 13, 13, 1);
        near.VLifeMax = 20;
        far.VLifeMax = 100;
        Assert.Equal(near, UIGlobal.GetLeastBloodSpriteFromAround(Heavy));
    }

    [Theory]
    [InlineData(2, 0, 9)] // at the enemy
    [InlineData(3, 0, 9)] // anywhere
    [InlineData(1, 0, 9)] // around the leader
    [InlineData(2, 2, 12)] // for friends
    public void A_skill_is_for_whom_the_player_has_chosen_whoever_bites_him(int targetPos, int targetType, int expected)
    {
        Draw(4, 4, []);
        var fought = Monster(8, 5, 5);
        var chosen = Monster(9, 4, 2);
        var friend = Put(GSpriteTypes.Other, 12, 4, 5);
        (Scene.SelectedSprite, Scene.AttackingSprite) = (targetType == Cast.ForFriends ? friend : chosen, fought);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        skill.TargetPos = targetPos;
        skill.TargetType = targetType;
        Assert.Equal(expected, Cast.Create(Scene, skill, CastTrigger.KeyPress).Target?.RoleID);
    }
}
