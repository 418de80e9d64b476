namespace Dawnmere.Game;

/// <summary>A daily activity that earns activity points, and its level limits.</summary>
[Table("DailyActiveInfor", "KeZuo", Key = "")]
public sealed class DailyActiveVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public int Type;
    [Column] public int Params;
    [Column, Tuple("rebirths,level")] public string LevelMin = "";
    [Column, Tuple("rebirths,level")] public string LevelMax = "";
    [Column, Tuple("from,to")] public string KaiFuTianShu = ""; // range of the server's age, in days
    [Column] public int Award;
    [Column] public int Link;
    [Column] public int IsOpen;
    [Column] public int ShengDianJiShu;
    [Column] public string HotExtended = "";

    public int minChang, minLevel, maxChang, maxLevel;
    public int minKaiFu, maxKaiFu;
    public int minRoleLvParam, maxRoleLvParam; // rebirths and level as one number

    protected internal override void Complete()
    {
        (minChang, minLevel) = CellParser.ParsePair(LevelMin);
        (maxChang, maxLevel) = CellParser.ParsePair(LevelMax);
        (minKaiFu, maxKaiFu) = CellParser.ParsePair(KaiFuTianShu);
        (minRoleLvParam, maxRoleLvParam) = (minLevel + minChang * Global.changelifemultiplier,
            maxLevel + maxChang * Global.changelifemultiplier);
    }
}

/// <summary>Daily activities, in table order.</summary>
public static class ConfigDailyActive
{
    private static readonly Table<DailyActiveVO> Activities = new();

    public static List<DailyActiveVO> GetDailyActiveList() => Activities.Rows;
}

/// <summary>Reward for a number of activity points.</summary>
[Table("DailyActiveAward", "HuoYue")]
public sealed class DailyActiveAwardVO : XmlRow
{
    [Column] public int ID;
    [Column] public int NeedhuoYue;
    [Column] public int Goods;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string GoodsID = "";
}

/// <summary>Rewards for activity points.</summary>
public static class ConfigDailyActiveAward
{
    private static readonly Table<DailyActiveAwardVO> Awards = new();

    public static Dictionary<int, DailyActiveAwardVO> DictDailyActiveAwardVO => Awards.ByKey;

    public static DailyActiveAwardVO? Get(int id) => Awards.Find(id);
}
