namespace KyAudio;

// One piece of music goes on until another one is asked for.
public partial class KyAudioManager
{
    private AudioSource? _music;
    private Bundle? _musicBundle;
    private string _musicName = "";

    public void PlayBackgroundSound(string name)
    {
        if (name == _musicName && _music.Exists())
            return;
        StopBackgroundSound();
        var file = PathUtils.SteamingAssetsBundlePath($"Audio/Map/{name}.awb");
        if (!File.Exists(file))
            return;
        _musicName = name;
        _music = new SceneObject("Music") { SurvivesSceneChange = true }.AddComponent(new AudioSource { Group = AudioMixerBGM, Loop = true });
        var source = _music;
        Bundle.OpenAsync(file).Then(bundle =>
        {
            if (!source.Exists())
            {
                bundle?.Unload(withLoadedAssets: true);
                return;
            }
            _musicBundle = bundle;
            if (bundle?.Load<AudioClip>(name) is not { } clip)
                return;
            source.Clip = clip;
            source.Play();
        });
    }

    public void StopBackgroundSound()
    {
        EngineObject.Destroy(_music.OrNull()?.Host);
        // A piece takes thirty megabytes.
        _musicBundle?.Unload(withLoadedAssets: true);
        (_music, _musicBundle, _musicName) = (null, null, "");
    }
}
