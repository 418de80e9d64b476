namespace Dawnmere.Game;

/// <summary>Achievements by id and by kind, and their tabs.</summary>
public static class ConfigChengJiu
{
    private static readonly Table<ChengJiuVO> Achievements = new();
    private static readonly Table<ChengJiuTabVO> Tabs = new();

    public static Dictionary<int, ChengJiuVO> AchievementVOMap => Achievements.ByKey;

    public static Dictionary<int, List<ChengJiuVO>> AchievementVOTypeList => Achievements.GroupBy(static row => row.id);

    public static void PreCacheChengJiuXmlNodes() => Achievements.Load();

    public static void PreCacheChengJiuTabXmlNodes() => Tabs.Load();

    public static Dictionary<int, ChengJiuVO>.Enumerator GetChengjiuEnumerator() => Achievements.ByKey.GetEnumerator();

    public static ChengJiuVO? GetChengJiuVOByChengJiuID(int chengJiuID) => Achievements.Find(chengJiuID);

    public static List<ChengJiuVO>? GetChengJiuVOListByID(int ID) => AchievementVOTypeList.GetValueOrDefault(ID);

    public static List<ChengJiuTabVO> GetChengJiuTabVOList() => Tabs.Rows;
}
