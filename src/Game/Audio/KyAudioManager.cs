using System.Collections;

namespace KyAudio;

/// <summary>Plays every sound of the game by its name, through the players of the sound table.</summary>
public sealed partial class KyAudioManager
{
    /// <summary>The mixer leaves less than a third of the music, and half of that in a fight: by itself nobody would hear it there.</summary>
    private const float MaxMusicVolume = 2.5f;

    private SceneObject? _host;
    private string _currentMusic = "";
    private int _currentOcc = -1;

    private KyAudioManager()
    {
        AudioMixerAmbient = new("Ambient", AudioMixerMaster);
        AudioMixerSkillEffect = new("SkillEffect", AudioMixerMaster);
        AudioMixerVoice = new("Voice", AudioMixerMaster);
        UIEventListener.ClickSounded += UIClickAudio.PlayAudio;
    }

    public static KyAudioManager Instance { get; } = new();

    /// <summary>The folder of the sounds of another edition. Nobody speaks in this one, so the player's language changes nothing.</summary>
    public static string Language { get; set; } = "";

    // Scripts know them by these names.
    public string CDNPath => DownLoadAssestManager.Instance.mCDNPath;

    public static string PersistentDataPath => Device.PersistentDataPath;

    public static string StreamingAssetsPath => Device.StreamingAssetsPath;

    public static void ExistsDirectoryAndCreate(string path) => DownLoadUtils.ExistsDirectoryAndCreate(path);

    public AudioPlayerMixer AudioMixer { get; } = new();

    /// <summary>The gains that the player sets: that of the music, and that of everything else.</summary>
    public AudioGroup AudioMixerBGM { get; } = new("BGM", most: MaxMusicVolume);

    public AudioGroup AudioMixerMaster { get; } = new("Master");

    /// <summary>Parts of everything else.</summary>
    public AudioGroup AudioMixerAmbient { get; }

    public AudioGroup AudioMixerSkillEffect { get; }

    public AudioGroup AudioMixerVoice { get; }

    /// <summary>Builds the players. Until then the game is silent.</summary>
    public void InitializeConfigSettings()
    {
        EngineObject.Destroy(_host.OrNull());
        _host = new SceneObject("Sound") { SurvivesSceneChange = true };
        _host.AddComponent(new AudioUpdater());
        AudioMixer.InitializeConfigSettings(ConfigSounds.AudioPlayers?.Values ?? Enumerable.Empty<AudioPlayerVO>(), _host);
        ClearCache();
        _currentMusic = "";
        _currentOcc = -1;
    }

    /// <summary>Fetches what is heard all the time.</summary>
    public IEnumerator PreloadCommonSound()
    {
        foreach (var row in ConfigSounds.AudioClips?.Values ?? Enumerable.Empty<AudioClipVO>())
            if (row.LoadType == NetClipLoadType.Common)
                Load(row, row.Player == "Steps" ? clip => AddStep(row, clip) : null);
        yield break;
    }

    /// <summary>Another land is quiet at first; another calling brings its own sounds. What could not be fetched is asked for again.</summary>
    public void OnLoadingMap(int occupation)
    {
        StopWorldSounds();
        _failedAt.Clear();
        if (occupation == _currentOcc || ConfigSounds.AudioClips == null)
            return;
        foreach (var row in ConfigSounds.AudioClips.Values)
            if (row.LoadType == NetClipLoadType.Player && row.occ == _currentOcc)
                SetLoadType(row.Name, NetClipLoadType.Dynamic);
            else if (row.LoadType == NetClipLoadType.Player && row.occ == occupation)
            {
                Load(row, null);
                SetLoadType(row.Name, NetClipLoadType.Player);
            }
        _currentOcc = occupation;
    }

    /// <summary>Nobody is in the world any more, or another land comes: what was heard there ends, and the leader's steps.</summary>
    public void StopWorldSounds()
    {
        AudioMixer.StopAllSound();
        AudioMixer.FootStepPlayer?.Stop();
    }

    /// <summary>The volume is a part of the player's own, the delay is in seconds. What nobody hears takes no source from others, and does not hush the music.</summary>
    public void PlaySound(string? soundID, float volume = 1, float delay = 0)
    {
        if (string.IsNullOrEmpty(soundID) || volume <= 0 || ConfigSounds.AudioClips is not { } clips)
            return;
        if (clips.TryGetValue(soundID, out var row))
            PlaySoundClip(row.Player, row.LoadType, row.Name, row.Folder, volume, delay, row.MixerType);
        else
            PlaySoundClip("Role", NetClipLoadType.Dynamic, soundID, "Battle", volume, delay, AudioMixerGroupEnum.SkillEffect);
    }

