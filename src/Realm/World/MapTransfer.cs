namespace Dawnmere.Realms.World;

/// <summary>Where a role goes that leaves its map.</summary>
/// <param name="Dungeon">None for the lands that all share.</param>
/// <param name="Copy">The very dungeon that he was in before.</param>
internal sealed record MapTransfer(MapData Land, Position Place, int Direction, Dungeon? Dungeon = null, MapInstance? Copy = null);
