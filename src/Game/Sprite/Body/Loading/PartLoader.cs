namespace Dawnmere.Game;

/// <summary>Brings one part of a model from its bundle. Whoever wants the part keeps the loader, and stops it when it is no
/// longer wanted; the part may come before the constructor returns.</summary>
public abstract class PartLoader
{
    /// <summary>Its heir asks when it has chosen a model.</summary>
    protected PartLoader()
    {
    }

    /// <summary>Asks at once.</summary>
    protected PartLoader(string folder, string? name, CacheType kept = CacheType.CacheAutoRelease) => Load(folder, name, kept: kept);

    public string bundleID { get; private set; } = "";

    /// <summary>It has come, or nobody wants it any more.</summary>
    public bool Stopped { get; set; }

    /// <summary>Withdraws the request. What has come already is its owner's.</summary>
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

    /// <summary>Asks for a model by folder and name; a part without a name is answered by none.</summary>
    protected void Load(string folder, string? name, UIModelType quality = UIModelType.None, CacheType kept = CacheType.CacheAutoRelease)
    {
        if (string.IsNullOrEmpty(name))
        {
            OnLoadComplete("", null);
            return;
        }
        bundleID = QdResourceManager.GetBundleID(folder, name, quality);
        QdResourceManager.Instance.GameObjectInstantiate(bundleID, OnLoadComplete, kept);
    }

    /// <summary>Dresses what has come and hands it over; null when there is no such model.</summary>
    protected abstract void Finish(SceneObject? part);

    /// <summary>Gives the first plain material of a body the looks of a forge level. Without any, old reflections go.</summary>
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
        // The next one who gets this body from the pool must not inherit its glow.
        model.GetComponent<ManagedObject>()?.SaveMaterial(model);
        skin.SharedMaterials = [.. skin.SharedMaterials.Select((material, i) => i == place ? forged : material)];
    }
}
