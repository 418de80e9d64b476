namespace Dawnmere.Game;

// What the leader does when he arrives at the target of a task.
public static partial class UIGlobal
{
    /// <summary>Returns the action at the end of the route to a running task, or to the next task of a class.</summary>
    /// <param name="task">Null for the next task.</param>
    public static ArrivalAction GetArrivalAction(TaskData? task, int taskClass)
    {
        var row = task == null ? Super.FindNextTask(taskClass) : ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID);
        if (row == null)
            return ArrivalAction.None;
        int mapCode, kind, npcID;
        var isDone = false;
        if (task == null)
            Super.GetTaskSourceNPCID(row, out mapCode, out kind, out npcID);
        else
        {
            var isFirstDone = Super.JugeTaskTargetComplete(row, 1, task.DoingTaskVal1);
            isDone = isFirstDone && Super.JugeTaskTargetComplete(row, 2, task.DoingTaskVal2);
            if (isDone)
                Super.GetTaskDestNPCID(row, out mapCode, out kind, out npcID);
            else
            {
                Super.GetTaskTargetID(row, isFirstDone ? 2 : 1, out _, out mapCode, out kind, out npcID, out _, false, out _, out _);
                if (mapCode != Global.Data.roleData?.MapCode && Global.GetMapType(mapCode) != 0)
                    Super.GetTaskDestNPCID(row, out mapCode, out kind, out npcID);
            }
        }
        if (row.TargetType1 == TaskTargets.CountOnly)
            kind = task != null && Super.JugeTaskComplete(row, task.DoingTaskVal1, 0) ? TaskTargets.Npc : -1;
        if (kind == TaskTargets.Monster || !isDone && row.GuaJiMonstersValue is { Count: > 0 })
            return Global.Data.roleData is { IsFlashPlayer: 0 }
                ? new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, npcID) : ArrivalAction.None;
        return kind == TaskTargets.Npc ? ArrivalAction.TalkTo(npcID, row.ID) : ArrivalAction.None;
    }
}
