namespace Dawnmere.Game;

/// <summary>How the player wants to fight, pick up and recycle by itself.</summary>
[Pending]
public partial class LocalAutoFightData;
