namespace Dawnmere.Game;

/// <summary>Says for which age the game is meant.</summary>
[Pending]
public partial class AgeTip : DefaultPanel;
