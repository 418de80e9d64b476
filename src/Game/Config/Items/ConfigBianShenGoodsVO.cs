namespace Dawnmere.Game;

/// <summary>The appearance of a character who used a transformation item.</summary>
[Table("BianShenGoods", "BianShenOne")]
public sealed class BianShenGoodsVO : XmlRow
{
    [Column, ForeignKey("Goods")] public int ID; // goods
    [Column, ForeignKey("Goods")] public string weapon = ""; // goods by occupation, separated by |
    [Column] public int WeaponQiangHua; // forge level of the weapon
    [Column, ForeignKey("Goods")] public string Cloth = "";
    [Column] public int ClothQiangHua;
    [Column] public int Wings;
    [Column] public int CD;
    [Column] public string HotExtended = "";
}

/// <summary>Transformation items, by ID.</summary>
public static class ConfigBianShenGoodsVO
{
    private static readonly Table<BianShenGoodsVO> Table = new();

    public static Dictionary<int, BianShenGoodsVO> VO_Dic => Table.ByKey;

    public static BianShenGoodsVO? GetBianShenGoodsVOByID(int ID) => Table.Find(ID);

    public static Dictionary<int, BianShenGoodsVO> GetGuardList() => Table.ByKey;
}
