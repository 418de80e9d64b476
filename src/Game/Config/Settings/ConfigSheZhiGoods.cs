namespace Dawnmere.Game;

/// <summary>The items that the auto-fight settings offer. They are all in one row.</summary>
public sealed class ConfigSheZhiGoods : ListTable<ConfigSheZhiGoods, SheZhiGoodsVO>
{
    private const int FirstPairKind = 1, LastPairKind = 5;

    public List<SheZhiGoodsVO>? ListSheZhiGoodsVOCfg => Rows;

    public Dictionary<int, SheZhiGoodsVO> DictSheZhiGoodsVOCfg => RowsById;

    public SheZhiGoodsVO? GetSheZhiGoodsVODataById(int id) => Find(id);

    /// <summary>Returns the potions for the player, or for the pet with <see cref="SettingType.CWYaoShui"/>.</summary>
    public List<int>? GetYaoShuiGoodID(int sType) => sType == (int)SettingType.CWYaoShui ? SingleRow()?.PetPotions : SingleRow()?.Potions;

    /// <summary>Returns the level-up pills for the player, or for the pet with <see cref="SettingType.CWZhiShengDan"/>.</summary>
    public List<int>? GetZhiShengDanGoodID(int sType) =>
        sType == (int)SettingType.CWZhiShengDan ? SingleRow()?.PetPills : SingleRow()?.Pills;

    public List<WuPinShiQuData>? GetWuPinShiQuData(int sType) =>
        sType == (int)SettingType.CWWuPin ? SingleRow()?.PetFilters : SingleRow()?.Filters;

    /// <summary>Returns the default item of a type: 1 life potion, 2 magic potion, 3 instant potion, 4 random teleport, 5 return to
    /// town.</summary>
    public int GetMoRenYaoID(int type) => GetGoodsListByType(type)?[0][0] ?? -1;

    /// <summary>Returns the shop offer that sells the item.</summary>
    public int GetMallIDByType(int type, int goodsID)
    {
        if (Pairs(type).Find(pair => pair[0] == goodsID) is { } found)
            return found[1];
        OBDebug.Log("SheZhiGoods数据错误!");
        return -1;
    }

    /// <summary>Returns pairs of item ID and shop offer ID.</summary>
    public List<int[]>? GetGoodsListByType(int type)
    {
        if (Pairs(type) is { Count: > 0 } pairs)
            return pairs;
        OBDebug.Log("SheZhiGoods数据错误!");
        return null;
    }

    private List<int[]> Pairs(int type) =>
        type is >= FirstPairKind and <= LastPairKind && Rows is [var row] ? row.Offers[type - FirstPairKind] : [];

    /// <summary>Returns the only row, or null if the table has any other number of rows.</summary>
    private SheZhiGoodsVO? SingleRow()
    {
        if (Rows is [var row])
            return row;
        OBDebug.Log("SheZhiGoods表为空");
        return null;
    }
}
