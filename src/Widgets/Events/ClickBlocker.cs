namespace Dawnmere.Widgets;

/// <summary>Whatever it and the objects below it show takes the pointer, also where nothing is clicked: what lies behind hears none of it.</summary>
public sealed class ClickBlocker : Behaviour
{
    private static readonly List<ClickBlocker> All = [];

    /// <summary>The one that shows something at a place of the world; null when there is none.</summary>
    internal static SceneObject? At(Vector3 place)
    {
        foreach (var cover in All)
            if (Shows(cover.Transform, place)) return cover.Host;
        return null;
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);

    private static bool Shows(Transform thing, Vector3 place)
    {
        if (!thing.Host.ActiveSelf)
            return false;
        if (thing.Host.GetComponent<UIWidget>() is { drawCall: not null, VertexCount: > 0, finalAlpha: > 0 } widget && Covers(widget, place))
            return true;
        for (var i = 0; i < thing.ChildCount; i++)
            if (Shows(thing.GetChild(i), place)) return true;
        return false;
    }

    private static bool Covers(UIWidget widget, Vector3 place)
    {
        var at = widget.Transform.InverseTransformPoint(place);
        var edges = widget.drawingDimensions;
        return at.X >= edges.X && at.X <= edges.Z && at.Y >= edges.Y && at.Y <= edges.W && widget.panel?.IsVisible(place) != false;
    }
}
