using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Routines over scene objects that all of the client shares. A missing object is passed over.</summary>
public static partial class EngineUtils
{
    private static int _obUILayer = -1;

    /// <summary>The layer of the interface's own objects.</summary>
    public static int OBUILayer => _obUILayer >= 0 ? _obUILayer : _obUILayer = Layers.ByName("OBUI");

    /// <summary>Hangs an object below another, on its layer: placed as it was (a pooled one as it was made), or at the parent's origin.</summary>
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

    /// <summary>A copy below the parent, placed there as the original is below its own.</summary>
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

    /// <summary>Looks below the root, or without one in the whole scene, where what is shown comes before what is hidden.
    /// A path of names will do.</summary>
    public static SceneObject? FindGameObjectByName(SceneObject? root, string name) => root.Exists()
        ? FindChildInHierarchy(root.Transform, name)?.Host
        : SceneObject.Find(name) ?? SceneObject.Find(name, includeInactive: true);

    /// <summary>A direct child before anything deeper; then each child's own tree in order.</summary>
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

    /// <summary>Destroys everything below at the end of the frame.</summary>
    public static void DestoryAllChild(SceneObject? sceneObject) => DestroyChildren(sceneObject, EngineObject.Destroy);

    /// <summary>Destroys everything below at once.</summary>
    public static void DestoryAllChildIM(SceneObject? sceneObject) => DestroyChildren(sceneObject, EngineObject.DestroyNow);

    public static void EnableCollider(SceneObject? sceneObject, bool enable)
    {
        foreach (var collider in sceneObject.OrNull()?.GetComponentsInChildren<Collider>(includeInactive: true) ?? [])
            collider.Enabled = enable;
    }

    /// <summary>Milliseconds that wrap around; only the difference of two readings means anything.</summary>
    public static int GetTimer() => unchecked((int)MyDateTime.TickCount());

    private static void DestroyChildren(SceneObject? sceneObject, Action<EngineObject> destroy)
    {
        for (var i = sceneObject.OrNull()?.Transform.ChildCount - 1 ?? -1; i >= 0; i--)
            destroy(sceneObject!.Transform.GetChild(i).Host);
    }
}
