namespace Dawnmere.Game;

/// <summary>The experience that each level takes.</summary>
public static class ConfigLevelUp
{
    private static readonly Table<LevelUpVO> Levels = new();

    public static Dictionary<int, LevelUpVO> GetLevelUpVODict() => Levels.ByKey;

    /// <summary>What all levels from one to the other take, as far as the table knows them.</summary>
    public static long GetExperienceBetween(int from, int to) =>
        Levels.ByKey.Values.Where(row => row.Level >= from && row.Level < to).Aggregate(0L, static (sum, row) => sum + row.Value);

    /// <summary>Out of reach for a level that the table lacks.</summary>
    public static long GetExperienceByLevel(int level) => Levels.Find(level)?.Value ?? long.MaxValue;
}
