namespace Dawnmere.Game;

/// <summary>Part of a model that several characters share.</summary>
public sealed class GeneralCacheObject
{
    public SceneObject? Obj;
    public int RefCount;
}

/// <summary>Parts of character models that take long to create: split head meshes, replaced materials, and shared parts.</summary>
public static class GeneralCacheManager
{
    public const int MaxPartCount = 20;

    public static readonly Dictionary<string, Mesh[]> CachedHeadSubmeshes = [];
    public static readonly Dictionary<string, Material> CachedSpecialMaterials = [];
    public static readonly Dictionary<string, GeneralCacheObject> CachedPartInstanceMap = [];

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

    public static bool TryGetPartInstance(string key, out GeneralCacheObject? part)
    {
        if (CachedPartInstanceMap.TryGetValue(key, out part) && part.Obj.Exists())
            return true;
        CachedPartInstanceMap.Remove(key);
        part = null;
        return false;
    }

    public static void AddPartInstance(string key, SceneObject g)
    {
        if (!CachedPartInstanceMap.TryGetValue(key, out var part))
            CachedPartInstanceMap[key] = part = new GeneralCacheObject();
        if (!part.Obj.Exists())
            part.Obj = g;
        part.RefCount++;
    }

    /// <summary>Destroys unused parts if there are many.</summary>
    /// <param name="forced">Destroys all parts, also those in use.</param>
    public static void ClearPartInstanceCache(bool forced)
    {
        if (!forced && CachedPartInstanceMap.Count < MaxPartCount)
            return;
        foreach (var (key, part) in CachedPartInstanceMap.ToArray())
            if (forced || part.RefCount < 1)
            {
                EngineObject.Destroy(part.Obj);
                CachedPartInstanceMap.Remove(key);
            }
    }
}
