namespace Dawnmere.Game;

/// <summary>A star core, by its goods.</summary>
[Table("StarCore/StarInfo", "Infos", Key = "GoodsID")]
public sealed class StarInfoVo : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public string Name = "";
    [Column] public int GroupID;
    [Column] public int StarNum;
}

/// <summary>The star cores, and which of them shows a number of stars.</summary>
public static class ConfigStarInfo
{
    private static readonly Table<StarInfoVo> Cores = new();

    public static StarInfoVo? GetStarInfoVoByGoodsID(int goodsID) => Cores.Find(goodsID);

    /// <summary>The highest goods with so many stars, 0 for none.</summary>
    public static int GetGoodsIDByStarNum(int starNum) =>
        Cores.Rows.Where(core => core.StarNum == starNum).Select(static core => core.GoodsID).DefaultIfEmpty().Max();
}
