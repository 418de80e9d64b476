namespace Dawnmere.Scripts.Home;

/// <summary>The hero has fallen: where does he wake?</summary>
public sealed class DefeatedPart : DefaultPanel
{
    public UILabel Words = null!;
    public GButton GateBtn = null!, HereBtn = null!;

    public override void OnEnter(object?[] args) => Words.text = string.Format(Global.GetLang("你被{0}打败了。"), Global.GetLang(Global.Data.strAttackName ?? ""));

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        GateBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnOriginalPoint();
        HereBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnLeaderPoint();
    }
}
