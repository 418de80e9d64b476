namespace Dawnmere.Game;

/// <summary>Panel with a button that skips a cutscene on the map.</summary>
public class SkipPart : DefaultPanel
{
    public DPSelectedItemEventHandler? DPSelectedItem;
    public GButton SkipBtn = null!;
    public UISprite Bak = null!;

    private GDecoration? _cutscene;

    public void isEnabled(bool enab) => Bak.Enabled = enab;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _cutscene = args.ElementAtOrDefault(0) as GDecoration;
        if (_cutscene != null) _cutscene.DecorationDestroyNotify += End;
    }

    public override void OnExit()
    {
        if (_cutscene != null) _cutscene.DecorationDestroyNotify -= End;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SkipBtn.OnClick = _ =>
        {
            // The cutscene reports its end itself.
            _cutscene?.Destroy();
            Close();
        };
    }

    private void End(object sender, GDecoration e) => isEnabled(false);
}

/// <summary>Panel of the tutorial. The scripts fill it.</summary>
public class NewerGuidePart : DefaultPanel
{
}
