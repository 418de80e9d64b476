namespace Dawnmere.Realms.World;

/// <summary>The hero's destination on a map change.</summary>
/// <param name="Dungeon">Null for a shared map.</param>
/// <param name="Instance">Set when he returns to the instance that he was in before.</param>
internal sealed record MapTransfer(MapData Map, Position Position, int Direction, Dungeon? Dungeon = null, MapInstance? Instance = null);
