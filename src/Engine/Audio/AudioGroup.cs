namespace Dawnmere.Engine;

/// <summary>A gain that several sources share: music, effects, steps.</summary>
/// <param name="parent">The group that it is a part of: whoever hushes that one hushes both.</param>
/// <param name="most">Its gain at full volume.</param>
public sealed class AudioGroup(string name, AudioGroup? parent = null, float most = 1)
{
    public string Name { get; } = name;

    public float Volume { get; set; } = 1;

    public bool IsMuted { get; set; }

    internal float Gain => IsMuted ? 0 : Volume * most * (parent?.Gain ?? 1);
}
