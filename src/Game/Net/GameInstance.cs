namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Holds the connection to the game server. A new connection gets a new object.</summary>
public static class GameInstance
{
    public static TCPGame Game { get; set; } = new();
}
