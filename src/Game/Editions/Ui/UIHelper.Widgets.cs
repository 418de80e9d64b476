using System.Numerics;

namespace Dawnmere.Game;

// Sizes and positions of widgets, grid entries, and portraits.
public static partial class UIHelper
{
    /// <summary>Returns the upper half of the right edge of all marked widgets, relative to the root. Empty if there are none.</summary>
    public static Bounds CalculateRelativeWidgetBounds(Transform root, Transform child, bool includeInactive)
    {
        var bounds = Bounds.Empty;
        var toRoot = root.ToLocal;
        foreach (var widget in child.Host.GetComponentsInChildren<UIWidget>(includeInactive: true))
            if (widget.IsRealtiveBound)
                foreach (var corner in widget.worldCorners)
                    bounds = bounds.With(Vector3.Transform(corner, toRoot));
        if (bounds.IsEmpty)
            return default;
        var start = new Vector3(bounds.Max.X, (bounds.Min.Y + bounds.Max.Y) / 2, bounds.Min.Z);
        return new Bounds(start, bounds.Max);
    }

    /// <summary>Converts a point from the local space of one object to that of another.</summary>
    public static Vector3 CalculateRelativePosition(Transform to, Transform from, Vector3 position) =>
        to.InverseTransformPoint(from.TransformPoint(position));

    /// <summary>Fits a box collider to the widgets below an object. By default uses the first collider found there.</summary>
    public static void ResetColiderBound(SceneObject go, Collider? collider = null)
    {
        collider = collider.OrNull() ?? go.GetComponentInChildren<Collider>(includeInactive: true);
        if (collider is not BoxCollider box)
            return;
        var bounds = UITools.WidgetBounds(go.Transform, box.Transform);
        box.IsTrigger = true;
        box.Center = bounds.Center with { Z = 0.001f };
        box.Size = bounds.Size with { Z = 0 };
    }

    public static Vector3 SetPosY(Transform trans, float posY) => trans.LocalPosition = trans.LocalPosition with { Y = posY };

    /// <summary>Sets the number of entries in a grid. Surplus entries are removed from the front. Does nothing if the panel has
    /// closed.</summary>
    public static void GridAddChilds(int listCount, SceneObject grid, SceneObject template)
    {
        if (!grid.Exists())
            return;
        while (grid.Transform.ChildCount < listCount)
            UITools.AddChild(grid, template).SetActive(true);
        while (grid.Transform.ChildCount > Math.Max(0, listCount))
            UITools.Destroy(grid.Transform.GetChild(0).Host);
    }

    public static void GridHideChilds(SceneObject parent)
    {
        for (var i = 0; i < parent.Transform.ChildCount; i++)
            parent.Transform.GetChild(i).Host.SetActive(false);
    }

    /// <summary>Removes all entries from an index on.</summary>
    public static void GridRemoveChilds(SceneObject parent, int start)
    {
        for (var i = parent.Transform.ChildCount - 1; i >= Math.Max(0, start); i--)
            EngineObject.Destroy(parent.Transform.GetChild(i).Host);
    }

    /// <summary>Always adds a new entry.</summary>
    public static SceneObject GridAddOrGet(SceneObject parent, SceneObject itemPre)
    {
        var entry = SceneObject.Instantiate(itemPre, parent);
        entry.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return entry;
    }

    /// <summary>Returns the entry at this index and shows it. Adds one if there are fewer entries.</summary>
    public static T? GridAddOrGet<T>(SceneObject parent, SceneObject itemPre, int index) where T : class
    {
        if (index >= parent.Transform.ChildCount)
            return GridAddOrGet(parent, itemPre).GetComponent<T>();
        var entry = parent.Transform.GetChild(index).Host;
        entry.SetActive(true);
        return entry.GetComponent<T>();
    }

    public static string GetRolePhoto(int occ, int sex) => GetRolePhoto(occ.ToString(), sex.ToString());

    public static string GetRolePhoto(string occ, string sex) => "NetImages/Face/main" + occ + sex + "_0.png";
}
