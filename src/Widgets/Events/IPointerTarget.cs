namespace Dawnmere.Widgets;

/// <summary>Components that want to know what the pointer does with their object. The object needs a collider.</summary>
public interface IPointerTarget
{
    /// <summary>Keeps drags for itself; otherwise they also move the scroll view around the object.</summary>
    bool TakesDrag => false;

    /// <summary>Whether a click does something, as the pointer tells before.</summary>
    bool TakesClick => false;

    void OnHover(bool over)
    {
    }

    /// <summary>The release is told to the object that was pressed, wherever the pointer is by then.</summary>
    void OnPress(bool pressed)
    {
    }

    /// <summary>Pressed and released on the object, and nothing was dragged by that.</summary>
    void OnClick()
    {
    }

    void OnDragStart()
    {
    }

    /// <summary>The way since the last frame, in pixels.</summary>
    void OnDrag(Vector2 delta)
    {
    }

    void OnDragEnd()
    {
    }

    /// <summary>Something that was dragged was let go over this object.</summary>
    void OnDrop(SceneObject dragged)
    {
    }

    /// <summary>The object became the selected one, or another did.</summary>
    void OnSelect(bool selected)
    {
    }
}
