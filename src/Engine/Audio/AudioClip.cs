namespace Dawnmere.Engine;

/// <summary>A decoded sound.</summary>
public sealed class AudioClip(string name, float[] samples, int channels, int frequency) : EngineObject
{
    public override string Name { get; set; } = name;

    /// <summary>Between -1 and 1, channels side by side.</summary>
    public float[] Samples { get; } = samples;

    public int Channels { get; } = channels;

    public int Frequency { get; } = frequency;

    /// <summary>Seconds.</summary>
    public float Length => (float)Samples.Length / Channels / Frequency;
}
