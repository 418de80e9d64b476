namespace Dawnmere.Game;

/// <summary>Finds out what the leader can craft from his items, and lights the red dots that lead there.</summary>
public sealed class HeChengRedManage
{
    /// <summary>Recipes that craft better equipment from worn pieces.</summary>
    public const int EquipHC = 406;

    /// <summary>Recipes that upgrade worn pieces.</summary>
    public const int EquipJJ = 407;

    private const int FeatureId = 10015;
    private const int CraftHintId = 35, UpgradeHintId = 36;
    private const int MatchSex = 1, MatchSexAndOccupation = 2;
    private const int Unknown = -1;

    private static HeChengRedManage? _instance;

    public Dictionary<GoodsMergeTypeVO, List<GoodsMergeItems2VO>> dicEquip = [];

    /// <summary>Counts of the leader's items by stars, with and without the worn ones.</summary>
    public Dictionary<int, Global.GoodsCount> goodsCounts = [], goodsCountsNoself = [];

    public static HeChengRedManage Instance => _instance ??= new();

    /// <summary>Recipes by their materials.</summary>
    public static Dictionary<int, List<ConfigHeCheng.HeChengCheckTipData>> heChengCheckTipDic => ConfigHeCheng.GetHeChengCheckTipDic();

    private static int LeaderTotalLevel => Global.Data.roleData is { } leader ? GetTotalLevel(leader.Level, leader.ChangeLifeCount) : 0;

    /// <summary>Day since the opening of the server. The first day is 1.</summary>
    private static int ServerDay => (Global.GetCorrectDateTime().Date - Global.GetServerStartTime().Date).Days + 1;

    /// <summary>Updates the red dots of the recipes after a change in the number of an item.</summary>
    public void CheckActivityTipStateForHeCheng(int goodsID, bool force)
    {
        if (!GongnengYugaoMgr.IsGongNengOpened(FeatureId))
            return;
        CountGoods();
        CheckPuTong(goodsID, force);
        CheckEquip(goodsID, force);
    }

