namespace Dawnmere.Game;

/// <summary>Extra attributes (affixes) of equipment, and which of them count as stars.</summary>
public static partial class ConfigeEquipUpStar
{
    private static readonly Table<StarRandVO> StarOdds = new();

    private static readonly Table<ExcellencePorpIDVO> Attributes = new();
    private static readonly Table<StarPropertyVO> Candidates = new();
    private static readonly Table<RandPropertyVO> RandomAttributes = new();

    public static Dictionary<int, StarRandVO> EquipStarRandDict => StarOdds.ByKey;

    public static Dictionary<int, ExcellencePorpIDVO> EquipStarAttrDict => Attributes.ByKey;

    public static StarRandVO? GetEquipStarRand(int id)
    {
        if (StarOdds.Find(id) is { } row)
            return row;
        OBDebug.LogError(" 配置表配置错误 GetJiPinAttrNumber starRandId is Null ++" + id);
        return null;
    }

    public static ExcellencePorpIDVO? GetExcellencePorpIDVO(int ID) => Attributes.Find(ID);

    /// <param name="key">Attribute and value; see <see cref="ExcellencePorpIDVO.KeyOf"/>.</param>
    public static ExcellencePorpIDVO? GetEquipExAttr(string key) =>
        Attributes.IndexBy(static row => ExcellencePorpIDVO.KeyOf(row.PorpID, row.Value)).GetValueOrDefault(key);

    public static int GetEquipExStar(string key) => GetEquipExAttr(key)?.Star ?? 0;

    /// <summary>Returns the colour tag for an attribute: green if it counts as a star.</summary>
    public static string GetEquipExStarColor(string key) => GetEquipExStar(key) > 0 ? "[5AAC46]" : "[A8896B]";

    public static int GetEquipRecoAttribute(string key) => GetEquipExAttr(key)?.RecoAttribute ?? 0;

    public static int GetEquipExJieJiUp(string key) => GetEquipExAttr(key)?.JieJiUp ?? 0;

    public static Dictionary<int, RandPropertyVO> RandPropertyDic => RandomAttributes.ByKey;

    public static StarPropertyVO? GetEquipStarAttr(int Class, int starNum) =>
        Candidates.Rows.Find(row => row.ClassValue == Class && row.StarNum == starNum);

    public static StarPropertyVO? GetEquipStarAttr(int Class) => Candidates.Rows.Find(row => row.ClassValue == Class);

    /// <summary>Returns the IDs of all affixes that belong to this affix class.</summary>
    public static List<int> GetStarProperyAttrID(int Class) =>
        [.. Candidates.Rows.Where(row => row.ClassValue == Class).SelectMany(static row => row.MaxList)
            .Select(static entry => entry.AttrID).Distinct()];

    /// <summary>Returns the extra attributes of new equipment for a preview, or null if it has none.</summary>
    public static List<ExAttrData>? GetExcellencePropertysID(int excellencePropertyGroupID) =>
        Preview(excellencePropertyGroupID, static row => row.RandomStarNum() is not 0 and var stars ? stars : null);

    /// <summary>Returns the extra attributes of new equipment with a given number of stars, for a preview.</summary>
    public static List<ExAttrData>? GetExcellencePropertysID(int excellencePropertyGroupID, int num) =>
        Preview(excellencePropertyGroupID, _ => num);

    /// <summary>Returns one attribute for each star. Attributes that will be drawn at random are -1.</summary>
    public static List<ExAttrData>? GetExcellencePropertysByClass(int Class, int starNum)
    {
        if (Class < 1)
            return null;
        var attributes = new List<ExAttrData>();
        var stars = Candidates.Rows.Where(row => row.ClassValue == Class && row.StarNum >= 1 && row.StarNum <= starNum);
        foreach (var row in stars.DistinctBy(static row => row.StarNum).OrderBy(static row => row.StarNum))
            if (row.MaxList.Count != 1)
                attributes.Add(new ExAttrData { AttrID = -1, AttrValue = -1 });
            else if (GetExcellencePorpIDVO(row.RandomAttrID(row.StarNum)) is { } attribute)
                attributes.Add(new ExAttrData { AttrID = attribute.PorpID, AttrValue = attribute.Value });
        return attributes;
    }

    /// <summary>Returns the attributes of these rows. Unknown IDs are skipped.</summary>
    public static List<ExAttrData> GetExcellenceByID(List<int>? ids) => ToAttributes(ids ?? []);

    /// <summary>Returns the attributes that this equipment can draw, by its slot, grade and stars.</summary>
    public static RandPropertyVO? GetRandPropertyByGoodsData(GoodsData gd)
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(gd.GoodsID) is not { } goods
            || Global.GetEquipPositionMySelf(gd, goods) is not (>= 0 and var slot))
            return null;
        var stars = Global.GetGoodsStarNumByGoodsData(gd, goods);
        return RandomAttributes.Rows.Find(row => row.Part == slot && row.Quality == stars && row.JieJi == goods.SuitID);
    }

    /// <summary>Number of an item's extra attributes that count as stars.</summary>
    internal static int CountStars(List<ExAttrData>? attributes)
    {
        var stars = 0;
        foreach (var attribute in attributes ?? [])
            if (GetEquipExStar(ExcellencePorpIDVO.KeyOf(attribute.AttrID, attribute.AttrValue)) > 0)
                stars++;
        return stars;
    }

    private static List<ExAttrData>? Preview(int group, Func<StarRandVO, int?> stars)
    {
        if (group <= 0 || GetEquipStarRand(group) is not { } row)
            return null;
        if (row.TuiJian.Length > 0)
            return ToAttributes(row.TuiJian);
        return stars(row) is { } count ? GetExcellencePropertysByClass(row.ClassValue, count) : null;
    }

    private static List<ExAttrData> ToAttributes(IEnumerable<int> ids) => [.. ids.Select(GetExcellencePorpIDVO).OfType<ExcellencePorpIDVO>()
        .Select(static row => new ExAttrData { AttrID = row.PorpID, AttrValue = row.Value, isTuiJian = true })];
}
