namespace Dawnmere.Game;

/// <summary>How much of its owner's strength the spirit shares, up to a level.</summary>
[Table("ShenLing/ShenLingFD", "ShenLingFD", Key = "Level", SortedColumns = "LevelLimit")]
public sealed class ShenLingPercentUpVO : XmlRow
{
    [Column("Level")] public int level;
    [Column("MaxGrow")] public int max;
    [Column("Percent")] public int promote;
    [Column("LevelLimit")] public int maxLevel;
    [Column] public string HotExtended = "";
}

/// <summary>The spirit's shares.</summary>
public static class ShenLingPercentUpConfig
{
    private static readonly Table<ShenLingPercentUpVO> Shares = new();

    public static List<ShenLingPercentUpVO> listShenLingPercentUp => Shares.Rows;

    /// <summary>Place of the last row.</summary>
    public static int maxLevel => Shares.Rows.Count - 1;

    /// <summary>The place of the last row up to each limit of levels.</summary>
    public static Dictionary<int, int> dicMaxLevel =>
        Shares.GetDerived(static rows => rows.Index().GroupBy(static row => row.Item.maxLevel).ToDictionary(static limit => limit.Key, static limit => limit.Last().Index));

    public static ShenLingPercentUpVO? GetShenLingPercentUpVO(int level) => Shares.Rows.ElementAtOrDefault(level);

    /// <summary>Place of the last row up to a limit of levels; -1 for a limit that is not there.</summary>
    public static int GetShenLingPercentUpVOMaxLevel(int level) => Shares.Rows.FindLastIndex(row => row.maxLevel == level);
}
