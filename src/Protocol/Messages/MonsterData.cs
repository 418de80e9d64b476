namespace Server.Data;

/// <summary>A monster on the map.</summary>
[Pending]
public partial class MonsterData;
