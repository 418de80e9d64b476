namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Holds the connection to the game server; one that is given up is replaced as a whole.</summary>
public static class GameInstance
{
    public static TCPGame Game { get; set; } = new();
}
