namespace Dawnmere.Protocol;

/// <summary>Where a world answers unless somebody chooses otherwise: who looks for one needs no number.</summary>
public static class DefaultPorts
{
    public const int Game = 20042, Files = 20043;
}
