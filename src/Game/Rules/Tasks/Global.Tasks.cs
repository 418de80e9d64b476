namespace ZaVidaRideva.GameEngine.Logic;

// The tasks that the leader has.
public static partial class Global
{
    public static TaskData? GetTaskDataByID(int id) => Data.roleData?.TaskDataList?.Find(task => task.DoingTaskID == id);

    /// <summary>The running task that gathers from this monster, or -1.</summary>
    public static int GetCaiJiTaskID(int roleID) => Data.roleData?.TaskDataList?.Find(task =>
        ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TargetType1: TaskTargets.Gather } row && row.TargetNPC1 == roleID)?.DoingTaskID ?? -1;

    /// <summary>Whether a running task still asks for such a monster or plant.</summary>
    public static bool IsQuestTarget(int kind)
    {
        // Asked once a frame for whom the pointer is over.
        if (Data.roleData?.TaskDataList is { } tasks)
            foreach (var task in tasks)
                if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { } row && (row.TargetNPC1 == kind && !Super.JugeTaskTargetComplete(row, 1, task.DoingTaskVal1)
                    || row.TargetNPC2 == kind && !Super.JugeTaskTargetComplete(row, 2, task.DoingTaskVal2)))
                    return true;
        return false;
    }

    public static NPCTaskState? GetNPCTaskState(int npcID) => Data.roleData?.NPCTaskStateList?.Find(state => state.NPCID == npcID);
}
