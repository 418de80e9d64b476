using System.Text.Json.Serialization;

namespace Dawnmere.Realms.World;

/// <summary>What a hero gets for a kill. The JSON names are those of existing save files.</summary>
/// <param name="IsWinner">Whether it counts for quests and dungeons.</param>
/// <param name="DungeonResult">Null unless it was the boss of a dungeon.</param>
internal sealed record KillReward([property: JsonPropertyName("Kind")] int MonsterID, int Experience,
    [property: JsonPropertyName("Counts")] bool IsWinner, [property: JsonPropertyName("Clearing")] DungeonResult? DungeonResult);

internal sealed record DungeonResult(int Dungeon, int Score, int Seconds);
