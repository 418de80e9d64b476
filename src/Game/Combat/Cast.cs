using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Why a skill is used: the player presses its key now, his last press goes on by itself, or the automatic fight wants it. Only a press looks
/// whose moment it is.</summary>
public enum CastTrigger
{
    Now,
    GoesOn,
    ByHimself,
}

/// <summary>A skill, and whom it is for or where it is aimed. It is chosen once; then the leader goes near enough with it, or waits for his moment.</summary>
/// <param name="Place">In centimetres: where that one stands, where it is aimed, or ahead.</param>
/// <param name="IsAimed">By the player's hand. Whoever stands there is meant.</param>
public sealed record Cast(MagicInfoVO Skill, GSprite? At, Point Place, bool IsAimed)
{
    /// <summary>Whom the player has chosen stays chosen: the leader only defends himself, or the player watches a friend.</summary>
    public bool KeepsChoice { get; init; }

    /// <summary>The automatic fight has chosen it, not the player.</summary>
    public bool IsOwnIdea { get; init; }

    /// <summary>The player runs since he has asked for it: it comes on his way, and does not take him back.</summary>
    public bool IsOnTheWay { get; init; }

    /// <summary>Where the leader stood when it was aimed.</summary>
    private Point From { get; init; }

    /// <summary>On both axes: nobody has aimed.</summary>
    public const float NotAimed = 3;

    /// <summary>What a skill's row says of whom it is for.</summary>
    public const int ForFriends = 2, ForFoes = 3, ForWatched = 4;

    public const int Healing = 309;

    /// <summary>How it is aimed.</summary>
    private const int AsDirection = 1;

    /// <summary>The farthest that an aim goes on one axis, and the least that counts as one.</summary>
    private const float Farthest = 2, Least = 0.5f;

    /// <summary>Without a foe there is nothing to do with it. A plain blow may go into the air, and a charge goes ahead.</summary>
    public bool IsInVain => Skill is { TargetType: ForFoes, CDTime: > 0 } && At == null && !IsAimed && !Moves(Skill);

    /// <summary>The player strikes all around his hero while others bite him there: towards a foe farther away he would run first, and leave some of them out.
    /// Only whom a skill puts out now is worth the way.</summary>
    public bool IsForBiters => !IsOwnIdea && Skill is { TargetType: ForFoes, TargetPos: GScene.AroundCaster }
        && At is not { CanBePutOut: true } && AreBitersNear;

    private bool AreBitersNear => Global.Data.GameScene?.Leader is { } leader
        && ObjectsManager.SpriteList.Values.Any(foe => foe is { SpriteType: GSpriteTypes.Monster, VLife: > 0 }
            && foe.Opponent == leader && Global.InCircle(foe.Coordinate, leader.Coordinate, Skill.AttackDistance));

    /// <summary>Where it goes now. Whom it is for may have gone on since he was chosen, and so may the leader: a way that he has aimed goes along with
    /// him, or its end would lie behind him.</summary>
    public Point PlaceFrom(Point here) => At?.Coordinate ?? (IsAimed && Skill.TouchType == AsDirection ? new Point(here.X + Place.X - From.X, here.Y + Place.Y - From.Y) : Place);

    /// <summary>He would have to go where he runs away from.</summary>
    public bool TakesBack(GScene scene)
    {
        if (!IsOnTheWay || scene.Leader is not { Coordinate: var here })
            return false;
        var leadsThere = Moves(Skill) || IsTooFarFrom(here);
        return leadsThere && Angles.Between(scene.Heading, Global.FromToRotation(here, PlaceFrom(here), scene.Heading)) > 90;
    }

    private bool IsTooFarFrom(Point here) =>
        At is { } foe && Skill.TargetType == ForFoes && !IsForBiters && !Global.InCircle(foe.Coordinate, here, Skill.AttackDistance);

    /// <param name="aim">Right and up on the screen, 1 as far as the skill reaches; <see cref="NotAimed"/> for whom the skill finds.</param>
    public static Cast Choose(GScene scene, MagicInfoVO skill, Vector2 aim, CastTrigger why)
    {
        var leader = scene.Leader!;
        if (aim.X <= Farthest || aim.Y <= Farthest)
            return PointedAt(scene, skill, aim) is { } meant ? new Cast(skill, meant, meant.Coordinate, IsAimed: false)
                : new Cast(skill, null, PlaceOf(leader, skill, aim), IsAimed: true) { From = leader.Coordinate };
        var isOwnIdea = why == CastTrigger.ByHimself;
        var target = skill.TargetType switch
        {
            ForFriends => Friend(scene, skill, isOwnIdea),
            ForWatched => scene.FindSprite(Global.WatchSprite ?? "") is { SpriteType: not GSpriteTypes.NPC } watched && scene.IsFoe(watched) ? watched : null,
            _ => Foe(scene, skill, why),
        };
        return new Cast(skill, target, target?.Coordinate ?? Ahead(scene, leader, skill), IsAimed: false)
        { IsOwnIdea = isOwnIdea, KeepsChoice = isOwnIdea && scene.Targets.IsFriendChosen };
    }

    public static Cast Choose(GScene scene, MagicInfoVO skill, CastTrigger why) => Choose(scene, skill, new Vector2(NotAimed), why);

