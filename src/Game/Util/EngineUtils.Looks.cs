using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Appearance of models: layers, materials, shaders, and the speed of animations.
public static partial class EngineUtils
{
    public static readonly List<string> EffectShaderOldNames = ["Xffect/heat_distortion"];

    /// <summary>New names of shaders. Each replaces the old name with the same index.</summary>
    public static readonly List<string> EffectShaderNewNames = ["Xffect/heat_distortion"];

    /// <summary>Puts an object and everything below it on a layer. Skips children on <see cref="Layers.Fixed"/> with everything below
    /// them.</summary>
    public static void ReplaceLayerInChildren(SceneObject? sceneObject, int layer)
    {
        if (!sceneObject.Exists())
            return;
        sceneObject.Layer = layer;
        for (var i = 0; i < sceneObject.Transform.ChildCount; i++)
            if (sceneObject.Transform.GetChild(i).Host is { Layer: not Layers.Fixed } child)
                ReplaceLayerInChildren(child, layer);
    }

    /// <summary>Replaces the materials of a model by those of a table row: on weapons only in normal meshes, on everything else only in
    /// skinned meshes. The original materials return when the model goes back to its pool.</summary>
    public static void ReplaceMaterials(SceneObject? sceneObject, int shaderID, bool isWeaponLoader)
    {
        sceneObject.OrNull()?.GetComponent<ManagedObject>()?.SaveMaterial(sceneObject!);
        foreach (var renderer in sceneObject.OrNull()?.GetComponentsInChildren<MeshRenderer>() ?? [])
        {
            if (renderer is SkinnedMeshRenderer == isWeaponLoader)
                continue;
            for (var i = 0; i < renderer.SharedMaterials.Count; i++)
            {
                if (renderer.SharedMaterials[i] is not { } material)
                    continue;
                MaterialManager.GetReplacedMaterial(material, shaderID, out var replacement);
                renderer.SharedMaterials[i] = replacement ?? material;
            }
        }
    }

    public static void ReplaceMaterials4NPC(SceneObject? sceneObject, int npcID)
    {
        if (ConfigNPCs.GetNPCVOByID(npcID) is { ShaderID: > 0 } row)
            ReplaceMaterials(sceneObject, row.ShaderID, isWeaponLoader: false);
    }

    /// <summary>Sets the speed of the model's "Walk" animation.</summary>
    public static void ModifyAnimationSpeed(SceneObject? sceneObject, float speed)
    {
        if (AS<ClipPlayer>(sceneObject)?["Walk"] is { } walk)
            walk.Speed = speed;
    }

    /// <summary>Returns the vector from the object's position to the middle of its top, in world coordinates.</summary>
    public static Vector3 GetMeshSize(Transform? transform)
    {
        if (transform.OrNull()?.GetComponentInChildren<Renderer>() is not { } renderer)
            return Vector3.Zero;
        var bounds = renderer.WorldBounds;
        return bounds.Center + new Vector3(0, bounds.Size.Y / 2, 0) - transform!.Position;
    }
}
