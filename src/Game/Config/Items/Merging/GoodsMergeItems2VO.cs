using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A recipe with main, basic and additional materials.</summary>
[ProtoContract, Table("GoodsMergeItems2", "Item")]
public sealed class GoodsMergeItems2VO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("GoodsMergeType")] public int MergeType;
    [ProtoMember(3), ForeignKey("MergeType2")] public int Type2;
    [ProtoMember(4), ForeignKey("Goods", IsFirstOfEntry = true), Tuple("goods,star"), Required] public string NewGoodsID = "";
    [ProtoMember(5)] public string Title = "";
    [ProtoMember(6), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple("goods,count,star", IsList = true)]
    public string GoodsMain = ""; // up to four entries "goods,count,star"
    [ProtoMember(7), ForeignKey("Goods", IsFirstOfEntry = true), Tuple("goods,star"),
        Required]
    public string GoodsBasic = ""; // "goods,star"
    [ProtoMember(8)] public string GoodsBasicInfo = "";
    [ProtoMember(9)] public string GoodsBasicIcon = "";
    [ProtoMember(10), ForeignKey("Goods", IsFirstOfEntry = true)] public string GoodsSub = ""; // "goods,star"
    [ProtoMember(11)] public int GoodsSubNum; // required number of GoodsSub
    [ProtoMember(12)] public string GoodsSubInfo = "";
    [ProtoMember(13), Tuple("kind,amount"), Required] public string Money = ""; // "currency,amount"
    [ProtoMember(14), Tuple("rebirths,level", IsList = true),
        Required]
    public string Level = ""; // minimum and maximum: "rebirths,level|rebirths,level"
    [ProtoMember(15)] public int KaiFuDay; // server age in days from which the recipe is available
    [ProtoMember(16)] public int XianShiOpen;
    [ProtoMember(17)] public string GoodsBasicIcon2 = "";
    [ProtoMember(18)] public int NoZhiYe; // 1: only for the item's sex, 2: only for its sex and occupation
    [ProtoMember(19)] public int QuestID;
    [ProtoMember(20)] public string HotExtended = "";

    // Parsed from the columns above.
    public int GoodsNewID = -1;
    public int GoodsMainID = -1, GoodsMainNum = 1, GoodsMainStar;
    public int GoodsMainID1 = -1, GoodsMainNum1 = 1, GoodsMainStar1;
    public int GoodsMainID2 = -1, GoodsMainNum2 = 1, GoodsMainStar2;
    public int GoodsMainID3 = -1, GoodsMainNum3 = 1, GoodsMainStar3;
    public Dictionary<int, int> dicGoodsBasic = [], dicGoodsSub = []; // goods and star
    public int MoneyType = 1, MoneyNum;
    public int minZhuansheng, minLevel;
    public int maxZhuansheng = 999, maxLevel = 999;

    protected internal override void Complete()
    {
        GoodsNewID = Numbers(NewGoodsID)[0];
        if (GoodsNewID <= 0)
            OBDebug.LogError($"GoodsMergeItems2 {ID}: NewGoodsID must be at least 1");
        var main = GoodsMain.Split('|');
        Read(0, ref GoodsMainID, ref GoodsMainNum, ref GoodsMainStar);
        Read(1, ref GoodsMainID1, ref GoodsMainNum1, ref GoodsMainStar1);
        Read(2, ref GoodsMainID2, ref GoodsMainNum2, ref GoodsMainStar2);
        Read(3, ref GoodsMainID3, ref GoodsMainNum3, ref GoodsMainStar3);
        (dicGoodsBasic, dicGoodsSub) = (CellParser.ParsePairs(GoodsBasic), CellParser.ParsePairs(GoodsSub));
        if (Numbers(Money) is [var moneyType, var amount])
            (MoneyType, MoneyNum) = (moneyType, amount);
        if (Level.Split('|') is not [var from, var to])
            return;
        if (Numbers(from) is [var minRebirths, var lowestLevel])
            (minZhuansheng, minLevel) = (minRebirths, lowestLevel);
        if (Numbers(to) is [var maxRebirths, var highestLevel])
            (maxZhuansheng, maxLevel) = (maxRebirths, highestLevel);

        void Read(int index, ref int goods, ref int count, ref int star)
        {
            if (index < main.Length && Numbers(main[index]) is [var id, var number, var stars])
                (goods, count, star) = (id, number, stars);
        }

        static int[] Numbers(string cell) => Array.ConvertAll(cell.Split(','), ConvertExt.SafeConvertToInt32);
    }
}

public sealed class ListGoodsMergeItems2VO : ProtBufList<GoodsMergeItems2VO>;
