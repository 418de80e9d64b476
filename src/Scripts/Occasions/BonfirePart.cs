using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Occasions;

/// <summary>How long the bonfire burns, and what the hero has learnt at it. The program closes it when he leaves the fire; until then it
/// can be put away, and makes room for windows.</summary>
public sealed class BonfirePart : AwardPart
{
    private bool _isPutAway;
    private double _nextLook;

    /// <summary>Those who sit at a fire talk.</summary>
    public override bool TakesEnter => false;

    public override bool TakesEscape => Sheet.Host.ActiveSelf;

    /// <param name="args">The seconds that are left.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [double seconds, ..])
            return;
        Sheet.Title.text = Global.GetLang("篝火");
        Sheet.Words.text = Global.GetLang("留在火边，你会学到东西。");
        Sheet.CountDown(seconds, Close);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoneBtn.OnClick = _ => _isPutAway = true;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Sheet.Host.SetActive(!_isPutAway && !WorkWindows.AnyOpen);
        if (Pace.IsDue(ref _nextLook)) Sheet.Pay((AwardsTypes.Exp, MoBaiKaoHuoLogic.Instance.MyExp));
    }
}
