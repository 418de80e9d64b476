namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    // Scripts know them by these names.
    public int AttackingMeMonsterID { get => Targets.Attacker?.RoleID ?? -1; set => Targets.Attacker = ObjectsManager.FindSprite(value); }
}
