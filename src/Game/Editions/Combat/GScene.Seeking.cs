namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Returns the nearest monster or banner outside safe regions that auto-fight can attack.</summary>
    public GSprite? SeekMonsterToLock(bool isAutoFighting, int targetMonsterID) => FindNearestEnemy(isAutoFighting, targetMonsterID,
        sprite => sprite.SpriteType is GSpriteTypes.Monster or GSpriteTypes.JunQi, static (sprite, _) => !InSafeRegion(sprite),
        [MonsterTypes.CityGuard, MonsterTypes.GoldCopyMapBomb, MonsterTypes.GoldCopyMapNewBomb], awake: false);
}
