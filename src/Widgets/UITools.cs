namespace Dawnmere.Widgets;

/// <summary>Marks a widget that does not count when the size of a group is measured. Its children still do.</summary>
public sealed class UIBoundsMask : Behaviour
{
    public Bounds FixedBound;
    public bool IsMask;
}

/// <summary>Small routines over objects that carry widgets.</summary>
public static class UITools
{
    private static readonly List<UIWidget> Found = [];

    /// <summary>The box around all widgets below an object, in the space of another.</summary>
    public static Bounds WidgetBounds(Transform relativeTo, Transform content, bool includeInactive = false)
    {
        Found.Clear();
        content.Host.GetComponentsInChildren(Found, includeInactive);
        var bounds = Bounds.Empty;
        var toLocal = relativeTo.ToLocal;
        foreach (var widget in Found)
        {
            if (!widget.Enabled || widget.GetComponent<UIBoundsMask>() != null)
                continue;
            foreach (var corner in widget.worldCorners)
                bounds = bounds.With(Vector3.Transform(corner, toLocal));
        }
        Found.Clear();
        return bounds;
    }

    /// <summary>One more than the highest depth below the object.</summary>
    public static int NextDepth(SceneObject thing)
    {
        Found.Clear();
        thing.GetComponentsInChildren(Found, includeInactive: true);
        var highest = -1;
        foreach (var widget in Found)
            highest = Math.Max(highest, widget.depth);
        Found.Clear();
        return highest + 1;
    }

    /// <summary>Gives the object a box that covers its widgets, so that the pointer meets it.</summary>
    public static BoxCollider FitCollider(SceneObject thing)
    {
        var box = thing.GetOrAddComponent<BoxCollider>();
        var bounds = WidgetBounds(thing.Transform, thing.Transform);
        box.IsTrigger = true;
        box.Center = bounds.Center with { Z = 0 };
        box.Size = bounds.Size with { Z = 0 };
        return box;
    }

    /// <summary>Hangs a copy of an object or template below another: at its place, unturned, unscaled, on its layer.</summary>
    public static SceneObject AddChild(SceneObject? parent, SceneObject original) =>
        Adopt(parent, SceneObject.Instantiate(original, parent));

    /// <summary>The same for a new object with one component.</summary>
    public static T AddChild<T>(SceneObject parent, string? name = null) where T : Component, new() =>
        new SceneObject(name ?? typeof(T).Name, parent).AddComponent<T>();

    /// <summary>The component on the object or on the nearest one above it.</summary>
    public static T? FindInParents<T>(SceneObject? thing) where T : class => thing.OrNull()?.GetComponentInParent<T>();

    /// <summary>Destroys an object and lets its parent forget it at once.</summary>
    public static void Destroy(SceneObject? thing)
    {
        if (!thing.Exists())
            return;
        thing.SetActive(false);
        thing.Transform.SetParent(null);
        EngineObject.Destroy(thing);
    }

    /// <summary>The colour that "RRGGBB" gives at a place of a text; white where there is none.</summary>
    public static Color ParseColor(string text, int offset = 0) =>
        text.Length >= offset + 6 && Color.TryParse(text.AsSpan(offset, 6), out var color) ? color : Color.White;

    /// <summary>Whether it is part of a template that is being read: values are only stored then.</summary>
    internal static bool IsInTemplate(this Component component)
    {
        if (component.Host == null)
            return true;
        for (var at = component.Transform; at != null; at = at.Parent)
            if (at.Host.IsPrototype)
                return true;
        return false;
    }

    private static SceneObject Adopt(SceneObject? parent, SceneObject child)
    {
        child.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (parent.Exists())
            child.Layer = parent.Layer;
        return child;
    }
}
