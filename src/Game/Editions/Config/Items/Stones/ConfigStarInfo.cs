namespace Dawnmere.Game;

/// <summary>Data of an item that is a star core.</summary>
[Table("StarCore/StarInfo", "Infos", Key = "GoodsID")]
public sealed class StarInfoVo : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public string Name = "";
    [Column] public int GroupID;
    [Column] public int StarNum;
}

/// <summary>Star cores, also by number of stars.</summary>
public static class ConfigStarInfo
{
    private static readonly Table<StarInfoVo> Cores = new();

    public static StarInfoVo? GetStarInfoVoByGoodsID(int goodsID) => Cores.Find(goodsID);

    /// <summary>Returns the item with the highest ID among those with this number of stars, or 0.</summary>
    public static int GetGoodsIDByStarNum(int starNum) =>
        Cores.Rows.Where(core => core.StarNum == starNum).Select(static core => core.GoodsID).DefaultIfEmpty().Max();
}
