namespace Dawnmere.Game;

/// <summary>The choice of a server.</summary>
[Pending]
public partial class XuanFuPart : DefaultPanel;
