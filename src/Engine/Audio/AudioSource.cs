using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Plays one clip at a time, in stereo, without a position in the world.</summary>
public sealed class AudioSource : Behaviour
{
    public AudioClip? Clip;
    public float Volume = 1;
    public float Pitch = 1;
    public bool Loop;
    public bool PlayOnAwake;
    [NotSerialized] public AudioGroup? Group;

    /// <summary>Seconds to fade in when a clip starts, and to fade out when it is stopped. The source can already play another clip while
    /// the last one fades out. 0 for no fade.</summary>
    [NotSerialized] public float FadeTime;

    /// <summary>Playback position in samples of the clip. Changed by the mixer while the clip plays.</summary>
    internal double Position;

    internal double Delay;

    /// <summary>The gain that the mixer applied last. Null for a sound that starts at full gain. Looping sounds start at 0, because they
    /// have no soft beginning of their own.</summary>
    internal float? Gain;

    /// <summary>The last sample played, left and right.</summary>
    internal Vector2 LastSample;

    /// <summary>Progress of the fade, from 0 to 1.</summary>
    internal float FadeLevel;

    /// <summary>Whether this source only fades out a clip that was stopped.</summary>
    internal bool IsFadingOut { get; private init; }

    public bool IsPlaying { get; internal set; }

    public bool IsPaused { get; private set; }

    /// <summary>Playback position in seconds.</summary>
    public float Time => Clip == null ? 0 : (float)(Position / Clip.Frequency);

    /// <summary>Plays the clip from its start, after a delay in seconds.</summary>
    public void Play(float delay = 0)
    {
        if (!Clip.Exists() || !IsActiveAndEnabled)
            return;
        lock (AudioMixer.Gate)
        {
            HandOverFadeOut();
            AudioMixer.Add(this);
            Position = 0;
            Delay = delay;
            Gain = Loop ? 0 : null;
            FadeLevel = 0;
            IsPlaying = true;
            IsPaused = false;
        }
    }

    public void Stop()
    {
        lock (AudioMixer.Gate)
        {
            HandOverFadeOut();
            IsPlaying = false;
            IsPaused = false;
        }
    }

    public void Pause() => IsPaused = IsPlaying;

    public void Resume() => IsPaused = false;

    protected internal override void OnEnabled()
    {
        if (PlayOnAwake)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    /// <summary>If the current clip has to fade out, hands it over to a temporary source that does so.</summary>
    private void HandOverFadeOut()
    {
        if (FadeTime <= 0 || !IsPlaying || IsPaused)
            return;
        AudioMixer.AddContinued(new AudioSource
        {
            Clip = Clip,
            Volume = Volume,
            Pitch = Pitch,
            Loop = Loop,
            Group = Group,
            FadeTime = FadeTime,
            Position = Position,
            Gain = Gain,
            LastSample = LastSample,
            FadeLevel = FadeLevel,
            IsFadingOut = true,
            IsPlaying = true,
        });
        LastSample = default;
    }
}
