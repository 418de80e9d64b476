using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Windows;

/// <summary>A window beside which one plays on.</summary>
public abstract class WorkWindow : DefaultPanel
{
    public GButton CloseBtn = null!;

    /// <summary>Parts that show only what lies inside their edges.</summary>
    public UIPanel[] Frames = [];

    /// <summary>Windows that show goods tell about them.</summary>
    public GoodsTip? Tip;

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var frame in Frames) frame.depth = depth + 1;
    }

    public override void OnEnter(object?[] args) => Global.PlayOpenAnim(Host);

    /// <summary>A tip that the player keeps open goes before its window.</summary>
    public override void OnEscape()
    {
        if (!LinkTip.Close() && (!Tip.Exists() || !Tip.LetGo())) base.OnEscape();
    }

    /// <summary>The first deed of a tip that the player keeps open comes before the window's own button.</summary>
    public override bool TakesEnter => base.TakesEnter || Tip.Exists() && Tip.TakesEnter;

    public override void OnConfirm()
    {
        if (Tip.Exists() && Tip.TakesEnter) Tip.Confirm();
        else base.OnConfirm();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }
}
