namespace ZaVidaRideva.GameEngine.Logic;

// The fine relief of scenery, which weak machines leave out.
public static partial class QdQualityManager
{
    private const int DetailWithRelief = 300;

    private static readonly string[] StandardBumpMaps = ["_BumpMap"], TerrainBumpMaps = ["_BumpSplat0", "_BumpSplat1", "_BumpSplat2", "_BumpSplat3"];

    private static readonly Dictionary<(Material Material, string Name), Texture> Reliefs = [];

    /// <summary>Notes the relief of a land that has just been loaded.</summary>
    public static void CollectBumpMaps()
    {
        foreach (var renderer in SceneObject.Find("scene")?.GetComponentsInChildren<MeshRenderer>() ?? [])
            foreach (var material in renderer.SharedMaterials)
                foreach (var name in MapsOf(material.OrNull()?.Shader?.Name ?? ""))
                    if (material!.GetTexture(name) is { } relief)
                        Reliefs[(material, name)] = relief;
    }

    public static void ClearBumpMaps() => Reliefs.Clear();

    /// <summary>Takes it away, or puts it back, as the detail of the shaders says.</summary>
    public static void ApplyBumpMaps()
    {
        foreach (var ((material, name), relief) in Reliefs)
            if (material.Exists())
                material.SetTexture(name, Rendering.ShaderDetail < DetailWithRelief ? null : relief);
    }

    private static string[] MapsOf(string shader) =>
        shader.Contains("Artist/Mobile Specular Standard", StringComparison.Ordinal) ? StandardBumpMaps
        : shader.Contains("Artist/Scene/Terrain Bump Mobile", StringComparison.Ordinal) ? TerrainBumpMaps : [];
}
