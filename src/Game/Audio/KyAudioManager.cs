namespace KyAudio;

/// <summary>Plays the sounds of the game by their names. So far those of the interface.</summary>
[Pending]
public partial class KyAudioManager
{
    private const string Folder = "Audio/UI/";
    private const int MostAtOnce = 8;

    private readonly Dictionary<string, AudioClip?> _clips = [];
    private readonly List<AudioSource> _sources = [];

    public KyAudioManager() => UIEventListener.ClickSounded += name => PlaySound(name switch
    {
        UIAudioName.ClickBtn => "ClickButton1",
        UIAudioName.CloseBtn => "ClickButton2",
        UIAudioName.Buy => "Trade_Buy",
        UIAudioName.Sell => "Trade_Sell",
        UIAudioName.ClickFunction => "button_function",
        UIAudioName.ClickTab => "button_tab",
        _ => "",
    });

    public static KyAudioManager Instance { get; } = new();

    /// <summary>The folder of the sounds of another edition. Nobody speaks in this one, so the player's language changes nothing.</summary>
    public static string Language { get; set; } = "";

    public AudioPlayerMixer AudioMixer { get; } = new();

    /// <summary>The gains of the music and of everything else.</summary>
    public AudioGroup AudioMixerBGM { get; } = new("BGM");

    public AudioGroup AudioMixerMaster { get; } = new("Master");

    /// <summary>What a villager says. He does not interrupt himself.</summary>
    [Pending]
    public void PlayNPCTalkSound(string soundFile)
    {
    }

    /// <summary>The leader's steps, or with a number above 0 those of his mount.</summary>
    [Pending]
    public void SetFootStepActive(bool active, int mount)
    {
    }

    public bool IsPlaying(string soundID) => _clips.GetValueOrDefault(soundID) is { } clip && _sources.Exists(source => source.Exists() && source.IsPlaying && source.Clip == clip);

    /// <summary>The volume is a part of the player's own, the delay is in seconds.</summary>
    public void PlaySound(string soundID, float volume = 1, float delay = 0)
    {
        if (Find(soundID) is not { } clip)
            return;
        _sources.RemoveAll(static source => !source.Exists());
        if (_sources.Find(static source => !source.IsPlaying) is not { } free)
        {
            if (_sources.Count == MostAtOnce)
                return;
            free = new SceneObject("Sound") { SurvivesSceneChange = true }.AddComponent(new AudioSource { Group = AudioMixerMaster });
            _sources.Add(free);
        }
        (free.Clip, free.Volume) = (clip, volume);
        free.Play(delay);
    }

    private AudioClip? Find(string name)
    {
        if (name.Length == 0 || _clips.TryGetValue(name, out var clip) && clip == null)
            return null;
        if (clip.Exists())
            return clip;
        var file = PathUtils.SteamingAssetsBundlePath($"{Folder}{name}.awb");
        var bundle = File.Exists(file) ? Bundle.Open(file) : null;
        clip = bundle?.Load<AudioClip>(name);
        bundle?.Unload(withLoadedAssets: false);
        return _clips[name] = clip;
    }
}
