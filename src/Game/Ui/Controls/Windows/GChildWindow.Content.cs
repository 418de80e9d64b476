using System.Numerics;

namespace Dawnmere.Game;

// What a window holds lies before it.
public partial class GChildWindow
{
    public void SetContent(SpriteSL presenter, SpriteSL obj, double left, double top, bool isInitPos)
    {
        if (isInitPos)
            (obj.X, obj.Y) = (0, 0);
        presenter.Add(obj.Host);
        PlaceInFront(presenter.Transform.Parent?.Host.GetComponent<UIPanel>(), obj.Host);
    }

    /// <param name="presenter">The part of the window that takes it in.</param>
    /// <param name="obj">What is put there, at its middle.</param>
    /// <param name="isActive">Counts from the nearest panel, instead of the one that the part hangs below.</param>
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
