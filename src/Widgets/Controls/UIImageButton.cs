namespace Dawnmere.Widgets;

public enum UIButtonStatus { Normal, Hover, Press, Disabled }

/// <summary>A button that shows another picture in each of its four states.</summary>
public class UIImageButton : Behaviour, IPointerTarget
{
    /// <summary>The sprite that changes; the one on the same object unless set.</summary>
    public UISprite? target;
    public string normalSprite = "", hoverSprite = "", pressedSprite = "", disabledSprite = "";

    private bool _hovered, _pressed;

    /// <summary>Raised whenever another state is shown.</summary>
    public event Action<UIImageButton, UIButtonStatus>? OnStatusChanged;

    public UIButtonStatus status { get; private set; }

    /// <summary>A disabled button shows it and takes no clicks: its collider is off.</summary>
    [field: Serialized]
    public virtual bool isEnabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (this.IsInTemplate())
                return;
            if (GetComponent<Collider>() is { } collider)
                collider.Enabled = value;
            Refresh();
        }
    } = true;

    /// <summary>Shows the state it is in, after names or flags were written.</summary>
    public void Refresh()
    {
        var now = !isEnabled ? UIButtonStatus.Disabled
            : _pressed ? UIButtonStatus.Press
            : _hovered ? UIButtonStatus.Hover
            : UIButtonStatus.Normal;
        var name = now switch
        {
            UIButtonStatus.Disabled => disabledSprite,
            UIButtonStatus.Press => pressedSprite,
            UIButtonStatus.Hover => hoverSprite,
            _ => normalSprite,
        };
        if (target.Exists())
            target.spriteName = name.Length > 0 ? name : normalSprite;
        if (now == status)
            return;
        status = now;
        OnStatusChanged?.Invoke(this, now);
    }

    void IPointerTarget.OnHover(bool over)
    {
        _hovered = over;
        Refresh();
    }

    void IPointerTarget.OnPress(bool pressed)
    {
        _pressed = pressed;
        Refresh();
    }

    protected override void OnCreated()
    {
        target ??= GetComponent<UISprite>();
        if (!isEnabled && GetComponent<Collider>() is { } collider)
            collider.Enabled = false;
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnDisabled() => _hovered = _pressed = false;
}
