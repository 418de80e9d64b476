namespace Dawnmere.Game;

/// <summary>The announcements.</summary>
[Pending]
public partial class GonggaoPart : DefaultPanel;
