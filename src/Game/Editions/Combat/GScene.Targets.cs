namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    // Scripts know them by these names.
    public int AttackingMeMonsterID { get => Targets.LastAttacker?.RoleID ?? -1; set => Targets.LastAttacker = ObjectsManager.FindSprite(value); }
}
