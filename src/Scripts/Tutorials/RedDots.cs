using System.Numerics;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>Red dots on buttons that lead to something new, such as unseen items, better gear, skills to learn or gifts to claim.</summary>
internal static class RedDots
{
    /// <summary>Each dot with its parent, which is lit while one of its children is.</summary>
    private static readonly (ActivityTipTypes Dot, ActivityTipTypes Parent)[] Tree =
    [
        (ActivityTipTypes.MainBag, ActivityTipTypes.Root),
        (ActivityTipTypes.BagCanUseGoods, ActivityTipTypes.MainBag), (ActivityTipTypes.BagAllFull, ActivityTipTypes.MainBag),
        (ActivityTipTypes.MainRoleIcon, ActivityTipTypes.Root), (ActivityTipTypes.BianQiang, ActivityTipTypes.MainRoleIcon),
        (ActivityTipTypes.JingNeng, ActivityTipTypes.Root), (ActivityTipTypes.SkillUpgrade1, ActivityTipTypes.JingNeng),
        (ActivityTipTypes.MainTaskTip, ActivityTipTypes.Root), (ActivityTipTypes.MainTask, ActivityTipTypes.MainTaskTip),
        (ActivityTipTypes.HeChengIcon, ActivityTipTypes.Root), (ActivityTipTypes.MainFuLiIcon, ActivityTipTypes.Root),
        (ActivityTipTypes.XunZhang, ActivityTipTypes.Root),
    ];

    /// <summary>The player is warned when the bag has no more free slots than this.</summary>
    private const int WarningSlots = 5;

    /// <summary>The warning may come again after the bag had at least this many free slots.</summary>
    private const int EnoughSlots = 12;

    private static readonly PerRole<bool> WasWarned = new();

    /// <summary>IDs of items that the player has not looked at yet.</summary>
    private static readonly PerRole<HashSet<long>> UnseenGoods = new();

    /// <summary>Called once, before any dot is used.</summary>
    public static void RegisterDots()
    {
        foreach (var (dot, parent) in Tree) ActivityTipManager_Main.AddActivityTipItem((int)dot, (int)parent);
        foreach (var recipeType in ConfigHeCheng.GetGoodsMergeTypeVODic().Values)
            if (recipeType.ActivityTipID > 0)
                ActivityTipManager_Main.AddActivityTipItem(recipeType.ActivityTipID, (int)ActivityTipTypes.HeChengIcon);
    }

    /// <summary>Called each time the player enters the world.</summary>
    public static void Subscribe()
    {
        foreach (var eventType in new[] { EventType.RefreshGoodsCount, EventType.PlayerSkillInfoChanged,
            EventType.RefreshRoleAttributeUIData, EventType.RoleLevelUpTemp })
            UIEventCenter.Instance.RegisterObserver(eventType, static _ => Refresh());
        Refresh();
    }

    /// <summary>The dot for the button of a window, or null.</summary>
    public static ActivityTipTypes? DotOf(UIDefine window) => window switch
    {
        UIDefine.eBackPack => ActivityTipTypes.MainBag,
        UIDefine.eCharactor => ActivityTipTypes.MainRoleIcon,
        UIDefine.eSkillPart => ActivityTipTypes.JingNeng,
        UIDefine.eTaskPart => ActivityTipTypes.MainTaskTip,
        UIDefine.eHeChengPart => ActivityTipTypes.HeChengIcon,
        UIDefine.eSevenDayActivity => ActivityTipTypes.MainFuLiIcon,
        UIDefine.SvXunZhang => ActivityTipTypes.XunZhang,
        _ => null,
    };

    /// <summary>Shows a dot at a button, or removes it if `dot` is null.</summary>
    public static void Attach(Component button, ActivityTipTypes? dot, Vector2 position)
    {
        const int dotDepth = 20;
        var tip = button.GetComponent<UITip>();
        if (tip == null && dot == null)
            return;
        tip ??= button.Host.AddComponent(new UITip());
        tip.SetTypes(dot is { } type ? [(int)type] : []);
        tip.SetTipObjPosAndDepth(new Vector3(position, 0), dotDepth);
    }

    /// <summary>Updates all dots.</summary>
    public static void Refresh()
    {
        if (Global.Data.roleData == null)
            return;
        var items = GoodsInfo.SlotsOf(GoodsInfo.InBag);
        UnseenGoods.Value.IntersectWith(items.Select(static item => item?.Id ?? 0));
        // A prize stays hidden until the wheel has stopped.
        var visibleItems = items.Where(static item => item != null && WheelPart.UnrevealedPrizeCount(item) < item.GCount).ToArray();
        var isBetter = visibleItems.Any(IsUpgrade);
        SetLit(ActivityTipTypes.BagCanUseGoods, isBetter || visibleItems.Any(static item => UnseenGoods.Value.Contains(item!.Id)));
        SetLit(ActivityTipTypes.BagAllFull, Global.IsBagFull());
        WarnOfFullBag(items.Count(static item => item == null));
        SetLit(ActivityTipTypes.BianQiang, isBetter);
        SetLit(ActivityTipTypes.SkillUpgrade1, ClassSkills.Types().Any(ClassSkills.CanLearn));
        SetLit(ActivityTipTypes.MainTask, QuestLog.CurrentQuests().Any(static quest => quest.IsDone));
        SetLit(ActivityTipTypes.MainFuLiIcon, GiftState.HasClaimable);
        // Items to craft from materials, and equipped gear to upgrade.
        HeChengRedManage.Instance.CheckItems();
        SetLit(ActivityTipTypes.EquipHeCheng, CraftingPart.CanUpgradeWornGear);
    }

    /// <summary>Warns that the bag is nearly full, once until there is room again.</summary>
    private static void WarnOfFullBag(int freeSlots)
    {
        if (freeSlots <= WarningSlots && !WasWarned.Value)
            Super.HintMainText(Global.GetLang(freeSlots == 0 ? "包裹格子不足！" : "背包快满了。做买卖的人收旧装备。"));
        WasWarned.Value = freeSlots <= WarningSlots || WasWarned.Value && freeSlots < EnoughSlots;
    }

    public static void MarkUnseen(long item) => UnseenGoods.Value.Add(item);

    /// <summary>Called when the player points at an item. Returns true the first time.</summary>
    public static bool TryMarkSeen(GoodsData item)
    {
        if (!UnseenGoods.Value.Remove(item.Id))
            return false;
        Refresh();
        return true;
    }

    /// <summary>Called when the player closes the bag.</summary>
    public static void MarkAllSeen()
    {
        UnseenGoods.Value.Clear();
        Refresh();
    }

    /// <summary>Whether the item's slot in the bag has a red dot.</summary>
    public static bool HasDot(GoodsData? item) =>
        item is { Using: <= 0, Site: GoodsInfo.InBag } && Global.Data.roleData?.GoodsDataList?.Contains(item) == true
        && (UnseenGoods.Value.Contains(item.Id) || IsUpgrade(item));

    /// <summary>Whether the item is better than the hero's gear.</summary>
    public static bool IsUpgrade(GoodsData? item) =>
        ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && GearScore.IsUpgrade(row, item);

    private static void SetLit(ActivityTipTypes dot, bool isLit)
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)dot)?.IsActive != isLit)
            ActivityTipManager_Main.SetActivityTipItemActive((int)dot, isLit);
    }
}
