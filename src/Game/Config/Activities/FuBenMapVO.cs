namespace Dawnmere.Game;

/// <summary>Time limit and rewards of a dungeon map.</summary>
[Table("FuBenMap", "Copy", Key = "MapCode", UniqueColumns = "CopyID")]
public sealed class FuBenMapVO : XmlRow
{
    [Column, ForeignKey("Settings")] public int MapCode;
    [Column, ForeignKey("FuBen")] public int CopyID;
    [Column] public int MaxTime;
    [Column] public int MinSaoDangTime;
    [Column] public int MinSaoDangHP;
    [Column, Range(0)] public int Moneyaward;
    [Column, Range(0)] public int Experienceaward;
    [Column] public int RongLianZhi;
    [Column] public int YuanSuFenMoaward;
    [Column] public int ZhanGongaward;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true), Tuple(TupleAttribute.Gift, IsList = true)] public string GoodsIDs = "";
    [Column, Range(0)] public int FirstGold;
    [Column, Range(0)] public int FirstExp;
    [Column] public int FirstRongLianZhi;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true), Tuple(TupleAttribute.Gift, IsList = true)] public string FirstGoodsID = "";
    [Column] public string HotExtended = "";

    public GiftGoodData[]? GiftGoods;
    public GiftGoodData[]? FirstGiftGoods;

    protected override void Complete(XElement element) =>
        (GiftGoods, FirstGiftGoods) = (GiftGoodData.ParseArray(GoodsIDs), GiftGoodData.ParseArray(FirstGoodsID));
}
