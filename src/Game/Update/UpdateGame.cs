namespace Dawnmere.Game;

/// <summary>Shows how far the update of the game is.</summary>
[Pending]
public partial class UpdateGame : DefaultPanel;
