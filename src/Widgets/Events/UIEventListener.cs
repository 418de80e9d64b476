namespace Dawnmere.Widgets;

/// <summary>Tells code what the pointer does with an object. One for each object; its slots may be replaced, added to and emptied.</summary>
public sealed class UIEventListener : Behaviour, IPointerTarget
{
    public Action<SceneObject>? onClick;
    public Action<SceneObject, bool>? onPress;
    public Action<SceneObject, bool>? onHover;
    public Action<SceneObject>? onDragStart;
    public Action<SceneObject, Vector2>? onDrag;
    public Action<SceneObject>? onDragEnd;
    public Action<SceneObject, SceneObject>? onDrop;

    /// <summary>A firm press on screens that feel it. No desktop does.</summary>
    public Action<SceneObject>? on3DTouch;

    /// <summary>Sounds with each click.</summary>
    public UIAudioName audioName;

    /// <summary>The sound manager listens here.</summary>
    public static event Action<UIAudioName>? ClickSounded;

    /// <summary>The object's listener, added when it has none.</summary>
    public static UIEventListener Get(SceneObject thing) => thing.GetOrAddComponent<UIEventListener>();

    bool IPointerTarget.TakesClick => onClick != null;

    bool IPointerTarget.TakesDrag => onDrag != null;

    void IPointerTarget.OnHover(bool over) => onHover?.Invoke(Host, over);

    void IPointerTarget.OnPress(bool pressed) => onPress?.Invoke(Host, pressed);

    void IPointerTarget.OnClick()
    {
        if (audioName != UIAudioName.None)
            ClickSounded?.Invoke(audioName);
        onClick?.Invoke(Host);
    }

    void IPointerTarget.OnDragStart() => onDragStart?.Invoke(Host);

    void IPointerTarget.OnDrag(Vector2 delta) => onDrag?.Invoke(Host, delta);

    void IPointerTarget.OnDragEnd() => onDragEnd?.Invoke(Host);

    void IPointerTarget.OnDrop(SceneObject dragged) => onDrop?.Invoke(Host, dragged);
}
