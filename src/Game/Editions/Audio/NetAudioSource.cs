namespace KyAudio;

/// <summary>Plays a sound file by name and loads it when needed. By default it is silent while the player has switched off the game's
/// sounds.</summary>
public sealed class NetAudioSource : Behaviour
{
    private const string FileExtension = ".mp3";

    /// <summary>Played when the object starts. "" for none.</summary>
    public string URL = "";

    public bool LoopAudio;
    public float DelayPlaySecs;
    public bool isAddGlobelController = true;

    /// <summary>Volume while the game's sounds are switched on.</summary>
    [NotSerialized] public float AudioVolume;

    private AudioSource? _audioSource;

    private bool FollowsSwitch => isAddGlobelController && Host.Tag != "MainCamera";

    public void PlayAudio(string url, bool loop, bool force)
    {
        if (force)
            URL = "";
        if (url.Length == 0 || _audioSource == null)
            return;
        if (url == URL && _audioSource.Clip.Exists())
        {
            _audioSource.Play();
            return;
        }
        StopPlay();
        URL = url;
        LoopAudio = loop;
        DownloadAudioSourceAndPlay(Host);
    }

    /// <summary>Restarts the current sound.</summary>
    public void PlayAgain() => _audioSource?.Play();

    /// <summary>Stops the sound and releases it.</summary>
    public void StopPlay()
    {
        if (_audioSource == null)
            return;
        _audioSource.Stop();
        ReleaseClip(_audioSource.Clip);
        _audioSource.Clip = null;
    }

    public void PausePlay(bool pause)
    {
        if (pause)
            _audioSource?.Pause();
        else
            _audioSource?.Resume();
    }

    public bool IsPlaying() => _audioSource is { IsPlaying: true };

    public bool IsPlaying(string url) => url == URL && IsPlaying();

    public void SetState(bool isClosed)
    {
        if (_audioSource != null)
            _audioSource.Volume = isClosed ? 0 : AudioVolume;
    }

    public void DownloadAudioSourceAndPlay(SceneObject owner)
    {
        if (!URL.EndsWith(FileExtension, StringComparison.Ordinal))
            URL += FileExtension;
        var requestedUrl = URL;
        QdResourceManager.Instance.InstantiateAudio(URL, owner, clip =>
        {
            // Another sound may have been requested meanwhile.
            if (this.Exists() && requestedUrl == URL)
                OnLoadComplete(clip);
            else
                ReleaseClip(clip);
        });
    }

    public void OnLoadComplete(AudioClip? clip)
    {
        if (!clip.Exists() || _audioSource == null)
            return;
        _audioSource.Clip = clip;
        _audioSource.Loop = LoopAudio;
        _audioSource.Play(Math.Max(0, DelayPlaySecs));
    }

    protected override void OnCreated()
    {
        _audioSource = Host.GetOrAddComponent<AudioSource>();
        KyAudioManager.Instance.SetAudioMixerGroup(_audioSource, AudioMixerGroupEnum.SkillEffect);
        if (!isAddGlobelController)
            return;
        AudioVolume = _audioSource.Volume;
        SetState(DelayPlaySound.IsSilent);
        if (FollowsSwitch)
            Global.getGameAudioState += SetState;
    }

    protected override void OnStarted()
    {
        if (URL.Length > 0)
            DownloadAudioSourceAndPlay(Host);
    }

    protected override void OnDestroyed() => Global.getGameAudioState -= SetState;

    private void ReleaseClip(AudioClip? clip)
    {
        foreach (var holder in Host.Components.OfType<ManagedAudioClip>().Where(holder => holder.res == clip).ToArray())
            DestroyNow(holder);
    }
}
