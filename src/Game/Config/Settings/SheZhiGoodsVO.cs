using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The items that the auto-fight settings offer. The table has one row.</summary>
[ProtoContract, Table("YouXiSheZhi/SheZhiGoods", "SheZhi")]
public sealed class SheZhiGoodsVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("Goods", IsFirstOfEntry = true)] public string HongYaoGoods = ""; // life potions as "goods,mall offer"
    [ProtoMember(3), ForeignKey("Goods", IsFirstOfEntry = true)] public string LanYaoGoods = ""; // magic potions
    [ProtoMember(4), ForeignKey("Goods", IsFirstOfEntry = true)] public string ShunHuiGoods = ""; // quick life potions
    [ProtoMember(5), ForeignKey("Goods", IsFirstOfEntry = true)] public string SuiJiGoods = ""; // random teleport
    [ProtoMember(6), ForeignKey("Goods", IsFirstOfEntry = true)] public string HuiChengGoods = ""; // return to town
    [ProtoMember(7)] public string YaoPinGoods = "";
    [ProtoMember(8)] public string ZhiShengDanGoods = "";
    [ProtoMember(9)] public string ZhiShengDanGouXuan = "";
    [ProtoMember(10)] public string ShiQuLevel = "";
    [ProtoMember(11)] public string GoodsShaiXuan = ""; // pick-up filters "category,on,label"
    [ProtoMember(12)] public string CWZhiShengDanGoods = "";
    [ProtoMember(13)] public string CWYaoPinGoods = "";
    [ProtoMember(14)] public string CWGoodsShaiXuan = "";
    [ProtoMember(15)] public string HotExtended = "";

    private Dictionary<int, List<int>>? _ticks;
    private int[]? _levels;

    public Dictionary<int, List<int>> ZSDGouXuanDic
    {
        get
        {
            if (_ticks != null)
                return _ticks;
            _ticks = [];
            foreach (var item in ZhiShengDanGouXuan.Split('|'))
            {
                var parts = Array.ConvertAll(item.Split(','), static part => LibExt.SafeToInt32(part, 0));
                _ticks[parts[0]] = [.. parts.Skip(1)];
            }
            return _ticks;
        }
    }

    internal List<int> Potions => field ??= Goods(YaoPinGoods);

    internal List<int> PetPotions => field ??= Goods(CWYaoPinGoods);

    internal List<int> Pills => field ??= Goods(ZhiShengDanGoods);

    internal List<int> PetPills => field ??= Goods(CWZhiShengDanGoods);

    internal List<WuPinShiQuData> Filters => field ??= ReadFilters(GoodsShaiXuan);

    internal List<WuPinShiQuData> PetFilters => field ??= ReadFilters(CWGoodsShaiXuan);

    /// <summary>Pairs of item ID and shop offer ID, in the order of the first five columns.</summary>
    internal List<int[]>[] Offers =>
        field ??= Array.ConvertAll([HongYaoGoods, LanYaoGoods, ShunHuiGoods, SuiJiGoods, HuiChengGoods], ReadOffers);

    public int[] SQLvArr => _levels ??= Array.ConvertAll(ShiQuLevel.Split(','), static part => LibExt.SafeToInt32(part, 0));

    private static List<int> Goods(string cell) =>
        [.. cell.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(ConvertExt.SafeConvertToInt32)];

    private static List<WuPinShiQuData> ReadFilters(string cell) =>
    [
        .. cell.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static item => item.Split(','))
            .Select(static parts => new WuPinShiQuData
        {
            sqType = ConvertExt.SafeConvertToInt32(parts[0]),
            isSelect = parts.Length > 1 && ConvertExt.SafeConvertToInt32(parts[1]) == 1,
            name = parts.Length > 2 ? parts[2] : "",
        }),
    ];

    private static List<int[]> ReadOffers(string cell) =>
        [.. cell.Split('|').Select(static item => item.Split(',')).Where(static parts => parts.Length >= 2)
            .Select(static parts => new[] { ConvertExt.SafeConvertToInt32(parts[0]), ConvertExt.SafeConvertToInt32(parts[1]) })];
}

public sealed class ListSheZhiGoodsVO : ProtBufList<SheZhiGoodsVO>;
