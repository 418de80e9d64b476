namespace Dawnmere.Game;

/// <summary>Says that the game looks for updates.</summary>
[Pending]
public partial class CheckingUpdateGame : DefaultPanel;
