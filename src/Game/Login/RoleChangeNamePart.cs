namespace Dawnmere.Game;

/// <summary>Gives a character another name.</summary>
[Pending]
public partial class RoleChangeNamePart : DefaultPanel;
