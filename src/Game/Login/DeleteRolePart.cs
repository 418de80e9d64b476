namespace Dawnmere.Game;

/// <summary>Asks before a character is deleted.</summary>
[Pending]
public partial class DeleteRolePart : DefaultPanel;
