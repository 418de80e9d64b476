namespace ZaVidaRideva.GameEngine.Logic;

// Bump maps of the scenery. They are removed at lower quality levels.
public static partial class QdQualityManager
{
    private const int MinBumpMapDetail = 300;
    private const string BumpMapProperty = "_BumpMap";

    private static readonly string[] TerrainBumpMapProperties = ["_BumpSplat0", "_BumpSplat1", "_BumpSplat2", "_BumpSplat3"];

    /// <summary>Bump maps of the current map, by material.</summary>
    public static readonly Dictionary<Material, Texture> StandardBumpMaps = [];

    /// <summary>The four bump maps of each terrain material.</summary>
    public static readonly Dictionary<Material, Texture?[]> TerrainBumpMaps = [];

    /// <summary>Collects the bump maps of a newly loaded map. Those that are currently removed stay in the list.</summary>
    public static void CollectBumpMaps()
    {
        foreach (var renderer in SceneObject.Find("scene")?.GetComponentsInChildren<MeshRenderer>() ?? [])
            foreach (var material in renderer.SharedMaterials)
            {
                var shader = material.OrNull()?.Shader?.Name ?? "";
                if (shader.Contains("Artist/Mobile Specular Standard", StringComparison.Ordinal))
                {
                    if (material!.GetTexture(BumpMapProperty) is { } relief)
                        StandardBumpMaps[material] = relief;
                }
                else if (shader.Contains("Artist/Scene/Terrain Bump Mobile", StringComparison.Ordinal))
                {
                    if (Array.ConvertAll(TerrainBumpMapProperties, material!.GetTexture) is var reliefs
                        && reliefs.Any(static relief => relief != null))
                        TerrainBumpMaps[material] = reliefs;
                }
            }
    }

    public static void ClearBumpMaps()
    {
        StandardBumpMaps.Clear();
        TerrainBumpMaps.Clear();
    }

    /// <summary>Removes or restores the bump maps, depending on the shader detail.</summary>
    public static void ApplyBumpMaps()
    {
        var isUsed = Rendering.ShaderDetail >= MinBumpMapDetail;
        foreach (var (material, relief) in StandardBumpMaps)
            if (material.Exists())
                material.SetTexture(BumpMapProperty, isUsed ? relief : null);
        foreach (var (material, reliefs) in TerrainBumpMaps)
            for (var i = 0; i < TerrainBumpMapProperties.Length && material.Exists(); i++)
                material.SetTexture(TerrainBumpMapProperties[i], isUsed ? reliefs[i] : null);
    }
}
