namespace Dawnmere.Realms.World;

/// <summary>Where a role goes that leaves its map.</summary>
/// <param name="Dungeon">None for the lands that all share.</param>
/// <param name="Instance">The very dungeon that he was in before.</param>
internal sealed record MapTransfer(MapData Map, Position Position, int Direction, Dungeon? Dungeon = null, MapInstance? Instance = null);
