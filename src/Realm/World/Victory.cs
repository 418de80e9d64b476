namespace Dawnmere.Realms.World;

/// <summary>What a fallen foe is worth to somebody.</summary>
/// <param name="Counts">He is one of those who have won: quests and dungeons count it.</param>
/// <param name="Clearing">None unless it was the boss of a dungeon.</param>
internal sealed record Victory(int Kind, int Experience, bool Counts, Clearing? Clearing);

/// <summary>How well a dungeon was cleared.</summary>
internal sealed record Clearing(int Dungeon, int Score, int Seconds);
