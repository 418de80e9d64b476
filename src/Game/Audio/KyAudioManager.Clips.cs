namespace KyAudio;

// Loads sounds from their bundles, one per frame, and unloads them when they have not been used for a while.
public partial class KyAudioManager
{
    private const float CacheTime = 30;

    private readonly Dictionary<string, NetAudioClip> _clipCachePool = [];
    private readonly Dictionary<string, NetAudioRequest> _requests = [];
    private readonly List<NetAudioRequest> _audioRequestWaitList = [];
    private readonly Dictionary<string, double> _failedAt = [];
    private readonly List<string> _tempRemoveList = [];

    private AudioClip? FindCached(string name)
    {
        if (!_clipCachePool.TryGetValue(name, out var cached))
            return null;
        cached.unloadTime = GameTime.Time + CacheTime + cached.clip.Length;
        return cached.clip;
    }

    private void Load(AudioClipVO row, Action<AudioClip>? onLoaded) => Load(row.Name, row.Folder, row.LoadType, onLoaded);

    /// <summary>Loads a sound and passes it to the callback, if it can be loaded. Several requests for one sound share the
    /// download.</summary>
    internal void Load(string name, string folder, NetClipLoadType loadType, Action<AudioClip>? onLoaded)
    {
        if (FindCached(name) is { } cached)
        {
            onLoaded?.Invoke(cached);
            return;
        }
        // Do not retry a missing sound at every hit.
        if (_failedAt.GetValueOrDefault(name, double.NegativeInfinity) + CacheTime > GameTime.Time)
            return;
        if (!_requests.TryGetValue(name, out var request))
        {
            _requests[name] = request = new NetAudioRequest(name, folder, loadType);
            _audioRequestWaitList.Add(request);
        }
        request.onLoadCompleted += onLoaded;
    }

    private void LoadNext()
    {
        if (_audioRequestWaitList.Count == 0)
            return;
        // Sounds for which a callback waits come first.
        var request = _audioRequestWaitList.Find(static waiting => waiting.onLoadCompleted != null) ?? _audioRequestWaitList[0];
        _audioRequestWaitList.Remove(request);
        var folder = Language.Length == 0 ? request.folder : $"{request.folder}/{Language}";
        var file = $"Audio/{folder}/{request.fileName}.awb";
        // Some names come from the server, so check the path.
        if (!SafePath.IsInside(file))
        {
            OnLoaded(request, null);
            return;
        }
        KyAssetBundleLoader.OpenAsync(file).Then(bundle =>
        {
            if (bundle == null)
                OnLoaded(request, null);
            else
                bundle.ReadAsync<AudioClip>().Then(_ =>
                {
                    OnLoaded(request, bundle.Load<AudioClip>(request.fileName));
                    bundle.Unload(withLoadedAssets: false);
                });
        });
    }

    private void OnLoaded(NetAudioRequest request, AudioClip? clip)
    {
        // The manager may have been reset meanwhile.
        if (_requests.GetValueOrDefault(request.fileName) != request)
            return;
        _requests.Remove(request.fileName);
        if (clip == null)
        {
            _failedAt[request.fileName] = GameTime.Time;
            OBDebug.Log($"Sound not found: {request.fileName}");
            return;
        }
        clip.Name = request.fileName; // the name in the bundle may differ
        var unloadTime = GameTime.Time + CacheTime + clip.Length;
        _clipCachePool[request.fileName] = new NetAudioClip(clip, request.loadType) { unloadTime = unloadTime };
        request.onLoadCompleted?.Invoke(clip);
    }

    /// <summary>Changes how long a sound is cached, also while it is loading.</summary>
    private void SetLoadType(string name, NetClipLoadType loadType)
    {
        if (_clipCachePool.TryGetValue(name, out var cached))
            cached.loadType = loadType;
        else if (_requests.TryGetValue(name, out var request))
            request.loadType = loadType;
    }

    private void UnloadExpired()
    {
        foreach (var (name, cached) in _clipCachePool)
            if (cached.loadType == NetClipLoadType.Dynamic && cached.unloadTime < GameTime.Time)
                _tempRemoveList.Add(name);
        foreach (var name in _tempRemoveList)
            Unload(_clipCachePool[name].clip);
        _tempRemoveList.Clear();
    }

    /// <summary>Unloads a clip at once. Music would otherwise stay loaded, and uses much memory.</summary>
    private void Unload(AudioClip? clip)
    {
        if (clip == null)
            return;
        _clipCachePool.Remove(clip.Name);
        EngineObject.Destroy(clip);
    }

    private void ClearCache()
    {
        foreach (var cached in _clipCachePool.Values)
            EngineObject.Destroy(cached.clip);
        _clipCachePool.Clear();
        _requests.Clear();
        _audioRequestWaitList.Clear();
        _failedAt.Clear();
    }

    private sealed class NetAudioClip(AudioClip clip, NetClipLoadType loadType)
    {
        public readonly AudioClip clip = clip;
        public NetClipLoadType loadType = loadType;
        public double unloadTime;
    }

    private sealed class NetAudioRequest(string fileName, string folder, NetClipLoadType loadType)
    {
        public readonly string fileName = fileName, folder = folder;
        public NetClipLoadType loadType = loadType;
        public Action<AudioClip>? onLoadCompleted;
    }
}
