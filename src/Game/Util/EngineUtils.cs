using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Helpers for scene objects. They ignore objects that are null or destroyed.</summary>
public static partial class EngineUtils
{
    private static int _obUILayer = -1;

    /// <summary>Layer of the interface's objects.</summary>
    public static int OBUILayer => _obUILayer >= 0 ? _obUILayer : _obUILayer = Layers.ByName("OBUI");

    /// <summary>Moves an object below a parent, and to its layer.</summary>
    /// <param name="takeOldTransform">If true, the child keeps its local position, rotation and size; a pooled object gets back the ones
    /// from its creation. If false, the child moves to the parent's origin.</param>
    public static void AddChild(SceneObject? parent, SceneObject? child, bool takeOldTransform, bool scale = false)
    {
        if (!parent.Exists() || !child.Exists())
            return;
        var transform = child.Transform;
        var position = Vector3.Zero;
        var rotation = Quaternion.Identity;
        var size = Vector3.One;
        if (takeOldTransform)
            (position, rotation, size) = child.GetComponent<ManagedObject>() is { } pooled
                ? (pooled.InitPos, pooled.InitRotation, pooled.InitScale)
                : (transform.LocalPosition, transform.LocalRotation, transform.LocalScale);
        if (scale)
            position.Y *= size.Y;
        transform.SetParent(parent.Transform, keepWorld: false);
        transform.SetLocal(position, rotation, size);
        child.Layer = parent.Layer;
    }

    /// <summary>Copies an object below a parent. The copy has the same local position, rotation and size.</summary>
    public static SceneObject? Clone(SceneObject? parent, SceneObject? original)
    {
        if (!parent.Exists() || SpawnManager.Instantiate(original) is not { } copy)
            return null;
        var source = original!.Transform;
        copy.Transform.SetParent(parent.Transform, keepWorld: false);
        copy.Transform.SetLocal(source.LocalPosition, source.LocalRotation, source.LocalScale);
        copy.Layer = original.Layer;
        return copy;
    }

    /// <summary>Finds an object below a root, by its name or a path of names. Without a root it searches the whole scene, visible objects
    /// first.</summary>
    public static SceneObject? FindGameObjectByName(SceneObject? root, string name) => root.Exists()
        ? FindChildInHierarchy(root.Transform, name)?.Host
        : SceneObject.Find(name) ?? SceneObject.Find(name, includeInactive: true);

    /// <summary>Finds an object by its name: first among the direct children, then below each of them.</summary>
    public static Transform? FindChildInHierarchy(Transform? root, string name)
    {
        if (!root.Exists())
            return null;
        if (root.Find(name) is { } child)
            return child;
        for (var i = 0; i < root.ChildCount; i++)
            if (FindChildInHierarchy(root.GetChild(i), name) is { } below)
                return below;
        return null;
    }

    public static void SetActive(SceneObject? sceneObject, bool active)
    {
        if (sceneObject.Exists() && sceneObject.ActiveSelf != active)
            sceneObject.SetActive(active);
    }

    /// <summary>Destroys all children at the end of the frame.</summary>
    public static void DestoryAllChild(SceneObject? sceneObject) => DestroyChildren(sceneObject, EngineObject.Destroy);

    /// <summary>Destroys all children at once.</summary>
    public static void DestoryAllChildIM(SceneObject? sceneObject) => DestroyChildren(sceneObject, EngineObject.DestroyNow);

    public static void EnableCollider(SceneObject? sceneObject, bool enable)
    {
        foreach (var collider in sceneObject.OrNull()?.GetComponentsInChildren<Collider>(includeInactive: true) ?? [])
            collider.Enabled = enable;
    }

    /// <summary>In ms. The value wraps around, so only differences have a meaning.</summary>
    public static int GetTimer() => unchecked((int)MyDateTime.TickCount());

    private static void DestroyChildren(SceneObject? sceneObject, Action<EngineObject> destroy)
    {
        for (var i = sceneObject.OrNull()?.Transform.ChildCount - 1 ?? -1; i >= 0; i--)
            destroy(sceneObject!.Transform.GetChild(i).Host);
    }
}
