namespace Dawnmere.Game;

/// <summary>The first screen: it gets everything ready for the login.</summary>
[Pending]
public partial class LoadingGame : DefaultPanel;
