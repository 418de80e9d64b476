namespace Dawnmere.Scripts.Windows;

/// <summary>Base of windows at the side of the screen. The game goes on beside them.</summary>
public abstract class DockedWindow : DefaultPanel
{
    public GButton CloseBtn = null!;

    /// <summary>Inner panels that clip their content.</summary>
    public UIPanel[] ClippedPanels = [];

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var panel in ClippedPanels) panel.depth = depth + 1;
    }

    public override void OnEnter(object?[] args)
    {
        Global.PlayOpenAnim(Host);
        // Enter must press the new window's button, not an action of an open tooltip.
        if (EnterButton.Exists()) GoodsTooltip.Pinned?.Hide();
    }

    /// <summary>Escape first closes a pinned tooltip, whichever window it belongs to.</summary>
    public override void OnEscape()
    {
        if (GoodsTooltip.Pinned is { } tooltip) tooltip.Hide();
        else GoBack();
    }

    /// <summary>Whether Enter runs the first action of a pinned tooltip, or else presses the window's button. Otherwise it opens the
    /// chat.</summary>
    public override bool HandlesEnter =>
        EnterButton is { isEnabled: true, IsActiveAndEnabled: true } || GoodsTooltip.Pinned is { HandlesEnter: true };

    public override void OnConfirm()
    {
        if (GoodsTooltip.Pinned is { HandlesEnter: true } tooltip) tooltip.RunFirstAction();
        else base.OnConfirm();
    }

    /// <summary>Called for Escape if no tooltip is pinned. Closes the window, unless it leads back to another one.</summary>
    protected virtual void GoBack() => base.OnEscape();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }
}
