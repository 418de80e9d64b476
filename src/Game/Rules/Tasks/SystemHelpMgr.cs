using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Guide for new players: which hint is shown, when hints appear, and what has to wait for them. Scripts can add hints and show
/// them.</summary>
public static class SystemHelpMgr
{
    private const int LastStoryHintId = 1000; // during later hints the leader may walk automatically

    // Data for scripts about the current hint
    public static int ActiveHintID, ActiveHintType, ActiveHelpState;
    public static string? ActiveHintText;
    public static int ActiveGoodsID = -1, ActiveNpcID = -1, NextHelpID = -1, PostTaskPlotID = -1, PostOpenID = -1,
        HintTextForSkillIcon = -1;
    public static bool EnableWizard;
    public static readonly Dictionary<int, List<int>> PrevDict = [], NextDict = [];
    public static readonly Dictionary<UIObjIDs, UIObjIDs> CtrlPartDict = new()
    {
        [UIObjIDs.MainGameTaskBoxTaskDesc] = UIObjIDs.MainGameTaskBox,
    };
    public static readonly Hashtable ComponentPartTable = [], ComponentIDTable = [];
    public static readonly List<int> ActiveCtrlIDList = [];
    public static readonly Dictionary<int, UISpriteAnimation> TempAnimList = [];
    public static long LastTimerTicks;

    /// <summary>Hints by id. <see cref="SystemHelpModeDict"/> has their ids by the event at which they appear.</summary>
    public static readonly Dictionary<int, SystemHelpKeysData> SystemHelpDict = [];
    public static readonly Dictionary<SystemHelpModes, List<int>> SystemHelpModeDict = [];

    /// <summary>Cell at which <see cref="TargetPositonHandler"/> waits for the leader, and how near he must come.</summary>
    public static int GridTargetX, GridTargetY, GridRangeX, GridRangeY;
    public static EventHandler? TargetPositonHandler;

    public static bool ConfigLoaded { get; private set; }

    /// <summary>Id of the current hint; 0 or below if none.</summary>
    public static int ActiveHelpID { get; set; }

    public static void LoadConfig() => ConfigLoaded = true;

    /// <summary>Called at an event. Activates the first hint that matches it, and stops the leader. Returns whether there was
    /// one.</summary>
    public static bool ShowSystemHelp(SystemHelpModes mode, int param)
    {
        if (!ConfigLoaded) LoadConfig();
        foreach (var id in SystemHelpModeDict.GetValueOrDefault(mode) ?? [])
        {
            if (!SystemHelpDict.TryGetValue(id, out var hint) || !MatchesCondition(mode, hint.TimeParameters, param))
                continue;
            hint.Active = true;
            Global.Data.GameScene?.AutoFight.StopRunning(0, true);
            Global.Data.GameScene?.CancelAutoFindRoad(true);
            return true;
        }
        return false;
    }

    /// <summary>Ends the current hint.</summary>
    /// <param name="helpID">-1; other values do nothing.</param>
    public static void DoAction(int helpID, object? param = null)
    {
        if (helpID == -1)
        {
            ActiveHintID = -1;
            ActiveHelpID = -1;
            ActiveHelpState = -1;
        }
    }

    public static void Reset()
    {
        Global.CanGiveFakeEquips = false;
        Global.FakeEquipsIndex = 0;
        if (ActiveHelpID > 0) DoAction(-1);
    }

    /// <summary>Sets a handler that is called once when the leader comes near a cell. It replaces the last one.</summary>
    public static void SetTargetGridEventHandler(int x, int y, int rangeX, int rangeY, EventHandler? handler)
    {
        GridTargetX = x;
        GridTargetY = y;
        GridRangeX = rangeX;
        GridRangeY = rangeY;
        TargetPositonHandler = handler;
    }

