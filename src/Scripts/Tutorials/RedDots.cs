using System.Numerics;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>The red dots on the buttons lead to what waits behind them: new goods, better gear, skills to learn, quests to hand in, things to make.</summary>
internal static class RedDots
{
    /// <summary>Each dot with the one that it lights above it.</summary>
    private static readonly (ActivityTipTypes Dot, ActivityTipTypes Above)[] Tree =
    [
        (ActivityTipTypes.MainBag, ActivityTipTypes.Root), (ActivityTipTypes.BagCanUseGoods, ActivityTipTypes.MainBag), (ActivityTipTypes.BagAllFull, ActivityTipTypes.MainBag),
        (ActivityTipTypes.MainRoleIcon, ActivityTipTypes.Root), (ActivityTipTypes.BianQiang, ActivityTipTypes.MainRoleIcon),
        (ActivityTipTypes.JingNeng, ActivityTipTypes.Root), (ActivityTipTypes.SkillUpgrade1, ActivityTipTypes.JingNeng),
        (ActivityTipTypes.MainTaskTip, ActivityTipTypes.Root), (ActivityTipTypes.MainTask, ActivityTipTypes.MainTaskTip),
        (ActivityTipTypes.HeChengIcon, ActivityTipTypes.Root), (ActivityTipTypes.MainFuLiIcon, ActivityTipTypes.Root), (ActivityTipTypes.XunZhang, ActivityTipTypes.Root),
    ];

    /// <summary>Free places in the bag.</summary>
    private const int WarningSlots = 5, EnoughSlots = 12;

    private static readonly PerRole<bool> WasWarned = new();

    /// <summary>Goods that have come since the player last looked.</summary>
    private static readonly PerRole<HashSet<long>> UnseenGoods = new();

    /// <summary>Once, before anybody asks for a dot.</summary>
    public static void RegisterDots()
    {
        foreach (var (dot, above) in Tree) ActivityTipManager_Main.AddActivityTipItem((int)dot, (int)above);
        foreach (var craft in ConfigHeCheng.GetGoodsMergeTypeVODic().Values)
            if (craft.ActivityTipID > 0) ActivityTipManager_Main.AddActivityTipItem(craft.ActivityTipID, (int)ActivityTipTypes.HeChengIcon);
    }

    /// <summary>At every entry anew.</summary>
    public static void Subscribe()
    {
        foreach (var news in new[] { EventType.RefreshGoodsCount, EventType.PlayerSkillInfoChanged, EventType.RefreshRoleAttributeUIData, EventType.RoleLevelUpTemp })
            UIEventCenter.Instance.RegisterObserver(news, static _ => Refresh());
        Refresh();
    }

    /// <summary>The dot on the button of a window.</summary>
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

    /// <summary>Puts a dot of the tree at a button, or takes it away.</summary>
    public static void Attach(Component button, ActivityTipTypes? dot, Vector2 place)
    {
        const int Above = 20;
        if ((button.GetComponent<UITip>() ?? (dot == null ? null : button.Host.AddComponent(new UITip()))) is not { } tip)
            return;
        tip.SetTypes(dot is { } type ? [(int)type] : []);
        tip.SetTipObjPosAndDepth(new Vector3(place, 0), Above);
    }

    /// <summary>Works out every dot.</summary>
    public static void Refresh()
    {
        if (Global.Data.roleData == null)
            return;
        var carried = GoodsInfo.SlotsOf(GoodsInfo.InBag);
        UnseenGoods.Value.IntersectWith(carried.Select(static item => item?.Id ?? 0));
        // What the wheel has not told yet lights nothing.
        var told = carried.Where(static item => item != null && WheelPart.HiddenCountOf(item) < item.GCount).ToArray();
        var isBetter = told.Any(IsUpgrade);
        SetLit(ActivityTipTypes.BagCanUseGoods, isBetter || told.Any(static item => UnseenGoods.Value.Contains(item!.Id)));
        SetLit(ActivityTipTypes.BagAllFull, Global.IsBagFull());
        WarnOfFullBag(carried.Count(static item => item == null));
        SetLit(ActivityTipTypes.BianQiang, isBetter);
        SetLit(ActivityTipTypes.SkillUpgrade1, ClassSkills.Types().Any(ClassSkills.CanLearn));
        SetLit(ActivityTipTypes.MainTask, QuestLog.CurrentQuests().Any(static quest => quest.IsDone));
        SetLit(ActivityTipTypes.MainFuLiIcon, GiftState.HasClaimable);
        // What can be made of goods, and of the gear that he wears.
        HeChengRedManage.Instance.CheckActivityTipStateForHeCheng_ByTimeMark(0);
        SetLit(ActivityTipTypes.EquipHeCheng, CraftingPart.CanUpgradeWornGear);
    }

    /// <summary>Once, until there is room again.</summary>
    private static void WarnOfFullBag(int room)
    {
        if (room <= WarningSlots && !WasWarned.Value) Super.HintMainText(Global.GetLang(room == 0 ? "包裹格子不足！" : "背包快满了。做买卖的人收旧装备。"));
        WasWarned.Value = room <= WarningSlots || WasWarned.Value && room < EnoughSlots;
    }

    public static void MarkUnseen(long item) => UnseenGoods.Value.Add(item);

    /// <summary>The player looks at it; true when it is the first time.</summary>
    public static bool TryMarkSeen(GoodsData item)
    {
        if (!UnseenGoods.Value.Remove(item.Id))
            return false;
        Refresh();
        return true;
    }

    /// <summary>The player has closed the bag: he has seen what lies in it.</summary>
    public static void MarkAllSeen()
    {
        UnseenGoods.Value.Clear();
        Refresh();
    }

    /// <summary>Whether a slot of the bag has something to say.</summary>
    public static bool HasDot(GoodsData? item) => item is { Using: <= 0, Site: GoodsInfo.InBag } && Global.Data.roleData?.GoodsDataList?.Contains(item) == true
        && (UnseenGoods.Value.Contains(item.Id) || IsUpgrade(item));

    /// <summary>Whether the hero would be stronger if he wore it.</summary>
    public static bool IsUpgrade(GoodsData? item) => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && GearScore.IsUpgrade(row, item);

    private static void SetLit(ActivityTipTypes dot, bool isLit)
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)dot)?.IsActive != isLit) ActivityTipManager_Main.SetActivityTipItemActive((int)dot, isLit);
    }
}
