using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Activities;

/// <summary>Panel of the evening light at the fountain: time left and experience gained there. It is open while the hero stands near the
/// light. Its details open by themselves once a day, but not before the hero has finished his first quest. Later the player opens them with
/// the lamp button.</summary>
public sealed class EveningLightPart : ActivityPart
{
    /// <summary>In seconds: how long the details stay when they have opened by themselves.</summary>
    private const double ReadingTime = 10;

    public GButton LampBtn = null!;

    private bool _isDismissed;
    private double _nextUpdate, _readingTimeLeft;

    private static string StorageKey => $"EveningLight_{Global.Data.RoleID}";

    private static int Today => Global.GetCorrectDateTime().DayOfYear;

    /// <summary>Leaves Enter to the chat, because players talk while they stand at the evening light.</summary>
    public override bool HandlesEnter => false;

    public override bool HandlesEscape => Info.Host.ActiveSelf;

    /// <param name="args">The seconds left.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [double seconds, ..])
            return;
        Info.CountDown(seconds, Close);
        _isDismissed = LocalStorage.GetIntValue(StorageKey) == Today || Global.Data.roleData is not { CompletedMainTaskID: > 0 };
        _readingTimeLeft = ReadingTime;
        // Draw now, because the first frame is shown before the first update.
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoneBtn.OnClick = _ => _isDismissed = true;
        LampBtn.Host.GetOrAddComponent<TooltipText>().GetText = () => TooltipText.Format(Info.Title.text, "", Info.Description.text);
        LampBtn.OnClick = _ =>
        {
            _isDismissed = Info.Host.ActiveSelf;
            _readingTimeLeft = double.PositiveInfinity;
            RememberShown();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The panel may open while the loading screen still covers it. Only time in sight counts.
        if (Info.Host.ActiveSelf && !UIManager.Instance.HidesMessages)
        {
            if (_readingTimeLeft == ReadingTime) RememberShown();
            if ((_readingTimeLeft -= GameTime.RealDelta) < 0) _isDismissed = true;
        }
        Redraw();
    }

    /// <summary>Saves that the details were shown today, so that they do not open by themselves again.</summary>
    private static void RememberShown() => LocalStorage.SetInt(StorageKey, Today);

    /// <summary>Runs in every frame, so that the texts follow a change of language.</summary>
    private void Redraw()
    {
        Info.Title.text = Global.GetLang("晚灯");
        Info.Description.text = Global.GetLang("留在灯旁，你会学到东西。");
        // Stay hidden while the player reads a window or is away: the hero may have come here on auto-travel.
        var isFree = !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && !GlobalConst.isLowPower;
        LampBtn.Host.SetActive(isFree);
        var isOpenedByPlayer = _readingTimeLeft == double.PositiveInfinity;
        var canShowDetails = isOpenedByPlayer || !BannerQueue.IsBusy && !MoBaiKaoHuoLogic.IsLightRising;
        Info.Host.SetActive(!_isDismissed && canShowDetails && isFree && TeamState.FirstQuestion == null);
        if (UpdateThrottle.IsDue(ref _nextUpdate)) Info.ShowRewards((AwardsTypes.Exp, MoBaiKaoHuoLogic.Instance.MyExp));
    }
}
