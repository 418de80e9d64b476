namespace Dawnmere.Game;

/// <summary>Experience required for each level.</summary>
public static class ConfigLevelUp
{
    private static readonly Table<LevelUpVO> Levels = new();

    public static Dictionary<int, LevelUpVO> GetLevelUpVODict() => Levels.ByKey;

    /// <summary>Returns the total experience from one level up to, but not including, another. Levels missing in the table count as
    /// 0.</summary>
    public static long GetExperienceBetween(int from, int to) =>
        Levels.ByKey.Values.Where(row => row.Level >= from && row.Level < to).Aggregate(0L, static (sum, row) => sum + row.Value);

    /// <summary>Returns the experience required for a level, or the maximum number for a level that is not in the table.</summary>
    public static long GetExperienceByLevel(int level) => Levels.Find(level)?.Value ?? long.MaxValue;
}
