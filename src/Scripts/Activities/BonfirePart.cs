using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Activities;

/// <summary>How long the light of the evening burns, and what the hero has learnt by it. The program opens and closes it as he comes and goes. Its sheet
/// shows itself once an evening for a while, but not to a newcomer who still looks for his first villager, then whenever the sign is clicked, and makes
/// room for windows and questions. By itself it waits for the great words over the scene and until the light has risen, too: it would cover half of
/// them.</summary>
public sealed class BonfirePart : ActivityPart
{
    /// <summary>So many seconds in sight are enough to read it.</summary>
    private const double ReadingTime = 10;

    public GButton LampBtn = null!;

    private bool _isDismissed;
    private double _nextUpdate, _readingTimeLeft;

    private static string StorageKey => $"EveningLight_{Global.Data.RoleID}";

    private static int Today => Global.GetCorrectDateTime().DayOfYear;

    /// <summary>Those who sit together talk.</summary>
    public override bool HandlesEnter => false;

    public override bool HandlesEscape => Info.Host.ActiveSelf;

    /// <param name="args">The seconds that are left.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [double seconds, ..])
            return;
        Info.CountDown(seconds, Close);
        _isDismissed = LocalStorage.GetIntValue(StorageKey) == Today || Global.Data.roleData is not { CompletedMainTaskID: > 0 };
        _readingTimeLeft = ReadingTime;
        // The first picture of it is drawn before it is updated.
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
        // It comes while the picture of the land still lies over it.
        if (Info.Host.ActiveSelf && !UIManager.Instance.HidesMessages)
        {
            if (_readingTimeLeft == ReadingTime) RememberShown();
            if ((_readingTimeLeft -= GameTime.RealDelta) < 0) _isDismissed = true;
        }
        Redraw();
    }

    /// <summary>Whoever has opened it himself need not be shown it.</summary>
    private static void RememberShown() => LocalStorage.SetInt(StorageKey, Today);

    /// <summary>It stays all evening, also when the player chooses another language.</summary>
    private void Redraw()
    {
        (Info.Title.text, Info.Description.text) = (Global.GetLang("晚灯"), Global.GetLang("留在灯旁，你会学到东西。"));
        // He may come here by himself while the player looks at the options, or stand here when it begins and nobody is there to read.
        var isFree = !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && !GlobalConst.isLowPower;
        LampBtn.Host.SetActive(isFree);
        var isAskedFor = _readingTimeLeft == double.PositiveInfinity;
        var mayCome = isAskedFor || !BannerQueue.IsBusy && !MoBaiKaoHuoLogic.IsLightRising;
        Info.Host.SetActive(!_isDismissed && mayCome && isFree && TeamState.FirstQuestion == null);
        if (UpdateThrottle.IsDue(ref _nextUpdate)) Info.ShowRewards((AwardsTypes.Exp, MoBaiKaoHuoLogic.Instance.MyExp));
    }
}
