namespace Dawnmere.Game;

/// <summary>The equipment to recommend for an empty slot.</summary>
[Table("NoEquip", "NoEquip")]
public sealed class NoEquipVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Type; // category of goods
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public string GoodsProp = "";
    [Column] public int LinkUI;
    [Column] public string Note = "";
    [Column] public int Tao = 1; // set of hints
    [Column] public int Chong;
    [Column] public int Pos;
}

/// <summary>Recommendations for empty equipment slots, by equipment set.</summary>
public static class ConfigNoUseEquip
{
    private static readonly Table<NoEquipVO> Recommendations = new();

    /// <summary>Recommendations by equipment set.</summary>
    public static Dictionary<int, List<NoEquipVO>> NoEquipVODic => Recommendations.GroupBy(static row => row.Tao);

    public static NoEquipVO? GetVOByType(int type, int tao) => Recommendations.Rows.Find(row => row.Tao == tao && row.Type == type);

    public static NoEquipVO? GetVOByGoodsID(int goodsId, int tao) =>
        Recommendations.Rows.Find(row => row.Tao == tao && row.GoodsID == goodsId);

    public static NoEquipVO? GetVOByChongPos(int Chong, int Pos, int tao) =>
        Recommendations.Rows.Find(row => row.Tao == tao && row.Chong == Chong && row.Pos == Pos);
}
