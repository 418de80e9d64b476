namespace Dawnmere.Game;

/// <summary>The making of a character.</summary>
[Pending]
public partial class RoleCreator : DefaultPanel;
