namespace Dawnmere.Game;

public static partial class ConfigTasks
{
    /// <summary>Returns the next quest in table order, or null.</summary>
    public static TaskVO? GetTaskNextXmlNodeByID(int id) =>
        TaskXmlNodeDict.ContainsKey(id) ? TaskXmlNodeDict.Values.SkipWhile(row => row.ID != id).ElementAtOrDefault(1) : null;

    /// <summary>Returns the quests of a class that are available at the player's level.</summary>
    public static List<TaskVO> FindTaskVOByClass(int taskClass)
    {
        var level = LeaderTotalLevel();
        return [.. TaskXmlNodeDict.Values.Where(row => row.TaskClass == taskClass && IsForLevel(row, level))];
    }

    /// <summary>Returns the successors, in table order, of the given quests, if they are available at the player's level.</summary>
    public static List<TaskVO> GetTaskListByEndBoss(int[] idList)
    {
        var level = LeaderTotalLevel();
        return [.. idList.Select(GetTaskNextXmlNodeByID).OfType<TaskVO>().Where(row => IsForLevel(row, level))];
    }

    private static int LeaderTotalLevel() =>
        Global.Data.roleData is { } role ? role.Level + role.ChangeLifeCount * Global.changelifemultiplier : 0;

    private static bool IsForLevel(TaskVO row, int level) => row.LevelRange is var (lowest, highest) && lowest <= level && level <= highest;
}