    /// <summary>Called when the leader reaches another cell.</summary>
    public static void OnGridChanged(int gridX, int gridY)
    {
        if (TargetPositonHandler is not { } handler || Math.Abs(gridX - GridTargetX) > GridRangeX
            || Math.Abs(gridY - GridTargetY) > GridRangeY)
            return;
        TargetPositonHandler = null; // before the call, which may set the next one
        handler(null, EventArgs.Empty);
    }

    /// <summary>Whether an NPC does not react to clicks, because the guide still explains something. This concerns two NPCs.</summary>
    public static bool DisableNpcClick(int extensionID) => (extensionID, ActiveHelpID) is (116, 18) or (114, 22);

    public static bool CanAutoRoad() => ActiveHelpID is not (>= 1 and <= LastStoryHintId) && !Global.Data.WaitingForSystemHelp;

    public static bool CanAutoFight() => !Global.Data.WaitingForSystemHelp;

    /// <summary>Stores an event of a part of the interface.</summary>
    public static void UpdateItem(ObjectItem item, HelpStateEvents what, object? param = null)
    {
        if (what == HelpStateEvents.Disable && item.Enabled || what == HelpStateEvents.Enable && !item.Enabled)
        {
            item.Enabled = !item.Enabled;
            item.Changed = true;
        }
        else if (item.Value is >= 0 and <= 999)
            return;
        else if (what == HelpStateEvents.Clicked && !item.Clicked)
        {
            item.Clicked = true;
            item.Changed = true;
        }
        else if (what == HelpStateEvents.Destory && !item.Destoryed)
        {
            item.Destoryed = true;
            item.Changed = true;
        }
    }

    /// <summary>Returns whether the part has just reached a value, or the state after an event. Each change is reported only
    /// once.</summary>
    public static bool ValidateItemValue(ObjectItem item, int expected)
    {
        if (!item.Changed)
            return false;
        item.Changed = false;
        switch ((HelpStateEvents)expected)
        {
            case HelpStateEvents.Enable:
                return item.Enabled;
            case HelpStateEvents.Disable:
                return !item.Enabled;
            case HelpStateEvents.Actived:
                return item.Actived;
            case HelpStateEvents.Inactived:
                return !item.Actived;
            case HelpStateEvents.Destory:
                return item.Destoryed;
            case HelpStateEvents.Pressed:
                return item.Clicked;
            case HelpStateEvents.Clicked:
                var wasClicked = item.Clicked;
                item.Clicked = false;
                return wasClicked;
            case HelpStateEvents.Awake or HelpStateEvents.RefreshTaskBox or HelpStateEvents.AnimationFinished:
                return false;
            default:
                return item.Value == expected;
        }
    }

    // These methods do nothing. They are kept for scripts.

    public static void OnAction(int helpID, object? param = null)
    {
    }

    public static void ShowHint(int helpID)
    {
    }

    public static void OnComponentEvent(object? component, HelpStateEvents what)
    {
    }

    public static void ProcessHelpEvent(ObjectItem item, HelpStateEvents what)
    {
    }

    public static void TimerTick()
    {
    }

    private static bool MatchesCondition(SystemHelpModes mode, string condition, int param)
    {
        switch (mode)
        {
            case SystemHelpModes.ToLevel:
                return Number() == Global.Data.roleData?.ChangeLifeCount;
            case SystemHelpModes.ToMap or SystemHelpModes.NewTask or SystemHelpModes.LeaveMap:
                return Number() == param;
            case SystemHelpModes.FirstLogin:
                return Global.Data.roleData is { LoginNum: <= 0 };
            case SystemHelpModes.FirstGoods:
                if (Global.Data.FirstNewGoodsIDList is not [var first, ..] || first != Number())
                    return false;
                Global.Data.FirstNewGoodsIDList.RemoveAt(0);
                return true;
            case SystemHelpModes.Login or SystemHelpModes.LeaveSafeArea:
                return true;
            case SystemHelpModes.CompTask:
                return condition.Split('|').Contains(param.ToString());
            default:
                return false;
        }

        int Number() => int.Parse(condition, System.Globalization.CultureInfo.InvariantCulture);
    }
}
