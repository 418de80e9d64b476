namespace ZaVidaRideva.GameEngine.Logic;

// Running tasks of the leader.
public static partial class Global
{
    public static TaskData? GetTaskDataByID(int id) => Data.roleData?.TaskDataList?.Find(task => task.DoingTaskID == id);

    /// <summary>Returns the running task for which this monster is gathered; -1 if none.</summary>
    public static int GetCaiJiTaskID(int roleID) => Data.roleData?.TaskDataList?.Find(task =>
        ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TargetType1: TaskTargets.Gather } row
            && row.TargetNPC1 == roleID)?.DoingTaskID ?? -1;

    /// <summary>Whether a running task still needs this monster or plant.</summary>
    public static bool IsQuestTarget(int kind)
    {
        // Called very often, so it allocates nothing.
        if (Data.roleData?.TaskDataList is { } tasks)
            foreach (var task in tasks)
                if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { } row
                    && (row.TargetNPC1 == kind && !Super.JugeTaskTargetComplete(row, 1, task.DoingTaskVal1)
                        || row.TargetNPC2 == kind && !Super.JugeTaskTargetComplete(row, 2, task.DoingTaskVal2)))
                    return true;
        return false;
    }

    public static NPCTaskState? GetNPCTaskState(int npcID) => Data.roleData?.NPCTaskStateList?.Find(state => state.NPCID == npcID);
}
