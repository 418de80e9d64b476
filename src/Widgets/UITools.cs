namespace Dawnmere.Widgets;

/// <summary>Excludes a widget, but not its children, when the bounds of a group are measured.</summary>
public sealed class UIBoundsMask : Behaviour
{
    public Bounds FixedBound;
    public bool IsMask;
}

/// <summary>Helper methods for objects with widgets.</summary>
public static class UITools
{
    private static readonly List<UIWidget> Found = [];

    /// <summary>Returns the bounding box of the enabled widgets on and below `content`, in the space of `relativeTo`.</summary>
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

    /// <summary>Returns the highest depth of the widgets below an object, plus 1.</summary>
    public static int NextDepth(SceneObject sceneObject)
    {
        Found.Clear();
        sceneObject.GetComponentsInChildren(Found, includeInactive: true);
        var highest = -1;
        foreach (var widget in Found)
            highest = Math.Max(highest, widget.depth);
        Found.Clear();
        return highest + 1;
    }

    /// <summary>Gives an object a box collider that covers its widgets, so that it gets pointer events.</summary>
    public static BoxCollider FitCollider(SceneObject sceneObject)
    {
        var box = sceneObject.GetOrAddComponent<BoxCollider>();
        var bounds = WidgetBounds(sceneObject.Transform, sceneObject.Transform);
        box.IsTrigger = true;
        box.Center = bounds.Center with { Z = 0 };
        box.Size = bounds.Size with { Z = 0 };
        return box;
    }

    /// <summary>Adds a copy of an object or prototype as a child, with the default transform and the parent's layer.</summary>
    public static SceneObject AddChild(SceneObject? parent, SceneObject original) =>
        Adopt(parent, SceneObject.Instantiate(original, parent));

    /// <summary>Adds a new object with one component as a child.</summary>
    public static T AddChild<T>(SceneObject parent, string? name = null) where T : Component, new() =>
        new SceneObject(name ?? typeof(T).Name, parent).AddComponent<T>();

    /// <summary>Returns the component of the object or of its nearest parent that has one, or null.</summary>
    public static T? FindInParents<T>(SceneObject? sceneObject) where T : class => sceneObject.OrNull()?.GetComponentInParent<T>();

    /// <summary>Destroys an object and removes it from its parent immediately.</summary>
    public static void Destroy(SceneObject? sceneObject)
    {
        if (!sceneObject.Exists())
            return;
        sceneObject.SetActive(false);
        sceneObject.Transform.SetParent(null);
        EngineObject.Destroy(sceneObject);
    }

    /// <summary>Parses the colour "RRGGBB" at an offset in a text. Returns white if there is none.</summary>
    public static Color ParseColor(string text, int offset = 0) =>
        text.Length >= offset + 6 && Color.TryParse(text.AsSpan(offset, 6), out var color) ? color : Color.White;

    /// <summary>Whether the component belongs to a prototype. Setters then only store the value.</summary>
    internal static bool IsInTemplate(this Component component)
    {
        if (component.Host == null)
            return true;
        for (var current = component.Transform; current != null; current = current.Parent)
            if (current.Host.IsPrototype)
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
