namespace Dawnmere.Game;

/// <summary>Finds out what the leader can craft from his items, and lights the red dots that lead there.</summary>
public sealed partial class HeChengRedManage
{
    /// <summary>Recipes that craft better equipment from worn pieces.</summary>
    public const int EquipHC = 406;

    private const int MatchSex = 1, MatchSexAndOccupation = 2;
    private const int Unknown = -1;

    private static HeChengRedManage? _instance;

    /// <summary>Counts of the leader's items by stars, with and without the worn ones.</summary>
    public Dictionary<int, Global.GoodsCount> goodsCounts = [], goodsCountsNoself = [];

    public static HeChengRedManage Instance => _instance ??= new();

    /// <summary>Recipes by their materials.</summary>
    public static Dictionary<int, List<ConfigHeCheng.HeChengCheckTipData>> heChengCheckTipDic => ConfigHeCheng.GetHeChengCheckTipDic();

    private static int LeaderTotalLevel => Global.Data.roleData is { } leader ? GetTotalLevel(leader.Level, leader.ChangeLifeCount) : 0;

    /// <summary>Day since the opening of the server. The first day is 1.</summary>
    private static int ServerDay => (Global.GetCorrectDateTime().Date - Global.GetServerStartTime().Date).Days + 1;

    /// <summary>Checks all recipes that only need materials.</summary>
    public void CheckItems()
    {
        CountGoods();
        CheckPuTong(Unknown, force: true);
    }

    public void CheckSystemOpen()
    {
        foreach (var (id, isOpen) in ConfigHeCheng.systemOpen.ToArray())
            if (!isOpen && GongnengYugaoMgr.IsGongNengOpened(id)) ConfigHeCheng.systemOpen[id] = true;
    }

    public void CheckPuTong(int goodsID, bool force)
    {
        // Read the recipes first: that also fills the list of features that CheckSystemOpen checks.
        var uses = heChengCheckTipDic;
        if (!force && !uses.ContainsKey(goodsID))
            return;
        CheckSystemOpen();
        var dots = new Dictionary<int, bool>();
        foreach (var recipes in uses.Values) GetHeChengCheckTipStateDic(dots, recipes, goodsCounts, goodsCountsNoself);
        foreach (var (dot, isLit) in dots) ActivityTipManager_Main.SetActivityTipItemActive(dot, isLit);
    }

    /// <summary>Stores for each red dot whether one of its recipes can be crafted. Null without a character.</summary>
    public Dictionary<int, bool>? GetHeChengCheckTipStateDic(
        Dictionary<int, bool> dots, List<ConfigHeCheng.HeChengCheckTipData> recipes, Dictionary<int, Global.GoodsCount> counts,
            Dictionary<int, Global.GoodsCount> bagCounts)
    {
        if (Global.Data.roleData is not { } leader)
            return null;
        var level = LeaderTotalLevel;
        var day = ServerDay;
        foreach (var data in recipes)
        {
            var recipe = data.heChengVO;
            var type = data.goodsMergeTypeVOD;
            var isOpen = type.SystemOpenID < 1 || ConfigHeCheng.systemOpen.GetValueOrDefault(type.SystemOpenID);
            if (!isOpen || level > GetTotalLevel(recipe.MaxLevel, recipe.MaxChangeLife)
                || level < GetTotalLevel(recipe.MinLevel, recipe.MinChangeLife))
                continue;
            if (!IsRecipeForLeader(recipe) || day < recipe.KaiFuDay || dots.GetValueOrDefault(type.ActivityTipID))
                continue;
            dots[type.ActivityTipID] = HasMaterials(recipe, leader, counts, bagCounts);
        }
        return dots;
    }

    /// <summary>Whether the item only raises the chance of success.</summary>
    public bool IsItemGoodsIDForQiYuan(int goodsID) =>
        (ItemCategories)Global.GetCategoriyByGoodsID(goodsID) is >= ItemCategories.QiYuan_1 and <= ItemCategories.QiYuan_3;

    private static int GetTotalLevel(int level, int rebirths) => level + rebirths * Global.changelifemultiplier;

    private static bool CanLeaderUse(int rule, int sex, int occupation) =>
        Global.CanUseGoodsBySex(sex, false) && (rule != MatchSexAndOccupation || Global.CanUseGoodsByOcc(occupation, false));

    private static bool IsRecipeForLeader(HeChengVO recipe)
    {
        if (recipe.NoZhiYe is not (MatchSex or MatchSexAndOccupation))
            return true;
        if (recipe.CacheSex == int.MinValue && ConfigGoods.GetGoodsXmlNodeByID(recipe.NewGoodsID) is { } product)
        {
            recipe.CacheSex = product.ToSex;
            recipe.CacheOcc = product.ToOccupation;
        }
        return CanLeaderUse(recipe.NoZhiYe, recipe.CacheSex, recipe.CacheOcc);
    }

    private bool HasMaterials(HeChengVO recipe, RoleData leader, Dictionary<int, Global.GoodsCount> counts,
        Dictionary<int, Global.GoodsCount> bagCounts)
    {
        for (var i = 0; i < recipe.OrigGoodsIDs.Count; i++)
        {
            var goods = recipe.OrigGoodsIDs[i];
            var count = recipe.OrigGoodsCount[i];
            var star = recipe.OrigGoodsStar[i];
            if (recipe.CacheOrigGoodsCategories[i] == Unknown) recipe.CacheOrigGoodsCategories[i] = IsItemGoodsIDForQiYuan(goods) ? 1 : 0;
            if (Global.GetTotalGoodsCount(goods, star, counts) < count
                || recipe.CacheOrigGoodsCategories[i] == 1 && Global.GetTotalGoodsCount(goods, star, bagCounts) < count - 1
                || leader.Money1 < recipe.Money)
                return false;
        }
        return true;
    }

    private void CountGoods() =>
        (goodsCounts, goodsCountsNoself) = (Global.GetTotalGoodsCountDict(true, true), Global.GetTotalGoodsCountDict(false, true));
}
