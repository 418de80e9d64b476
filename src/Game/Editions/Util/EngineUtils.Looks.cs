using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class EngineUtils
{
    /// <summary>The materials of a model's body: a skinned one before a stiff one.</summary>
    public static List<Material?>? GetMaterials(SceneObject? thing) =>
        (thing.OrNull()?.GetComponentInChildren<SkinnedMeshRenderer>() ?? thing.OrNull()?.GetComponentInChildren<MeshRenderer>())
        ?.SharedMaterials;

    /// <summary>Exchanges the shaders of all particles below the object.</summary>
    public static void ReplaceShader(SceneObject? thing, IReadOnlyList<string> oldNames, IReadOnlyList<string> newNames)
    {
        for (var c = 0; c < (thing.OrNull()?.Transform.ChildCount ?? 0); c++)
        {
            var child = thing!.Transform.GetChild(c).Host;
            if (child.GetComponent<ParticleRenderer>()?.SharedMaterial is { } material)
                for (var i = 0; i < oldNames.Count; i++)
                    if (material.Shader?.Name.Contains(oldNames[i], StringComparison.Ordinal) == true)
                        material.Shader = Shader.Find(newNames[i]);
            ReplaceShader(child, oldNames, newNames);
        }
    }

    /// <summary>Gives the materials of a role the shaders that stand under their names now.</summary>
    public static void LoadRoleShaderAgain(SceneObject? thing)
    {
        foreach (var renderer in thing.OrNull()?.GetComponentsInChildren<Renderer>(includeInactive: true) ?? [])
            if (renderer.Name != Shadow)
                foreach (var material in renderer.SharedMaterials)
                    if (material.Exists() && material.Shader is { } shader)
                        material.Shader = Shader.Find(shader.Name);
    }

    public static void EnableOutLight(SceneObject? thing) => SwitchOutline(thing, true);

    public static void DisableOutLight(SceneObject? thing) => SwitchOutline(thing, false);

    /// <summary>Tells the parts of an effect who cast it and what their touch means.</summary>
    public static void SetEffectManagerParams(SceneObject? thing, string ownerName, int triggerType)
    {
        foreach (var effect in thing.OrNull()?.GetComponentsInChildren<EffectManager>() ?? [])
            (effect.OwnerName, effect.TriggerType) = (ownerName, triggerType);
    }

    public static float GetAnimationSpeed(SceneObject? thing) => AS<ClipPlayer>(thing)?.States is [var first, ..] ? first.Speed : 1;

    private static void SwitchOutline(SceneObject? thing, bool on)
    {
        if (thing.OrNull()?.GetComponentInChildren<FxOutlineRenderer>() is { } outline)
            outline.Enabled = on;
    }
}
