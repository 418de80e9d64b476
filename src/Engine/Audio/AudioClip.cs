namespace Dawnmere.Engine;

/// <summary>A decoded sound.</summary>
public sealed class AudioClip(string name, float[] samples, int channels, int frequency) : EngineObject
{
    public override string Name { get; set; } = name;

    /// <summary>From -1 to 1. The channels are interleaved.</summary>
    public float[] Samples { get; } = samples;

    public int Channels { get; } = channels;

    public int Frequency { get; } = frequency;

    /// <summary>In seconds.</summary>
    public float Length => (float)Samples.Length / Channels / Frequency;
}
