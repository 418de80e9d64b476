namespace Dawnmere.Game;

/// <summary>The extra attributes of equipment, and which of them are stars.</summary>
public static partial class ConfigeEquipUpStar
{
    public const string GAME_COFIG_StarRand = "Config/StarRand.xml";
    public const string GAME_CONFIG_ExcellencePorpID = "Config/ExcellencePorpID.xml";

    public static readonly Dictionary<int, StarRandVO> EquipStarRandDict = [];
    public static readonly Dictionary<int, ExcellencePorpIDVO> EquipStarAttrDict = [];

    /// <summary>The attributes by what they are; see <see cref="ExcellencePorpIDVO.KeyOf"/>.</summary>
    public static readonly Dictionary<string, ExcellencePorpIDVO> ExcellencePropDict = [];

    public static void PreCacheStarRandNodes() => XmlTable.Load(GAME_COFIG_StarRand, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<StarRandVO>(textContent, "StarRand", xmlName, resName, static row => EquipStarRandDict[row.ID] = row);

    public static void InitStarRandDic()
    {
        if (EquipStarRandDict.Count == 0)
            PreCacheStarRandNodes();
    }

    public static void PreCacheExcellencePorpIDNodes() =>
        XmlTable.Load(GAME_CONFIG_ExcellencePorpID, Consts.GAME_RES_NAME, ParseExcellencePorpIDXMLToVO);

    public static void ParseExcellencePorpIDXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<ExcellencePorpIDVO>(textContent, "ExcellencePorp", xmlName, resName, static row =>
        {
            EquipStarAttrDict.Add(row.ID, row);
            ExcellencePropDict.TryAdd(ExcellencePorpIDVO.KeyOf(row.PorpID, row.Value), row);
        });

    public static void InitExcellencePorpDic()
    {
        if (EquipStarAttrDict.Count == 0)
            PreCacheExcellencePorpIDNodes();
    }

    public static StarRandVO? GetEquipStarRand(int id)
    {
        InitStarRandDic();
        if (EquipStarRandDict.TryGetValue(id, out var row))
            return row;
        OBDebug.LogError(" 配置表配置错误 GetJiPinAttrNumber starRandId is Null ++" + id);
        return null;
    }

    public static ExcellencePorpIDVO? GetExcellencePorpIDVO(int ID)
    {
        InitExcellencePorpDic();
        return EquipStarAttrDict.GetValueOrDefault(ID);
    }

    public static ExcellencePorpIDVO? GetEquipExAttr(string key)
    {
        InitExcellencePorpDic();
        return ExcellencePropDict.GetValueOrDefault(key);
    }

    public static int GetEquipExStar(string key) => GetEquipExAttr(key)?.Star ?? 0;

    /// <summary>The colour tag of an attribute: green for a star.</summary>
    public static string GetEquipExStarColor(string key) => GetEquipExStar(key) > 0 ? "[5AAC46]" : "[A8896B]";

    public static int GetEquipRecoAttribute(string key) => GetEquipExAttr(key)?.RecoAttribute ?? 0;

    public static int GetEquipExJieJiUp(string key) => GetEquipExAttr(key)?.JieJiUp ?? 0;

    /// <summary>How many of an item's extra attributes are stars.</summary>
    internal static int CountStars(List<ExAttrData>? attributes)
    {
        var stars = 0;
        foreach (var attribute in attributes ?? [])
            if (GetEquipExStar(ExcellencePorpIDVO.KeyOf(attribute.AttrID, attribute.AttrValue)) > 0)
                stars++;
        return stars;
    }
}
