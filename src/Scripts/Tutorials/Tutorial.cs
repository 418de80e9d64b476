using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>Explains each part of the screen when the player first needs it. Each step is shown once.</summary>
internal static class Tutorial
{
    private const int WorldEnteredTrigger = 3, QuestCompletedTrigger = 8, PanelOpenedTrigger = 17;

    /// <summary>Saved for a step that is triggered but not seen yet.</summary>
    private const int Pending = -1;

    /// <summary>Steps that wait until the screen is free and the player can follow them.</summary>
    private static readonly List<NewerGuideVo> PendingSteps = [];

    private static double _nextUpdate;

    /// <summary>Whether a step is open, or one that points at the menu is still to come. Its text needs space above the menu.</summary>
    internal static bool NeedsSpaceAboveMenu => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide)
        || ConfigNewerGuide.Instance.NewerGuideList.Exists(static step => step.FingerTowards == GuidePart.PointsDown && IsUnseen(step));

    private static string Key(NewerGuideVo step) => $"Guide_{Global.Data.roleData!.RoleID}_{step.ID}";

    /// <summary>Called each time the player enters the world.</summary>
    public static void Start()
    {
        PendingSteps.Clear();
        UIEventCenter.Instance.RegisterObserver(EventType.NewerGuild_TriggerEvent, static e =>
        {
            if (e is not DefaultEventObject eventObject)
                return;
            var trigger = eventObject.Read<int>();
            if (trigger is QuestCompletedTrigger or PanelOpenedTrigger) OnTrigger(trigger, eventObject.Read<int>(1));
        });
        OnTrigger(WorldEnteredTrigger, 0);
        // Add the steps that were triggered before the last logout and not seen.
        foreach (var step in ConfigNewerGuide.Instance.NewerGuideList)
            if (LocalStorage.GetIntValue(Key(step)) == Pending
                || step.TriggerCondition == QuestCompletedTrigger
                && Global.Data.roleData?.CompletedMainTaskID >= Global.SafeConvertToInt32(step.TimeParameters))
                Add(step);
    }

    /// <summary>Called once per frame. Opens the next step when nothing else needs the player's attention, and skips steps that he has
    /// already done by himself.</summary>
    public static void Update()
    {
        if (PendingSteps.Count == 0 || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        PendingSteps.FindAll(static step => UIManager.Instance.UIIsOpen(step.MeiJuZhi) && !IsUnneeded(step)).ForEach(MarkSeen);
        PendingSteps.RemoveAll(static step => !IsUnseen(step));
        // No new step during auto-travel.
        if (IsOtherHintShown || Global.Data.AutoTravel.Legs != null || !GuidePart.HasRoom || !IsPlaying)
            return;
        if (PendingSteps.Find(static step => !IsUnneeded(step)) is { } next) UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, next);
    }

    private static bool IsOtherHintShown =>
        BannerQueue.IsBusy || ControlHints.IsOpen || UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide);

    private static bool IsPlaying => KeyBindings.AreActive && Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    /// <summary>Whether a step has no purpose now: nothing waits behind its button, or the hero already stands before the NPC that it leads
    /// to.</summary>
    internal static bool IsUnneeded(NewerGuideVo step) => step.MeiJuZhi == UIDefine.eNPCDoingTaskPart
        ? Global.Data.GameScene?.Targets.InteractionTarget is { } npc && QuestLog.FindMark(npc.ExtensionID).IsReady
        : RedDots.DotOf(step.MeiJuZhi) is { } dot && ActivityTipManager_Main.GetActivityTipItem((int)dot) is { IsActive: false };

    /// <summary>Saves that the player has seen the step or followed it. A step that was interrupted by a map change is not saved and comes
    /// again.</summary>
    internal static void MarkSeen(NewerGuideVo step) => LocalStorage.SetInt(Key(step), 1);

    private static bool IsUnseen(NewerGuideVo step) =>
        LocalStorage.GetIntValue(Key(step)) <= 0 && (step.ExtData.Length == 0
            || Global.Data.roleData is { } role && role.CompletedMainTaskID < Global.SafeConvertToInt32(step.ExtData));

    private static void OnTrigger(int trigger, int value)
    {
        foreach (var step in ConfigNewerGuide.Instance.NewerGuideList)
            if (step.TriggerCondition == trigger
                && (step.TimeParameters.Length == 0 || Global.SafeConvertToInt32(step.TimeParameters) == value))
                Add(step);
    }

    private static void Add(NewerGuideVo step)
    {
        if (!IsUnseen(step) || PendingSteps.Contains(step))
            return;
        PendingSteps.Add(step);
        LocalStorage.SetInt(Key(step), Pending);
    }
}
