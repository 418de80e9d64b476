namespace Dawnmere.Game;

/// <summary>Tries out commands.</summary>
[Pending]
public partial class TestCodePart : DefaultPanel;
