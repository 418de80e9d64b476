namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>The map the player is on.</summary>
[Pending]
public partial class GScene;
