namespace Dawnmere.Game;

/// <summary>Asks for an invitation code.</summary>
[Pending]
public partial class InviteActivityMessageBoxPart : DefaultPanel;
