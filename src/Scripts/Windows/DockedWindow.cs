namespace Dawnmere.Scripts.Windows;

/// <summary>A window beside which one plays on.</summary>
public abstract class DockedWindow : DefaultPanel
{
    public GButton CloseBtn = null!;

    /// <summary>Parts that show only what lies inside their edges.</summary>
    public UIPanel[] Frames = [];

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var frame in Frames) frame.depth = depth + 1;
    }

    public override void OnEnter(object?[] args)
    {
        Global.PlayOpenAnim(Host);
        // Who opens a window to answer it is done with the tip, and Enter means the answer.
        if (EnterButton.Exists()) GoodsTip.Open?.LetGo();
    }

    /// <summary>A tip that the player keeps open goes before any window: it may belong to the one beside this.</summary>
    public override void OnEscape()
    {
        if (GoodsTip.Open is { } tip) tip.LetGo();
        else base.OnEscape();
    }

    /// <summary>A tip's first deed comes before the button of any window. While the button is grey or not there, Enter means the chat.</summary>
    public override bool HandlesEnter => EnterButton is { isEnabled: true, IsActiveAndEnabled: true } || GoodsTip.Open is { TakesEnter: true };

    public override void OnConfirm()
    {
        if (GoodsTip.Open is { TakesEnter: true } tip) tip.Confirm();
        else base.OnConfirm();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }
}
