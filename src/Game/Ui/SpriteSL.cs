namespace Dawnmere.Game;

/// <summary>The control that all controls of the display list derive from.</summary>
[Pending]
public partial class SpriteSL : Behaviour;
