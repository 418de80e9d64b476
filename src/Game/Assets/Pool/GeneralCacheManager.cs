namespace Dawnmere.Game;

/// <summary>Parts of character models that take long to create: split head meshes and replaced materials.</summary>
public static partial class GeneralCacheManager
{
    public const int MaxPartCount = 20;

    public static readonly Dictionary<string, Mesh[]> CachedHeadSubmeshes = [];
    public static readonly Dictionary<string, Material> CachedSpecialMaterials = [];

    public static bool TryGetCachedHeadMeshes(string key, out Mesh[]? meshes) => CachedHeadSubmeshes.TryGetValue(key, out meshes);

    public static void AddHeadMeshes(string key, Mesh[] meshes) => CachedHeadSubmeshes.Add(key, meshes);

    public static void ClearHeadMeshCache()
    {
        foreach (var mesh in CachedHeadSubmeshes.Values.SelectMany(static meshes => meshes))
            EngineObject.Destroy(mesh);
        CachedHeadSubmeshes.Clear();
    }

    public static bool TryGetSpecialMaterial(string key, out Material? mat) => CachedSpecialMaterials.TryGetValue(key, out mat);

    public static void AddSpecialMaterial(string key, Material mat)
    {
        if (CachedSpecialMaterials.Count > MaxPartCount)
            CachedSpecialMaterials.Clear();
        CachedSpecialMaterials.Add(key, mat);
    }

    public static void RemoveSpecialMaterial(string key) => CachedSpecialMaterials.Remove(key);

    public static void ClearSpecialMaterialCache() => CachedSpecialMaterials.Clear();
}
