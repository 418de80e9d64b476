namespace Dawnmere.Game;

/// <summary>The choice of a character.</summary>
[Pending]
public partial class RoleSelector : DefaultPanel;
