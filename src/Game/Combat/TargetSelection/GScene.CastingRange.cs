namespace ZaVidaRideva.GameEngine.Scene;

// Where a skill can be cast from, and how the leader gets there. Most skills reach all around, some only along the eight directions.
public partial class GScene
{
    internal const int TargetPosAroundCaster = 1;
    internal const int TargetPosOnEnemy = 2;
    internal const int TargetPosAnywhere = 3;

    /// <summary>In cm beyond the attack range: an enemy this close counts as in reach.</summary>
    private const int ReachTolerance = 150;

    /// <summary>In cm: the leader walks a little closer than the range of the skill, because the enemy moves.</summary>
    private const int RangeMargin = 40;

    /// <summary>In cm: a charge hits within this distance of its end.</summary>
    private const int ChargeHitRange = 300;

    public bool CanSpellCasting(int magicRange, int magicCode)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { TargetPos: not TargetPosAnywhere } skill)
            return true;
        if (skill is { TargetPos: TargetPosAroundCaster, TargetType: Cast.ForSelf })
            return true;
        var needsDirection = ConfigMagicInfos.GetMaigcSearchDirection(magicCode) != 0;
        var isInRange = needsDirection ? CanSpellCasting8(magicRange) : CanSpellCasting360(magicRange);
        if (!isInRange || !UIGlobal.WeiYiSkill(magicCode))
            return isInRange;
        return Leader is { } leader && IsChargePathFree(leader, AimPointOf(leader), magicRange);
    }

    /// <summary>Whether a charge reaches its target without an obstacle. The enemy may stand a little behind a corner.</summary>
    private static bool IsChargePathFree(GSprite leader, Point aim, int range) =>
        Global.InCircle(aim, FindChargeEnd(leader, aim, range), ChargeHitRange);

    /// <summary>Whether the leader is in range, or as near as he can get.</summary>
    public bool CanSpellCasting360(int magicRange)
    {
        if (Leader is not { } leader)
            return false;
        if (magicRange < 1 || Global.InCircle(AimPointOf(leader), leader.Coordinate, magicRange))
            return true;
        return CanSpellCasting(leader, leader.EnemyTarget, magicRange);
    }

    /// <summary>Whether the sprite stands on the cell from which it would cast.</summary>
    public static bool CanSpellCasting(GSprite sprite, Point p, int magicRange) =>
        CellOf(CastingPoint(sprite, p, magicRange)) == CellOf(sprite.Coordinate);

    public bool CanSpellCasting8(int magicRange) =>
        AttackingTargetID == 0 || Leader is { } leader && GetMagicPoint8(magicRange).Contains(CellOf(leader.Coordinate));

    /// <summary>Walks into range. Returns false if <see cref="TelegraphZones.MoveTo"/> finds no path.</summary>
    public bool MoveToCasting(int magicRange, int magicCode)
    {
        if (Leader is not { } leader)
            return false;
        if (ConfigMagicInfos.GetMaigcSearchDirection(magicCode) != 0)
            return MoveToCasting8(magicRange);
        return MoveToCasting360(leader, leader.EnemyTarget, magicRange);
    }

    public bool MoveToCasting360(GSprite sprite, Point p, int magicRange)
    {
        var place = CastingPoint(sprite, p, Math.Max(0, magicRange - RangeMargin));
        // The leader is in range, but an obstacle is in between: walk up to the target.
        if (CellOf(place) == CellOf(sprite.Coordinate) || Global.InCircle(AimPointOf(sprite), sprite.Coordinate, magicRange))
            place = AimPointOf(sprite);
        sprite.FindRoadType = AutoFindRoadType.MoveToCasting;
        return Telegraphs.MoveTo(place);
    }

    public bool MoveToCasting8(int magicRange)
    {
        if (Leader is not { } leader)
            return false;
        var here = CellOf(leader.Coordinate);
        var cells = GetMagicPoint8(magicRange);
        if (cells.Count == 0)
        {
            OBDebug.LogError("移动的坐标数组不对 !");
            return false;
        }
        var free = cells.Where(static cell => SaverinUtils.CanMove(null, cell.X, cell.Y)).DefaultIfEmpty(cells[0]);
        leader.FindRoadType = AutoFindRoadType.MoveToCasting;
        return Telegraphs.MoveTo(CenterOf(free.MinBy(cell => Global.GetTwoPointDistance(cell, here))));
    }

    /// <summary>Returns the cells within range of the leader's target, in eight directions, those closest to the target first.</summary>
    public List<Point> GetMagicPoint8(int magicRange)
    {
        var cells = new List<Point>();
        if (Leader is not { } leader)
            return cells;
        var middle = CellOf(AimPointOf(leader));
        for (var distance = 1; distance <= Math.Min(magicRange / 100, ScanUtils.MaxDistance); distance++)
            for (var direction = 0; direction < 8; direction++)
            {
                var step = Global.GetDirectionSubPoint(direction);
                var cell = new Point(middle.X + step.X * distance, middle.Y + step.Y * distance);
                if (cell.X >= 0 && cell.Y >= 0) cells.Add(cell);
            }
        return cells;
    }

    /// <summary>Returns the range of a skill in cm. A negative id means the skill that the auto-fight would use now.</summary>
    public int GetSkillAttackRange(int forceUseSkillID)
    {
        var skill = forceUseSkillID < 0 ? GetAutoUseSkillID(false, false, false) : forceUseSkillID;
        return ConfigMagicInfos.GetMaigcInfoVOByCode(skill)?.AttackDistance ?? 1;
    }

    /// <summary>Whether a target is within this distance, in cm. A negative distance means any.</summary>
    public bool IsTargetInRange(GSprite? target, int distance)
    {
        if (target == null || Leader is not { } leader)
            return false;
        return distance < 0
            || distance >= (int)Global.GetTwoPointDistance(SnapToMetres(target.Coordinate), SnapToMetres(leader.Coordinate));
    }

    /// <summary>Whether the basic attack reaches the enemy, with a tolerance in cm, because large monsters have a longer reach than the
    /// leader.</summary>
    public bool IsInReach(GSprite enemy, int tolerance = ReachTolerance) =>
        DistanceToLeader(enemy) <= GetSkillAttackRange(BasicAttackID) + tolerance;

    private static Point AimPointOf(GSprite sprite) => sprite.AttackingSprite?.Coordinate ?? sprite.EnemyTarget;

    private static Point CastingPoint(GSprite sprite, Point p, int range)
    {
        var place = Global.GetExtensionPoint(sprite.AttackingSprite?.Coordinate ?? p, sprite.Coordinate, range);
        if (!Global.OnObstruction(place, Global.CurrentMapData) || Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return place;
        return CenterOf(Global.GetAGridPointIn4Direction(CellOf(place), ground, map));
    }

    private static Point SnapToMetres(Point place) => new(place.X / 100 * 100, place.Y / 100 * 100);
}
