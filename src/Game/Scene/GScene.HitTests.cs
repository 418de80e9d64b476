using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Blows that go straight to the server show here at once whom they hit: at each moment of the skill's damage everybody in its area.
public partial class GScene
{
    /// <summary>How far the middle of a body may lie inside the rim of an area, and how near is always hit.</summary>
    private const int Rim = 50, SameCell = 99;

    /// <summary>Game times at which the last of these blows hits.</summary>
    public static readonly List<double> HitTime = [];

    /// <summary>The skill that they belong to, and where it is aimed.</summary>
    public MagicInfoVO? MagicInfo { get; private set; }

    public Vector2 Target { get; private set; }

    /// <summary>Begins a blow at a place in centimetres.</summary>
    public void DoSkill(int skillID, Vector2 Tar)
    {
        (MagicInfo, Target) = (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID), Tar);
        if (MagicInfo?.SkillType == FireWall && Global.IsAutoFighting()) mLastUseHuoQiantTime = Global.GetCorrectDateTime();
        HitTime.Clear();
        foreach (var moment in MagicInfo?.DamageTime ?? []) HitTime.Add(GameTime.Time + (moment + Math.Max(0, MagicInfo!.DamageDelay)) / 1000);
    }

    /// <summary>Lets the blows land whose time has come.</summary>
    public void DoHit()
    {
        for (var i = HitTime.Count - 1; i >= 0; i--)
        {
            if (GameTime.Time < HitTime[i] || MagicInfo is { TargetType: 1 or ForFriends })
                continue;
            HitTime.RemoveAt(i);
            if (Leader is { } leader && MagicInfo != null) HitEnemyBySkill(MagicInfo.TargetPos == AroundCaster ? new Vector2(leader.cx, leader.cy) : Target);
        }
    }

    public void HitEnemyBySkill(Vector2 Src)
    {
        if (MagicInfo is not { } skill || Leader is not { } leader)
            return;
        var (here, size) = (new Vector2(leader.cx, leader.cy), skill.ScanPara?.FirstOrDefault() ?? 0);
        switch ((int)skill.ScanType)
        {
            case 0 or 1:
                HitAll(sprite => IsInRect(size, skill.ScanPara?.ElementAtOrDefault(1) ?? 0, leader.YAngle, sprite, here));
                break;
            case 2:
                HitAll(sprite => IsInCircle(skill.AttackDistance, sprite, size, Src));
                break;
            case 3 or 4:
                HitAll(sprite => IsInCircle(size, sprite, Src));
                break;
            case 5:
                TryHitByPoints(ChangePos(ScanUtils.ScanEightX(leader.Direction, size, 0), leader.cx, leader.cy), skill.MaxNum);
                break;
            case 6:
                TryHitByPoints(ChangePos(ScanUtils.ScanAroundX(leader.Direction, size, 0), leader.cx, leader.cy), skill.MaxNum);
                break;
            case 8:
                TryHitByPoints(ChangePos(ScanUtils.ScanSignleX2(leader.Direction, size, 0), leader.cx, leader.cy), skill.MaxNum);
                break;
            case 9:
                TryHitByPoints(ChangePos(ScanUtils.ScanRectX(leader.Direction, size, 0), leader.cx, leader.cy), skill.MaxNum);
                break;
            case 10:
                TryHitByPoints(ChangePos(ScanUtils.ScanRectX(leader.Direction, size, 1), (int)Src.X, (int)Src.Y), skill.MaxNum);
                break;
            case var kind:
                TryHitByPoints(ChangePos(ScanUtils.ScanSignleX(leader.Direction, kind == 7 ? size : 1, 0), leader.cx, leader.cy), skill.MaxNum);
                break;
        }
    }

    /// <summary>In a strip ahead: so far, and half as wide to either side.</summary>
    public static bool IsInRect(int height, int width, int YAngle, GSprite point, Vector2 center) =>
        Turned(point, center, YAngle) is var ahead && ahead.Y > 0 && ahead.Y < height && MathF.Abs(ahead.X) < width / 2;

    /// <summary>In a sector ahead of the leader.</summary>
    public bool IsInCircle(int Radius, GSprite point, float angle, Vector2 center) => IsInCircle(Radius, point, center)
        && Turned(point, center, Leader?.YAngle ?? 0) is var ahead && MathF.Abs(MathF.Atan2(ahead.X, ahead.Y)) * 180 / MathF.PI < angle * 0.5f;

    public static bool IsInCircle(int Radius, GSprite point, Vector2 center) => Vector2.Distance(center, new Vector2(point.cx, point.cy)) < Radius - Rim;

    /// <summary>The cells of a pattern around a place in centimetres.</summary>
    public static List<Point> ChangePos(List<Point>? points, int cx, int cy) => [.. (points ?? []).Select(point => new Point(cx / 100 + point.X, cy / 100 + point.Y))];

    /// <summary>Hits those who stand on some cells, until there are enough.</summary>
    public void TryHitByPoints(List<Point> points, int maxCount)
    {
        var count = 0;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (Leader is { IsInSafeRegion: false } && IsFoe(sprite) && points.Contains(CellOf(sprite.Coordinate)))
            {
                sprite.HitBySkill(MagicInfo);
                count++;
            }
            if (count >= maxCount)
                return;
        }
    }

    /// <summary>Whether somebody stands on one of the neighbouring cells around a direction.</summary>
    public static bool IsInGrid(int centerX, int centerY, int dir, int targetX, int targetY, int range)
    {
        var (x, y) = (targetX - centerX, targetY - centerY);
        if (Math.Abs(x) <= SameCell && Math.Abs(y) <= SameCell)
            return true;
        for (var i = 0; i < range; i++)
            if (Global.GetDirectionSubPoint((dir - range / 2 + i + 7 & 7)) == new Point(x / 100, y / 100)) return true;
        return false;
    }

    private void HitAll(Predicate<GSprite> isInArea)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite != Leader && IsVictim(sprite) && isInArea(sprite)) sprite.HitBySkill(MagicInfo);
    }

    private bool IsVictim(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Monster && sprite.MasterRoleID == 0
        || Leader is { IsInSafeRegion: false, PKMode: not GPKModes.Normal } && IsFoe(sprite);

    /// <summary>Where somebody stands for one who looks at an angle from a place: y is ahead.</summary>
    private static Vector2 Turned(GSprite sprite, Vector2 center, int angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var way = new Vector2(sprite.cx, sprite.cy) - center;
        return new Vector2(cos * way.X - sin * way.Y, sin * way.X + cos * way.Y);
    }
}
