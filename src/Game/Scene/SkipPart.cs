namespace Dawnmere.Game;

/// <summary>Lets the player skip a film that plays in the world.</summary>
public class SkipPart : DefaultPanel
{
    public DPSelectedItemEventHandler? DPSelectedItem;
    public GButton SkipBtn = null!;
    public UISprite Bak = null!;

    private GDecoration? _deco;

    public void isEnabled(bool enab) => Bak.Enabled = enab;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _deco = args.ElementAtOrDefault(0) as GDecoration;
        if (_deco != null) _deco.DecorationDestroyNotify += End;
    }

    public override void OnExit()
    {
        if (_deco != null) _deco.DecorationDestroyNotify -= End;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SkipBtn.OnClick = _ =>
        {
            // It tells its end by itself.
            _deco?.Destroy();
            Close();
        };
    }

    private void End(object sender, GDecoration e) => isEnabled(false);
}

/// <summary>The guide for newcomers; the scripts fill it.</summary>
public class NewerGuidePart : DefaultPanel
{
}
