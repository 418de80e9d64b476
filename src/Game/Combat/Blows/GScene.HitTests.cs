using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The player sees his blows land at their moment, however long the server's answer takes: on whom they are for, and those that go
// straight to the server on everybody in their area.
public partial class GScene
{
    /// <summary>How far the middle of a body may lie inside the rim of an area, and how near is always hit.</summary>
    private const int Rim = 50, SameCell = 99;

    /// <summary>The last blow at somebody, until it lands.</summary>
    private (GSprite At, MagicInfoVO Skill, double Lands)? _blow;

    /// <summary>Whom it has hit, until the server says so too.</summary>
    private readonly HashSet<(GSprite At, int Skill)> _landed = [];

    /// <summary>Game times at which the last blow at an area hits.</summary>
    public static readonly List<double> HitTime = [];

    /// <summary>The skill that it belongs to, and where it is aimed.</summary>
    public MagicInfoVO? MagicInfo { get; private set; }

    public Vector2 Target { get; private set; }

    private void LandBlow()
    {
        if (_blow is not var (victim, skill, _) || Leader is not { } leader)
            return;
        _blow = null;
        _landed.Clear();
        PlayHitSound(leader, skill);
        // Only the server knows what a blessing does.
        if (skill.TargetType == Cast.ForFriends || victim.mDestroyed)
            return;
        _landed.Add((victim, skill.ID));
        ShowHit(leader, victim, skill);
    }

    /// <summary>The server tells that somebody was hit: that may have been seen already. If not, the moment has come.</summary>
    internal bool HasLanded(GSprite victim, int skill)
    {
        if (_blow is { } blow && (blow.At, blow.Skill.ID) == (victim, skill)) LandBlow();
        if (HitTime.Count > 0 && MagicInfo?.ID == skill) Land(0);
        return _landed.Remove((victim, skill));
    }

    /// <summary>Begins a blow at a place in centimetres.</summary>
    public void DoSkill(int skillID, Vector2 Tar)
    {
        (MagicInfo, Target) = (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID), Tar);
        if (MagicInfo?.SkillType == FireWall && Global.IsAutoFighting()) mLastUseHuoQiantTime = Global.GetCorrectDateTime();
        HitTime.Clear();
        _landed.Clear();
        foreach (var moment in MagicInfo?.DamageTime ?? []) HitTime.Add(GameTime.Time + (moment + Math.Max(0, MagicInfo!.DamageDelay)) / 1000);
    }

    /// <summary>Lets the blows land whose time has come.</summary>
    public void DoHit()
    {
        for (var i = HitTime.Count - 1; i >= 0; i--)
        {
            if (GameTime.Time >= HitTime[i] && MagicInfo is not { TargetType: 1 or Cast.ForFriends }) Land(i);
        }
    }

    private void Land(int moment)
    {
        HitTime.RemoveAt(moment);
        if (Leader is { } leader && MagicInfo != null) HitEnemyBySkill(MagicInfo.TargetPos == AroundCaster ? new Vector2(leader.cx, leader.cy) : Target);
    }

    public void HitEnemyBySkill(Vector2 Src)
    {
        if (MagicInfo is not { } skill || Leader is not { } leader)
            return;
        var (here, size) = (new Vector2(leader.cx, leader.cy), skill.ScanPara?.FirstOrDefault() ?? 0);
        Predicate<GSprite>? isInArea = (int)skill.ScanType switch
        {
            0 or 1 => sprite => IsInRect(size, skill.ScanPara?.ElementAtOrDefault(1) ?? 0, leader.YAngle, sprite, here),
            2 => sprite => IsInCircle(skill.AttackDistance, sprite, size, Src),
            3 or 4 => sprite => IsInCircle(size, sprite, Src),
            _ => null,
        };
        if (isInArea != null)
        {
            // In a crowd the server hits only so many: whom the blow is for, and the nearest.
            var reached = ObjectsManager.SpriteList.Values.Where(sprite => sprite != leader && IsVictim(sprite) && isInArea(sprite))
                .OrderBy(sprite => sprite == leader.AttackingSprite ? -1 : Vector2.Distance(Src, new Vector2(sprite.cx, sprite.cy)));
            foreach (var sprite in reached.Take(skill.MaxNum > 0 ? skill.MaxNum : int.MaxValue).ToList()) Strike(sprite, skill);
            return;
        }
        var (cells, middle) = (int)skill.ScanType switch
        {
            5 => (ScanUtils.ScanEightX(leader.Direction, size, 0), here),
            6 => (ScanUtils.ScanAroundX(leader.Direction, size, 0), here),
            7 => (ScanUtils.ScanSignleX(leader.Direction, size, 0), here),
            8 => (ScanUtils.ScanSignleX2(leader.Direction, size, 0), here),
            9 => (ScanUtils.ScanRectX(leader.Direction, size, 0), here),
            10 => (ScanUtils.ScanRectX(leader.Direction, size, 1), Src),
            _ => (ScanUtils.ScanSignleX(leader.Direction, 1, 0), here),
        };
        TryHitByPoints(ChangePos(cells, (int)middle.X, (int)middle.Y), skill.MaxNum);
    }

    private void Strike(GSprite sprite, MagicInfoVO skill)
    {
        _landed.Add((sprite, skill.ID));
        sprite.HitBySkill(skill);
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
                Strike(sprite, MagicInfo!);
                count++;
            }
            if (count >= maxCount)
                return;
        }
    }

    private bool IsVictim(GSprite sprite) => sprite is { SpriteType: GSpriteTypes.Monster, MasterRoleID: 0, VLife: > 0, MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) }
        || Leader is { IsInSafeRegion: false, PKMode: not GPKModes.Normal } && IsFoe(sprite);

    /// <summary>Where somebody stands for one who looks at an angle from a place: y is ahead.</summary>
    private static Vector2 Turned(GSprite sprite, Vector2 center, int angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var way = new Vector2(sprite.cx, sprite.cy) - center;
        return new Vector2(cos * way.X - sin * way.Y, sin * way.X + cos * way.Y);
    }
}
