namespace ZaVidaRideva.GameEngine.Scene;

// The server sends the leader to where his task goes on.
public partial class GScene
{
    public void MainTaskTransport(int roleID, int toX, int toY, int mapCode, int taskID) => RunIfMapLoaded(() =>
    {
        if (roleID != Global.Data.RoleID || Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        var place = new Point(toX, toY);
        if (taskID == role.CompletedMainTaskID)
        {
            var errand = Super.FindHavingMainTask(MainTask, out var running) ? UIGlobal.ArrivalActionOf(running, MainTask) : ArrivalAction.None;
            if (mapCode != role.MapCode || !Global.OnObstruction(place, CurrentMapData)) AutoFindRoad(mapCode, place, errand);
            else if (FindLinearNoObsMaxPoint(leader, place, out var last)) AutoFindRoad(mapCode, CenterOf(last), errand);
        }
        else if (ConfigTasks.GetTaskXmlNodeByID(taskID) is { } row && Global.GetTaskDataByID(taskID) is { } task)
            AutoFindRoad(mapCode, place, UIGlobal.ArrivalActionOf(task, row.TaskClass));
    });
}
