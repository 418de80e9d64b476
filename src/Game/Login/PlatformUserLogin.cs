namespace Dawnmere.Game;

/// <summary>The login.</summary>
[Pending]
public partial class PlatformUserLogin : DefaultPanel;
