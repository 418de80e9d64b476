namespace KyAudio;

/// <summary>One piece of music, again and again.</summary>
public sealed class BackgroundAudioPlayer : AudioPlayerBase
{
    public BackgroundAudioPlayer(AudioPlayerVO row, SceneObject host) : base(row, host)
    {
        if (Source is { } source)
            source.Loop = true;
    }

    private AudioSource? Source => PlayStateList is [var first, ..] ? first.source : null;

    public AudioClip? GetCurrentClip() => Source?.Clip;

    public bool IsPlaying() => Source is { IsPlaying: true };

    /// <summary>A piece that plays already goes on. Music has the player's own volume, and begins at once.</summary>
    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume = 1, float delay = 0)
    {
        if (Source is not { } source || source.Clip == clip && source.IsPlaying)
            return;
        (source.Clip, source.Volume) = (clip, Volume);
        KyAudioManager.Instance.SetAudioMixerGroup(source, mixerType);
        source.Play();
    }
}
