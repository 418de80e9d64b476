namespace Dawnmere.Game;

/// <summary>A map of a dungeon: its time and rewards.</summary>
[Table("FuBenMap", "Copy", Key = "MapCode", Once = "CopyID")]
public sealed class FuBenMapVO : XmlRow
{
    [Column, Names("Settings")] public int MapCode;
    [Column, Names("FuBen")] public int CopyID;
    [Column] public int MaxTime;
    [Column] public int MinSaoDangTime;
    [Column] public int MinSaoDangHP;
    [Column, Within(0)] public int Moneyaward;
    [Column, Within(0)] public int Experienceaward;
    [Column] public int RongLianZhi;
    [Column] public int YuanSuFenMoaward;
    [Column] public int ZhanGongaward;
    [Column, Names("Goods", Entries = true), Parts(PartsAttribute.Gift, Many = true)] public string GoodsIDs = "";
    [Column, Within(0)] public int FirstGold;
    [Column, Within(0)] public int FirstExp;
    [Column] public int FirstRongLianZhi;
    [Column, Names("Goods", Entries = true), Parts(PartsAttribute.Gift, Many = true)] public string FirstGoodsID = "";
    [Column] public string HotExtended = "";

    public GiftGoodData[]? GiftGoods;
    public GiftGoodData[]? FirstGiftGoods;

    protected override void Complete(XElement element) =>
        (GiftGoods, FirstGiftGoods) = (GiftGoodData.ParseArray(GoodsIDs), GiftGoodData.ParseArray(FirstGoodsID));
}
