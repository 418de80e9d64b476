namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public void ServerInjured(int attackerRoleID, int injuredRoleID, long burst, int damage, long injuredRoleLife, int attackerLevel,
        int toHitGridX, int toHitGridY,
        int yuanInjure, int enemyFakeRoleID, int Boss_ExtraInjure, int sliceInjure) => ServerInjured(new SpriteInjuredData
        {
            attackerRoleID = attackerRoleID,
            injuredRoleID = injuredRoleID,
            burst = (int)burst,
            injure = damage,
            injuredRoleLife = injuredRoleLife,
            yuanInjure = yuanInjure,
            enemyFakeRoleID = enemyFakeRoleID,
            Boss_ExtraInjure = Boss_ExtraInjure,
            SlicDamage = sliceInjure,
        });
}
