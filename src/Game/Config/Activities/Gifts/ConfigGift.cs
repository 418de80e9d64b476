namespace Dawnmere.Game;

/// <summary>Reward for signing in on one day of the month.</summary>
[Table("Gifts/QianDaoGift", "QianDaoGift", Key = "Day", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class DailySignInGiftVO : XmlRow
{
    [Column("Day")] public int day;
    [Column("GoodsOne", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Gift)]
    public GiftGoodData goodsData = new();
    [Column] public int FanBei;

    protected override void Complete(XElement element) => goodsData = GiftGoodData.Parse(element.GetAttributeStr("GoodsOne"));
}

/// <summary>Reward for a number of sign-ins.</summary>
[Table("Gifts/OBLoginNumGift", "Item", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class TotalSignInGiftVO : XmlRow
{
    [Column("ID")] public int id;
    [Column("LoginTime")] public int totalSignInCount;
    [Column("FallID")] public int fallID;
    [Column("ShowGoods", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public GiftGoodData[]? gifts;

    protected override void Complete(XElement element) => gifts = GiftGoodData.ParseArray(element.GetAttributeStr("ShowGoods"));
}

/// <summary>Reward for a number of login days.</summary>
[Table("Gifts/NewHuoDongLoginNumGift", "Gift", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class TotalLoginGiftVO : XmlRow
{
    [Column("ID")] public int id;
    [Column("TimeOl")] public int days;
    [Column("GoodsID1", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public GiftGoodData[]? gifts;
    [Column("GoodsID2", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public GiftGoodData[]? equipGifts;
    [Column] public int[] ZhuJieMianIocn = [];

    protected override void Complete(XElement element)
    {
        gifts = GiftGoodData.ParseArray(element.GetAttributeStr("GoodsID1"));
        equipGifts = GiftGoodData.ParseArray(element.GetAttributeStr("GoodsID2"));
    }
}

/// <summary>Reward for reaching a combat power.</summary>
[Table("Gifts/ZhanLiGift", "ZhanLiGift", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class ZhanLiGiftVO : XmlRow
{
    [Column("ID")] public int id;
    [Column("Occupation"), Range(-1, -1)] public int occupation;
    [Column("NeedZhanLi")] public int needZhanli; // combat power
    [Column("GoodsIDs", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Gift, IsList = true)]
    public GiftGoodData[]? gifts;

    protected override void Complete(XElement element) => gifts = GiftGoodData.ParseArray(element.GetAttributeStr("GoodsIDs"));
}

/// <summary>Rewards for signing in, for login days and for combat power. An array is null if its table is missing.</summary>
public static class ConfigGift
{
    private static readonly Table<DailySignInGiftVO> Days = new();
    private static readonly Table<TotalSignInGiftVO> SignIns = new();
    private static readonly Table<TotalLoginGiftVO> Logins = new();
    private static readonly Table<ZhanLiGiftVO> Powers = new();

    public static DailySignInGiftVO[]? DailySignGiftList => Days.IsLoaded ? Days.GetDerived(static rows => rows.ToArray()) : null;

    public static TotalSignInGiftVO[]? TotalSignGiftList => SignIns.IsLoaded ? SignIns.GetDerived(static rows => rows.ToArray()) : null;

    public static TotalLoginGiftVO[]? TotalLoginGiftList => Logins.IsLoaded ? Logins.GetDerived(static rows => rows.ToArray()) : null;

    public static ZhanLiGiftVO[]? ZhanLiGiftList => Powers.IsLoaded ? Powers.GetDerived(static rows => rows.ToArray()) : null;

    /// <summary>Loads the tables while the player enters the game.</summary>
    public static void PreParseXml()
    {
        Days.Load();
        SignIns.Load();
        Logins.Load();
        Powers.Load();
    }

    public static TotalLoginGiftVO? GetGifByID(int id) => Logins.Find(id);
}
