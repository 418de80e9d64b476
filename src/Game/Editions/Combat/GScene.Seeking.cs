namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>The nearest monster or banner anywhere outside safe regions that the automatic fight may have.</summary>
    public GSprite? SeekMonsterToLock(bool isAutoFighting, int targetMonsterID) => FindNearestEnemy(isAutoFighting, targetMonsterID,
        sprite => sprite.SpriteType is GSpriteTypes.Monster or GSpriteTypes.JunQi, static (sprite, _) => !InSafeRegion(sprite),
        [MonsterTypes.CityGuard, MonsterTypes.GoldCopyMapBomb, MonsterTypes.GoldCopyMapNewBomb], awake: false);
}
