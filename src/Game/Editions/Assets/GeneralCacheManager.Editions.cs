namespace Dawnmere.Game;

/// <summary>Part of a model that several characters share.</summary>
public sealed class GeneralCacheObject
{
    public SceneObject? Obj;
    public int RefCount;
}

// Parts that several characters share.
public static partial class GeneralCacheManager
{
    public static readonly Dictionary<string, GeneralCacheObject> CachedPartInstanceMap = [];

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
