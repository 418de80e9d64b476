namespace ZaVidaRideva.GameEngine.Logic;

// The tasks that the leader has.
public static partial class Global
{
    public static TaskData? GetTaskDataByID(int id) => Data.roleData?.TaskDataList?.Find(task => task.DoingTaskID == id);

    /// <summary>The running task that gathers from this monster, or -1.</summary>
    public static int GetCaiJiTaskID(int roleID) => Data.roleData?.TaskDataList?.Find(task =>
        ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TargetType1: TaskTargets.Gather } row && row.TargetNPC1 == roleID)?.DoingTaskID ?? -1;

    public static NPCTaskState? GetNPCTaskState(int npcID) => Data.roleData?.NPCTaskStateList?.Find(state => state.NPCID == npcID);
}
