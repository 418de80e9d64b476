namespace Dawnmere.Game;

/// <summary>Lets the player skip a film that plays in the world.</summary>
public class SkipPart : DefaultPanel
{
    public DPSelectedItemEventHandler? DPSelectedItem;
    public GButton SkipBtn = null!;
    public UISprite Bak = null!;

    private GDecoration? deco;

    public void isEnabled(bool enab) => Bak.Enabled = enab;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        deco = args.ElementAtOrDefault(0) as GDecoration;
        if (deco != null) deco.DecorationDestroyNotify += End;
    }

    public override void OnExit()
    {
        if (deco != null) deco.DecorationDestroyNotify -= End;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SkipBtn.OnClick = _ =>
        {
            // It tells its end by itself.
            deco?.Destroy();
            Close();
        };
    }

    private void End(object sender, GDecoration e) => isEnabled(false);
}

/// <summary>The guide for newcomers; the scripts fill it.</summary>
public class NewerGuidePart : DefaultPanel
{
}
