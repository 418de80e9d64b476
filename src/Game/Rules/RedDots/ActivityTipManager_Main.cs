namespace Dawnmere.Game;

/// <summary>Tree of red dots: a lit dot also lights those above it, if the leader meets their requirements. The scripts build the
/// tree.</summary>
public static partial class ActivityTipManager_Main
{
    private const int Root = (int)ActivityTipTypes.Root, None = (int)ActivityTipTypes.None;
    private const int FirstDungeonTabDot = (int)ActivityTipTypes.FuBenTabs, FirstDungeonDot = (int)ActivityTipTypes.FuBenItems;
    private const long TimerInterval = 29_999;

    public static readonly ActivityTipTypes[] ActivityTipFlags =
    [
        ActivityTipTypes.JuQingFuBen, ActivityTipTypes.ZuDuiFuBen, ActivityTipTypes.RiChangFuBen, ActivityTipTypes.RiChangHuoDong,
        ActivityTipTypes.ShiJieBoss, ActivityTipTypes.VIPHuoDong, ActivityTipTypes.BossHuoDong,
    ];

    public static readonly ActivityTipItem ActivityTipItemRoot = new();
    public static readonly Dictionary<int, ActivityTipItem> ActivityTipItemDict = [];

    // Data for scripts about daily dungeons and activities
    public static Dictionary<int, List<ActivityTime>>? DictActivityTip;
    public static Dictionary<int, int>? DictAcitvityMinLevle;
    public static readonly Dictionary<int, RiChangFuBenItemData> RiChangFuBenItemDataDict = [];
    public static readonly Dictionary<int, RiChangHuoDongData> RiChangHuoDongDataDict = [];
    public static readonly Dictionary<int, int> RiChangFuBenTabTypeDict = [];

    /// <summary>Position of a dungeon, or of a tab with dungeons, in its row. The number of its red dot depends on it.</summary>
    public static readonly Dictionary<int, int> RiChangFuBenItemSequenceTabIDDict = [], RiChangFuBenItemSequenceCopyIDDict = [];

    public static int EnterGameRoleID;

    // Times of the last checks that are due every 1, 3, 6 … seconds.
    public static long LastSecsTicks1, LastSecsTicks3, LastSecsTicks6, LastSecsTicks10, LastSecsTicks15, LastSecsTicks21, LastSecsTicks30,
        LastSecsTicks60, LastSecsTicks120;

    /// <summary>Adds a red dot below another one. An existing dot stays where it is.</summary>
    public static ActivityTipItem AddActivityTipItem(int type, int parentType)
    {
        if (GetActivityTipItem(type) is { } known)
            return known;
        var item = ActivityTipItemDict[type] = new ActivityTipItem { type = type };
        if (parentType is not (Root or None)) AddChildItem(parentType, item);
        return item;
    }

    public static void AddChildItem(int parentType, ActivityTipItem item)
    {
        if (GetActivityTipItem(parentType) is not { } parent)
            return;
        item.Parent = parent;
        if (!parent.Children.Exists(child => child.type == item.type)) parent.Children.Add(item);
    }

    public static ActivityTipItem? GetActivityTipItem(int type) => ActivityTipItemDict.GetValueOrDefault(type);

    /// <summary>Adds a handler, which is called now and at each update.</summary>
    public static ActivityTipItem? RegActivityTipItem(int type, ActivityTipEventHandler? handler)
    {
        if (GetActivityTipItem(type) is not { } item)
            return null;
        if (handler == null) OBDebug.LogError("红点重大错误！handler有人传null了！使用UnRegActivityTipItem方法释放:" + type);
        item.Handler += handler;
        item.NotifyHandler();
        return item;
    }

    public static ActivityTipItem? UnRegActivityTipItem(int type, ActivityTipEventHandler? handler)
    {
        if (handler == null) OBDebug.LogError("不允许的事件注销方式" + type);
        var item = GetActivityTipItem(type);
        if (item != null) item.Handler -= handler;
        return item;
    }

    public static ActivityTipItem? ClearRegActivityTipHandle(int type)
    {
        var item = GetActivityTipItem(type);
        if (item != null) item.Handler = null;
        return item;
    }

    /// <summary>Lights or clears a red dot, and updates those above it.</summary>
    /// <param name="force">Also notifies the dots above if nothing changes for them.</param>
    public static ActivityTipItem? SetActivityTipItemActive(int type, bool active, bool force = false)
    {
        if (GetActivityTipItem(type) is not { } item)
            return null;
        item.IsActive = active;
        item.ActiveChildCount = active ? 1 : 0;
        item.NotifyHandler();
        if (item.Parent is { } parent) ChangeActivityItemData(parent, parent.HasActiveChild ? 1 : 0, force);
        return item;
    }

    /// <summary>Updates a red dot that has others below it, then those above.</summary>
    public static void ChangeActivityItemData(ActivityTipItem? item, int activeChild, bool force)
    {
        while (item != null && Global.Data.roleData is { } leader)
        {
            item.ActiveChildCount = activeChild;
            var isActive = activeChild >= 1 && item.MeetsRequirements(leader);
            if (isActive == item.IsActive && !force)
                return;
            item.IsActive = isActive;
            item.NotifyHandler();
            item = item.Parent;
            activeChild = item?.HasActiveChild == true ? 1 : 0;
        }
    }

    public static ActivityTipItem? GetActivityTipItemByFuBenID(int fuBenID) =>
        RiChangFuBenItemSequenceCopyIDDict.ContainsKey(fuBenID) ? GetActivityTipItem(GetActivityTipTypeByFuBenID(fuBenID)) : null;

    public static ActivityTipItem? GetActivityTipItemByFuBenTab(int tabID) =>
        RiChangFuBenItemSequenceTabIDDict.ContainsKey(tabID) ? GetActivityTipItem(GetActivityTipTypeByFuBenTabID(tabID)) : null;

    public static int GetActivityTipTypeByFuBenID(int fuBenID) =>
        FirstDungeonDot + RiChangFuBenItemSequenceCopyIDDict.GetValueOrDefault(fuBenID);

    public static int GetActivityTipTypeByFuBenTabID(int tabID) =>
        FirstDungeonTabDot + RiChangFuBenItemSequenceTabIDDict.GetValueOrDefault(tabID);

    public static void Reset() => EnterGameRoleID = 0;

    /// <summary>Removes the handlers, because their panels are closed. The red dots stay.</summary>
    public static void OnReLoadGame(object? e = null)
    {
        foreach (var item in ActivityTipItemDict.Values) item.Handler = null;
    }

    public static void OnTimer(long time)
    {
        if (time - LastSecsTicks30 > TimerInterval) LastSecsTicks30 = time;
    }

    /// <summary>Sets the use count of the leader's basic attack if it was never used.</summary>
    /// <returns>0 outside the world, else -1.</returns>
    public static int OnSkillDataListUpdate()
    {
        const int LastAction = 999;
        if (Global.Data is not { PlayGame: true, roleData: { } leader })
            return 0;
        var occupation = ViceOccUtils.GetRoleOcc();
        foreach (var row in ConfigMagicInfos.GetOccMagicList(occupation) ?? [])
            if (row.ActionIndex <= LastAction && Global.GetSkillDataByID(row.ID) is { UsedNum: 0 } skill
                && skill.SkillID == Global.GetBaseSkillID(occupation))
                skill.UsedNum = leader.NumSkillID;
        return -1;
    }
}
