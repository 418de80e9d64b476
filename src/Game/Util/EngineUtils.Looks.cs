using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// How a model looks: layers, materials, shaders, speed of its clips.
public static partial class EngineUtils
{
    /// <summary>The round shadow below a role has a shader of its own.</summary>
    private const string Shadow = "yingzi(Clone)";

    public static readonly List<string> EffectShaderOldNames = ["Xffect/heat_distortion"];

    /// <summary>What takes the place of the old name at the same position.</summary>
    public static readonly List<string> EffectShaderNewNames = ["Xffect/heat_distortion"];

    /// <summary>Puts an object and all below it on a layer, except trees that keep their own.</summary>
    public static void ReplaceLayerInChildren(SceneObject? sceneObject, int layer)
    {
        if (!sceneObject.Exists())
            return;
        sceneObject.Layer = layer;
        for (var i = 0; i < sceneObject.Transform.ChildCount; i++)
            if (sceneObject.Transform.GetChild(i).Host is { Layer: not Layers.Fixed } child)
                ReplaceLayerInChildren(child, layer);
    }

    /// <summary>Gives a model the looks that the table of materials has under an id: weapons are stiff, all else is skinned. Back in its pool it has its own again.</summary>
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

    /// <summary>How fast the model's "Walk" clip runs.</summary>
    public static void ModifyAnimationSpeed(SceneObject? sceneObject, float speed)
    {
        if (AS<ClipPlayer>(sceneObject)?["Walk"] is { } walk)
            walk.Speed = speed;
    }

    /// <summary>From the object to the middle of its upper side, in the world.</summary>
    public static Vector3 GetMeshSize(Transform? transform)
    {
        if (transform.OrNull()?.GetComponentInChildren<Renderer>() is not { } renderer)
            return Vector3.Zero;
        var bounds = renderer.WorldBounds;
        return bounds.Center + new Vector3(0, bounds.Size.Y / 2, 0) - transform!.Position;
    }
}
