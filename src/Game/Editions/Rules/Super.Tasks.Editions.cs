/*
 * Looks up a quest's data by ID; a result of true guarantees that task is not null.
 */
using System.Diagnostics.CodeAnalysis;

namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    public static bool FindHavingTaskData(int taskID, [NotNullWhen(true)] out TaskData? task)
    {
        task = Global.GetTaskDataByID(taskID);
        return task != null;
    }
}
