using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Why a skill is used: a key press, its continuation (auto-attack, held key, queued cast) or the auto-fight. Only a key press
/// prefers enemies that the skill can interrupt or that are stunned.</summary>
public enum CastTrigger
{
    KeyPress,
    Continuation,
    AutoFight,
}

/// <summary>A skill and the target that was chosen for it. The leader may still have to walk into range or wait for a cooldown.</summary>
/// <param name="TargetPosition">In cm: position of the target, aimed position, or a point ahead.</param>
/// <param name="IsAimed">The player aimed at a position instead of a target.</param>
public sealed record Cast(MagicInfoVO Skill, GSprite? Target, Point TargetPosition, bool IsAimed)
{
    /// <summary>Whether the player's selection stays as it is, because the leader only retaliates or the player has selected a
    /// friend.</summary>
    public bool KeepsSelection { get; init; }

    /// <summary>Whether the auto-fight has chosen the cast, not the player.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>Whether the player has steered the leader since he requested the cast. Then the cast is dropped if it would lead the leader
    /// back.</summary>
    public bool MustNotTurnBack { get; init; }

    /// <summary>Position of the leader when the player aimed.</summary>
    private Point AimedFrom { get; init; }

    /// <summary>Value of both aim axes if the player has not aimed.</summary>
    public const float NotAimed = 3;

    /// <summary>Values of <see cref="MagicInfoVO.TargetType"/>.</summary>
    public const int ForSelf = 1, ForFriends = 2, ForEnemies = 3, ForWatched = 4;

    public const int HealSkillType = 309;

    /// <summary>Value of <see cref="MagicInfoVO.TouchType"/>: the player aims a direction.</summary>
    private const int DirectionTouchType = 1;

    /// <summary>Largest value of an aim axis.</summary>
    private const float MaxAim = 2;

    /// <summary>In m.</summary>
    private const float MinAimOffset = 0.5f;

    /// <summary>Whether the cast would have no effect, because a hostile skill needs a target. A basic attack may hit the air, and a charge
    /// runs straight ahead.</summary>
    public bool LacksTarget => Skill is { TargetType: ForEnemies, CDTime: > 0 } && Target == null && !IsAimed && !IsMovementSkill(Skill);

    /// <summary>Whether the leader casts the skill where he stands, although its target is out of range: it hits the area around him, and
    /// monsters attack him there. If the target can be interrupted, he walks to it instead.</summary>
    public bool HitsNearbyAttackers => !IsAutomatic && Skill is { TargetType: ForEnemies, TargetPos: GScene.TargetPosAroundCaster }
        && Target is not { IsInterruptible: true } && HasNearbyAttackers;

    private bool HasNearbyAttackers => Global.Data.GameScene?.Leader is { } leader
        && ObjectsManager.SpriteList.Values.Any(enemy => enemy is { SpriteType: GSpriteTypes.Monster, VLife: > 0 }
            && enemy.Opponent == leader && Global.InCircle(enemy.Coordinate, leader.Coordinate, Skill.AttackDistance));

    /// <summary>Returns the position that the cast hits now, since its target may have moved. An aimed direction moves along with the
    /// leader. Otherwise its end could lie behind him.</summary>
    public Point TargetPositionFrom(Point here)
    {
        if (Target != null)
            return Target.Coordinate;
        if (!IsAimed || Skill.TouchType != DirectionTouchType)
            return TargetPosition;
        return new Point(here.X + TargetPosition.X - AimedFrom.X, here.Y + TargetPosition.Y - AimedFrom.Y);
    }

    /// <summary>Whether the cast would lead the leader back to the place that he is running away from.</summary>
    public bool TurnsBack(GScene scene)
    {
        if (!MustNotTurnBack || scene.Leader is not { Coordinate: var here })
            return false;
        var movesLeader = IsMovementSkill(Skill) || IsOutOfRangeFrom(here);
        return movesLeader && Angles.Between(scene.Heading, Global.FromToRotation(here, TargetPositionFrom(here), scene.Heading)) > 90;
    }

