namespace Dawnmere.Game;

/// <summary>Measures how long the steps of loading a map take, in seconds.</summary>
public static class LoadingMapTime
{
    public const int Opening = -1, Total = 0, LastMapUnload = 1, Settings = 2, Scene = 4, Slices = 5, Initialization = 6, Notification = 7,
        Caches = 9, MapBundle = 15;

    private static readonly Dictionary<int, float> _timeDic = [];

    /// <summary>Starts to measure a step. The second call for a step ends it.</summary>
    public static void SetTime(int index)
    {
        var now = (float)GameTime.RealTime;
        _timeDic[index] = _timeDic.TryGetValue(index, out var began) ? now - began : now;
    }

    public static string GetTitle(int index) => index switch
    {
        Opening => "打开LoadingMap界面所用时间:",
        Total => "LoadingMap从开始到结束总时间 :",
        LastMapUnload => "卸载上一个场景资源",
        Settings => "加载MapConfig资源",
        Scene => "正常地图加载完成地图的时间 :",
        Slices => "分割地图加载 ：　",
        Initialization => "加载完地图初始化基本数据 & ",
        Notification => "加载完地图初始化基本数据 &&",
        Caches => "清除内存特效XML等时间:",
        MapBundle => "加载CurrentTerrainLoader - Bundle时间:",
        _ => "",
    };

    public static string DebugLog() => string.Concat(_timeDic.Select(static step => $"{GetTitle(step.Key)}{step.Value}\n"));

    public static void Clear() => _timeDic.Clear();
}
