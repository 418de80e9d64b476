using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Small routines over scene objects.</summary>
public static partial class EngineUtils
{
    /// <summary>Hangs an object below another, on its layer: at its own place (a pooled one as it was made), or at the parent's.</summary>
    public static void AddChild(SceneObject? parent, SceneObject? child, bool takeOldTransform, bool scale = false)
    {
        if (!parent.Exists() || !child.Exists())
            return;
        var at = child.Transform;
        var (position, rotation, size) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (takeOldTransform)
            (position, rotation, size) = child.GetComponent<ManagedObject>() is { } pooled
                ? (pooled.InitPos, pooled.InitRotation, pooled.InitScale)
                : (at.LocalPosition, at.LocalRotation, at.LocalScale);
        if (scale)
            position.Y *= size.Y;
        at.SetParent(parent.Transform, keepWorld: false);
        at.SetLocal(position, rotation, size);
        child.Layer = parent.Layer;
    }

    /// <summary>Switches an object that may be gone.</summary>
    public static void SetActive(SceneObject? thing, bool active)
    {
        if (thing.Exists() && thing.ActiveSelf != active)
            thing.SetActive(active);
    }
}
