namespace Dawnmere.Game;

/// <summary>The extra attributes of equipment, and which of them are stars.</summary>
public static partial class ConfigeEquipUpStar
{
    /// <summary>The attributes by what they are; see <see cref="ExcellencePorpIDVO.KeyOf"/>.</summary>
    private static readonly Dictionary<string, ExcellencePorpIDVO> ExcellencePropDict = [];

    private static readonly Table<StarRandVO> Odds = new();

    private static readonly Table<ExcellencePorpIDVO> Attributes = new(
        store: static row => ExcellencePropDict.TryAdd(ExcellencePorpIDVO.KeyOf(row.PorpID, row.Value), row),
        forget: ExcellencePropDict.Clear);

    public static Dictionary<int, StarRandVO> EquipStarRandDict => Odds.ByKey;

    public static Dictionary<int, ExcellencePorpIDVO> EquipStarAttrDict => Attributes.ByKey;

    public static StarRandVO? GetEquipStarRand(int id)
    {
        if (Odds.Find(id) is { } row)
            return row;
        OBDebug.LogError(" 配置表配置错误 GetJiPinAttrNumber starRandId is Null ++" + id);
        return null;
    }

    public static ExcellencePorpIDVO? GetExcellencePorpIDVO(int ID) => Attributes.Find(ID);

    public static ExcellencePorpIDVO? GetEquipExAttr(string key)
    {
        Attributes.Load();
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
