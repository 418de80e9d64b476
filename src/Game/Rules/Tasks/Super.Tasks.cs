using System.Diagnostics.CodeAnalysis;

namespace ZaVidaRideva.GameFramework.Logic;

// Which task comes next, and whether one is complete.
public static partial class Super
{
    private const int MainTask = (int)TaskClasses.Main;
    private const int AchievementDone = -1;

    public static bool FindHavingMainTask(int taskClass, [NotNullWhen(true)] out TaskData? task)
    {
        // Called very often, for the marks above NPCs.
        if (Global.Data.roleData?.TaskDataList is { } tasks)
            foreach (var known in tasks)
                if (ConfigTasks.GetTaskXmlNodeByID(known.DoingTaskID)?.TaskClass == taskClass)
                {
                    task = known;
                    return true;
                }
        task = null;
        return false;
    }

    /// <summary>Returns the next task of a class, or null. The leader's level is not checked.</summary>
    public static TaskVO? FindNextTask(int taskClass)
    {
        if (taskClass != MainTask)
            return Next(ConfigTasks.FindTaskXmlNodeByTaskClass(taskClass));
        return Global.Data.roleData?.CompletedMainTaskID is { } done and >= 1
            ? Next(ConfigTasks.GetTaskXmlNodeByID(done))
            : ConfigTasks.GetTaskXmlNodeByID((int)ConfigSystemParam.GetSystemParamIntByName("FirstMainTaskID"));

        static TaskVO? Next(TaskVO? row) => row is { ID: >= 1, NextTask: >= 1 } ? ConfigTasks.GetTaskXmlNodeByID(row.NextTask) : null;
    }

    public static TaskVO? GetMainTaskVO() =>
        FindHavingMainTask(MainTask, out var task) ? ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) : FindNextTask(MainTask);

    /// <summary>Whether the first or second target of a task is complete with this count.</summary>
    public static bool JugeTaskTargetComplete(TaskVO row, int target, int value)
    {
        var isUnused = target switch
        {
            1 => row.TargetNPC1 < 0 && row.TargetType1 != TaskTargets.CountOnly,
            2 => row.TargetNPC2 < 0 || row.TargetType1 == TaskTargets.Dungeon,
            _ => false,
        };
        if (isUnused)
            return true;
        var needed = target switch
        {
            1 => row.TargetNum1,
            2 => row.TargetNum2,
            _ => 0,
        };
        return value >= Math.Max(1, needed) && JugeTaskGuanLianChengJiu(row);
    }

    public static bool JugeTaskComplete(TaskVO row, int value1, int value2) =>
        JugeTaskTargetComplete(row, 1, value1) && JugeTaskTargetComplete(row, 2, value2) && JugeTaskGuanLianChengJiu(row);

    /// <summary>Whether the achievement that belongs to the task is complete. True if there is none.</summary>
    public static bool JugeTaskGuanLianChengJiu(TaskVO row) => !IsCurrentTaskGuanLianChengJiu(row) || JugeChengJiuComplete(row);

    public static bool IsCurrentTaskGuanLianChengJiu(TaskVO row) => row.ChenJiuID > 0;

    public static bool JugeChengJiuComplete(TaskVO? row) => row != null && Global.GetTaskDataByID(row.ID) is { } task &&
        (row.TaskClass == MainTask || task.ChengJiuVal == AchievementDone || row.ChenJiuID < 1);
}
