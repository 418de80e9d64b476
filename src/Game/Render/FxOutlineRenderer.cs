namespace Dawnmere.Game;

/// <summary>Draws a soft outline around the renderer on its object.</summary>
[Pending]
public partial class FxOutlineRenderer : Behaviour;
