namespace KyAudio;

/// <summary>One piece of music, again and again.</summary>
public sealed class BackgroundAudioPlayer : AudioPlayerBase
{
    /// <summary>Seconds in which one piece gives way to the next, or to silence.</summary>
    private const float FadeTime = 0.5f;

    public BackgroundAudioPlayer(AudioPlayerVO row, SceneObject host) : base(row, host)
    {
        if (Source is { } source)
            (source.Loop, source.FadeTime) = (true, FadeTime);
    }

    private AudioSource? Source => PlayStateList is [var first, ..] ? first.source : null;

    public AudioClip? GetCurrentClip() => Source?.Clip;

    public bool IsPlaying() => Source is { IsPlaying: true };

    /// <summary>A piece that plays already goes on. Music has the player's own volume, and needs no delay.</summary>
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
