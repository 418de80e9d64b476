namespace ZaVidaRideva.GameEngine.Scene;

// Shows a route: a hint, and a line on the map of the land.
public partial class GScene
{
    private const int RefreshLine = 2, HideLine = 4;

    /// <summary>Tells of a route; 0 stands for the map it ends on.</summary>
    public void ContinueAutoFindRoadDeco(int mapCode, Point pos, ExtActionTypes action, int taskID)
    {
        var data = Global.Data;
        if (data.AutoTravel is not { Goal: { } goal, ArrivalAction: var errand } || Global.IsAutoFighting() || Global.CurrentSceneUIClass == SceneUIClasses.KuaFuBoss)
            return;
        if (AutoFindRoadDecoNotify != null)
        {
            if (!errand.Follows) ShowRouteHint(mapCode == 0 ? goal.MapID : mapCode, pos, action, taskID);
            AutoFindRoadDecoNotify(this, new StateNotifyEventArgs { state = errand.Follows ? 2 : 0 });
        }
        if (data is { CangBaoTuDBID: > 0, CBTState: CangBaoTuState.XunBaoZhong }) AutoXunBaoNotify?.Invoke(this, new StateNotifyEventArgs { state = 0 });
    }

    public void UpdateAutoFindWayOnPartMap()
    {
        if (Global.HasRoute) UIEventCenter.Instance.Execute(EventType.WorldNavigationPartRefresh, RefreshLine);
        else HideWayFindingLine();
    }

    public void HideWayFindingLine() => UIEventCenter.Instance.Execute(EventType.WorldNavigationPartRefresh, HideLine);
}
