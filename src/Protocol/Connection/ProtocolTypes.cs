namespace ZaVidaRideva.GameEngine.Network;

/// <summary>How this client talks to servers.</summary>
public static class ProtocolTypes
{
    /// <summary>The servers stand behind a gateway that wants to know first whom a connection is for.</summary>
    public static bool EnableQuesselTGW { get; set; }
}
