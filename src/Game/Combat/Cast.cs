using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Why a skill is used: the player presses its key now, his last press goes on by itself, or the automatic fight wants it. Only a press looks
/// whose moment it is.</summary>
public enum CastTrigger
{
    KeyPress,
    Continuation,
    AutoFight,
}

/// <summary>A skill, and whom it is for or where it is aimed. It is chosen once; then the leader goes near enough with it, or waits for his moment.</summary>
/// <param name="TargetPosition">In centimetres: where that one stands, where it is aimed, or ahead.</param>
/// <param name="IsAimed">By the player's hand. Whoever stands there is meant.</param>
public sealed record Cast(MagicInfoVO Skill, GSprite? Target, Point TargetPosition, bool IsAimed)
{
    /// <summary>Whom the player has chosen stays chosen: the leader only defends himself, or the player watches a friend.</summary>
    public bool KeepsSelection { get; init; }

    /// <summary>The automatic fight has chosen it, not the player.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>The player runs since he has asked for it: it comes on his way, and does not take him back.</summary>
    public bool MustNotTurnBack { get; init; }

    /// <summary>Where the leader stood when it was aimed.</summary>
    private Point AimedFrom { get; init; }

    /// <summary>On both axes: nobody has aimed.</summary>
    public const float NotAimed = 3;

    /// <summary>What a skill's row says of whom it is for.</summary>
    public const int ForFriends = 2, ForFoes = 3, ForWatched = 4;

    public const int HealSkillType = 309;

    /// <summary>How it is aimed.</summary>
    private const int DirectionTouchType = 1;

    /// <summary>The farthest that an aim goes on one axis, and the least that counts as one.</summary>
    private const float MaxAim = 2;

    private const float MinAimOffset = 0.5f;

    /// <summary>Without a foe there is nothing to do with it. A plain blow may go into the air, and a charge goes ahead.</summary>
    public bool LacksTarget => Skill is { TargetType: ForFoes, CDTime: > 0 } && Target == null && !IsAimed && !IsMovementSkill(Skill);

    /// <summary>The player strikes all around his hero while others bite him there: towards a foe farther away he would run first, and leave some of them out.
    /// Only whom a skill puts out now is worth the way.</summary>
    public bool HitsAdjacentAttackers => !IsAutomatic && Skill is { TargetType: ForFoes, TargetPos: GScene.AroundCaster }
        && Target is not { CanBePutOut: true } && HasAdjacentAttackers;

    private bool HasAdjacentAttackers => Global.Data.GameScene?.Leader is { } leader
        && ObjectsManager.SpriteList.Values.Any(enemy => enemy is { SpriteType: GSpriteTypes.Monster, VLife: > 0 }
            && enemy.Opponent == leader && Global.InCircle(enemy.Coordinate, leader.Coordinate, Skill.AttackDistance));

    /// <summary>Where it goes now. Whom it is for may have gone on since he was chosen, and so may the leader: a way that he has aimed goes along with
    /// him, or its end would lie behind him.</summary>
    public Point TargetPositionFrom(Point here) =>
        Target?.Coordinate ?? (IsAimed && Skill.TouchType == DirectionTouchType
        ? new Point(here.X + TargetPosition.X - AimedFrom.X, here.Y + TargetPosition.Y - AimedFrom.Y) : TargetPosition);

    /// <summary>He would have to go where he runs away from.</summary>
    public bool TurnsBack(GScene scene)
    {
        if (!MustNotTurnBack || scene.Leader is not { Coordinate: var here })
            return false;
        var movesLeader = IsMovementSkill(Skill) || IsOutOfRangeFrom(here);
        return movesLeader && Angles.Between(scene.Heading, Global.FromToRotation(here, TargetPositionFrom(here), scene.Heading)) > 90;
    }

    private bool IsOutOfRangeFrom(Point here) =>
        Target is { } enemy && Skill.TargetType == ForFoes && !HitsAdjacentAttackers
        && !Global.InCircle(enemy.Coordinate, here, Skill.AttackDistance);

    /// <param name="aim">Right and up on the screen, 1 as far as the skill reaches; <see cref="NotAimed"/> for whom the skill finds.</param>
    public static Cast Choose(GScene scene, MagicInfoVO skill, Vector2 aim, CastTrigger trigger)
    {
        var leader = scene.Leader!;
        if (aim.X <= MaxAim || aim.Y <= MaxAim)
            return FindEnemyAtAim(scene, skill, aim) is { } enemy ? new Cast(skill, enemy, enemy.Coordinate, IsAimed: false)
                : new Cast(skill, null, AimedPosition(leader, skill, aim), IsAimed: true) { AimedFrom = leader.Coordinate };
        var isAutomatic = trigger == CastTrigger.AutoFight;
        var target = skill.TargetType switch
        {
            ForFriends => FindFriend(scene, skill, isAutomatic),
            ForWatched => scene.FindSprite(Global.WatchSprite ?? "") is { SpriteType: not GSpriteTypes.NPC } watched && scene.IsFoe(watched)
                ? watched : null,
            _ => FindEnemy(scene, skill, trigger),
        };
        return new Cast(skill, target, target?.Coordinate ?? PositionAhead(scene, leader, skill), IsAimed: false)
        { IsAutomatic = isAutomatic, KeepsSelection = isAutomatic && scene.Targets.IsFriendSelected };
    }

    public static Cast Choose(GScene scene, MagicInfoVO skill, CastTrigger trigger) => Choose(scene, skill, new Vector2(NotAimed), trigger);

