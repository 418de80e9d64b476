namespace Dawnmere.Game;

/// <summary>The screen of the game's world.</summary>
[Pending]
public partial class PlayZone : BasePlayZone;
