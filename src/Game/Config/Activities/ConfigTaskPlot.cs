namespace Dawnmere.Game;

/// <summary>Steps of scripted scenes, for the scripts.</summary>
public static class ConfigTaskPlot
{
    public static readonly Dictionary<int, TaskPlotVO> TaskPlotDic = [];

    public static Dictionary<int, TaskPlotVO> GetTaskPlot
    {
        get
        {
            InitVO();
            return TaskPlotDic;
        }
    }

    public static void PreCacheTaskPlotNodes() => XmlTable.Load("Config/TaskPlot.Xml", Consts.ISOLATE_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<TaskPlotVO>(textContent, "help", xmlName, resName, static row => TaskPlotDic[row.ID] = row);

    public static void InitVO()
    {
        if (TaskPlotDic.Count == 0)
            PreCacheTaskPlotNodes();
    }

    public static TaskPlotVO? GetTaskPlotDataByID(int ID) => GetTaskPlot.GetValueOrDefault(ID);
}
