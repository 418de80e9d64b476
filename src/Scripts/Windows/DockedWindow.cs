namespace Dawnmere.Scripts.Windows;

/// <summary>A window beside which one plays on.</summary>
public abstract class DockedWindow : DefaultPanel
{
    public GButton CloseBtn = null!;

    /// <summary>Parts that show only what lies inside their edges.</summary>
    public UIPanel[] ClippedPanels = [];

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var frame in ClippedPanels) frame.depth = depth + 1;
    }

    public override void OnEnter(object?[] args)
    {
        Global.PlayOpenAnim(Host);
        // Who opens a window to answer it is done with the tip, and Enter means the answer.
        if (EnterButton.Exists()) GoodsTooltip.Pinned?.Hide();
    }

    /// <summary>A tip that the player keeps open goes before any window: it may belong to the one beside this.</summary>
    public override void OnEscape()
    {
        if (GoodsTooltip.Pinned is { } tip) tip.Hide();
        else base.OnEscape();
    }

    /// <summary>A tip's first deed comes before the button of any window. While the button is grey or not there, Enter means the chat.</summary>
    public override bool HandlesEnter => EnterButton is { isEnabled: true, IsActiveAndEnabled: true } || GoodsTooltip.Pinned is { TakesEnter: true };

    public override void OnConfirm()
    {
        if (GoodsTooltip.Pinned is { TakesEnter: true } tip) tip.RunFirstAction();
        else base.OnConfirm();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }
}
