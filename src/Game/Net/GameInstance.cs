namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Holds the current connection to the game server.</summary>
public static class GameInstance
{
    public static TCPGame Game { get; set; } = new();
}
