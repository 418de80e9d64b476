using System.Numerics;

namespace Dawnmere.Game;

// Content of a window is drawn in front of it.
public partial class GChildWindow
{
    public void SetContent(SpriteSL presenter, SpriteSL obj, double left, double top, bool isInitPos)
    {
        if (isInitPos)
            (obj.X, obj.Y) = (0, 0);
        presenter.Add(obj.Host);
        PlaceInFront(presenter.Transform.Parent?.Host.GetComponent<UIPanel>(), obj.Host);
    }

    /// <param name="presenter">The part of the window that becomes the parent.</param>
    /// <param name="obj">The content. It is placed at the centre.</param>
    /// <param name="isActive">Whether the draw order counts from the nearest panel instead of the parent's panel.</param>
    public void SetContent(SpriteSL presenter, Component obj, bool isActive)
    {
        presenter.Add(obj.Host);
        (obj.Transform.LocalPosition, obj.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
        PlaceInFront(isActive ? presenter.GetComponentInParent<UIPanel>() : presenter.Transform.Parent?.Host.GetComponent<UIPanel>(),
            obj.Host);
    }

    private static void PlaceInFront(UIPanel? panel, SceneObject content)
    {
        if (panel == null)
            return;
        if (content.GetComponent<UIPanelContain>() is { } inner)
            inner.RefreshAll(panel.depth);
        else if (content.GetComponent<UIPanel>() is { } own)
            own.depth = panel.depth + 1;
    }
}
