namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Settings for all connections of the client.</summary>
public static class ProtocolTypes
{
    /// <summary>Whether the servers are behind a gateway that must first be told the target address.</summary>
    public static bool EnableQuesselTGW { get; set; }
}