    private bool IsOutOfRangeFrom(Point here) =>
        Target is { } enemy && Skill.TargetType == ForEnemies && !HitsNearbyAttackers
        && !Global.InCircle(enemy.Coordinate, here, Skill.AttackDistance);

    /// <param name="aim">Right and up on the screen, where 1 is the range of the skill. <see cref="NotAimed"/> chooses a target
    /// automatically.</param>
    public static Cast Create(GScene scene, MagicInfoVO skill, Vector2 aim, CastTrigger trigger)
    {
        var leader = scene.Leader!;
        if (aim.X <= MaxAim || aim.Y <= MaxAim)
        {
            if (FindEnemyAtAim(scene, skill, aim) is { } enemy)
                return new Cast(skill, enemy, enemy.Coordinate, IsAimed: false);
            return new Cast(skill, null, AimedPosition(leader, skill, aim), IsAimed: true) { AimedFrom = leader.Coordinate };
        }
        var isAutomatic = trigger == CastTrigger.AutoFight;
        var target = skill.TargetType switch
        {
            ForFriends => FindFriend(scene, skill, isAutomatic),
            ForWatched => FindWatchedEnemy(scene),
            _ => FindEnemy(scene, skill, trigger),
        };
        return new Cast(skill, target, target?.Coordinate ?? PositionAhead(scene, leader, skill), IsAimed: false)
        {
            IsAutomatic = isAutomatic,
            KeepsSelection = isAutomatic && scene.Targets.IsFriendSelected,
        };
    }

    public static Cast Create(GScene scene, MagicInfoVO skill, CastTrigger trigger) => Create(scene, skill, new Vector2(NotAimed), trigger);

    private static GSprite? FindWatchedEnemy(GScene scene)
    {
        var watchedSprite = scene.FindSprite(Global.WatchSprite ?? "");
        return watchedSprite is { SpriteType: not GSpriteTypes.NPC } && scene.IsEnemy(watchedSprite) ? watchedSprite : null;
    }

    /// <summary>Returns the selected friend, or null. If he needs no heal or none is selected, a heal goes to a rooted teammate or the
    /// weakest friend nearby.</summary>
    private static GSprite? FindFriend(GScene scene, MagicInfoVO skill, bool isAutomatic)
    {
        var selected = !isAutomatic && scene.Targets.IsFriendSelected ? scene.SelectedSprite : null;
        if (skill.SkillType != HealSkillType || selected != null && !NeedsNoHealing(selected))
            return selected;
        var weakest = UIGlobal.GetLeastBloodSpriteFromAround(skill.ID);
        return isAutomatic || IsNearDeath(weakest) ? weakest : FindRootedTeammate(scene, skill) ?? weakest;
    }

    /// <summary>Whether the friend has less life than the emergency potion threshold, so that the next hit may kill.</summary>
    private static bool IsNearDeath(GSprite? friend) =>
        friend != null && friend.VLife * 100 < friend.VLifeMax * Global.Data.AutoFightData!.LifeLessThanXQuick;

    /// <summary>Whether the friend is at full life and not rooted. He may still be selected from the last heal, although another friend
    /// needs the next one.</summary>
    private static bool NeedsNoHealing(GSprite friend) => friend.VLife >= friend.VLifeMax && !friend.IsRooted;

    /// <summary>Returns a rooted teammate in range, because healing also frees him. He need not be the one with the least life.</summary>
    private static GSprite? FindRootedTeammate(GScene scene, MagicInfoVO skill)
    {
        var range = Math.Max(skill.AutoLockDistance, skill.AttackDistance);
        return ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => IsRootedTeammate(sprite) && scene.IsTargetInRange(sprite, range));

