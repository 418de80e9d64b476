namespace Dawnmere.Game;

/// <summary>Reward for reaching a level.</summary>
[Table("Gifts/UpLevelGift", "Item", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class UpLevelGiftVO : XmlRow
{
    [Column("ID")] public int id;
    [Column("Occupation"), Range(-1, -1)] public int occupation;
    [Column("ToZhuanSheng"), Range(0, 0)] public int shenge; // rebirths
    [Column("ToLevel")] public int level;
    [Column("BindMoney"), Range(0, 0)] public int money;
    [Column("MoJing"), Range(0, 0)] public int mojing;
    [Column] public string HotExtended = "";
    [Column("GoodsIDs", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Gift, IsList = true)]
    public GiftGoodData[]? giftGoods;

    protected override void Complete(XElement element) => giftGoods = GiftGoodData.ParseArray(element.GetAttributeStr("GoodsIDs"));
}

/// <summary>Rewards for reaching levels.</summary>
public static class ConfigUpLevelGifts
{
    private static readonly Table<UpLevelGiftVO> Gifts = new();

    public static UpLevelGiftVO[] UpLevelList => Gifts.GetDerived(static rows => rows.ToArray());

    /// <summary>Loads the table while the player enters the game.</summary>
    public static void PreloadConfigData() => Gifts.Load();
}
