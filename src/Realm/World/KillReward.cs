using System.Text.Json.Serialization;

namespace Dawnmere.Realms.World;

/// <summary>What a fallen foe is worth to somebody.</summary>
/// <param name="IsWinner">He is one of those who have won: quests and dungeons count it.</param>
/// <param name="DungeonResult">None unless it was the boss of a dungeon.</param>
internal sealed record KillReward([property: JsonPropertyName("Kind")] int MonsterID, int Experience,
    [property: JsonPropertyName("Counts")] bool IsWinner, [property: JsonPropertyName("Clearing")] DungeonResult? DungeonResult);

/// <summary>How well a dungeon was cleared.</summary>
internal sealed record DungeonResult(int Dungeon, int Score, int Seconds);
