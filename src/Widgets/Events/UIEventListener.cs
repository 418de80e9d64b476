namespace Dawnmere.Widgets;

/// <summary>Pointer events of an object as delegates. An object has one listener, shared by all code that uses it.</summary>
public sealed class UIEventListener : Behaviour, IPointerTarget
{
    public Action<SceneObject>? onClick;
    public Action<SceneObject, bool>? onPress;
    public Action<SceneObject, bool>? onHover;
    public Action<SceneObject>? onDragStart;
    public Action<SceneObject, Vector2>? onDrag;
    public Action<SceneObject>? onDragEnd;
    public Action<SceneObject, SceneObject>? onDrop;

    /// <summary>Never called. For touch screens that measure pressure.</summary>
    public Action<SceneObject>? on3DTouch;

    /// <summary>Sound that is played on each click.</summary>
    public UIAudioName audioName;

    /// <summary>Raised when a click should play a sound.</summary>
    public static event Action<UIAudioName>? ClickSounded;

    /// <summary>Returns the listener of an object. Adds one if there is none.</summary>
    public static UIEventListener Get(SceneObject sceneObject) => sceneObject.GetOrAddComponent<UIEventListener>();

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
