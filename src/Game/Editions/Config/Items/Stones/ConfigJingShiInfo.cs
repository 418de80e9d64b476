namespace Dawnmere.Game;

/// <summary>Data of an item that is a crystal.</summary>
[Table("JingShiInfo", "JingShiInfo", Key = "GoodsID")]
public sealed class JingShiInfoVo : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public int Type;
    [Column] public int TypeID; // type of its upgrade steps
    [Column] public string Name = "";
    [Column] public string TuBiaoOne = "";
    [Column] public int YuanSuJiaCheng;
}

/// <summary>Crystals by item.</summary>
public static class ConfigJingShiInfo
{
    private static readonly Table<JingShiInfoVo> Crystals = new();

    public static JingShiInfoVo? GetJingShiInfoVOByGoodsID(int goodsID) => Crystals.Find(goodsID);

    /// <summary>Returns the item's name in the colour of its quality.</summary>
    public static string GetJSQualityColor(GoodVO gdvo) => gdvo.GoodsQuality switch
    {
        1 => SHColor.N,
        2 => SHColor.O,
        3 => SHColor.P,
        4 or 5 => SHColor.L,
        _ => SHColor.M,
    } + Global.GetLang(gdvo.Title);
}
