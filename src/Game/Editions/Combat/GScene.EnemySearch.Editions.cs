namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int FrontAngle = 240;
    private const int AdjacentRange = 199; // cm: the next cell in any direction

    /// <summary>Returns the nearest monster or banner outside safe regions that auto-fight can attack.</summary>
    public GSprite? SeekMonsterToLock(bool isAutoFighting, int targetMonsterID) => FindNearestEnemy(isAutoFighting, targetMonsterID,
        sprite => sprite.SpriteType is GSpriteTypes.Monster or GSpriteTypes.JunQi, static (sprite, _) => !InSafeRegion(sprite),
        [MonsterTypes.CityGuard, MonsterTypes.GoldCopyMapBomb, MonsterTypes.GoldCopyMapNewBomb], awake: false);

    /// <summary>Returns the nearest enemy in a sector in front of the leader, monsters before players.</summary>
    public GSprite? _SeekSpriteToLock(bool isNPC, int radius, double angleLimit, bool IsIgnorCallMonster)
    {
        if (Leader is not { VLife: > 0 } leader)
            return null;
        Global.GetAngleRangeByDirection(leader.Direction, angleLimit, out var low, out var high);
        var ahead = ObjectsManager.SpriteList.Values.Where(sprite => sprite != leader && IsCandidate(sprite)
            && Global.InCircleByAngle(sprite.Coordinate, leader.Coordinate, radius, low, high));
        if (isNPC)
            return ahead.Where(IsNpcOrStatue).MinBy(DistanceToLeader);
        return PickNearest(ahead.Where(IsEnemy), playersFirst: false);

        bool IsCandidate(GSprite sprite) => sprite is { CurrentObjectState: true, MonsterType: not MonsterTypes.CaiJi }
            && (sprite.SpriteType != GSpriteTypes.Monster || IsWildMonster(sprite, IsIgnorCallMonster));
    }

    /// <summary>
    /// Returns <paramref name="sprite"/> if it is next to the leader, or within <paramref name="radius"/> and not behind him; else null.
    /// </summary>
    public GSprite? JugeSpriteInAngle(GSprite? sprite, int radius)
    {
        if (sprite == null || Leader is not { } leader || DistanceToLeader(sprite) <= AdjacentRange)
            return sprite;
        Global.GetAngleRangeByDirection(leader.Direction, FrontAngle, out var low, out var high);
        return Global.InCircleByAngle(sprite.Coordinate, leader.Coordinate, radius, low, high) ? sprite : null;
    }
}
