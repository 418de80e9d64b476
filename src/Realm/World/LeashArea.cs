namespace Dawnmere.Realms.World;

/// <summary>The area that a monster does not leave. Heroes outside of it can damage the monster only if it has no fight yet, is stunned, or
/// has them in its attack range.</summary>
internal sealed class LeashArea(MonsterDefinition definition, MapInstance map, Spawn spawn)
{
    /// <summary>In cm from the edge of the spawn area.</summary>
    private const int LeashRange = 2000;

    /// <summary>In cm. Longer than for common monsters, because the abilities of elites and bosses make heroes step back again and
    /// again.</summary>
    private const int EliteLeashRange = 3000;

    /// <summary>In cm. Elites and bosses keep this far away from gates and NPCs, so that they do not attack heroes who arrive or talk
    /// there.</summary>
    private const int SafeZoneRadius = 1000;

    /// <summary>In cm. The room to fight that elites and bosses always have around their spawn point, even if a gate or an NPC is near.
    /// More than the range of a bow, so that heroes inside a safe zone cannot shoot at a monster at its spawn point.</summary>
    private const int MinArenaRadius = 1500;

    /// <summary>The maximum distance from the spawn point. In a dungeon it covers the whole map.</summary>
    public int Range
    {
        get
        {
            if (map.Dungeon != null)
                return 2 * map.Data.Size * MapData.CellSize;
            return spawn.Radius + (definition.IsEliteOrBoss ? EliteLeashRange : LeashRange);
        }
    }

    public bool Contains(Position position) => DistanceToEdge(position) >= 0;

    /// <summary>Returns the distance to the edge of the area; negative outside.</summary>
    public double DistanceToEdge(Position position)
    {
        var distance = Range - position.DistanceTo(spawn.Position);
        if (map.Dungeon != null || !definition.IsEliteOrBoss)
            return distance;
        foreach (var gate in map.Data.Gates.Values) ExcludeSafeZone(gate.Position);
        foreach (var npc in map.Data.Npcs) ExcludeSafeZone(npc.Position);
        return distance;

        void ExcludeSafeZone(Position center)
        {
            var radius = Math.Min(SafeZoneRadius, spawn.Position.DistanceTo(center) - MinArenaRadius);
            distance = Math.Min(distance, position.DistanceTo(center) - radius);
        }
    }
}
