using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Predicts which sprites an area attack of the leader hits. Scripts call these members by their names.
public partial class GScene
{
    /// <summary>In cm: a circle or sector hits a sprite if its centre is at least this far inside the radius.</summary>
    private const int AreaMargin = 50;

    public static List<double> HitTime => HitPrediction.HitTimes;

    public MagicInfoVO? MagicInfo => HitPrediction.Skill;

    public Vector2 Target => HitPrediction.Position;

    /// <summary>Starts an area attack at a position in cm.</summary>
    public void DoSkill(int skillID, Vector2 Tar)
    {
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID);
        if (skill?.SkillType == FireWallSkillType && Global.IsAutoFighting()) _lastFireWall = Global.GetCorrectDateTime();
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
            // The server limits the number of targets: first the attacked one, then the nearest.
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

    /// <summary>Whether a sprite stands in the rectangle in front of the centre.</summary>
    public static bool IsInRect(int height, int width, int YAngle, GSprite point, Vector2 center)
    {
        var offset = ToLocal(point, center, YAngle);
        return offset.Y > 0 && offset.Y < height && MathF.Abs(offset.X) < width / 2;
    }

    /// <summary>Whether a sprite stands in a sector in front of the leader.</summary>
    public bool IsInCircle(int Radius, GSprite point, float angle, Vector2 center)
    {
        if (!IsInCircle(Radius, point, center))
            return false;
        var offset = ToLocal(point, center, Leader?.YAngle ?? 0);
        return MathF.Abs(MathF.Atan2(offset.X, offset.Y)) * 180 / MathF.PI < angle * 0.5f;
    }

    public static bool IsInCircle(int Radius, GSprite point, Vector2 center) =>
        Vector2.Distance(center, new Vector2(point.cx, point.cy)) < Radius - AreaMargin;

    /// <summary>Returns the cells of a pattern around a position in cm.</summary>
    public static List<Point> ChangePos(List<Point>? points, int cx, int cy) =>
        [.. (points ?? []).Select(point => new Point(cx / 100 + point.X, cy / 100 + point.Y))];

    /// <summary>Hits the enemies on these cells, up to the maximum.</summary>
    public void TryHitByPoints(List<Point> points, int maxCount)
    {
        var count = 0;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (Leader is { IsInSafeRegion: false } && IsEnemy(sprite) && points.Contains(CellOf(sprite.Coordinate)))
            {
                HitPrediction.PredictHit(sprite);
                count++;
            }
            if (count >= maxCount)
                return;
        }
    }

    private bool IsHittable(GSprite sprite)
    {
        var isMonster = sprite is { SpriteType: GSpriteTypes.Monster, MasterRoleID: 0, VLife: > 0 }
            && sprite.MonsterType is not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime);
        return isMonster || Leader is { IsInSafeRegion: false, PKMode: not GPKModes.Normal } && IsEnemy(sprite);
    }

    /// <summary>Returns the offset of a sprite from the centre, rotated by an angle so that y points ahead.</summary>
    private static Vector2 ToLocal(GSprite sprite, Vector2 center, int angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var offset = new Vector2(sprite.cx, sprite.cy) - center;
        return new Vector2(cos * offset.X - sin * offset.Y, sin * offset.X + cos * offset.Y);
    }
}
