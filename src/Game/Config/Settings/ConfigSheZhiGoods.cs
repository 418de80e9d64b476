namespace Dawnmere.Game;

/// <summary>The goods that the settings of automatic play offer, split out of the table's one row.</summary>
public sealed class ConfigSheZhiGoods : ListTable<ConfigSheZhiGoods, SheZhiGoodsVO>
{
    private const int FirstPairKind = 1, LastPairKind = 5;

    private readonly Dictionary<SettingType, List<int>> _goods = [];
    private readonly Dictionary<SettingType, List<WuPinShiQuData>> _filters = [];
    private readonly List<int[]>[] _pairs = [[], [], [], [], []];

    public List<SheZhiGoodsVO>? ListSheZhiGoodsVOCfg => Rows;

    public Dictionary<int, SheZhiGoodsVO> DictSheZhiGoodsVOCfg => RowsById;

    public SheZhiGoodsVO? GetSheZhiGoodsVODataById(int id) => Find(id);

    /// <summary>Potions: the role's, or with <see cref="SettingType.CWYaoShui"/> the pet's.</summary>
    public List<int>? GetYaoShuiGoodID(int sType) => sType == (int)SettingType.CWYaoShui
        ? Goods(SettingType.CWYaoShui, static row => row.CWYaoPinGoods)
        : Goods(SettingType.YaoShui, static row => row.YaoPinGoods);

    /// <summary>Level-up pills, the same way.</summary>
    public List<int>? GetZhiShengDanGoodID(int sType) => sType == (int)SettingType.CWZhiShengDan
        ? Goods(SettingType.CWZhiShengDan, static row => row.CWZhiShengDanGoods)
        : Goods(SettingType.ZhiShengDan, static row => row.ZhiShengDanGoods);

    public List<WuPinShiQuData>? GetWuPinShiQuData(int sType)
    {
        var type = sType == (int)SettingType.CWWuPin ? SettingType.CWWuPin : SettingType.WuPin;
        if (_filters.TryGetValue(type, out var filters))
            return filters;
        if (OnlyRow(tell: true) is not { } row)
            return null;
        var cell = type == SettingType.CWWuPin ? row.CWGoodsShaiXuan : row.GoodsShaiXuan;
        return _filters[type] =
        [
            .. cell.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static item => item.Split(',')).Select(static parts => new WuPinShiQuData
            {
                sqType = ConvertExt.SafeConvertToInt32(parts[0]),
                isSelect = parts.Length > 1 && ConvertExt.SafeConvertToInt32(parts[1]) == 1,
                name = parts.Length > 2 ? parts[2] : "",
            }),
        ];
    }

    /// <summary>The goods chosen at the start: 1 life potion, 2 magic potion, 3 quick potion, 4 random teleport, 5 return to town.</summary>
    public int GetMoRenYaoID(int type) => GetGoodsListByType(type)?[0][0] ?? -1;

    /// <summary>The offer of the mall that sells the goods.</summary>
    public int GetMallIDByType(int type, int goodsID)
    {
        if (Pairs(type).Find(pair => pair[0] == goodsID) is { } found)
            return found[1];
        OBDebug.Log("SheZhiGoods数据错误!");
        return -1;
    }

    /// <summary>Goods and their offers, two numbers each.</summary>
    public List<int[]>? GetGoodsListByType(int type)
    {
        if (Pairs(type) is { Count: > 0 } pairs)
            return pairs;
        OBDebug.Log("SheZhiGoods数据错误!");
        return null;
    }

    private List<int>? Goods(SettingType type, Func<SheZhiGoodsVO, string> cell)
    {
        if (_goods.TryGetValue(type, out var goods))
            return goods;
        if (OnlyRow(tell: true) is not { } row)
            return null;
        return _goods[type] = [.. cell(row).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(ConvertExt.SafeConvertToInt32)];
    }

    private List<int[]> Pairs(int type)
    {
        if (type is < FirstPairKind or > LastPairKind)
            return [];
        if (Array.TrueForAll(_pairs, static pairs => pairs.Count == 0) && OnlyRow(tell: false) is { } row)
        {
            string[] cells = [row.HongYaoGoods, row.LanYaoGoods, row.ShunHuiGoods, row.SuiJiGoods, row.HuiChengGoods];
            for (var i = 0; i < cells.Length; i++)
                foreach (var item in cells[i].Split('|', StringSplitOptions.RemoveEmptyEntries))
                    if (item.Split(',') is { Length: >= 2 } parts)
                        _pairs[i].Add([ConvertExt.SafeConvertToInt32(parts[0]), ConvertExt.SafeConvertToInt32(parts[1])]);
        }
        return _pairs[type - FirstPairKind];
    }

    /// <summary>The table holds one row; any other count is as good as none.</summary>
    private SheZhiGoodsVO? OnlyRow(bool tell)
    {
        if (Rows is [var row])
            return row;
        if (tell)
            OBDebug.Log("SheZhiGoods表为空");
        return null;
    }
}
