namespace ZaVidaRideva.GameEngine.Scene;

// The server sends the leader to the next step of a quest.
public partial class GScene
{
    public void MainTaskTransport(int roleID, int toX, int toY, int mapCode, int taskID) => RunIfMapLoaded(() =>
    {
        if (roleID != Global.Data.RoleID || Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        var place = new Point(toX, toY);
        if (taskID == role.CompletedMainTaskID)
        {
            var arrivalAction = Super.FindHavingMainTask(MainTask, out var running)
                ? UIGlobal.GetArrivalAction(running, MainTask) : ArrivalAction.None;
            if (mapCode != role.MapCode || !Global.OnObstruction(place, CurrentMapData)) AutoFindRoad(mapCode, place, arrivalAction);
            else if (FindLinearNoObsMaxPoint(leader, place, out var last)) AutoFindRoad(mapCode, CenterOf(last), arrivalAction);
        }
        else if (ConfigTasks.GetTaskXmlNodeByID(taskID) is { } row && Global.GetTaskDataByID(taskID) is { } task)
            AutoFindRoad(mapCode, place, UIGlobal.GetArrivalAction(task, row.TaskClass));
    });
}
