namespace Dawnmere.Scripts.Activities;

/// <summary>A panel of a sheet and its button, which closes it.</summary>
public abstract class ActivityPart : DefaultPanel
{
    public ActivityInfo Info = null!;
    public GButton DoneBtn = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoneBtn.OnClick = _ => Close();
    }
}
