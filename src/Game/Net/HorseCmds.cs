namespace Dawnmere.Game;

/// <summary>What the role wants of its mount.</summary>
public enum HorseCmds
{
    On = 1,
    Off = 2,
}
