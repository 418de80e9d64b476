namespace Dawnmere.Game;

/// <summary>What controls and small screens with content of their own derive from.</summary>
public class UserControl : Canvas
{
    /// <summary>Where the content goes: the control itself unless changed.</summary>
    [NotSerialized] public Canvas Container = null!;

    /// <summary>A picture that a screen may keep here as its background.</summary>
    public ShowNetImage? NetBackground;

    public bool IsActive => IsActiveAndEnabled;

    /// <summary>Builds the content. Runs once, when the control is created.</summary>
    public virtual void InitializeComponent()
    {
    }

    /// <summary>Lets go of what the control holds. Runs when it goes, and when <see cref="Destroy()"/> is called.</summary>
    public virtual void OnClose()
    {
    }

    /// <summary>Ends its work; the object stays until somebody destroys it.</summary>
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
