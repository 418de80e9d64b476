namespace Dawnmere.Engine;

/// <summary>A decoded sound.</summary>
public sealed class AudioClip(string name, float[] samples, int channels, int frequency) : EngineObject
{
    public override string Name { get; set; } = name;

    /// <summary>Between -1 and 1, channels interleaved.</summary>
    public float[] Samples { get; } = samples;

    public int Channels { get; } = channels;

    public int Frequency { get; } = frequency;

    /// <summary>Seconds.</summary>
    public float Length => (float)Samples.Length / Math.Max(1, Channels) / Math.Max(1, Frequency);
}

/// <summary>A gain that several sources share.</summary>
public sealed class AudioGroup(string name)
{
    public string Name { get; } = name;

    public float Volume { get; set; } = 1;

    public bool Muted { get; set; }
}

/// <summary>Plays one clip at a time, in stereo without a place in the world.</summary>
[Pending]
public sealed class AudioSource : Behaviour
{
    public AudioClip? Clip;
    public float Volume = 1;
    public float Pitch = 1;
    public bool Loop;
    public bool PlayOnAwake;
    [NotBound] public AudioGroup? Group;

    public bool IsPlaying { get; private set; }

    public void Play(float delay = 0)
    {
    }

    public void Stop()
    {
    }

    public void Pause()
    {
    }

    public void Resume()
    {
    }
}