    /// <summary>Checks all recipes of one kind: 0 for items, 1 for equipment.</summary>
    public void CheckActivityTipStateForHeCheng_ByTimeMark(int state)
    {
        CountGoods();
        if (state == 1) CheckEquip(Unknown, force: true);
        else if (state == 0) CheckPuTong(Unknown, force: true);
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

    public void CheckEquip(int goodsID, bool force)
    {
        var table = ConfigGoodsMergeItems2.Instance;
        if (!force && !table.GetIsCaiLiao(goodsID))
            return;
        dicEquip = table.GetHeChengCheckTipDic();
        var canCraft = false;
        var canUpgrade = false;
        var all = Global.GetGoodsDataAll();
        foreach (var goods in all)
        {
            goods.isHeCheng = false;
            goods.isJinJjie = false;
            if (goods.Using <= 0)
                continue;
            var recipe = 0;
            if (table.IsHeChengGoodsByType(EquipHC, goods.GoodsID, out _, out var craftRecipes)
                && IsCheckHCJJByType(goods, craftRecipes!, all, goodsCountsNoself, EquipHC, out recipe))
            {
                canCraft = true;
                UIEventCenter.Instance.Execute(EventType.HintQueueIconAddNewHint, CraftHintId, "", recipe);
            }
            else if (craftRecipes == null && table.IsHeChengGoodsByType(EquipJJ, goods.GoodsID, out _, out var upgradeRecipes)
                && IsCheckHCJJByType(goods, upgradeRecipes!, all, goodsCountsNoself, EquipJJ, out recipe))
            {
                canUpgrade = true;
                UIEventCenter.Instance.Execute(EventType.HintQueueIconAddNewHint, UpgradeHintId, "", recipe);
            }
            UIEventCenter.Instance.Execute(EventType.RefreshRoleEquipByHeCheng, goods, false);
        }
        if (!canCraft) UIEventCenter.Instance.Execute(EventType.HintQueueIconRemoveHint, CraftHintId, true);
        if (!canUpgrade) UIEventCenter.Instance.Execute(EventType.HintQueueIconRemoveHint, UpgradeHintId, true);
        ActivityTipManager_Main.SetActivityTipItemActive((int)ActivityTipTypes.EquipHeCheng, canCraft);
        ActivityTipManager_Main.SetActivityTipItemActive((int)ActivityTipTypes.EquipJinJie, canUpgrade);
    }

    /// <summary>Whether one of the recipes can use this piece of equipment as its base. If so, the piece is marked.</summary>
    public bool IsCheckHCJJByType(
        GoodsData goods, List<GoodsMergeItems2VO> recipes, List<GoodsData> all, Dictionary<int, Global.GoodsCount> bagCounts, int type,
            out int recipeID)
    {
        var star = Super.GetEquipStar(goods);
        var found = recipes.Find(recipe => Matches(recipe.dicGoodsBasic, goods.GoodsID, star) && !IsCheckHCJJContinue(recipe, bagCounts)
            && HasEnoughGear(recipe));
        recipeID = found?.ID ?? 0;
        goods.isHeCheng |= found != null && type == EquipHC;
        goods.isJinJjie |= found != null && type == EquipJJ;
        return found != null;

        // Even a recipe that needs no second piece requires some item that is not worn.
        bool HasEnoughGear(GoodsMergeItems2VO recipe)
        {
            var spare = all.FindAll(static item => item.Using <= 0);
            return spare.Count > 0
                && spare.Count(item => Matches(recipe.dicGoodsSub, item.GoodsID, Super.GetEquipStar(item))) >= recipe.GoodsSubNum;
        }

        static bool Matches(Dictionary<int, int> list, int id, int star) => list.TryGetValue(id, out var needed) && needed == star;
    }

    /// <summary>Whether the leader's level, sex or occupation, the server's age, or a lack of money or materials rules out the recipe. The
    /// equipment that it needs is not checked.</summary>
    public bool IsCheckHCJJContinue(GoodsMergeItems2VO recipe, Dictionary<int, Global.GoodsCount> counts)
    {
        var level = LeaderTotalLevel;
        if (IsCategoryLocked() || IsForOtherCharacters() || ServerDay < recipe.KaiFuDay)
            return true;
        if (level < GetTotalLevel(recipe.minLevel, recipe.minZhuansheng) || level > GetTotalLevel(recipe.maxLevel, recipe.maxZhuansheng))
            return true;
        if (Global.GetMoneyValueByType((MoneyTypes)recipe.MoneyType) < recipe.MoneyNum)
            return true;
        return Lacks(recipe.GoodsMainID, recipe.GoodsMainNum, recipe.GoodsMainStar)
            || Lacks(recipe.GoodsMainID1, recipe.GoodsMainNum1, recipe.GoodsMainStar1)
            || Lacks(recipe.GoodsMainID2, recipe.GoodsMainNum2, recipe.GoodsMainStar2)
            || Lacks(recipe.GoodsMainID3, recipe.GoodsMainNum3, recipe.GoodsMainStar3);

        bool IsCategoryLocked() => recipe.Type2 > 0 && ConfigHeCheng.GetSubMergeTypeVODic().TryGetValue(recipe.Type2, out var category)
            && category.Level.Split(',') is [var rebirths, var least]
            && level < GetTotalLevel(ConvertExt.SafeConvertToInt32(least), ConvertExt.SafeConvertToInt32(rebirths));

        bool IsForOtherCharacters() => recipe.NoZhiYe is MatchSex or MatchSexAndOccupation
            && (ConfigGoods.GetGoodsXmlNodeByID(recipe.GoodsNewID) is not { } product
                || !CanLeaderUse(recipe.NoZhiYe, product.ToSex, product.ToOccupation));

        bool Lacks(int goods, int number, int star) => goods > 0 && Global.GetTotalGoodsCount(goods, star, counts) < number;
    }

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
