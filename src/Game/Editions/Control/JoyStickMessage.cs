using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Tells another object by name what is done to its own.</summary>
public sealed class JoyStickMessage : Behaviour, IPointerTarget
{
    public SceneObject? target;
    public string ClickMethord = "", PressMethord = "", DragMethord = "";

    public void OnPress(bool pressed) => target.OrNull()?.SendMessage(PressMethord, pressed);

    public void OnDrag(Vector2 delta) => target.OrNull()?.SendMessage(DragMethord, delta);
}
