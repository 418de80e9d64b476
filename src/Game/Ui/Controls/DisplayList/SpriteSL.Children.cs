/*
 * Manages the children of a control directly on its transform, without a separate list, so counts
 * and indices reflect the transform at that moment. Overloads for components pass their host
 * object on. Add, Remove and Clear finish with UpdateLayout, which derived controls override to
 * arrange their children.
 */
namespace Dawnmere.Game;

public partial class SpriteSL
{
    /// <summary>Returns the control itself, because children are added to it directly.</summary>
    public SpriteSL Children => this;

    public int Length => Transform.ChildCount;

    public int Count => Transform.ChildCount;

    public SceneObject this[int index] => Transform.GetChild(index).Host;

    public static void DestroyObjectCustom(SceneObject? child) => Destroy(child);

    /// <summary>Adds a child and puts it on the control's layer.</summary>
    public void Add(SceneObject? child)
    {
        if (!child.Exists())
            return;
        AddNoUpdate(child);
        UpdateLayout();
    }

    public void Add(Component? control) => Add(control?.Host);

    /// <summary>
    /// Skips the layout, which suits adding many children in a row. The caller then calls
    /// UpdateLayout once.
    /// </summary>
    public void AddNoUpdate(SceneObject? child) => EngineUtils.AddChild(Host, child, takeOldTransform: true);

    /// <summary>Does nothing, unlike the overload for objects.</summary>
    public void AddNoUpdate(Component? control)
    {
    }

    /// <summary>
    /// With toDestroy false the child stays alive without a parent, and the caller is responsible
    /// for it. A missing child changes nothing and triggers no layout.
    /// </summary>
    public void Remove(SceneObject? child, bool toDestroy)
    {
        if (!child.Exists())
            return;
        child.Transform.SetParent(null);
        if (toDestroy)
            DestroyObjectCustom(child);
        UpdateLayout();
    }

    public void Remove(Component? control, bool toDestroy) => Remove(control?.Host, toDestroy);

    public void Remove(int index) => RemoveAt(index, true);

    public void RemoveAt(int index, bool toDestroy) => Remove(Transform.GetChild(index).Host, toDestroy);

    public void Clear()
    {
        // Detaching shortens the list, so the loop runs from the end: with three children it takes
        // 2, 1, 0 and skips none.
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
        {
            var child = Transform.GetChild(i);
            // Detached first, so that the child no longer counts when UpdateLayout runs, whenever
            // the destruction takes effect.
            child.SetParent(null);
            DestroyObjectCustom(child.Host);
        }
        UpdateLayout();
    }

    /// <summary>Returns the child with this name or path, or null.</summary>
    public SceneObject? FindName(string name) => Transform.Find(name)?.Host;

    public SceneObject getChildAt(int index)
    {
        // Too large an index falls back to the first child: with three children, 5 logs an error
        // and returns child 0.
        if (index <= Transform.ChildCount - 1)
            return this[index];
        OBDebug.LogError($"{Host.Name} has no child {index}, only {Transform.ChildCount} children");
        return this[0];
    }

    public void Insert(int index, SceneObject? child)
    {
    }

    public void Insert(int index, Component? control)
    {
    }

    public void swapChildren(object? a, object? b)
    {
    }
}
