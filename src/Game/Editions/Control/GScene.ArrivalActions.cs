namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>For scripts: does what has been set, if the leader is there already.</summary>
    public bool ProcessExtAction(ExtActionTypes extAction) => (Global.Data.AutoTravel.ArrivalAction with { Action = extAction }).TryRun(this);
}
