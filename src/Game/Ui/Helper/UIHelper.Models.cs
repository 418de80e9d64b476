namespace Dawnmere.Game;

// What models need when they are shown in a panel.
public static partial class UIHelper
{
    /// <summary>Gives what is golden the shader for panels.</summary>
    public static void ChangeGoldModal(SceneObject? model)
    {
        foreach (var renderer in model.OrNull()?.GetComponentsInChildren<Renderer>(includeInactive: true) ?? [])
            foreach (var material in renderer.SharedMaterials)
                if (material.Exists() && material.Name.Contains("_G_", StringComparison.Ordinal))
                    material.Shader = Shader.Find("Artist/GoldCharacter_2D") ?? material.Shader;
    }
}
