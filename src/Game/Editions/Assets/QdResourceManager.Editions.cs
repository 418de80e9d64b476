namespace ZaVidaRideva.GameEngine.AssetManagement;

public sealed partial class QdResourceManager
{
    /// <summary>Requests a sound for the object that will play it.</summary>
    public void InstantiateAudio(string bundleID, SceneObject host, Action<AudioClip>? finishCallBack)
    {
        if (string.IsNullOrEmpty(bundleID))
            return;
        if (CachedResources.TryGetValue(bundleID, out var cached))
        {
            if (AttachClip(cached, host) is { } clip)
                finishCallBack?.Invoke(clip);
            return;
        }
        if (FindOperation<LoadAudioAssetOperation>(bundleID) is not { } operation)
            mLoaderWaitingQueue.Add(operation = new LoadAudioAssetOperation(bundleID));
        operation.callBackList.Add((host, finishCallBack));
    }

    internal static AudioClip? AttachClip(CachedRes cached, SceneObject host)
    {
        if (cached.res is not AudioClip clip || !clip.Exists())
        {
            OBDebug.LogError("加载声音资源池资源不是音频文件 " + cached.bundleID);
            return null;
        }
        cached.refCount++;
        host.AddComponent(new ManagedAudioClip { res = clip, onDestroyed = _ => cached.RemoveRef() });
        return clip;
    }
}