    /// <summary>Whom the player has chosen. By himself he heals whoever needs it most, and blesses those around him from where he fights.</summary>
    private static GSprite? Friend(GScene scene, MagicInfoVO skill, bool isOwnIdea)
    {
        var chosen = !isOwnIdea && scene.Targets.IsFriendChosen ? scene.SelectedSprite : null;
        if (skill.SkillType != Healing || chosen != null && !IsWell(chosen))
            return chosen;
        var weakest = UIGlobal.GetLeastBloodSpriteFromAround(skill.ID);
        return isOwnIdea || IsFalling(weakest) ? weakest : HeldMate(scene, skill) ?? weakest;
    }

    /// <summary>The next blow may be his last one: so far down the leader drinks whatever else he would spare.</summary>
    private static bool IsFalling(GSprite? friend) => friend != null && friend.VLife * 100 < friend.VLifeMax * Global.Data.AutoFightData!.LifeLessThanXQuick;

    /// <summary>Nothing would come of healing him, who is still chosen since the last time: now somebody else needs it.</summary>
    private static bool IsWell(GSprite friend) => friend.VLife >= friend.VLifeMax && !friend.IsHeld;

    /// <summary>Who hangs in a web has lost little yet. Healing frees him, and whoever presses the key then wants that.</summary>
    private static GSprite? HeldMate(GScene scene, MagicInfoVO skill) => ObjectsManager.SpriteList.Values.FirstOrDefault(mate =>
        mate is { SpriteType: GSpriteTypes.Other, VLife: > 0, IsHeld: true } && mate.InSameTeam(mate.RoleID)
            && scene.IsTargetInRange(mate, Math.Max(skill.AutoLockDistance, skill.AttackDistance)));

    /// <summary>Whose moment it is, whom the frame shows, whom the player's blows stay with, whom the leader fights already, or who is near: friends are none of these.</summary>
    private static GSprite? Foe(GScene scene, MagicInfoVO skill, CastTrigger why)
    {
        if (why == CastTrigger.Now && IfFoe(scene.Targets.Ripe(skill)) is { } ripe)
            return ripe;
        var isOwnIdea = why == CastTrigger.ByHimself;
        var range = Math.Max(skill.AutoLockDistance, skill.AttackDistance);
        // Nobody runs back to one he has left far behind.
        var chosen = IfFoe(scene.Targets.Chosen);
        var fought = IfFoe(isOwnIdea || scene.IsTargetInRange(scene.AttackingSprite, range) ? scene.AttackingSprite : null);
        var known = chosen ?? (isOwnIdea ? null : IfFoe(scene.Targets.Kept)) ?? fought ?? (skill.TargetPos == GScene.Anywhere ? IfFoe(scene.GetLastSelectedSprite()) : null);
        if (known != null || skill.TargetType != ForFoes)
            return known;
        // Who charges without an enemy charges at whoever stands before him, or only ahead.
        return UIGlobal.WeiYiSkill(skill.ID) ? scene.FoeAhead(skill.AttackDistance) : Moves(skill) ? null : scene.SeekPrey(range);

        GSprite? IfFoe(GSprite? sprite) => sprite is { VLife: > 0, MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) }
            && (Global.IsAutoFighting() ? scene.CanAttackTargetByOption(true, sprite, null) : scene.IsFoe(sprite)) ? sprite : null;
    }

    /// <summary>A charge at a foe is for him: as a mere direction it led through whoever was near, and struck somebody else at its end, or nobody.</summary>
    private static GSprite? PointedAt(GScene scene, MagicInfoVO skill, Vector2 aim)
    {
        if (skill.TargetType != ForFoes || !UIGlobal.WeiYiSkill(skill.ID))
            return null;
        var way = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill) * 100;
        return scene.FoeAt(new Point(scene.Leader!.cx + (int)way.X, scene.Leader.cy + (int)way.Y), skill.AttackDistance);
    }

    /// <summary>Where he looks: whom a click has sent goes in none of the eight directions.</summary>
    private static Point Ahead(GScene scene, GSprite leader, MagicInfoVO skill)
    {
        var way = Vector3.Transform(Vector3.UnitZ, scene.Heading) * skill.AttackDistance;
        return new Point(leader.cx + (int)MathF.Round(way.X), leader.cy + (int)MathF.Round(way.Z));
    }

    internal static bool Moves(MagicInfoVO skill) => UIGlobal.WeiYiSkill(skill.ID) || UIGlobal.BackWeiYiSkill(skill.ID);

    private static Point PlaceOf(GSprite leader, MagicInfoVO skill, Vector2 aim)
    {
        // Only the way counts, and near the leader whole metres would bend it.
        if (skill.TouchType == AsDirection && aim != Vector2.Zero) aim = Vector2.Normalize(aim);
        var way = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(aim, skill);
        if (MathF.Abs(way.X) < Least && MathF.Abs(way.Y) < Least) way += new Vector2(MathF.CopySign(Least, way.X), MathF.CopySign(Least, way.Y));
        return new Point(leader.cx + (int)MathF.Round(way.X) * 100, leader.cy + (int)MathF.Round(way.Y) * 100);
    }
}
