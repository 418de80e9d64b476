using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Guides;

/// <summary>The red dots on the buttons lead to what waits behind them: new goods, better gear, skills to learn, quests to hand in, things to make.</summary>
internal static class RedDots
{
    /// <summary>Each dot with the one that it lights above it.</summary>
    private static readonly (ActivityTipTypes Dot, ActivityTipTypes Above)[] Tree =
    [
        (ActivityTipTypes.MainBag, ActivityTipTypes.Root), (ActivityTipTypes.BagCanUseGoods, ActivityTipTypes.MainBag),
        (ActivityTipTypes.MainRoleIcon, ActivityTipTypes.Root), (ActivityTipTypes.BianQiang, ActivityTipTypes.MainRoleIcon),
        (ActivityTipTypes.JingNeng, ActivityTipTypes.Root), (ActivityTipTypes.SkillUpgrade1, ActivityTipTypes.JingNeng),
        (ActivityTipTypes.MainTaskTip, ActivityTipTypes.Root), (ActivityTipTypes.MainTask, ActivityTipTypes.MainTaskTip),
        (ActivityTipTypes.HeChengIcon, ActivityTipTypes.Root),
    ];

    /// <summary>Goods that have come since the player last looked.</summary>
    private static readonly HashSet<long> Unseen = [];

    /// <summary>Once, before anybody asks for a dot.</summary>
    public static void Plant()
    {
        foreach (var (dot, above) in Tree) ActivityTipManager_Main.AddActivityTipItem((int)dot, (int)above);
        foreach (var craft in ConfigHeCheng.GetGoodsMergeTypeVODic().Values)
            if (craft.ActivityTipID > 0) ActivityTipManager_Main.AddActivityTipItem(craft.ActivityTipID, (int)ActivityTipTypes.HeChengIcon);
    }

    /// <summary>At every entry anew.</summary>
    public static void Begin()
    {
        foreach (var news in new[] { EventType.RefreshGoodsCount, EventType.PlayerSkillInfoChanged, EventType.RefreshRoleAttributeUIData }) UIEventCenter.Instance.RegisterObserver(news, static _ => Look());
        Look();
    }

    /// <summary>Another role has other goods.</summary>
    public static void Forget() => Unseen.Clear();

    /// <summary>The dot on the button of a window.</summary>
    public static ActivityTipTypes? Of(UIDefine window) => window switch
    {
        UIDefine.eBackPack => ActivityTipTypes.MainBag,
        UIDefine.eCharactor => ActivityTipTypes.MainRoleIcon,
        UIDefine.eSkillPart => ActivityTipTypes.JingNeng,
        UIDefine.eTaskPart => ActivityTipTypes.MainTaskTip,
        UIDefine.eHeChengPart => ActivityTipTypes.HeChengIcon,
        _ => null,
    };

    /// <summary>Puts a dot of the tree at a button, or takes it away.</summary>
    public static void Mark(Component button, ActivityTipTypes? dot, Vector2 place)
    {
        const int Above = 20;
        if ((button.GetComponent<UITip>() ?? (dot == null ? null : button.Host.AddComponent(new UITip()))) is not { } tip)
            return;
        tip.SetTypes(dot is { } type ? [(int)type] : []);
        tip.SetTipObjPosAndDepth(new Vector3(place, 0), Above);
    }

    /// <summary>Works out every dot.</summary>
    public static void Look()
    {
        if (Global.Data.roleData == null)
            return;
        var carried = GoodsKind.In(GoodsKind.Carried);
        Unseen.IntersectWith(carried.Select(static item => item?.Id ?? 0));
        var isBetter = carried.Any(IsBetter);
        Light(ActivityTipTypes.BagCanUseGoods, isBetter || Unseen.Count > 0);
        Light(ActivityTipTypes.BianQiang, isBetter);
        Light(ActivityTipTypes.SkillUpgrade1, SkillBook.Types().Any(SkillBook.CanLearn));
        Light(ActivityTipTypes.MainTask, QuestBook.Shown().Any(static quest => quest.IsDone));
        HeChengRedManage.Instance.CheckActivityTipStateForHeCheng_ByTimeMark(0);
    }

    public static void Add(long item) => Unseen.Add(item);

    /// <summary>The player looks at it; true when it is the first time.</summary>
    public static bool See(GoodsData item)
    {
        if (!Unseen.Remove(item.Id))
            return false;
        Look();
        return true;
    }

    /// <summary>Whether a slot of the bag has something to say.</summary>
    public static bool IsNews(GoodsData? item) => item is { Using: <= 0, Site: GoodsKind.Carried } && Global.Data.roleData?.GoodsDataList?.Contains(item) == true
        && (Unseen.Contains(item.Id) || IsBetter(item));

    /// <summary>Whether something better lies in the bag for this place on the body.</summary>
    public static bool HasBetter(int place) => GoodsKind.In(GoodsKind.Carried).Any(item => IsBetter(item) && GoodsKind.PlaceOf(ConfigGoods.GetGoodsXmlNodeByID(item!.GoodsID)!) == place);

    private static bool IsBetter(GoodsData? item) => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && GoodsKind.IsBetter(row);

    private static void Light(ActivityTipTypes dot, bool isLit)
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)dot)?.IsActive != isLit) ActivityTipManager_Main.SetActivityTipItemActive((int)dot, isLit);
    }
}
