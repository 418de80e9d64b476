using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Forwards pointer events to a method of another object, by name.</summary>
public sealed class JoyStickMessage : Behaviour, IPointerTarget
{
    public SceneObject? target;
    public string ClickMethord = "", PressMethord = "", DragMethord = "";

    public void OnPress(bool pressed) => target.OrNull()?.SendMessage(PressMethord, pressed);

    public void OnDrag(Vector2 delta) => target.OrNull()?.SendMessage(DragMethord, delta);
}
