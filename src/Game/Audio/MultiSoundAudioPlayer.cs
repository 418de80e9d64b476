namespace KyAudio;

/// <summary>What gives way when all sources are busy.</summary>
public enum MultiSoundPlayerMode
{
    Override,    // the oldest sound
    Exclusive,   // the new one
    NoDuplicate, // the oldest other sound; the same one is not heard once more
}

/// <summary>Short sounds over each other.</summary>
public sealed class MultiSoundAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    /// <summary>Within so many seconds two sounds are heard as one.</summary>
    private const double SameSoundWindow = 0.05;

    public MultiSoundPlayerMode PlayMode { get; set; }

    public AudioMixerGroupEnum PlayerMixerType => Row.MixerType;

    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay)
    {
        if (clip.Exists() && !IsAlreadyStarting(clip, volume, delay) && ChooseSource(clip) is { } state)
            Start(state, clip, mixerType, volume, delay);
    }

    /// <param name="volume">At least so loud.</param>
    public bool IsPlayingClip(string name, float volume = 0)
    {
        foreach (var state in PlayStateList)
            if (state.originVolume >= volume && state.source.Clip is { } clip && clip.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>Frees the sources whose sound is over, and tells whether any still plays.</summary>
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

    /// <summary>The same sound begins in the same moment, and no softer. When the ground bursts in ten places, ten would only be too loud, and take the
    /// sources of others.</summary>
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
            var mayEnd = PlayMode == MultiSoundPlayerMode.Override || PlayMode == MultiSoundPlayerMode.NoDuplicate
                && state.source.Clip != clip;
            if (mayEnd && (oldest == null || state.startTime < oldest.startTime))
                oldest = state;
        }
        return oldest;
    }
}
