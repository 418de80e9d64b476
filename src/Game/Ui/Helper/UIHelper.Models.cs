namespace Dawnmere.Game;

// Adjusts models that are shown in a panel.
public static partial class UIHelper
{
    /// <summary>Draws an object in the order of its panel, also when that order changes later.</summary>
    public static void SetRenderQueue(SceneObject? sceneObject, Modal3DShow? display)
    {
        if (sceneObject.Exists())
            (display.OrNull()?.GetComponent<UIPanel>() ?? sceneObject.GetComponentInParent<UIPanel>())?.KeepInRenderOrder(sceneObject);
    }

    /// <summary>Replaces the shader of golden materials with its version for panels.</summary>
    public static void ChangeGoldModal(SceneObject? model)
    {
        foreach (var renderer in model.OrNull()?.GetComponentsInChildren<Renderer>(includeInactive: true) ?? [])
            foreach (var material in renderer.SharedMaterials)
                if (material.Exists() && material.Name.Contains("_G_", StringComparison.Ordinal))
                    material.Shader = Shader.Find("Artist/GoldCharacter_2D") ?? material.Shader;
    }
}
