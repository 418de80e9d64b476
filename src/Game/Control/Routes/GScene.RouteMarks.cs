namespace ZaVidaRideva.GameEngine.Scene;

// Shows a route: with a hint, and as a line on the overview map.
public partial class GScene
{
    private const int RefreshLine = 2, HideLine = 4;

    /// <summary>Shows the hint for the current route.</summary>
    /// <param name="mapCode">0 for the map on which the route ends.</param>
    public void ContinueAutoFindRoadDeco(int mapCode, Point pos, ExtActionTypes action, int taskID)
    {
        var data = Global.Data;
        if (data.AutoTravel is not { Goal: { } goal, ArrivalAction: var arrivalAction } || Global.IsAutoFighting()
            || Global.CurrentSceneUIClass == SceneUIClasses.KuaFuBoss)
            return;
        if (AutoFindRoadDecoNotify != null)
        {
            if (!arrivalAction.IsFollowing) ShowRouteHint(mapCode == 0 ? goal.MapID : mapCode, pos, action, taskID);
            AutoFindRoadDecoNotify(this, new StateNotifyEventArgs { state = arrivalAction.IsFollowing ? 2 : 0 });
        }
        if (data is { CangBaoTuDBID: > 0, CBTState: CangBaoTuState.XunBaoZhong })
            AutoXunBaoNotify?.Invoke(this, new StateNotifyEventArgs { state = 0 });
    }

    public void UpdateAutoFindWayOnPartMap()
    {
        if (Global.HasRoute) UIEventCenter.Instance.Execute(EventType.WorldNavigationPartRefresh, RefreshLine);
        else HideWayFindingLine();
    }

    public void HideWayFindingLine() => UIEventCenter.Instance.Execute(EventType.WorldNavigationPartRefresh, HideLine);
}
