namespace Dawnmere.Game;

/// <summary>Holds the connection to the game server; a broken one is replaced as a whole.</summary>
public static class GameInstance
{
    public static TCPGame Game { get; set; } = new();
}

/// <summary>The connection to the game server.</summary>
[Pending]
public partial class TCPGame
{
    public Session CurrentSession { get; set; } = new();
}
