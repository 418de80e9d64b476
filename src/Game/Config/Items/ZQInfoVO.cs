namespace Dawnmere.Game;

/// <summary>The mount that an item summons.</summary>
[Table("ZQInfo", "Info", Key = "GoodsID")]
public sealed class ZQInfoVO : XmlRow
{
    private const int Grade = 175;

    [Column("GoodsID")] public int ID;
    [Column] public string Name = "";
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public int ZiZhi;
    [Column, ForeignKey("Magics")] public int MagicID; // its first skill
    [Column("LinkMagicID"), ForeignKey("Magics")] public int[] ExtralMagicIDs = [];
    [Column] public int Type;
    [Column] public string HotExtended = "";

    public List<int> GetMagicIDs() => [MagicID, .. ExtralMagicIDs];

    /// <summary>Returns the name with its grade, in the colour of its quality.</summary>
    public string GetName()
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(GoodsID) is not { } goods)
            return Global.GetLang(Name);
        var colour = goods.GoodsQuality switch
        {
            1 => "[A0F9A9]",
            2 => "[8DE8FF]",
            3 => "[E5ACFF]",
            4 or 5 => "[FFC688]",
            6 => "[FDAAAA]",
            _ => "[ECF7F9]",
        };
        return $"{colour}{Global.GetLang(Name)} {LangVO.GetContent(Grade, goods.SuitID)}[-]";
    }
}

/// <summary>How a mount is ridden: seat, animations and whether weapons are hidden.</summary>
[Table("ZuoQiQiCheng", "RideWay", Key = "GoodsID")]
public sealed class RideWayVO : XmlRow
{
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public string RideRun = "";
    [Column] public string RideStand = "";
    [Column] public int Type;
    [Column] public int ModelScale;
    [Column] public float RoleInfoPosition;
    [Column] public int ModelHeight;
    [Column] public int HideWeapon;
    [Column] public float yOffset;
    [Column] public float maxZoomDist;
    [Column] public string Sound = "";
    [Column] public string HotExtended = "";
}
