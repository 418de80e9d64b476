namespace Dawnmere.Widgets;

public enum UIButtonStatus { Normal, Hover, Press, Disabled }

/// <summary>A button with a different sprite for each state.</summary>
public class UIImageButton : Behaviour, IPointerTarget
{
    /// <summary>The sprite to change. The default is the one on the same object.</summary>
    public UISprite? target;
    public string normalSprite = "", hoverSprite = "", pressedSprite = "", disabledSprite = "";

    private bool _hovered, _pressed;

    /// <summary>Raised when the state has changed.</summary>
    public event Action<UIImageButton, UIButtonStatus>? OnStatusChanged;

    public UIButtonStatus status { get; private set; }

    /// <summary>A disabled button gets no clicks, because its collider is off.</summary>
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

    /// <summary>Updates the state and the sprite. Call it after changing the names of the sprites.</summary>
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
