namespace Dawnmere.Game;

/// <summary>Where the time goes while a map is loaded, in seconds.</summary>
public static class LoadingMapTime
{
    public const int Whole = 0, LastMap = 1, Settings = 2, Scene = 4, Beginning = 6, Land = 15;

    private static readonly Dictionary<int, float> timeDic = [];

    /// <summary>Begins to measure a step; the second time it ends.</summary>
    public static void SetTime(int index)
    {
        var now = (float)GameTime.RealTime;
        timeDic[index] = timeDic.TryGetValue(index, out var began) ? now - began : now;
    }

    public static string GetTitle(int index) => index switch
    {
        Whole => "LoadingMap从开始到结束总时间 :",
        LastMap => "卸载上一个场景资源",
        Settings => "加载MapConfig资源",
        Scene => "正常地图加载完成地图的时间 :",
        Beginning => "加载完地图初始化基本数据 & ",
        Land => "加载CurrentTerrainLoader - Bundle时间:",
        _ => "",
    };

    public static string DebugLog() => string.Concat(timeDic.Select(static step => $"{GetTitle(step.Key)}{step.Value}\n"));

    public static void Clear() => timeDic.Clear();
}
