using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Guide for new players: which hint is shown, when hints appear, and what has to wait for them. Scripts can add hints and show
/// them.</summary>
public static partial class SystemHelpMgr
{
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

    public static bool ConfigLoaded { get; set; }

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

    /// <summary>Called when the leader reaches another cell.</summary>
    public static void OnGridChanged(int gridX, int gridY)
    {
        if (TargetPositonHandler is not { } handler || Math.Abs(gridX - GridTargetX) > GridRangeX
            || Math.Abs(gridY - GridTargetY) > GridRangeY)
            return;
        TargetPositonHandler = null; // before the call, which may set the next one
        handler(null, EventArgs.Empty);
    }

    public static bool CanAutoFight() => !Global.Data.WaitingForSystemHelp;

    /// <summary>Does nothing. Kept for scripts.</summary>
    public static void ShowHint(int helpID)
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
