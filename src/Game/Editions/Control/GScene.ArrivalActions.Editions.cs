namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>For scripts: performs an action with the target of the current arrival action.</summary>
    public bool ProcessExtAction(ExtActionTypes extAction) =>
        (Global.Data.AutoTravel.ArrivalAction with { Action = extAction }).TryRun(this);
}
