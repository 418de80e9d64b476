namespace Dawnmere.Game;

/// <summary>How a role looks that was transformed by goods.</summary>
public sealed class BianShenGoodsVO : XmlRow
{
    [Column] public int ID; // goods
    [Column] public string weapon = ""; // goods by occupation, joined by |
    [Column] public int WeaponQiangHua; // its forge level
    [Column] public string Cloth = "";
    [Column] public int ClothQiangHua;
    [Column] public int Wings;
    [Column] public int CD;
    [Column] public string HotExtended = "";
}

/// <summary>Goods that transform, by their ids.</summary>
public static class ConfigBianShenGoodsVO
{
    public static readonly Dictionary<int, BianShenGoodsVO> VO_Dic = [];

    public static void PreCacheBianShenGoodsNodes() => XmlTable.Load("Config/BianShenGoods.xml", Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<BianShenGoodsVO>(textContent, "BianShenOne", xmlName, resName, static row => VO_Dic[row.ID] = row);

    public static void InitVO()
    {
        if (VO_Dic.Count == 0)
            PreCacheBianShenGoodsNodes();
    }

    public static BianShenGoodsVO? GetBianShenGoodsVOByID(int ID)
    {
        InitVO();
        return VO_Dic.GetValueOrDefault(ID);
    }
}
