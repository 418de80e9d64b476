namespace ZaVidaRideva.GameFramework.Logic;

public static partial class SystemHelpMgr
{
    private const int LastStoryHintId = 1000; // during later hints the leader may walk automatically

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

    /// <summary>Whether an NPC does not react to clicks, because the guide still explains something. This concerns two NPCs.</summary>
    public static bool DisableNpcClick(int extensionID) => (extensionID, ActiveHelpID) is (116, 18) or (114, 22);

    public static bool CanAutoRoad() => ActiveHelpID is not (>= 1 and <= LastStoryHintId) && !Global.Data.WaitingForSystemHelp;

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

    public static void OnComponentEvent(object? component, HelpStateEvents what)
    {
    }

    public static void ProcessHelpEvent(ObjectItem item, HelpStateEvents what)
    {
    }

    public static void TimerTick()
    {
    }
}
