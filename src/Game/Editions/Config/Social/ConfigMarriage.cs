using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A wedding ring and its bonus at each forge level.</summary>
[Table("JieJing", "JieJing")]
public sealed class JieJingVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Note = "";
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column, Range(0, 200)] public int PropertyType; // the attribute
    [Column] public int OtherAddExp;
    [Column] public string HotExtended = "";
    [Column(IsReadByRow = true)] public Dictionary<int, int>? PropertyValue; // value by forge level; null if the ring has no bonus

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeIntArray("PropertyValue", ',') is [> 0, ..] values)
            PropertyValue = values.Index().ToDictionary();
    }
}

/// <summary>Wedding rings.</summary>
public static class ConfigMarriage
{
    private static readonly Table<JieJingVO> Rings = new();

    public static JieJingVO? GetJieJingVoByGoodsId(int goodsID) => Rings.Rows.Find(ring => ring.GoodsID == goodsID);

    /// <summary>Returns name and value of the ring's bonus, or null.</summary>
    public static string[]? GetLoveHeartBaseProp(GoodsData? goods) => GetLoveHeartBasePropValuePairs(goods) is [var attribute, var value]
        ? [ExtPropIndexes.ExtPropIndexChineseNames[attribute], value.ToString(CultureInfo.InvariantCulture)]
        : null;

    /// <summary>Returns attribute number and value of the ring's bonus, or null.</summary>
    public static int[]? GetLoveHeartBasePropValuePairs(GoodsData? goods) => goods != null &&
        GetJieJingVoByGoodsId(goods.GoodsID) is { PropertyType: >= 0 and < ExtPropIndexes.Max, PropertyValue: { } values } ring &&
        values.TryGetValue(goods.Forge_level, out var value) ? [ring.PropertyType, value] : null;
}
