namespace Dawnmere.Protocol;

/// <summary>Default ports of a server.</summary>
public static class DefaultPorts
{
    public const int Game = 20042;

    /// <summary>HTTP port for the files of the game.</summary>
    public const int Files = 20043;
}
