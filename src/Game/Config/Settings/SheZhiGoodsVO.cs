using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The goods that automatic play offers in its settings; there is one row.</summary>
[ProtoContract, Table("YouXiSheZhi/SheZhiGoods", "SheZhi")]
public sealed class SheZhiGoodsVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), Names("Goods", Entries = true)] public string HongYaoGoods = ""; // life potions as "goods,mall offer"
    [ProtoMember(3), Names("Goods", Entries = true)] public string LanYaoGoods = ""; // magic potions
    [ProtoMember(4), Names("Goods", Entries = true)] public string ShunHuiGoods = ""; // quick life potions
    [ProtoMember(5), Names("Goods", Entries = true)] public string SuiJiGoods = ""; // random teleport
    [ProtoMember(6), Names("Goods", Entries = true)] public string HuiChengGoods = ""; // return to town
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

    public int[] SQLvArr => _levels ??= Array.ConvertAll(ShiQuLevel.Split(','), static part => LibExt.SafeToInt32(part, 0));
}

/// <summary>The list file of <see cref="SheZhiGoodsVO"/>.</summary>
public sealed class ListSheZhiGoodsVO : ProtBufList<SheZhiGoodsVO>;
