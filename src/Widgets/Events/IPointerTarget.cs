namespace Dawnmere.Widgets;

/// <summary>Implemented by components that get the pointer events of their object. The object needs a collider.</summary>
public interface IPointerTarget
{
    /// <summary>If true, dragging the object does not scroll the list around it.</summary>
    bool TakesDrag => false;

    /// <summary>Whether a click has an effect. The mouse pointer shows it.</summary>
    bool TakesClick => false;

    void OnHover(bool over)
    {
    }

    /// <summary>Called on press and release. The release goes to the object that was pressed, wherever the pointer is then.</summary>
    void OnPress(bool pressed)
    {
    }

    /// <summary>Called when the object was pressed and released at about the same place, if nothing was dragged by that.</summary>
    void OnClick()
    {
    }

    void OnDragStart()
    {
    }

    /// <summary>Called with the movement since the press or the previous call, in pixels.</summary>
    void OnDrag(Vector2 delta)
    {
    }

    void OnDragEnd()
    {
    }

    /// <summary>Called when a dragged object is dropped on this one.</summary>
    void OnDrop(SceneObject dragged)
    {
    }

    /// <summary>Called when the object gains or loses the focus.</summary>
    void OnSelect(bool selected)
    {
    }
}
