namespace Dawnmere.Game;

/// <summary>The announcements.</summary>
[Pending]
public partial class GonggaoPart : DefaultPanel
{
    public GButton CloseBtn = null!, DoneBtn = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = DoneBtn.OnClick = _ => Close();
    }
}
