namespace Dawnmere.Game;

/// <summary>All quests in table order, and the chapters of the main story.</summary>
public static partial class ConfigTasks
{
    public static readonly Dictionary<int, TaskVO> TaskXmlNodeDict = [];

    private static readonly Table<TaskZhangJieVO> Chapters = new();

    public static Dictionary<int, TaskZhangJieVO> TaskZhangJieXmlNodeDict => Chapters.ByKey;

    public static int MinZhangJieID => Chapters.Rows.Find(static chapter => chapter.ID != 0)?.ID ?? 0;

    public static int MaxZhangJieID => Chapters.Rows.Select(static chapter => chapter.ID).Append(0).Max();

    /// <summary>Loads the quests and the chapters, and assigns each main quest to its chapter.</summary>
    public static void LoadRecords(byte[] bytes)
    {
        TaskXmlNodeDict.Clear();
        var rows = new List<TaskVO>();
        TaskVO.Reader.ReadAll(bytes, row =>
        {
            if (TaskXmlNodeDict.TryAdd(row.ID, row))
                rows.Add(row);
            else
                OBDebug.LogError($"SystemTasks has the quest {row.ID} twice");
        });
        Chapters.Reload();
        FillChapters(rows, Chapters.Rows);
    }

    public static TaskVO? GetTaskXmlNodeByID(int id) => TaskXmlNodeDict.GetValueOrDefault(id);

    public static TaskVO? GetTaskFirstXmlNodeByID() => TaskXmlNodeDict.Values.FirstOrDefault();

    public static TaskVO? FindTaskXmlNodeByTaskClass(int taskClass) =>
        TaskXmlNodeDict.Values.FirstOrDefault(row => row.TaskClass == taskClass);

    public static List<TaskVO> FindXmllistbyTaskClass(int taskclass) =>
        [.. TaskXmlNodeDict.Values.Where(row => row.TaskClass == taskclass)];

    public static List<TaskVO> GetTaskVOList() => [.. TaskXmlNodeDict.Values];

    /// <summary>Number of main quests up to and including this one.</summary>
    public static int GetCompletedTask(int id) =>
        TaskXmlNodeDict.Values.Count(row => row.TaskClass == (int)TaskClasses.Main && row.ID <= id);

    public static TaskZhangJieVO? GetTaskZhangJieVO(int taskZhangJieID) => Chapters.Find(taskZhangJieID);

    public static bool IsZhangJieEndTaskID(int taskID) => Chapters.Rows.Exists(chapter => chapter.EndTaskID == taskID);

    /// <summary>Returns the last quest of the last chapter, or -1.</summary>
    public static int GetTaskEndIDByXml() => Chapters.Rows.LastOrDefault()?.EndTaskID ?? -1;

    /// <summary>Each chapter names its last quest. The main quests before it, back to the previous chapter, belong to the
    /// chapter.</summary>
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
