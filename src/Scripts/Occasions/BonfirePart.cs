using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Occasions;

/// <summary>How long the light of the evening burns, and what the hero has learnt by it. The program opens and closes it as he comes and goes; it
/// makes room for windows.</summary>
public sealed class BonfirePart : AwardPart
{
    /// <summary>Whoever puts it away is left in peace until the next evening.</summary>
    private static (int Role, DateTime Day) _putAway;

    private double _nextLook;

    private static (int Role, DateTime Day) Tonight => (Global.Data.RoleID, Global.GetCorrectDateTime().Date);

    /// <summary>Those who sit together talk.</summary>
    public override bool TakesEnter => false;

    public override bool TakesEscape => Sheet.Host.ActiveSelf;

    /// <param name="args">The seconds that are left.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [double seconds, ..])
            return;
        Sheet.Title.text = Global.GetLang("晚灯");
        Sheet.Words.text = Global.GetLang("留在灯旁，你会学到东西。");
        Sheet.CountDown(seconds, Close);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoneBtn.OnClick = static _ => _putAway = Tonight;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Sheet.Host.SetActive(_putAway != Tonight && !WorkWindows.AnyOpen);
        if (Pace.IsDue(ref _nextLook)) Sheet.Pay((AwardsTypes.Exp, MoBaiKaoHuoLogic.Instance.MyExp));
    }
}
