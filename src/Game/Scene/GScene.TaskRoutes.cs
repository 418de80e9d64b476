namespace ZaVidaRideva.GameEngine.Scene;

// The server sends the leader to where his task goes on.
public partial class GScene
{
    public void MainTaskTransport(int roleID, int toX, int toY, int mapCode, int taskID) => Safely(() =>
    {
        if (roleID != Global.Data.RoleID || Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        var place = new Point(toX, toY);
        if (taskID == role.CompletedMainTaskID)
        {
            var action = Super.FindHavingMainTask(MainTask, out var running) ? UIGlobal.GetMainTaskExtActionTypes(running, MainTask) : ExtActionTypes.EXTACTION_NONE;
            if (mapCode != role.MapCode || !Global.OnObstruction(place, CurrentMapData)) AutoFindRoad(mapCode, place, 0, action, 0);
            else if (FindLinearNoObsMaxPoint(leader, place, out var last)) AutoFindRoad(mapCode, CentreOf(last), 0, action, 0);
        }
        else if (ConfigTasks.GetTaskXmlNodeByID(taskID) is { } row && Global.GetTaskDataByID(taskID) is { } task)
            AutoFindRoad(mapCode, place, 0, UIGlobal.GetMainTaskExtActionTypes(task, row.TaskClass), 0);
    });
}
