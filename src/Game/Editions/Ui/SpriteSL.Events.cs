namespace Dawnmere.Game;

// Subscribes to events by name. The handlers share the slots of the object's UIEventListener with other code.
public partial class SpriteSL
{
    /// <summary>Adds a handler for one event. The event data always says "mouseUp", whatever the event.</summary>
    public void addEventListener(string? eventName, MouseEventHandler handler)
    {
        switch (eventName)
        {
            case MouseEvent.ROLL_OVER:
                UIEventListener.Get(Host).onHover += (sender, over) => RaiseIf(sender, over);
                break;
            case MouseEvent.ROLL_OUT:
                UIEventListener.Get(Host).onHover += (sender, over) => RaiseIf(sender, !over);
                break;
            case MouseEvent.MOUSE_DOWN:
                UIEventListener.Get(Host).onPress += (sender, pressed) => RaiseIf(sender, pressed);
                break;
            case MouseEvent.MOUSE_UP:
                UIEventListener.Get(Host).onPress += (sender, pressed) => RaiseIf(sender, !pressed);
                break;
            case MouseEvent.CLICK:
                UIEventListener.Get(Host).onClick += sender => RaiseIf(sender, true);
                break;
            case MouseEvent.MOUSE_3DTouch:
                UIEventListener.Get(Host).on3DTouch += sender => RaiseIf(sender, true);
                break;
        }

        void RaiseIf(SceneObject sender, bool itsTurn)
        {
            if (itsTurn)
                handler(new MouseEvent(MouseEvent.MOUSE_UP, null) { target = sender });
        }
    }

    /// <summary>Removes all handlers from the slot of this event. "Over" and "out" share one slot, "down" and "up" another.</summary>
    public void clearEventListener(string? eventName)
    {
        if (Host.GetComponent<UIEventListener>() is not { } listener)
            return;
        switch (eventName)
        {
            case MouseEvent.ROLL_OVER or MouseEvent.ROLL_OUT:
                listener.onHover = null;
                break;
            case MouseEvent.MOUSE_DOWN or MouseEvent.MOUSE_UP:
                listener.onPress = null;
                break;
            case MouseEvent.CLICK:
                listener.onClick = null;
                break;
            case MouseEvent.MOUSE_3DTouch:
                listener.on3DTouch = null;
                break;
        }
    }
}
