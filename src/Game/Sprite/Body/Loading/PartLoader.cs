namespace Dawnmere.Game;

/// <summary>Loads one part of a model. The caller keeps the loader, and stops it if the part is no longer wanted. The part may be loaded
/// before the constructor returns.</summary>
public abstract class PartLoader
{
    /// <summary>For subclasses that first have to choose a model.</summary>
    protected PartLoader()
    {
    }

    /// <summary>Requests the model at once.</summary>
    protected PartLoader(string folder, string? name, CacheType cacheType = CacheType.CacheAutoRelease) =>
        Load(folder, name, cacheType: cacheType);

    public string bundleID { get; private set; } = "";

    /// <summary>Whether the part is loaded or no longer wanted.</summary>
    public bool Stopped { get; set; }

    /// <summary>Cancels the request. A part that is already loaded belongs to the caller.</summary>
    public virtual void Stop()
    {
        if (Stopped)
            return;
        Stopped = true;
        QdResourceManager.Instance.RemoveLoader(bundleID, OnLoadComplete);
    }

    public void OnLoadComplete(string bundleID, SceneObject? part)
    {
        Stopped = true;
        Finish(part.OrNull());
    }

    /// <summary>Requests a model by folder and name. Without a name the result is null.</summary>
    protected void Load(string folder, string? name, UIModelType quality = UIModelType.None,
        CacheType cacheType = CacheType.CacheAutoRelease)
    {
        if (string.IsNullOrEmpty(name))
        {
            OnLoadComplete("", null);
            return;
        }
        bundleID = QdResourceManager.GetBundleID(folder, name, quality);
        QdResourceManager.Instance.GameObjectInstantiate(bundleID, OnLoadComplete, cacheType);
    }

    /// <summary>Prepares the loaded part and passes it to the caller; null if there is no such model.</summary>
    protected abstract void Finish(SceneObject? part);

    /// <summary>Applies the look of a forge level to the first opaque material of a body. Without a forge level, removes old
    /// reflections.</summary>
    protected static void ApplyForgeLook(SceneObject model, int materialID, params ReadOnlySpan<string> reflections)
    {
        if (model.GetComponentInChildren<SkinnedMeshRenderer>() is not { } skin)
            return;
        var place = skin.SharedMaterials.FindIndex(static material => material?.Name.Contains("alpha", StringComparison.Ordinal) == false);
        if (place < 0)
            return;
        var plain = skin.SharedMaterials[place]!;
        if (plain.MainTexture == null || materialID < 0)
        {
            foreach (var name in reflections)
                if (plain.GetTexture(name) != null) plain.SetTexture(name, null);
            return;
        }
        MaterialManager.GetReplacedMaterial(plain, materialID, out var forged);
        if (forged == null)
            return;
        // The next character that gets this body from the pool must not inherit its look.
        model.GetComponent<ManagedObject>()?.SaveMaterial(model);
        skin.SharedMaterials = [.. skin.SharedMaterials.Select((material, i) => i == place ? forged : material)];
    }
}
