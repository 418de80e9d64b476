namespace KyAudio;

/// <summary>Which sound is dropped when all sources are busy.</summary>
public enum MultiSoundPlayerMode
{
    Override,    // the oldest sound
    Exclusive,   // the new sound
    NoDuplicate, // the oldest different sound; if all are identical, the new one
}

/// <summary>Plays several short sounds at the same time.</summary>
public sealed class MultiSoundAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    /// <summary>In seconds: identical sounds that start within this time count as simultaneous.</summary>
    private const double SameSoundWindow = 0.05;

    public MultiSoundPlayerMode PlayMode { get; set; }

    public AudioMixerGroupEnum PlayerMixerType => Row.MixerType;

    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay)
    {
        if (clip.Exists() && !IsAlreadyStarting(clip, volume, delay) && ChooseSource(clip) is { } state)
            Start(state, clip, mixerType, volume, delay);
    }

    /// <param name="volume">Minimum volume.</param>
    public bool IsPlayingClip(string name, float volume = 0)
    {
        foreach (var state in PlayStateList)
            if (state.originVolume >= volume && state.source.Clip is { } clip && clip.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>Frees finished sources. Returns whether any sound is still playing.</summary>
    internal bool FreeFinishedSources()
    {
        var plays = false;
        foreach (var state in PlayStateList)
            if (state.source.IsPlaying)
                plays = true;
            else if (state.source.Clip != null)
                state.Clear();
        return plays;
    }

    /// <summary>Whether the sound is already starting at this moment, and at least half as loud. Ten explosions at once would only be too
    /// loud and use up all sources.</summary>
    private bool IsAlreadyStarting(AudioClip clip, float volume, float delay)
    {
        foreach (var state in PlayStateList)
            if (state.source.Clip == clip && state.originVolume >= volume / 2
                && Math.Abs(state.startTime + state.delay - GameTime.Time - delay) < SameSoundWindow)
                return true;
        return false;
    }

    private AudioPlayState? ChooseSource(AudioClip clip)
    {
        AudioPlayState? oldest = null;
        foreach (var state in PlayStateList)
        {
            if (state.source.Clip == null)
                return state;
            var mayEnd = PlayMode == MultiSoundPlayerMode.Override
                || PlayMode == MultiSoundPlayerMode.NoDuplicate && state.source.Clip != clip;
            if (mayEnd && (oldest == null || state.startTime < oldest.startTime))
                oldest = state;
        }
        return oldest;
    }
}
