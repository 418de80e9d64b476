namespace Dawnmere.Game;

/// <summary>A mount, by its goods.</summary>
[Table("ZQInfo", "Info", Key = "GoodsID")]
public sealed partial class ZQInfoVO : XmlRow
{
    [Column("GoodsID")] public int ID;
    [Column] public string Name = "";
    [Column] public int GoodsID;
    [Column] public int ZiZhi;
    [Column] public int MagicID; // its first skill
    [Column("LinkMagicID")] public int[] ExtralMagicIDs = [];
    [Column] public int Type;
    [Column] public string HotExtended = "";

    public List<int> GetMagicIDs() => [MagicID, .. ExtralMagicIDs];
}

/// <summary>How a mount is ridden.</summary>
[Table("ZuoQiQiCheng", "RideWay", Key = "GoodsID")]
public sealed class RideWayVO : XmlRow
{
    [Column] public int GoodsID;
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