    /// <summary>For whoever plays a sound of the table by himself.</summary>
    internal void LoadSound(string soundID, Action<AudioClip> then)
    {
        if (_host.Exists() && ConfigSounds.AudioClips?.GetValueOrDefault(soundID) is { } row)
            Load(row, then);
    }

    public bool IsPlaying(string soundID, float volume = 0) =>
        AudioMixer.GetPlayer(ConfigSounds.AudioClips?.GetValueOrDefault(soundID)?.Player ?? "Role") is { } player
            && player.IsPlayingClip(soundID, volume);

    /// <summary>What a villager says. He does not interrupt himself.</summary>
    public void PlayNPCTalkSound(string soundFile)
    {
        if (AudioMixer.GetPlayer("NPCTalk") is { } player && !player.IsPlayingClip(soundFile))
            PlaySoundClip("NPCTalk", NetClipLoadType.Dynamic, soundFile, "Npc", 1, 0, AudioMixerGroupEnum.Voice);
    }

    /// <summary>One piece of music goes on until another one is asked for; no name ends it.</summary>
    public void PlayBackgroundSound(string name)
    {
        if (AudioMixer.BackgroundPlayer is not { } player || !_host.Exists())
            return;
        _currentMusic = name;
        if (name.Length == 0)
        {
            var last = player.GetCurrentClip();
            player.Stop();
            Unload(last);
            return;
        }
        Load(name, "Map", NetClipLoadType.Scene, clip =>
        {
            // Another piece may have been asked for meanwhile.
            if (name != _currentMusic)
            {
                Unload(clip);
                return;
            }
            var last = player.GetCurrentClip();
            player.PlayClip(clip, AudioMixerGroupEnum.BGM);
            if (last != clip)
                Unload(last);
        });
    }

    /// <summary>The leader's steps, or with a number above 0 those of his mount.</summary>
    public void SetFootStepActive(bool active, int mount)
    {
        if (active)
            AudioMixer.FootStepPlayer?.PlayClip(mount);
        else
            AudioMixer.FootStepPlayer?.Stop();
    }

    public void SetAudioMixerGroup(AudioSource source, AudioMixerGroupEnum group) => source.Group = group switch
    {
        AudioMixerGroupEnum.Ambient => AudioMixerAmbient,
        AudioMixerGroupEnum.BGM => AudioMixerBGM,
        AudioMixerGroupEnum.SkillEffect => AudioMixerSkillEffect,
        AudioMixerGroupEnum.Voice => AudioMixerVoice,
        _ => AudioMixerMaster,
    };

    private void PlaySoundClip(string playerName, NetClipLoadType loadType, string name, string folder, float volume, float delay,
        AudioMixerGroupEnum group)
    {
        if (name.Length == 0 || !_host.Exists() || AudioMixer.GetPlayer(playerName) is not { } player)
            return;
        if (FindCached(name) is { } clip)
            player.PlayClip(clip, group, volume, delay);
        else
            PlayWhenLoaded(player);

        // Apart, so that a sound that is known makes no garbage.
        void PlayWhenLoaded(MultiSoundAudioPlayer by) => Load(name, folder, loadType, loaded => by.PlayClip(loaded, group, volume, delay));
    }

    private void AddStep(AudioClipVO row, AudioClip clip)
    {
        if (AudioMixer.FootStepPlayer is not { } steps)
            return;
        if (row.Name.Contains("run_L"))
            steps.AddLeftClip(clip);
        else if (row.Name.Contains("run_R"))
            steps.AddRightClip(clip);
        else if (row.Name.Contains("ZuoQi_Run_"))
            foreach (var mount in row.ZuoQiGoodsList ?? [])
                steps.AddZuoQiClip(mount, clip);
    }

    /// <summary>Moves the manager on when all else in the frame has happened.</summary>
    private sealed class AudioUpdater : Behaviour
    {
        protected override void OnLateUpdate()
        {
            Instance.LoadNext();
            Instance.AudioMixer.Update();
            Instance.UnloadExpired();
        }
    }
}
