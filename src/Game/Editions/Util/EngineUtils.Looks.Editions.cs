namespace ZaVidaRideva.GameEngine.Logic;

public static partial class EngineUtils
{
    /// <summary>Name of the round shadow below a character. It has its own shader.</summary>
    private const string Shadow = "yingzi(Clone)";

    /// <summary>Returns the materials of a model. Skinned renderers are preferred.</summary>
    public static List<Material?>? GetMaterials(SceneObject? sceneObject) =>
        (sceneObject.OrNull()?.GetComponentInChildren<SkinnedMeshRenderer>()
            ?? sceneObject.OrNull()?.GetComponentInChildren<MeshRenderer>())
        ?.SharedMaterials;

    /// <summary>Replaces shaders by name in all particle systems below the object.</summary>
    public static void ReplaceShader(SceneObject? sceneObject, IReadOnlyList<string> oldNames, IReadOnlyList<string> newNames)
    {
        for (var c = 0; c < (sceneObject.OrNull()?.Transform.ChildCount ?? 0); c++)
        {
            var child = sceneObject!.Transform.GetChild(c).Host;
            if (child.GetComponent<ParticleRenderer>()?.SharedMaterial is { } material)
                for (var i = 0; i < oldNames.Count; i++)
                    if (material.Shader?.Name.Contains(oldNames[i], StringComparison.Ordinal) == true)
                        material.Shader = Shader.Find(newNames[i]);
            ReplaceShader(child, oldNames, newNames);
        }
    }

    /// <summary>Looks up the shaders of a character's materials again by name.</summary>
    public static void LoadRoleShaderAgain(SceneObject? sceneObject)
    {
        foreach (var renderer in sceneObject.OrNull()?.GetComponentsInChildren<Renderer>(includeInactive: true) ?? [])
            if (renderer.Name != Shadow)
                foreach (var material in renderer.SharedMaterials)
                    if (material.Exists() && material.Shader is { } shader)
                        material.Shader = Shader.Find(shader.Name);
    }

    public static void EnableOutLight(SceneObject? sceneObject) => SwitchOutline(sceneObject, true);

    public static void DisableOutLight(SceneObject? sceneObject) => SwitchOutline(sceneObject, false);

    /// <summary>Sets the owner and the trigger type of all parts of an effect.</summary>
    public static void SetEffectManagerParams(SceneObject? sceneObject, string ownerName, int triggerType)
    {
        foreach (var effect in sceneObject.OrNull()?.GetComponentsInChildren<EffectManager>() ?? [])
            (effect.OwnerName, effect.TriggerType) = (ownerName, triggerType);
    }

    public static float GetAnimationSpeed(SceneObject? sceneObject) =>
        AS<ClipPlayer>(sceneObject)?.States is [var first, ..] ? first.Speed : 1;

    private static void SwitchOutline(SceneObject? sceneObject, bool on)
    {
        if (sceneObject.OrNull()?.GetComponentInChildren<FxOutlineRenderer>() is { } outline)
            outline.Enabled = on;
    }
}
