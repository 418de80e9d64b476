namespace KyAudio;

// Sounds come from bundles of their own, one in a frame, and go again when nobody has wanted them for a while.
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
        if (!_clipCachePool.TryGetValue(name, out var known))
            return null;
        known.unloadTime = GameTime.Time + CacheTime + known.clip.Length;
        return known.clip;
    }

    private void Load(AudioClipVO row, Action<AudioClip>? then) => Load(row.Name, row.Folder, row.LoadType, then);

    /// <summary>Whoever wants a sound that is on its way waits with the others.</summary>
    internal void Load(string name, string folder, NetClipLoadType loadType, Action<AudioClip>? then)
    {
        if (FindCached(name) is { } known)
        {
            then?.Invoke(known);
            return;
        }
        // Not at every blow.
        if (_failedAt.GetValueOrDefault(name, double.NegativeInfinity) + CacheTime > GameTime.Time)
            return;
        if (!_requests.TryGetValue(name, out var request))
        {
            _requests[name] = request = new NetAudioRequest(name, folder, loadType);
            _audioRequestWaitList.Add(request);
        }
        request.onLoadCompleted += then;
    }

    private void LoadNext()
    {
        if (_audioRequestWaitList.Count == 0)
            return;
        // What is only fetched ahead lets go first what somebody waits for.
        var request = _audioRequestWaitList.Find(static waiting => waiting.onLoadCompleted != null) ?? _audioRequestWaitList[0];
        _audioRequestWaitList.Remove(request);
        var folder = Language.Length == 0 ? request.folder : $"{request.folder}/{Language}";
        var file = $"Audio/{folder}/{request.fileName}.awb";
        // Servers name sounds too.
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
        // The game may have begun anew meanwhile.
        if (_requests.GetValueOrDefault(request.fileName) != request)
            return;
        _requests.Remove(request.fileName);
        if (clip == null)
        {
            _failedAt[request.fileName] = GameTime.Time;
            OBDebug.Log("assetbundle is null " + request.fileName);
            return;
        }
        clip.Name = request.fileName; // whatever its file is called, it is known by what was asked for
        _clipCachePool[request.fileName] = new NetAudioClip(clip,
            request.loadType) { unloadTime = GameTime.Time + CacheTime + clip.Length };
        request.onLoadCompleted?.Invoke(clip);
    }

    /// <summary>Decides anew how long a sound stays, also one that is on its way.</summary>
    private void SetLoadType(string name, NetClipLoadType loadType)
    {
        if (_clipCachePool.TryGetValue(name, out var known))
            known.loadType = loadType;
        else if (_requests.TryGetValue(name, out var request))
            request.loadType = loadType;
    }

    private void UnloadExpired()
    {
        foreach (var (name, known) in _clipCachePool)
            if (known.loadType == NetClipLoadType.Dynamic && known.unloadTime < GameTime.Time)
                _tempRemoveList.Add(name);
        foreach (var name in _tempRemoveList)
            Unload(_clipCachePool[name].clip);
        _tempRemoveList.Clear();
    }

    /// <summary>A piece of music takes thirty megabytes.</summary>
    private void Unload(AudioClip? clip)
    {
        if (clip == null)
            return;
        _clipCachePool.Remove(clip.Name);
        EngineObject.Destroy(clip);
    }

    private void ClearCache()
    {
        foreach (var known in _clipCachePool.Values)
            EngineObject.Destroy(known.clip);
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
