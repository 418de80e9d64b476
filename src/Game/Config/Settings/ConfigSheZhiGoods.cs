namespace Dawnmere.Game;

/// <summary>The goods that the settings of automatic play offer, split out of the table's one row.</summary>
public sealed class ConfigSheZhiGoods : ListTable<ConfigSheZhiGoods, SheZhiGoodsVO>
{
    private const int FirstPairKind = 1, LastPairKind = 5;

    public List<SheZhiGoodsVO>? ListSheZhiGoodsVOCfg => Rows;

    public Dictionary<int, SheZhiGoodsVO> DictSheZhiGoodsVOCfg => RowsById;

    public SheZhiGoodsVO? GetSheZhiGoodsVODataById(int id) => Find(id);

    /// <summary>Potions: the role's, or with <see cref="SettingType.CWYaoShui"/> the pet's.</summary>
    public List<int>? GetYaoShuiGoodID(int sType) => sType == (int)SettingType.CWYaoShui ? OnlyRow()?.PetPotions : OnlyRow()?.Potions;

    /// <summary>Level-up pills, the same way.</summary>
    public List<int>? GetZhiShengDanGoodID(int sType) => sType == (int)SettingType.CWZhiShengDan ? OnlyRow()?.PetPills : OnlyRow()?.Pills;

    public List<WuPinShiQuData>? GetWuPinShiQuData(int sType) => sType == (int)SettingType.CWWuPin ? OnlyRow()?.PetFilters : OnlyRow()?.Filters;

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

    private List<int[]> Pairs(int type) => type is >= FirstPairKind and <= LastPairKind && Rows is [var row] ? row.Offers[type - FirstPairKind] : [];

    /// <summary>The table holds one row; any other count is as good as none.</summary>
    private SheZhiGoodsVO? OnlyRow()
    {
        if (Rows is [var row])
            return row;
        OBDebug.Log("SheZhiGoods表为空");
        return null;
    }
}
