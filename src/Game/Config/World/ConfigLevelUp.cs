namespace Dawnmere.Game;

/// <summary>The experience that each level takes.</summary>
public static class ConfigLevelUp
{
    private static readonly Table<LevelUpVO> Levels = new();

    public static Dictionary<int, LevelUpVO> GetLevelUpVODict() => Levels.ByKey;

    /// <summary>Out of reach for a level that the table lacks.</summary>
    public static long GetExperienceByLevel(int level) => Levels.Find(level)?.Value ?? long.MaxValue;
}
