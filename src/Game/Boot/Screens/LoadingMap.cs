namespace Dawnmere.Game;

/// <summary>Covers the screen while a map is loaded.</summary>
[Pending]
public partial class LoadingMap : DefaultPanel;
