namespace Dawnmere.Scripts.Activities;

/// <summary>Base of panels with an <see cref="ActivityInfo"/> and a button. By default the button closes the panel.</summary>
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
