namespace Dawnmere.Game;

/// <summary>Rewards in the angel temple, by share of the damage.</summary>
[Table("AngelTempleAward", "Award", Key = ""), Table("Kf_AngelTempleAward", "Award", Key = ""),
    Table("ZW_AngelTempleAward", "Award", Key = "")]
public sealed class AngelTempleAwardVO : XmlRow
{
    [Column] public int ID;
    [Column] public int MaxPercent;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string Goods = "";
    [Column] public string HotExtended = "";
    [Column] public int ShengWang;
    [Column, ForeignKey("Goods")] public int ShengWangGoods;
    [Column] public int Gold;
}

/// <summary>Rewards in the angel temple. The active table variant is chosen on first use, and again after <see cref="Clear"/>.</summary>
public static class ConfigAngelTemple
{
    private static readonly Table<AngelTempleAwardVO> Own = new(), BetweenServers = new("Kf_AngelTempleAward"),
        WarZone = new("ZW_AngelTempleAward");

    private static Table<AngelTempleAwardVO>? _chosen;

    public static List<AngelTempleAwardVO> GetAwardDataList()
    {
        if (_chosen is { Rows.Count: > 0 })
            return _chosen.Rows;
        _chosen = CrossServerTables.Choose(GongNengIDs.ZWTongTianJiaoZhu, WarZone, GongNengIDs.KFTongTianJiaoZhu, BetweenServers, Own);
        return _chosen.Rows;
    }

    public static AngelTempleAwardVO? GetAngelTempleAwardById(int id) => GetAwardDataList().Find(row => row.ID == id);

    public static void Clear() => _chosen = null;
}
