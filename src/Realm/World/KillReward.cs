namespace Dawnmere.Realms.World;

/// <summary>What a fallen foe is worth to somebody.</summary>
/// <param name="Counts">He is one of those who have won: quests and dungeons count it.</param>
/// <param name="Clearing">None unless it was the boss of a dungeon.</param>
internal sealed record KillReward(int Kind, int Experience, bool Counts, DungeonResult? Clearing);

/// <summary>How well a dungeon was cleared.</summary>
internal sealed record DungeonResult(int Dungeon, int Score, int Seconds);
