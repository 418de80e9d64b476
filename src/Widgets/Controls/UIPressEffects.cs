namespace Dawnmere.Widgets;

/// <summary>Scales an element while the pointer is over it or presses it.</summary>
public sealed class UIPressScale : Behaviour, IPointerTarget
{
    /// <summary>The transform to scale. The default is the component's own.</summary>
    public Transform? tweenTarget;
    public Vector3 hover = Vector3.One, pressed = new(0.95f);
    public float duration = 0.12f;

    private Vector3? _normalScale;
    private bool _hovered;

    void IPointerTarget.OnHover(bool over) => Show((_hovered = over) ? hover : Vector3.One);

    void IPointerTarget.OnPress(bool down) => Show(down ? pressed : _hovered ? hover : Vector3.One);

    protected override void OnDisabled()
    {
        if (_normalScale is not { } normal)
            return;
        _hovered = false;
        var sceneObject = (tweenTarget ?? Transform).Host;
        if (sceneObject.GetComponent<TweenScale>() is { } tween)
            tween.Enabled = false;
        sceneObject.Transform.LocalScale = normal;
    }

    private void Show(Vector3 scale)
    {
        var sceneObject = (tweenTarget ?? Transform).Host;
        _normalScale ??= sceneObject.Transform.LocalScale;
        TweenScale.Begin(sceneObject, duration, _normalScale.Value * scale);
    }
}

/// <summary>Tints an element while the pointer is over it or presses it.</summary>
public sealed class UIButtonColor : Behaviour, IPointerTarget
{
    /// <summary>The object to tint. The default is the component's own.</summary>
    public SceneObject? tweenTarget;
    public Color hover = new(0.9f, 0.95f, 1), pressed = new(0.72f, 0.72f, 0.72f);
    public float duration = 0.15f;

    private Color? _normalColor;
    private bool _hovered;

    /// <summary>The colour without hover or press.</summary>
    public Color defaultColor { get => _normalColor ??= Widget?.color ?? Color.White; set => _normalColor = value; }

    private UIWidget? Widget => (tweenTarget.OrNull() ?? Host).GetComponent<UIWidget>();

    void IPointerTarget.OnHover(bool over) => Show((_hovered = over) ? hover : null);

    void IPointerTarget.OnPress(bool down) => Show(down ? pressed : _hovered ? hover : null);

    protected override void OnDisabled()
    {
        if (_normalColor is not { } normal || Widget is not { } widget)
            return;
        _hovered = false;
        if (widget.GetComponent<TweenColor>() is { } tween)
            tween.Enabled = false;
        widget.color = normal;
    }

    private void Show(Color? color)
    {
        if (Widget is { } widget)
            TweenColor.Begin(widget.Host, duration, color ?? defaultColor);
    }
}