        static bool IsRootedTeammate(GSprite sprite) =>
            sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0, IsRooted: true, IsTeammate: true };
    }

    /// <summary>Returns the enemy to attack, or null. On a key press an enemy that the skill can interrupt or that is stunned comes
    /// first. Then follow the selected, the preferred and the attacked enemy, and at last the nearest.</summary>
    private static GSprite? FindEnemy(GScene scene, MagicInfoVO skill, CastTrigger trigger)
    {
        if (trigger == CastTrigger.KeyPress && IfEnemy(scene.Targets.FindOpportunity(skill)) is { } opportunity)
            return opportunity;
        var isAutomatic = trigger == CastTrigger.AutoFight;
        var range = Math.Max(skill.AutoLockDistance, skill.AttackDistance);
        // The player's attack must not make the leader run back to an enemy that he has left.
        var selected = IfEnemy(scene.Targets.Selected);
        var attacked = IfEnemy(isAutomatic || scene.IsTargetInRange(scene.AttackingSprite, range) ? scene.AttackingSprite : null);
        var current = selected;
        if (!isAutomatic) current ??= IfEnemy(scene.Targets.PreferredTarget);
        current ??= attacked;
        if (skill.TargetPos == GScene.TargetPosAnywhere) current ??= IfEnemy(scene.GetLastSelectedSprite());
        if (current != null || skill.TargetType != ForEnemies)
            return current;
        // A charge without a target goes to an enemy ahead, or just straight on.
        if (UIGlobal.WeiYiSkill(skill.ID))
            return scene.FindEnemyAhead(skill.AttackDistance);
        return IsMovementSkill(skill) ? null : scene.FindEnemyForAttack(range);

        GSprite? IfEnemy(GSprite? sprite)
        {
            if (sprite is not { VLife: > 0, MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) })
                return null;
            var isEnemy = Global.IsAutoFighting() ? scene.CanAttackTargetByOption(true, sprite, null) : scene.IsEnemy(sprite);
            return isEnemy ? sprite : null;
        }
    }

    /// <summary>Returns the enemy at the aimed position of a charge, or null. Without a target the charge would run past this
    /// enemy.</summary>
    private static GSprite? FindEnemyAtAim(GScene scene, MagicInfoVO skill, Vector2 aim)
    {
        if (skill.TargetType != ForEnemies || !UIGlobal.WeiYiSkill(skill.ID))
            return null;
        var offset = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill) * 100;
        return scene.FindEnemyAt(new Point(scene.Leader!.cx + (int)offset.X, scene.Leader.cy + (int)offset.Y), skill.AttackDistance);
    }

    /// <summary>Returns the point ahead at the range of the skill. Uses the exact heading, because a click can turn the leader to any
    /// angle, not only to the eight directions.</summary>
    private static Point PositionAhead(GScene scene, GSprite leader, MagicInfoVO skill)
    {
        var offset = Vector3.Transform(Vector3.UnitZ, scene.Heading) * skill.AttackDistance;
        return new Point(leader.cx + (int)MathF.Round(offset.X), leader.cy + (int)MathF.Round(offset.Z));
    }

    internal static bool IsMovementSkill(MagicInfoVO skill) => UIGlobal.WeiYiSkill(skill.ID) || UIGlobal.BackWeiYiSkill(skill.ID);

    private static Point AimedPosition(GSprite leader, MagicInfoVO skill, Vector2 aim)
    {
        // Only the direction counts. Rounding a short offset to whole metres would change it.
        if (skill.TouchType == DirectionTouchType && aim != Vector2.Zero) aim = Vector2.Normalize(aim);
        var offset = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill);
        if (MathF.Abs(offset.X) < MinAimOffset && MathF.Abs(offset.Y) < MinAimOffset)
            offset += new Vector2(MathF.CopySign(MinAimOffset, offset.X), MathF.CopySign(MinAimOffset, offset.Y));
        return new Point(leader.cx + (int)MathF.Round(offset.X) * 100, leader.cy + (int)MathF.Round(offset.Y) * 100);
    }
}
