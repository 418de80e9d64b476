namespace Dawnmere.Game;

/// <summary>An upgrade stage of the spirit.</summary>
[Table("ShenLing/ShenLingShengJie", "ShenLingShengJie", Key = "Level", SortedColumns = "Level")]
public sealed class ShenLingLuckUpVO : XmlRow
{
    [Column("Level")] public int level;
    [Column("Skill2"), ForeignKey("Magics")] public int skill; // skill of all stages except the first
    public Dictionary<int, int> dicGoods = []; // set by scripts
    [Column("NeedGoods", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public int goodsID;
    public int goodsAmount;
    [Column("Name")] public string name = "";
    [Column("Model")] public string model = "";
    [Column("Skill"), ForeignKey("Magics")] public int skill2; // skill of the first stage
    [Column("LuckyNum")] public int luckyNum;
    [Column("LuckyTwo")] public int max;

    protected override void Complete(XElement element) => (goodsID, goodsAmount) = Price(element);

    /// <summary>Parses "goods,count". Returns zeros for anything else.</summary>
    internal static (int Goods, int Count) Price(XElement element) =>
        element.GetAttributeIntArray("NeedGoods", ',') is [var goods, var count] ? (goods, count) : default;
}

/// <summary>Upgrade stages of the spirit.</summary>
public static class ShenLingLuckUpConfig
{
    private static readonly Table<ShenLingLuckUpVO> Stages = new();

    public static List<ShenLingLuckUpVO> listShenLingLuckUp => Stages.Rows;

    public static int maxLevel => Stages.Rows.Count;

    /// <summary>Skills granted by the stages, by stage.</summary>
    public static Dictionary<int, int> dicSkill => Stages.Rows.Index()
        .Select(static stage => (Stage: stage.Index + 1, Skill: stage.Index == 0 ? stage.Item.skill2 : stage.Item.skill))
        .Where(static stage => stage.Stage == 1 || stage.Skill != -1).ToDictionary();

    public static ShenLingLuckUpVO? GetShenLingLuckUpVO(int level) => Stages.Rows.ElementAtOrDefault(Math.Max(0, level - 1));
}
