namespace Dawnmere.Widgets;

/// <summary>A check box. Switching on a toggle of a group switches off the other active ones.</summary>
public class UIToggle : Behaviour, IPointerTarget
{
    private static readonly List<UIToggle> Active = [];

    /// <summary>The check mark, visible while the toggle is on.</summary>
    public UIWidget? activeSprite;

    /// <summary>0 for no group.</summary>
    public int group;

    /// <summary>Whether a click changes the state.</summary>
    public bool isReceiveClick = true;

    /// <summary>Called after the state has changed.</summary>
    public List<TemplateCall> onChange = [];

    [field: Serialized]
    public bool value
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (this.IsInTemplate())
                return;
            if (value && group != 0)
                foreach (var other in Active.ToArray())
                    if (other != this && other.group == group)
                        other.value = false;
            Show(0.12f);
            onChange.Run();
        }
    }

    /// <summary>A toggle in a group cannot be switched off by clicking it.</summary>
    private bool CanToggle => Enabled && isReceiveClick && !(group != 0 && value);

    bool IPointerTarget.TakesClick => CanToggle;

    /// <summary>Switches the state.</summary>
    public virtual void OnClick()
    {
        if (CanToggle)
            value = !value;
    }

    protected override void OnEnabled()
    {
        Active.Add(this);
        Show(0);
    }

    protected override void OnDisabled() => Active.Remove(this);

    private void Show(float seconds)
    {
        if (activeSprite.Exists())
            TweenAlpha.Begin(activeSprite.Host, seconds, value ? 1 : 0);
    }
}
