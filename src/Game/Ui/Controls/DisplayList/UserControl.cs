namespace Dawnmere.Game;

/// <summary>Base class of controls and small screens that build their own content.</summary>
public class UserControl : Canvas
{
    /// <summary>Parent of the content. The control itself by default.</summary>
    [NotSerialized] public Canvas Container = null!;

    /// <summary>Optional background image of the screen.</summary>
    public ShowNetImage? NetBackground;

    public bool IsActive => IsActiveAndEnabled;

    /// <summary>Builds the content. Called once, when the control is created.</summary>
    public virtual void InitializeComponent()
    {
    }

    /// <summary>Releases what the control holds. Called when the control is destroyed and by <see cref="Destroy()"/>, so it may run
    /// twice.</summary>
    public virtual void OnClose()
    {
    }

    /// <summary>Releases what the control holds, but leaves the object itself alive.</summary>
    public void Destroy() => OnClose();

    public void Close()
    {
    }

    public void SetBackground(string? backName, ShowNetImage? netImage = null)
    {
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Container = this;
        InitializeComponent();
    }

    protected override void OnDestroyed()
    {
        StopAllTasks();
        OnClose();
        base.OnDestroyed();
    }
}
