namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Loads a sound for the objects that will play it.</summary>
public sealed class LoadAudioAssetOperation(string bundleID)
    : LoadAssetOperation(bundleID, QdResourceManager.GetAudioNameByBundleID(bundleID))
{
    public readonly List<(SceneObject Owner, Action<AudioClip>? Callback)> callBackList = [];

    public override Type Kind => typeof(AudioClip);

    internal override bool TryInvokeCallbacks()
    {
        if (!QdResourceManager.CachedResources.TryGetValue(mBundleID, out var cached))
            return false;
        foreach (var (owner, callback) in callBackList.ToArray())
            if (owner.Exists() && QdResourceManager.AttachClip(cached, owner) is { } clip)
                callback?.Invoke(clip);
        return true;
    }
}

/// <summary>Keeps a sound loaded as long as the object that plays it exists.</summary>
public sealed class ManagedAudioClip : Behaviour
{
    [NotSerialized] public AudioClip? res;
    [NotSerialized] public Action<ManagedAudioClip>? onDestroyed;

    protected override void OnDestroyed() => onDestroyed?.Invoke(this);
}
