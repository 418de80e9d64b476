namespace Dawnmere.Realms.World;

/// <summary>What a hero gets for a kill.</summary>
/// <param name="IsWinner">Whether it counts for quests and dungeons.</param>
/// <param name="DungeonResult">Null unless it was the boss of a dungeon.</param>
internal sealed record KillReward(int MonsterID, int Experience, bool IsWinner, DungeonResult? DungeonResult);

internal sealed record DungeonResult(int Dungeon, int Score, int Seconds);
