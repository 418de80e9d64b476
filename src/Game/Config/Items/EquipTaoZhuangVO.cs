namespace Dawnmere.Game;

/// <summary>An equipment set, which grants bonuses for several pieces worn together.</summary>
[Table("TaoZhuang", "TaoZhuang")]
public sealed class EquipTaoZhuangVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string Prefix = "";
    [Column] public int Type;
    [Column] public string Skin = "";
    [Column] public int Effect;
    [Column] public int UpTao; // negative: the first set of its chain
    [Column] public int DownTao;
    [Column] public int[] Part = [];
    [Column("PropertyUp", IsReadByRow = true)] public Dictionary<int, TaoZhuangPartInfo> PartInfoDic = []; // by item category
    [Column(IsReadByRow = true)] public Dictionary<int, List<GoodsData>> Goods = [];
    [Column("Money", IsReadByRow = true)] public int NeedCostType;
    public int NeedCostNum;
    [Column] public string ChaiMoney = "";
    [Column] public int[] SmallLevel = [];
    [Column] public int[] MaxLevel = [];
    [Column] public int VIP;
    [Column(IsReadByRow = true), Tuple("pieces,attribute,value", IsList = true)]
    public Dictionary<int, List<double[]>> TaoZhuangProps = []; // attribute and value, by the number of pieces
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element)
    {
        foreach (var parts in Entries("Goods", 3))
            Goods.ListOf(ConvertExt.SafeConvertToInt32(parts[0])).Add(new GoodsData
            {
                GoodsID = ConvertExt.SafeConvertToInt32(parts[1]),
                GCount = ConvertExt.SafeConvertToInt32(parts[2]),
            });
        if (element.GetAttributeStr("Money").Split(',') is [var moneyType, var cost])
            (NeedCostType, NeedCostNum) = (ConvertExt.SafeConvertToInt32(moneyType), ConvertExt.SafeConvertToInt32(cost));
        foreach (var parts in Entries("PropertyUp", 2))
            PartInfoDic[ConvertExt.SafeConvertToInt32(parts[0])] = new TaoZhuangPartInfo { PropertyUp = CellParser.ParseDouble(parts[1]) };
        foreach (var parts in Entries("TaoZhuangProps", 3))
            TaoZhuangProps.ListOf(ConvertExt.SafeConvertToInt32(parts[0])).Add([CellParser.ParseDouble(parts[1]),
                CellParser.ParseDouble(parts[2])]);

        IEnumerable<string[]> Entries(string column, int minParts) =>
            element.GetAttributeStr(column).Split('|').Select(static entry => entry.Split(',')).Where(parts => parts.Length >= minParts);
    }
}

/// <summary>The bonus of a set for one type of equipment.</summary>
public sealed class TaoZhuangPartInfo
{
    public List<GoodsData> NeedGood = [];
    public double PropertyUp;
}
