namespace KyAudio;

/// <summary>Short sounds over each other; when all sources are busy, the oldest sound gives way.</summary>
public sealed class MultiSoundAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    public void PlayClip(AudioClip clip, AudioMixerGroupEnum group, float volume, float delay)
    {
        AudioPlayState? chosen = null;
        foreach (var state in PlayStateList)
        {
            if (state.source.Clip == null)
            {
                chosen = state;
                break;
            }
            if (chosen == null || state.startTime < chosen.startTime)
                chosen = state;
        }
        if (chosen != null && clip.Exists())
            Start(chosen, clip, group, volume, delay);
    }

    public bool IsPlayingClip(string name)
    {
        foreach (var state in PlayStateList)
            if (state.source.Clip is { } clip && clip.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>Frees the sources whose sound is over, and tells whether any still plays.</summary>
    internal bool Step()
    {
        var plays = false;
        foreach (var state in PlayStateList)
            if (state.source.IsPlaying)
                plays = true;
            else
                state.source.Clip = null;
        return plays;
    }
}
