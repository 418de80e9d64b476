namespace Dawnmere.Game;

/// <summary>A crafting recipe.</summary>
[Table("GoodsMergeItems", "Item", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class HeChengVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("GoodsMergeType")] public int MergeType;
    [Column] public string Title = "";
    [Column] public int NewGoodsCode;
    [Column, ForeignKey("Goods"), Required] public int NewGoodsID; // the item it produces
    [Column(DefaultNumber = 0)] public int NewGoodsStarID;

    // Parallel lists: one entry for each material.
    [Column("OrigGoodsIDs", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple("goods,count,stars,more stars", IsList = true), Required]
    public List<int> OrigGoodsIDs = [];
    public List<int> OrigGoodsCount = [], OrigGoodsStar = [], OrigGoodsTuiJianEx = [];

    [Column, Range(0), Required] public int Money;
    [Column] public int DianJuan;
    [Column] public int JingYuan;
    [Column] public int SuccessRate;
    [Column] public string Description = "";
    [Column] public string MustExplan = "";
    [Column] public string PubStartTime = "";
    [Column] public string PubEndTime = "";
    [Column] public int PiLiang;
    [Column("Level", IsReadByRow = true), Tuple("rebirths,level")] public int MinLevel;
    public int MinChangeLife; // rebirths
    [Column("MaxLevel", IsReadByRow = true)] public int MaxLevel = 999;
    public int MaxChangeLife = 999;
    [Column("Type2"), ForeignKey("MergeType2")] public int SubType;
    [Column] public int KaiFuDay; // server age in days from which the recipe is available
    [Column] public int XianShiOpen;
    [Column] public int NoZhiYe; // 1: only for the item's sex, 2: only for its sex and occupation
    [Column] public string HotExtended = "";

    // Cached by the search for recipes that deserve a hint.
    public int CacheSex = int.MinValue, CacheOcc = int.MinValue;
    public List<int> CacheOrigGoodsCategories = [];

    protected override void Complete(XElement element)
    {
        foreach (var entry in element.GetAttributeStr("OrigGoodsIDs").Split('|'))
            if (Array.ConvertAll(entry.Split(','), ConvertExt.SafeConvertToInt32) is [var goods, var count, var star, var recommended, ..])
            {
                OrigGoodsIDs.Add(goods);
                OrigGoodsCount.Add(count);
                OrigGoodsStar.Add(star);
                OrigGoodsTuiJianEx.Add(recommended);
                CacheOrigGoodsCategories.Add(-1);
            }
        if (element.GetAttributeIntArray("Level", ',') is [var minRebirths, var minLevel, ..])
            (MinChangeLife, MinLevel) = (minRebirths, minLevel);
        if (element.GetAttributeIntArray("MaxLevel", ',') is [var maxRebirths, var maxLevel, ..])
            (MaxChangeLife, MaxLevel) = (maxRebirths, maxLevel);
    }
}

/// <summary>A type of recipes.</summary>
[Table("GoodsMergeType", "Type", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class GoodsMergeTypeVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Title = "";
    [Column] public int SystemOpenID; // game function that unlocks it; 0: always unlocked
    [Column("ActvityTipID")] public int ActivityTipID; // its red notification dot
    [Column] public int UIID;
    [Column] public int ShiFouFenLei;
    [Column] public int Type;
    [Column] public int QuestID;
    [Column] public string HotExtended = "";
}

/// <summary>A subcategory of a recipe type.</summary>
[Table("MergeType2", "Type", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class SubMergeTypeVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("GoodsMergeType")] public int MergeType;
    [Column] public string Name = "";
    [Column] public string Level = ""; // "rebirths,level"
    [Column] public int KaiFuDay;
    [Column] public int XianShiOpen;
    [Column] public string HotExtended = "";
}

/// <summary>Crafting recipes, their types, and which recipes use an item.</summary>
public static class ConfigHeCheng
{
    /// <summary>Cached results: whether the game function that unlocks a recipe type is open.</summary>
    public static readonly Dictionary<int, bool> systemOpen = [];

    private static readonly Table<HeChengVO> Recipes = new();
    private static readonly Table<GoodsMergeTypeVO> Types = new();
    private static readonly Table<SubMergeTypeVO> Subtypes = new();

    public static HeChengVO? GetHeChengVOById(int id) => Recipes.Find(id);

    public static HeChengVO? GetHeChengVOByGoodsId(int goodsId) => Recipes.Rows.Find(row => row.NewGoodsID == goodsId);

    /// <summary>Returns the recipe whose first material is this item.</summary>
    public static HeChengVO? GetHeChengVOByOriginGoodsId(int goodsId) =>
        Recipes.Rows.Find(row => row.OrigGoodsIDs is [var first, ..] && first == goodsId);

    public static Dictionary<int, HeChengVO> GetHeChengVODic() => Recipes.ByKey;

    public static Dictionary<int, GoodsMergeTypeVO> GetGoodsMergeTypeVODic() => Types.ByKey;

    public static Dictionary<int, SubMergeTypeVO> GetSubMergeTypeVODic() => Subtypes.ByKey;

    /// <summary>Returns the recipes by material. Recipes of an unknown type are left out.</summary>
    public static Dictionary<int, List<HeChengCheckTipData>> GetHeChengCheckTipDic() => Recipes.GetDerived(static recipes =>
    {
        var uses = new Dictionary<int, List<HeChengCheckTipData>>();
        foreach (var recipe in recipes)
            if (Types.ByKey.TryGetValue(recipe.MergeType, out var type))
            {
                foreach (var goods in recipe.OrigGoodsIDs)
                    uses.ListOf(goods).Add(new HeChengCheckTipData(recipe, type));
                if (type.SystemOpenID > 0)
                    systemOpen[type.SystemOpenID] = false;
            }
        return uses;
    });

    /// <summary>A recipe with its type.</summary>
    public sealed class HeChengCheckTipData(HeChengVO recipe, GoodsMergeTypeVO type)
    {
        public HeChengVO heChengVO = recipe;
        public GoodsMergeTypeVO goodsMergeTypeVOD = type;
    }
}
