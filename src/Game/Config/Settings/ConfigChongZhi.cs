namespace Dawnmere.Game;

/// <summary>A product sold for real money.</summary>
[Table("OB_ChongZhi", "ChongZhi", Key = "")]
public sealed class ChongZhiVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Icon;
    [Column] public int RMB; // the price
    [Column] public int ZuanShi; // number of diamonds
    [Column] public int FirstBindZuanShi; // additional bound diamonds for the first purchase
    [Column(IsReadByRow = true)] public string productId = ""; // product ID in the app store
    [Column] public string beginTime = "";
    [Column] public string endTime = "";
    [Column] public int multi;
    [Column] public string beginTime_bind = "";
    [Column] public string endTime_bind = "";
    [Column] public string multiFirstBind = "";
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element) =>
        productId = element.GetAttributeStr(PlatSDKMgr.Has(ChannelFeature.OwnProductIds) ? "productId" : "ID");
}

/// <summary>Products of the current edition. One file contains a catalogue for each edition.</summary>
public static class ConfigChongZhi
{
    private const int Bundle = 1;

    private static readonly Table<ProductList> ProductLists = new();

    /// <summary>Returns null if this edition has no catalogue.</summary>
    public static Dictionary<int, ChongZhiVO>? ChongZhiDic =>
        ProductLists.Rows.Find(static row => row.BundleID == Bundle && row.TypeID == PlatSDKMgr.PlatName)?.Items;

    public static ChongZhiVO? GetChongZhiVOByID(int id) => ChongZhiDic?.GetValueOrDefault(id);

    public static int GetRMBByID(int id) => GetChongZhiVOByID(id)?.RMB ?? 0;

    public static string GetProductIdByID(int id) => GetChongZhiVOByID(id)?.productId ?? "";

    [Table("OB_ChongZhi", "Type", Key = "TypeID BundleID")]
    private sealed class ProductList : XmlRow
    {
        [Column] public string TypeID = ""; // the edition
        [Column] public int BundleID;

        public readonly Dictionary<int, ChongZhiVO> Items = [];

        protected override void Complete(XElement element)
        {
            foreach (var item in element.ElementsList("ChongZhi").Select(From<ChongZhiVO>))
                Items.TryAdd(item.ID, item);
        }
    }
}
