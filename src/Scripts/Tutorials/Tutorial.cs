using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>Shows a newcomer each part of the screen when he first needs it, and never again.</summary>
internal static class Tutorial
{
    private const int QuestCompletedTrigger = 8, PanelOpenedTrigger = 17;

    /// <summary>Kept of a step that is due until he has seen it, whatever has called for it.</summary>
    private const int Pending = -1;

    /// <summary>What has to wait until nothing else is on the screen, and until it can be followed.</summary>
    private static readonly List<NewerGuideVo> PendingSteps = [];

    private static double _nextUpdate;

    /// <summary>A finger with its words stands above the menu, or will.</summary>
    internal static bool NeedsSpaceAboveMenu => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide)
        || ConfigNewerGuide.Instance.NewerGuideList.Exists(static step => step.FingerTowards == GuidePart.PointsDown && IsUnseen(step));

    private static string Key(NewerGuideVo step) => $"Guide_{Global.Data.roleData!.RoleID}_{step.ID}";

    /// <summary>At every entry anew. The hero is in the world already.</summary>
    public static void Start()
    {
        const int Entered = 3;
        PendingSteps.Clear();
        UIEventCenter.Instance.RegisterObserver(EventType.NewerGuild_TriggerEvent, static e =>
        {
            if (e is not DefaultEventObject news)
                return;
            var trigger = news.Read<int>();
            if (trigger is QuestCompletedTrigger) OnTrigger(trigger, news.Read<int>(1));
            else if (trigger is PanelOpenedTrigger) OnTrigger(trigger, news.Read<int>(1));
        });
        OnTrigger(Entered, 0);
        // What he had no time for, or could not do, before he logged out.
        foreach (var step in ConfigNewerGuide.Instance.NewerGuideList)
            if (LocalStorage.GetIntValue(Key(step)) == Pending
                || step.TriggerCondition == QuestCompletedTrigger && Global.Data.roleData?.CompletedMainTaskID >= Global.SafeConvertToInt32(step.TimeParameters))
                Add(step);
    }

    /// <summary>Once a frame: the next step comes when the player has time for it. Who has found out by himself needs none.</summary>
    public static void Update()
    {
        if (PendingSteps.Count == 0 || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        PendingSteps.FindAll(static step => UIManager.Instance.UIIsOpen(step.MeiJuZhi) && !IsUnneeded(step)).ForEach(MarkSeen);
        PendingSteps.RemoveAll(static step => !IsUnseen(step));
        // Who is on his way has followed something already.
        if (IsOtherHintShown || Global.Data.AutoTravel.Legs != null || !GuidePart.HasRoom || !IsPlaying)
            return;
        if (PendingSteps.Find(static step => !IsUnneeded(step)) is { } next) UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, next);
    }

    private static bool IsOtherHintShown => BannerQueue.IsBusy || ControlHints.IsOpen || UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide);

    private static bool IsPlaying => KeyBindings.AreActive && Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    /// <summary>Behind the button that it points at nothing waits: he has been there, or cannot follow it yet. Or he stands before the villager to whom it
    /// sends him, whom its words would hide.</summary>
    internal static bool IsUnneeded(NewerGuideVo step) => step.MeiJuZhi == UIDefine.eNPCDoingTaskPart
        ? Global.Data.GameScene?.Targets.InteractionTarget is { } villager && QuestLog.FindMark(villager.ExtensionID).IsReady
        : RedDots.DotOf(step.MeiJuZhi) is { } dot && ActivityTipManager_Main.GetActivityTipItem((int)dot) is { IsActive: false };

    /// <summary>He has followed it, or had time for it. One that a new land has cut off comes again there.</summary>
    internal static void MarkSeen(NewerGuideVo step) => LocalStorage.SetInt(Key(step), 1);

    private static bool IsUnseen(NewerGuideVo step) =>
        LocalStorage.GetIntValue(Key(step)) <= 0 && (step.ExtData.Length == 0
            || Global.Data.roleData is { } role && role.CompletedMainTaskID < Global.SafeConvertToInt32(step.ExtData));

    private static void OnTrigger(int trigger, int what)
    {
        foreach (var step in ConfigNewerGuide.Instance.NewerGuideList)
            if (step.TriggerCondition == trigger && (step.TimeParameters.Length == 0 || Global.SafeConvertToInt32(step.TimeParameters) == what))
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
