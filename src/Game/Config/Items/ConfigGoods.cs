namespace Dawnmere.Game;

/// <summary>All items by ID, loaded once from the delta-encoded table or, if it is missing, from the XML source.</summary>
public static partial class ConfigGoods
{
    public const int TRANSFER_GOODID = 30801001;
    public const int TRANSFER_RANDOM_GOODID = 30801101;
    public const int BACK_CITY_GOODID = 30801201;

    public static readonly Dictionary<string, int> GoodsNamesDict = [];

    private static readonly Table<GoodVO> Goods = new(forget: GoodsNamesDict.Clear);

    private static readonly Table<HuiShouVO> Recycling = new();

    /// <summary>All items in table order. Several lookups rely on this order.</summary>
    public static Dictionary<int, GoodVO> GoodsXmlNodeDict => Goods.ByKey;

    public static void PreCacheGoodsXmlNodes() => Goods.Load();

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Goods.Fill(textContent);

    public static void LoadGoodsNamesDict()
    {
        if (GoodsNamesDict.Count > 0)
            return;
        foreach (var row in GoodsXmlNodeDict.Values)
            GoodsNamesDict[row.Title] = row.ID;
    }

    public static GoodVO? GetGoodsXmlNodeByID(int id) => id < 1 ? null : GoodsXmlNodeDict.GetValueOrDefault(id);

    public static int GetGoodsSuitNum(int id) => GetGoodsXmlNodeByID(id)?.SuitID ?? 0;

    public static int GetToOccupation(int goodID) => GetGoodsXmlNodeByID(goodID)?.ToOccupation ?? -1;

    public static List<GoodVO>? GetGoodsXmlNodeByCategoriy(int c) =>
        GoodsXmlNodeDict.Count == 0 ? null : [.. GoodsXmlNodeDict.Values.Where(row => row.Categoriy == c)];

    public static List<GoodVO> GetAllAutoUserGoods() => [.. GoodsXmlNodeDict.Values.Where(static row => row.AutoUse == 1)];

    public static GoodVO? GetGoodsXmlNodeByCatSuitID(int categoriy, int suitID, int sex, int occ) => GoodsXmlNodeDict.Values.FirstOrDefault(
        row => row.Categoriy == categoriy && row.SuitID == suitID && row.ToSex == sex && row.ToOccupation == occ);

    public static GoodVO? GetGoodsXmlNodeByQualityUp(int categoriy, int suitID, int qualityID, int occ) =>
        GoodsXmlNodeDict.Values.FirstOrDefault(
        row => row.Categoriy == categoriy && row.ShouShiSuitID == suitID && row.QualityID == qualityID && row.ToOccupation == occ);

    public static GoodVO? GetGoodsXmlNodeByQuanlity(int categoriy, int qualityID) =>
        GoodsXmlNodeDict.Values.FirstOrDefault(row => row.Categoriy == categoriy && row.GoodsQuality == qualityID);

    /// <summary>Returns the IDs of the first five items whose name contains the text, separated by commas.</summary>
    public static string FindGoodsFilterByName(string searchText) => string.Join(',',
        GoodsXmlNodeDict.Values.Where(row => row.Title.Length > 0 && row.Title.Contains(searchText)).Take(5).Select(static row => row.ID));

    public static int FindGoodsIDByName(string title) => GoodsNamesDict.GetValueOrDefault(title, -1);

    public static HuiShouVO? GetHuiShouVOByID(int goodsID)
    {
        var row = GetDicByType(0).GetValueOrDefault(goodsID) ?? GetDicByType(1).GetValueOrDefault(goodsID);
        if (row == null)
            OBDebug.LogError("goodsID未在HuiShou表中配置!");
        return row;
    }

    /// <summary>Returns what items turn into when they are recycled: the rows of type 0, or all others.</summary>
    public static Dictionary<int, HuiShouVO> GetDicByType(int type) =>
        Recycling.GetDerived<Dictionary<int, HuiShouVO>[]>(static rows =>
            [Recycled(rows, isPlain: true), Recycled(rows, isPlain: false)])[type == 0 ? 0 : 1];

    public static void ParseHuiShouXMLToVO(string textContent, string xmlName, string resName) => Recycling.Fill(textContent);

    private static Dictionary<int, HuiShouVO> Recycled(List<HuiShouVO> rows, bool isPlain)
    {
        var byGoods = new Dictionary<int, HuiShouVO>();
        foreach (var row in rows.Where(row => row.Type == 0 == isPlain))
            foreach (var goods in row.HuiShouGoodsList)
                if (goods > 0 && !byGoods.TryAdd(goods, row))
                    OBDebug.LogError("HuiShou表配置错误!!出现相同goodID:" + goods);
        return byGoods;
    }
}
