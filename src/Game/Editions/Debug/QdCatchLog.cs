namespace Dawnmere.Game;

/// <summary>Lets scripts collect the contents of caches and write them to a log file.</summary>
public static class QdCatchLog
{
    public static readonly List<string> CacheList = [], CachePoolList = [], ErrorList = [];

    public static void AddCache(string data) => CacheList.Add(data);

    public static void RemoveCache(string data) => CacheList.Remove(data);

    public static void AddPoolCache(string data) => CachePoolList.Add(data);

    public static void RemovePoolCache(string data) => CachePoolList.Remove(data);

    public static void AddError(string data) => ErrorList.Add(data);

    public static void WriteFile()
    {
        string[] lines =
        [
            "---------------缓存资源---------------------", .. CacheList, $"---------------缓存总数: {CacheList.Count}---------------------",
            "---------------缓存池资源---------------------", .. CachePoolList,
                $"---------------缓存池总数: {CachePoolList.Count}---------------------",
            "---------------错误---------------------", .. ErrorList, "------------------------------------",
        ];
        File.WriteAllText(PathUtils.GetPersistentPath("ResourceLog.txt"), string.Join('\n', lines) + '\n');
    }
}
