namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>For scripts: performs the current arrival action if the player is already at its place.</summary>
    public bool ProcessExtAction(ExtActionTypes extAction) =>
        (Global.Data.AutoTravel.ArrivalAction with { Action = extAction }).TryRun(this);
}
