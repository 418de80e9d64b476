namespace Dawnmere.Game;

/// <summary>For scripts that look into the use of resources: what is kept, what waits in pools, and what went wrong, as one report.</summary>
public static class QdCatchLog
{
    private static readonly List<string> CacheList = [], CachePoolList = [], ErrorList = [];

    public static void AddCache(string data) => CacheList.Add(data);

    public static void RemoveCache(string data) => CacheList.Remove(data);

    public static void AddPoolCache(string data) => CachePoolList.Add(data);

    public static void RemovePoolCache(string data) => CachePoolList.Remove(data);

    public static void AddError(string data) => ErrorList.Add(data);

    /// <summary>Writes "ResourceLog.txt" into the player's folder, in place of the last one.</summary>
    public static void WriteFile() => Global.SaveBytesToFile(PathUtils.GetPersistentPath("ResourceLog.txt"), System.Text.Encoding.UTF8.GetBytes(string.Concat(Lines().Select(static line => line + "\n"))));

    private static IEnumerable<string> Lines() =>
    [
        "---------------缓存资源---------------------", .. CacheList,
        $"---------------缓存总数: {CacheList.Count}---------------------",
        "---------------缓存池资源---------------------", .. CachePoolList,
        $"---------------缓存池总数: {CachePoolList.Count}---------------------",
        "---------------错误---------------------", .. ErrorList,
        "------------------------------------",
    ];
}
