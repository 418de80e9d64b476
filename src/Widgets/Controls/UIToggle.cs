namespace Dawnmere.Widgets;

/// <summary>Something that is ticked or not. Of the toggles of one group at most one is ticked.</summary>
public class UIToggle : Behaviour, IPointerTarget
{
    private static readonly List<UIToggle> Active = [];

    /// <summary>The tick: visible while the toggle is on.</summary>
    public UIWidget? activeSprite;

    /// <summary>0 for a toggle by itself.</summary>
    public int group;

    /// <summary>Off for toggles that only code may change.</summary>
    public bool isReceiveClick = true;

    /// <summary>Called after the state changed.</summary>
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

    /// <summary>The ticked one of a group stays ticked.</summary>
    private bool CanToggle => Enabled && isReceiveClick && !(group != 0 && value);

    bool IPointerTarget.TakesClick => CanToggle;

    /// <summary>Turns it over.</summary>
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
