namespace KyAudio;

/// <summary>Plays background music in a loop.</summary>
public sealed class BackgroundAudioPlayer : AudioPlayerBase
{
    /// <summary>Length of a fade in seconds.</summary>
    private const float FadeTime = 0.5f;

    public BackgroundAudioPlayer(AudioPlayerVO row, SceneObject host) : base(row, host)
    {
        if (Source is { } source)
            (source.Loop, source.FadeTime) = (true, FadeTime);
    }

    private AudioSource? Source => PlayStateList is [var first, ..] ? first.source : null;

    public AudioClip? GetCurrentClip() => Source?.Clip;

    public bool IsPlaying() => Source is { IsPlaying: true };

    /// <summary>Stops the music. Its clip stays on the source, so that it can be unloaded when the next music starts.</summary>
    public override void Stop() => Source?.Stop();

    /// <summary>Starts the music, unless it is already playing. Volume and delay are ignored.</summary>
    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume = 1, float delay = 0)
    {
        if (Source is not { } source || source.Clip == clip && source.IsPlaying)
            return;
        source.Stop();
        (source.Clip, source.Volume) = (clip, Volume);
        KyAudioManager.Instance.SetAudioMixerGroup(source, mixerType);
        source.Play();
    }
}
