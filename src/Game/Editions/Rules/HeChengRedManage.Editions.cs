/*
 * Finds worn equipment that can serve right now as the base of a craft or upgrade recipe, and sets
 * hints, red dots and marks to match. Both CheckActivityTipStateForHeCheng methods call CountGoods
 * before the checks; CheckEquip does not count by itself. CheckEquip looks up the recipes for each
 * worn piece, IsCheckHCJJByType takes the first that works, and IsCheckHCJJContinue rules out
 * recipes for reasons other than the equipment they need.
 */
namespace Dawnmere.Game;

// Red dots for recipes that improve equipment.
public sealed partial class HeChengRedManage
{
    /// <summary>Recipes that upgrade worn pieces.</summary>
    public const int EquipJJ = 407;

    private const int FeatureId = 10015;
    private const int CraftHintId = 35, UpgradeHintId = 36;

    public Dictionary<GoodsMergeTypeVO, List<GoodsMergeItems2VO>> dicEquip = [];

    /// <summary>Updates the red dots of the recipes after a change in the number of an item.</summary>
    public void CheckActivityTipStateForHeCheng(int goodsID, bool force)
    {
        // While the feature is closed, nothing is recounted and the dots keep their last state.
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

    /// <summary>
    /// Without force, an item that GetIsCaiLiao rejects ends the check at once, and marks, hints
    /// and dots stay as they were.
    /// </summary>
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
            // Old marks are cleared on pieces that are not worn too, because IsCheckHCJJByType can
            // set a mark but not remove it.
            goods.isHeCheng = false;
            goods.isJinJjie = false;
            if (goods.Using <= 0)
                continue;
            var recipe = 0;
            // The upgrade branch needs craftRecipes to be null. A piece whose craft recipes were
            // found but all fail is therefore not tried for an upgrade.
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
            // Sent for each worn piece, marked or not, so that listeners also learn when a mark
            // has gone.
            UIEventCenter.Instance.Execute(EventType.RefreshRoleEquipByHeCheng, goods, false);
        }
        // Decided only after the loop, since a single piece that passes is enough to keep a hint.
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
        // The first match in list order wins. The equipment count comes last, as it goes through
        // all goods again.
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

        // The star must be equal, not just high enough: if the recipe lists 3, a piece with 4 does
        // not match.
        static bool Matches(Dictionary<int, int> list, int id, int star) => list.TryGetValue(id, out var needed) && needed == star;
    }

    /// <summary>Whether the leader's level, sex or occupation, the server's age, or a lack of money or materials rules out the recipe. The
    /// equipment that it needs is not checked.</summary>
    public bool IsCheckHCJJContinue(GoodsMergeItems2VO recipe, Dictionary<int, Global.GoodsCount> counts)
    {
        var level = LeaderTotalLevel;
        if (IsCategoryLocked() || IsForOtherCharacters() || ServerDay < recipe.KaiFuDay)
            return true;
        // Level and rebirths are compared as one total, and both limits are inclusive.
        if (level < GetTotalLevel(recipe.minLevel, recipe.minZhuansheng) || level > GetTotalLevel(recipe.maxLevel, recipe.maxZhuansheng))
            return true;
        if (Global.GetMoneyValueByType((MoneyTypes)recipe.MoneyType) < recipe.MoneyNum)
            return true;
        // Each of the four slots is tested on its own, and one that falls short rules out the
        // recipe. A slot with an ID of 0 or below needs nothing.
        return Lacks(recipe.GoodsMainID, recipe.GoodsMainNum, recipe.GoodsMainStar)
            || Lacks(recipe.GoodsMainID1, recipe.GoodsMainNum1, recipe.GoodsMainStar1)
            || Lacks(recipe.GoodsMainID2, recipe.GoodsMainNum2, recipe.GoodsMainStar2)
            || Lacks(recipe.GoodsMainID3, recipe.GoodsMainNum3, recipe.GoodsMainStar3);

        // Level holds the rebirths first and the level second, the reverse of the arguments of
        // GetTotalLevel: "2,50" becomes GetTotalLevel(50, 2). A Type2 of 0 or below, an unknown
        // category or a text without exactly two parts locks nothing.
        bool IsCategoryLocked() => recipe.Type2 > 0 && ConfigHeCheng.GetSubMergeTypeVODic().TryGetValue(recipe.Type2, out var category)
            && category.Level.Split(',') is [var rebirths, var least]
            && level < GetTotalLevel(ConvertExt.SafeConvertToInt32(least), ConvertExt.SafeConvertToInt32(rebirths));

        // Other values of NoZhiYe set no limit. With a limit, a product that is missing from the
        // goods table rules out the recipe.
        bool IsForOtherCharacters() => recipe.NoZhiYe is MatchSex or MatchSexAndOccupation
            && (ConfigGoods.GetGoodsXmlNodeByID(recipe.GoodsNewID) is not { } product
                || !CanLeaderUse(recipe.NoZhiYe, product.ToSex, product.ToOccupation));

        bool Lacks(int goods, int number, int star) => goods > 0 && Global.GetTotalGoodsCount(goods, star, counts) < number;
    }
}
