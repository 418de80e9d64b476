namespace Dawnmere.Game;

/// <summary>The quests in the order of their table, and the chapters of the story.</summary>
public static class ConfigTasks
{
    public static readonly Dictionary<int, TaskVO> TaskXmlNodeDict = [];

    private static readonly Table<TaskZhangJieVO> Chapters = new();

    public static Dictionary<int, TaskZhangJieVO> TaskZhangJieXmlNodeDict => Chapters.ByKey;

    public static int MinZhangJieID => Chapters.Rows.Find(static chapter => chapter.ID != 0)?.ID ?? 0;

    public static int MaxZhangJieID => Chapters.Rows.Select(static chapter => chapter.ID).Append(0).Max();

    /// <summary>Reads the quests, then the chapters, and puts each quest of the main line into its chapter.</summary>
    public static void LoadRecords(byte[] bytes)
    {
        TaskXmlNodeDict.Clear();
        var rows = new List<TaskVO>();
        TaskVO.Form.ReadAll(bytes, row =>
        {
            if (TaskXmlNodeDict.TryAdd(row.ID, row))
                rows.Add(row);
            else
                OBDebug.LogError($"SystemTasks has the quest {row.ID} twice");
        });
        Chapters.Read();
        FillChapters(rows, Chapters.Rows);
    }

    public static TaskVO? GetTaskXmlNodeByID(int id) => TaskXmlNodeDict.GetValueOrDefault(id);

    /// <summary>The one that stands after it in the table.</summary>
    public static TaskVO? GetTaskNextXmlNodeByID(int id) =>
        TaskXmlNodeDict.ContainsKey(id) ? TaskXmlNodeDict.Values.SkipWhile(row => row.ID != id).ElementAtOrDefault(1) : null;

    public static TaskVO? GetTaskFirstXmlNodeByID() => TaskXmlNodeDict.Values.FirstOrDefault();

    public static TaskVO? FindTaskXmlNodeByTaskClass(int taskClass) => TaskXmlNodeDict.Values.FirstOrDefault(row => row.TaskClass == taskClass);

    public static List<TaskVO> FindXmllistbyTaskClass(int taskclass) => [.. TaskXmlNodeDict.Values.Where(row => row.TaskClass == taskclass)];

    /// <summary>Those of a class that suit the role's level.</summary>
    public static List<TaskVO> FindTaskVOByClass(int taskClass)
    {
        var level = RoleLevel();
        return [.. TaskXmlNodeDict.Values.Where(row => row.TaskClass == taskClass && Suits(row, level))];
    }

    /// <summary>What follows each of the quests, as far as it suits the role's level.</summary>
    public static List<TaskVO> GetTaskListByEndBoss(int[] idList)
    {
        var level = RoleLevel();
        return [.. idList.Select(GetTaskNextXmlNodeByID).OfType<TaskVO>().Where(row => Suits(row, level))];
    }

    public static List<TaskVO> GetTaskVOList() => [.. TaskXmlNodeDict.Values];

    /// <summary>How many quests of the main line lie up to this one.</summary>
    public static int GetCompletedTask(int id) => TaskXmlNodeDict.Values.Count(row => row.TaskClass == (int)TaskClasses.Main && row.ID <= id);

    public static TaskZhangJieVO? GetTaskZhangJieVO(int taskZhangJieID) => Chapters.Find(taskZhangJieID);

    public static bool IsZhangJieEndTaskID(int taskID) => Chapters.Rows.Exists(chapter => chapter.EndTaskID == taskID);

    /// <summary>The last quest of the last chapter, or -1.</summary>
    public static int GetTaskEndIDByXml() => Chapters.Rows.LastOrDefault()?.EndTaskID ?? -1;

    private static int RoleLevel() =>
        Global.Data.roleData is { } role ? role.Level + role.ChangeLifeCount * Global.changelifemultiplier : 0;

    private static bool Suits(TaskVO row, int level) => row.LevelBand is var (lowest, highest) && lowest <= level && level <= highest;

    /// <summary>Chapters end with a quest: what comes up to it in the table's order belongs to them.</summary>
    private static void FillChapters(List<TaskVO> rows, List<TaskZhangJieVO> chapters)
    {
        var at = 0;
        foreach (var row in rows.Where(static row => row.TaskClass == (int)TaskClasses.Main))
        {
            while (at < chapters.Count && chapters[at].EndTaskID < row.ID)
                at++;
            if (at == chapters.Count)
                return;
            row.TaskZhangJieID = chapters[at].ID;
            row.TaskIndexOfZhangJie = chapters[at].TaskCount++;
        }
    }
}
