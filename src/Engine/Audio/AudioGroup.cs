namespace Dawnmere.Engine;

/// <summary>A gain that several sources share: music, effects, steps.</summary>
public sealed class AudioGroup(string name)
{
    public string Name { get; } = name;

    public float Volume { get; set; } = 1;

    public bool IsMuted { get; set; }
}
