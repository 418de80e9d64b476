namespace ZaVidaRideva.GameEngine.Decoration;

/// <summary>An effect that stands on the map or hangs on somebody.</summary>
[Pending]
public partial class GDecoration;
