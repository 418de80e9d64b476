using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Activities;

/// <summary>How long the light of the evening burns, and what the hero has learnt by it. The program opens and closes it as he comes and goes. Its sheet
/// shows itself once an evening for a while, but not to a newcomer who still looks for his first villager, then whenever the sign is clicked, and makes
/// room for windows and questions. By itself it waits for the great words over the scene and until the light has risen, too: it would cover half of
/// them.</summary>
public sealed class BonfirePart : AwardPart
{
    /// <summary>So many seconds in sight are enough to read it.</summary>
    private const double ReadingTime = 10;

    public GButton SignBtn = null!;

    private bool _isRead;
    private double _nextLook, _toRead;

    private static string Key => $"EveningLight_{Global.Data.RoleID}";

    private static int Tonight => Global.GetCorrectDateTime().DayOfYear;

    /// <summary>Those who sit together talk.</summary>
    public override bool HandlesEnter => false;

    public override bool HandlesEscape => Sheet.Host.ActiveSelf;

    /// <param name="args">The seconds that are left.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [double seconds, ..])
            return;
        Sheet.CountDown(seconds, Close);
        _isRead = LocalStorage.GetIntValue(Key) == Tonight || Global.Data.roleData is not { CompletedMainTaskID: > 0 };
        _toRead = ReadingTime;
        // The first picture of it is drawn before it is updated.
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoneBtn.OnClick = _ => _isRead = true;
        SignBtn.Host.GetOrAddComponent<TooltipText>().Say = () => TooltipText.Of(Sheet.Title.text, "", Sheet.Words.text);
        SignBtn.OnClick = _ =>
        {
            _isRead = Sheet.Host.ActiveSelf;
            _toRead = double.PositiveInfinity;
            Remember();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // It comes while the picture of the land still lies over it.
        if (Sheet.Host.ActiveSelf && !UIManager.Instance.HidesMessages)
        {
            if (_toRead == ReadingTime) Remember();
            if ((_toRead -= GameTime.RealDelta) < 0) _isRead = true;
        }
        Redraw();
    }

    /// <summary>Whoever has opened it himself need not be shown it.</summary>
    private static void Remember() => LocalStorage.SetInt(Key, Tonight);

    /// <summary>It stays all evening, also when the player chooses another language.</summary>
    private void Redraw()
    {
        (Sheet.Title.text, Sheet.Words.text) = (Global.GetLang("晚灯"), Global.GetLang("留在灯旁，你会学到东西。"));
        // He may come here by himself while the player looks at the options, or stand here when it begins and nobody is there to read.
        var isFree = !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && !GlobalConst.isLowPower;
        SignBtn.Host.SetActive(isFree);
        var isAskedFor = _toRead == double.PositiveInfinity;
        var mayCome = isAskedFor || !BannerQueue.IsShown && !MoBaiKaoHuoLogic.IsLightRising;
        Sheet.Host.SetActive(!_isRead && mayCome && isFree && TeamState.Question == null);
        if (UpdateThrottle.IsDue(ref _nextLook)) Sheet.Pay((AwardsTypes.Exp, MoBaiKaoHuoLogic.Instance.MyExp));
    }
}
