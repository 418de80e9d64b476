namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    // Names that scripts use for the current targets.
    public int AttackingMeMonsterID
    {
        get => Targets.LastAttacker?.RoleID ?? -1;
        set => Targets.LastAttacker = ObjectsManager.FindSprite(value);
    }
}
