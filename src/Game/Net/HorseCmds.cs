namespace Dawnmere.Game;

/// <summary>Commands for the mount.</summary>
public enum HorseCmds
{
    On = 1,
    Off = 2,
}
