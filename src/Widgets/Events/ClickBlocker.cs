namespace Dawnmere.Widgets;

/// <summary>Everything visible on this object and its children keeps clicks from the game world behind it, even without
/// colliders.</summary>
public sealed class ClickBlocker : Behaviour
{
    private static readonly List<ClickBlocker> All = [];

    /// <summary>Returns the blocker that is visible at a point in the world, or null.</summary>
    internal static SceneObject? At(Vector3 position)
    {
        foreach (var cover in All)
            if (IsVisibleAt(cover.Transform, position)) return cover.Host;
        return null;
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    private static bool IsVisibleAt(Transform target, Vector3 position)
    {
        if (!target.Host.ActiveSelf)
            return false;
        if (target.Host.GetComponent<UIWidget>() is { drawCall: not null, VertexCount: > 0, finalAlpha: > 0 } widget
            && Covers(widget, position))
            return true;
        for (var i = 0; i < target.ChildCount; i++)
            if (IsVisibleAt(target.GetChild(i), position)) return true;
        return false;
    }

    private static bool Covers(UIWidget widget, Vector3 position)
    {
        var at = widget.Transform.InverseTransformPoint(position);
        var edges = widget.drawingDimensions;
        return at.X >= edges.X && at.X <= edges.Z && at.Y >= edges.Y && at.Y <= edges.W && widget.panel?.IsVisible(position) != false;
    }
}
