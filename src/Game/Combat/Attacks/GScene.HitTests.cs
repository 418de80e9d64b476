using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Whom a blow of the leader at an area is seen to hit. Scripts know how it lands by these names.
public partial class GScene
{
    /// <summary>How far the middle of a body may lie inside the rim of an area.</summary>
    private const int AreaMargin = 50;

    public static List<double> HitTime => HitPrediction.HitTimes;

    public MagicInfoVO? MagicInfo => HitPrediction.Skill;

    public Vector2 Target => HitPrediction.Position;

    /// <summary>Begins a blow at a place in centimetres.</summary>
    public void DoSkill(int skillID, Vector2 Tar)
    {
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID);
        if (skill?.SkillType == FireWall && Global.IsAutoFighting()) _lastUseHuoQiantTime = Global.GetCorrectDateTime();
        HitPrediction.Start(skill, null, Tar);
    }

    public void HitEnemyBySkill(Vector2 Src)
    {
        if (MagicInfo is not { } skill || Leader is not { } leader)
            return;
        var here = new Vector2(leader.cx, leader.cy);
        var size = skill.ScanPara?.FirstOrDefault() ?? 0;
        Predicate<GSprite>? isInArea = skill.ScanType switch
        {
            ScanType.SCAN_SQUARE or ScanType.SCAN_BEMOVE_SQUARE => sprite =>
                IsInRect(size, skill.ScanPara?.ElementAtOrDefault(1) ?? 0, leader.YAngle, sprite, here),
            ScanType.FRONT_SECTOR => sprite => IsInCircle(skill.AttackDistance, sprite, size, Src),
            ScanType.ROUNDSCAN or ScanType.ROUND_BEMOVE_SCAN => sprite => IsInCircle(size, sprite, Src),
            _ => null,
        };
        if (isInArea != null)
        {
            // In a crowd the server hits only so many: whom the blow is for, and the nearest.
            var reached = ObjectsManager.SpriteList.Values.Where(sprite => sprite != leader && IsHittable(sprite) && isInArea(sprite))
                .OrderBy(sprite => sprite == leader.AttackingSprite ? -1 : Vector2.Distance(Src, new Vector2(sprite.cx, sprite.cy)));
            foreach (var sprite in reached.Take(skill.MaxNum > 0 ? skill.MaxNum : int.MaxValue).ToList()) HitPrediction.PredictHit(sprite);
            return;
        }
        var (cells, middle) = skill.ScanType switch
        {
            ScanType.SV_SCAN_EIGHT_X => (ScanUtils.ScanEightX(leader.Direction, size, 0), here),
            ScanType.SV_SCAN_AROUND_X => (ScanUtils.ScanAroundX(leader.Direction, size, 0), here),
            ScanType.SV_SCAN_SIGNLE_X => (ScanUtils.ScanSignleX(leader.Direction, size, 0), here),
            ScanType.SV_SCAN_SIGNLE_X2 => (ScanUtils.ScanSignleX2(leader.Direction, size, 0), here),
            ScanType.SV_SCAN_RECT_X => (ScanUtils.ScanRectX(leader.Direction, size, 0), here),
            ScanType.SV_SCAN_SQUARE => (ScanUtils.ScanRectX(leader.Direction, size, 1), Src),
            _ => (ScanUtils.ScanSignleX(leader.Direction, 1, 0), here),
        };
        TryHitByPoints(ChangePos(cells, (int)middle.X, (int)middle.Y), skill.MaxNum);
    }

    /// <summary>In a strip ahead: so far, and half as wide to either side.</summary>
    public static bool IsInRect(int height, int width, int YAngle, GSprite point, Vector2 center) =>
        ToLocal(point, center, YAngle) is var ahead && ahead.Y > 0 && ahead.Y < height && MathF.Abs(ahead.X) < width / 2;

    /// <summary>In a sector ahead of the leader.</summary>
    public bool IsInCircle(int Radius, GSprite point, float angle, Vector2 center) => IsInCircle(Radius, point, center)
        && ToLocal(point, center, Leader?.YAngle ?? 0) is var ahead
            && MathF.Abs(MathF.Atan2(ahead.X, ahead.Y)) * 180 / MathF.PI < angle * 0.5f;

    public static bool IsInCircle(int Radius, GSprite point, Vector2 center) =>
        Vector2.Distance(center, new Vector2(point.cx, point.cy)) < Radius - AreaMargin;

    /// <summary>The cells of a pattern around a place in centimetres.</summary>
    public static List<Point> ChangePos(List<Point>? points, int cx, int cy) =>
        [.. (points ?? []).Select(point => new Point(cx / 100 + point.X, cy / 100 + point.Y))];

    /// <summary>Hits those who stand on some cells, until there are enough.</summary>
    public void TryHitByPoints(List<Point> points, int maxCount)
    {
        var count = 0;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (Leader is { IsInSafeRegion: false } && IsFoe(sprite) && points.Contains(CellOf(sprite.Coordinate)))
            {
                HitPrediction.PredictHit(sprite);
                count++;
            }
            if (count >= maxCount)
                return;
        }
    }

    private bool IsHittable(GSprite sprite) => sprite
        is { SpriteType: GSpriteTypes.Monster, MasterRoleID: 0, VLife: > 0,
        MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) }
        || Leader is { IsInSafeRegion: false, PKMode: not GPKModes.Normal } && IsFoe(sprite);

    /// <summary>Where somebody stands for one who looks at an angle from a place: y is ahead.</summary>
    private static Vector2 ToLocal(GSprite sprite, Vector2 center, int angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var offset = new Vector2(sprite.cx, sprite.cy) - center;
        return new Vector2(cos * offset.X - sin * offset.Y, sin * offset.X + cos * offset.Y);
    }
}