    /// <summary>Whom the player has chosen. By himself he heals whoever needs it most, and blesses those around him from where he fights.</summary>
    private static GSprite? FindFriend(GScene scene, MagicInfoVO skill, bool isAutomatic)
    {
        var selected = !isAutomatic && scene.Targets.IsFriendSelected ? scene.SelectedSprite : null;
        if (skill.SkillType != HealSkillType || selected != null && !NeedsNoHealing(selected))
            return selected;
        var weakest = UIGlobal.GetLeastBloodSpriteFromAround(skill.ID);
        return isAutomatic || IsNearDeath(weakest) ? weakest : FindRootedTeammate(scene, skill) ?? weakest;
    }

    /// <summary>The next blow may be his last one: so far down the leader drinks whatever else he would spare.</summary>
    private static bool IsNearDeath(GSprite? friend) =>
        friend != null && friend.VLife * 100 < friend.VLifeMax * Global.Data.AutoFightData!.LifeLessThanXQuick;

    /// <summary>Nothing would come of healing him, who is still chosen since the last time: now somebody else needs it.</summary>
    private static bool NeedsNoHealing(GSprite friend) => friend.VLife >= friend.VLifeMax && !friend.IsHeld;

    /// <summary>Who hangs in a web has lost little yet. Healing frees him, and whoever presses the key then wants that.</summary>
    private static GSprite? FindRootedTeammate(GScene scene, MagicInfoVO skill) => ObjectsManager.SpriteList.Values.FirstOrDefault(mate =>
        mate is { SpriteType: GSpriteTypes.Other, VLife: > 0, IsHeld: true } && mate.InSameTeam(mate.RoleID)
            && scene.IsTargetInRange(mate, Math.Max(skill.AutoLockDistance, skill.AttackDistance)));

    /// <summary>Whose moment it is, whom the frame shows, whom the player's blows stay with, whom the leader fights already, or who is near: friends are none of these.</summary>
    private static GSprite? FindEnemy(GScene scene, MagicInfoVO skill, CastTrigger trigger)
    {
        if (trigger == CastTrigger.KeyPress && IfFoe(scene.Targets.FindOpportunity(skill)) is { } opportunity)
            return opportunity;
        var isAutomatic = trigger == CastTrigger.AutoFight;
        var range = Math.Max(skill.AutoLockDistance, skill.AttackDistance);
        // Nobody runs back to one he has left far behind.
        var selected = IfFoe(scene.Targets.Selected);
        var attacked = IfFoe(isAutomatic || scene.IsTargetInRange(scene.AttackingSprite, range) ? scene.AttackingSprite : null);
        var current = selected ?? (isAutomatic ? null : IfFoe(scene.Targets.PreferredTarget)) ?? attacked
            ?? (skill.TargetPos == GScene.Anywhere ? IfFoe(scene.GetLastSelectedSprite()) : null);
        if (current != null || skill.TargetType != ForFoes)
            return current;
        // Who charges without an enemy charges at whoever stands before him, or only ahead.
        return UIGlobal.WeiYiSkill(skill.ID) ? scene.FindEnemyAhead(skill.AttackDistance) : IsMovementSkill(skill) ? null
            : scene.FindEnemyForAttack(range);

        GSprite? IfFoe(GSprite? sprite) => sprite is { VLife: > 0, MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) }
            && (Global.IsAutoFighting() ? scene.CanAttackTargetByOption(true, sprite, null) : scene.IsFoe(sprite)) ? sprite : null;
    }

    /// <summary>A charge at a foe is for him: as a mere direction it led through whoever was near, and struck somebody else at its end, or nobody.</summary>
    private static GSprite? FindEnemyAtAim(GScene scene, MagicInfoVO skill, Vector2 aim)
    {
        if (skill.TargetType != ForFoes || !UIGlobal.WeiYiSkill(skill.ID))
            return null;
        var offset = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill) * 100;
        return scene.FindEnemyAt(new Point(scene.Leader!.cx + (int)offset.X, scene.Leader.cy + (int)offset.Y), skill.AttackDistance);
    }

    /// <summary>Where he looks: whom a click has sent goes in none of the eight directions.</summary>
    private static Point PositionAhead(GScene scene, GSprite leader, MagicInfoVO skill)
    {
        var offset = Vector3.Transform(Vector3.UnitZ, scene.Heading) * skill.AttackDistance;
        return new Point(leader.cx + (int)MathF.Round(offset.X), leader.cy + (int)MathF.Round(offset.Z));
    }

    internal static bool IsMovementSkill(MagicInfoVO skill) => UIGlobal.WeiYiSkill(skill.ID) || UIGlobal.BackWeiYiSkill(skill.ID);

    private static Point AimedPosition(GSprite leader, MagicInfoVO skill, Vector2 aim)
    {
        // Only the way counts, and near the leader whole metres would bend it.
        if (skill.TouchType == DirectionTouchType && aim != Vector2.Zero) aim = Vector2.Normalize(aim);
        var offset = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill);
        if (MathF.Abs(offset.X) < MinAimOffset && MathF.Abs(offset.Y) < MinAimOffset)
            offset += new Vector2(MathF.CopySign(MinAimOffset, offset.X), MathF.CopySign(MinAimOffset, offset.Y));
        return new Point(leader.cx + (int)MathF.Round(offset.X) * 100, leader.cy + (int)MathF.Round(offset.Y) * 100);
    }
}
