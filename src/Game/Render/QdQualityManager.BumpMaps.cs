namespace ZaVidaRideva.GameEngine.Logic;

// The fine relief of scenery, which weak machines leave out.
public static partial class QdQualityManager
{
    private const int MinBumpMapDetail = 300;
    private const string BumpMapProperty = "_BumpMap";

    private static readonly string[] TerrainBumpMapProperties = ["_BumpSplat0", "_BumpSplat1", "_BumpSplat2", "_BumpSplat3"];

    /// <summary>The relief of each material of the land that is shown.</summary>
    public static readonly Dictionary<Material, Texture> StandardBumpMaps = [];

    /// <summary>The same of mixed ground, which has four.</summary>
    public static readonly Dictionary<Material, Texture?[]> TerrainBumpMaps = [];

    /// <summary>Notes the relief of a land that has just been loaded. What is away now stays noted.</summary>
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
                    if (Array.ConvertAll(TerrainBumpMapProperties, material!.GetTexture) is var reliefs && reliefs.Any(static relief => relief != null))
                        TerrainBumpMaps[material] = reliefs;
                }
            }
    }

    public static void ClearBumpMaps()
    {
        StandardBumpMaps.Clear();
        TerrainBumpMaps.Clear();
    }

    /// <summary>Takes it away, or puts it back, as the detail of the shaders says.</summary>
    public static void ApplyBumpMaps()
    {
        var isSeen = Rendering.ShaderDetail >= MinBumpMapDetail;
        foreach (var (material, relief) in StandardBumpMaps)
            if (material.Exists())
                material.SetTexture(BumpMapProperty, isSeen ? relief : null);
        foreach (var (material, reliefs) in TerrainBumpMaps)
            for (var i = 0; i < TerrainBumpMapProperties.Length && material.Exists(); i++)
                material.SetTexture(TerrainBumpMapProperties[i], isSeen ? reliefs[i] : null);
    }
}
