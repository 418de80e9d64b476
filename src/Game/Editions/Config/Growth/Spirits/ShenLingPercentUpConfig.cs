namespace Dawnmere.Game;

/// <summary>The spirit's growth percentage, up to a level.</summary>
[Table("ShenLing/ShenLingFD", "ShenLingFD", Key = "Level", SortedColumns = "LevelLimit")]
public sealed class ShenLingPercentUpVO : XmlRow
{
    [Column("Level")] public int level;
    [Column("MaxGrow")] public int max;
    [Column("Percent")] public int promote;
    [Column("LevelLimit")] public int maxLevel;
    [Column] public string HotExtended = "";
}

/// <summary>Growth percentages of the spirit.</summary>
public static class ShenLingPercentUpConfig
{
    private static readonly Table<ShenLingPercentUpVO> Shares = new();

    public static List<ShenLingPercentUpVO> listShenLingPercentUp => Shares.Rows;

    /// <summary>Index of the last row.</summary>
    public static int maxLevel => Shares.Rows.Count - 1;

    /// <summary>Index of the last row for each maximum level.</summary>
    public static Dictionary<int, int> dicMaxLevel =>
        Shares.GetDerived(static rows => rows.Index().GroupBy(static row => row.Item.maxLevel)
            .ToDictionary(static limit => limit.Key, static limit => limit.Last().Index));

    public static ShenLingPercentUpVO? GetShenLingPercentUpVO(int level) => Shares.Rows.ElementAtOrDefault(level);

    /// <summary>Returns the index of the last row for a maximum level, or -1 if there is none.</summary>
    public static int GetShenLingPercentUpVOMaxLevel(int level) => Shares.Rows.FindLastIndex(row => row.maxLevel == level);
}
