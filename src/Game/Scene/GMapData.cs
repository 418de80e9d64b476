namespace Dawnmere.Game;

/// <summary>What is known of one map while it is shown.</summary>
[Pending]
public sealed class GMapData;
