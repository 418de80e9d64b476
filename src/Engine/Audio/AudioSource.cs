using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Plays one clip at a time, in stereo, without a place in the world.</summary>
public sealed class AudioSource : Behaviour
{
    public AudioClip? Clip;
    public float Volume = 1;
    public float Pitch = 1;
    public bool Loop;
    public bool PlayOnAwake;
    [NotSerialized] public AudioGroup? Group;

    /// <summary>Seconds in which what it plays comes, and dies away when it is stopped: meanwhile the source may already play something else. 0 for at once.</summary>
    [NotSerialized] public float FadeTime;

    /// <summary>Where the sound is, in samples of the clip; owned by the mixer while it plays.</summary>
    internal double Position;

    internal double Delay;

    /// <summary>How loud the mixer has made it last; null for a sound that begins. What goes round and round has no soft beginning of its own, and gets one.</summary>
    internal float? Gain;

    /// <summary>The last sample that came of it, left and right.</summary>
    internal Vector2 LastSample;

    /// <summary>How far it has come, from 0 to 1.</summary>
    internal float FadeLevel;

    /// <summary>It was stopped and dies away.</summary>
    internal bool IsFadingOut { get; private init; }

    public bool IsPlaying { get; internal set; }

    public bool IsPaused { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public float Time => Clip == null ? 0 : (float)(Position / Clip.Frequency);

    /// <summary>Starts the clip from its beginning, after so many seconds.</summary>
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

    /// <summary>Leaves what sounds to another source, which nobody else knows.</summary>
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
