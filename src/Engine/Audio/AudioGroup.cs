namespace Dawnmere.Engine;

/// <summary>A volume shared by several sources, such as music or footsteps.</summary>
/// <param name="parent">A group that this one belongs to. Its volume and mute also apply here.</param>
/// <param name="maxGain">Gain at full volume.</param>
public sealed class AudioGroup(string name, AudioGroup? parent = null, float maxGain = 1)
{
    public string Name { get; } = name;

    public float Volume { get; set; } = 1;

    public bool IsMuted { get; set; }

    internal float Gain => IsMuted ? 0 : Volume * maxGain * (parent?.Gain ?? 1);
}
