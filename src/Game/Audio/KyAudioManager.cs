using System.Collections;

namespace KyAudio;

/// <summary>Plays the sounds of the game by name, using the audio players of the sound table.</summary>
public sealed partial class KyAudioManager
{
    /// <summary>Compensates for the mixer, which reduces music to less than a third, and to half of that while other sounds of the game
    /// world play.</summary>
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

    /// <summary>Subfolder with the sounds of a language. Always "" in this edition, because it has no speech.</summary>
    public static string Language { get; set; } = "";

    // This and the next three members are only for scripts.
    public string CDNPath => DownLoadAssestManager.Instance.mCDNPath;

    public static string PersistentDataPath => Device.PersistentDataPath;

    public static string StreamingAssetsPath => Device.StreamingAssetsPath;

    public static void ExistsDirectoryAndCreate(string path) => DownLoadUtils.ExistsDirectoryAndCreate(path);

    public AudioPlayerMixer AudioMixer { get; } = new();

    /// <summary>Volumes set by the player: music, and everything else.</summary>
    public AudioGroup AudioMixerBGM { get; } = new("BGM", maxGain: MaxMusicVolume);

    public AudioGroup AudioMixerMaster { get; } = new("Master");

    /// <summary>Subgroups of the master volume.</summary>
    public AudioGroup AudioMixerAmbient { get; }

    public AudioGroup AudioMixerSkillEffect { get; }

    public AudioGroup AudioMixerVoice { get; }

    /// <summary>Creates the audio players. Before that no sound can be played.</summary>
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

    /// <summary>Coroutine that loads frequently used sounds.</summary>
    public IEnumerator PreloadCommonSound()
    {
        foreach (var row in ConfigSounds.AudioClips?.Values ?? Enumerable.Empty<AudioClipVO>())
            if (row.LoadType == NetClipLoadType.Common)
                Load(row, row.Name.Contains("run_", StringComparison.OrdinalIgnoreCase) ? clip => AddStep(row, clip) : null);
        yield break;
    }

    /// <summary>Stops the sounds of the old map, and loads the sounds of the player's class if it has changed. Missing sounds are tried
    /// again.</summary>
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

    /// <summary>Stops all sounds of the game world, when the player leaves it or changes the map.</summary>
    public void StopWorldSounds()
    {
        AudioMixer.StopAllSound();
        AudioMixer.FootStepPlayer?.Stop();
    }

    /// <summary>Plays a sound by name.</summary>
    /// <param name="volume">Factor on the volume of the audio player. Inaudible sounds are skipped, so that they neither use a source nor
    /// reduce the music.</param>
    /// <param name="delay">In seconds.</param>
    public void PlaySound(string? soundID, float volume = 1, float delay = 0)
    {
        if (string.IsNullOrEmpty(soundID) || volume <= 0 || ConfigSounds.AudioClips is not { } clips)
            return;
        if (clips.TryGetValue(soundID, out var row))
            PlaySoundClip(row.Player, row.LoadType, row.Name, row.Folder, volume, delay, row.MixerType);
        else
            PlaySoundClip("Role", NetClipLoadType.Dynamic, soundID, "Battle", volume, delay, AudioMixerGroupEnum.SkillEffect);
    }

    /// <summary>Loads a sound of the table, for components that play it themselves.</summary>
    internal void LoadSound(string soundID, Action<AudioClip> onLoaded)
    {
        if (_host.Exists() && ConfigSounds.AudioClips?.GetValueOrDefault(soundID) is { } row)
            Load(row, onLoaded);
    }

    public bool IsPlaying(string soundID, float volume = 0) =>
        AudioMixer.GetPlayer(ConfigSounds.AudioClips?.GetValueOrDefault(soundID)?.Player ?? "Role") is { } player
            && player.IsPlayingClip(soundID, volume);

    /// <summary>Plays the speech of an NPC, unless it is already playing.</summary>
    public void PlayNPCTalkSound(string soundFile)
    {
        if (AudioMixer.GetPlayer("NPCTalk") is { } player && !player.IsPlayingClip(soundFile))
            PlaySoundClip("NPCTalk", NetClipLoadType.Dynamic, soundFile, "Npc", 1, 0, AudioMixerGroupEnum.Voice);
    }

    /// <summary>Plays background music until another one is requested. "" stops it.</summary>
    public void PlayBackgroundSound(string name)
    {
        if (AudioMixer.BackgroundPlayer is not { } player || !_host.Exists())
            return;
        _currentMusic = name;
        if (name.Length == 0)
        {
            var last = player.GetCurrentClip();
            player.PlayStateList.ForEach(static state => state.Clear());
            Unload(last);
            return;
        }
        Load(name, "Map", NetClipLoadType.Scene, clip =>
        {
            // Other music may have been requested meanwhile.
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

    /// <summary>Starts or stops the footsteps.</summary>
    /// <param name="mount">The mount, or 0 on foot.</param>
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

        // Separate function, because a lambda here would allocate memory for cached sounds as well.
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

    /// <summary>Updates the manager at the end of each frame.</summary>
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
