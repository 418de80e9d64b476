namespace Dawnmere.Realms.World;

/// <summary>The area that a monster does not leave. Heroes outside of it cannot damage the monster.</summary>
internal sealed class LeashArea(MonsterDefinition definition, MapInstance map, Spawn spawn)
{
    /// <summary>In cm from the edge of the camp. Elites and bosses get more, because their abilities make heroes step back again and
    /// again.</summary>
    private const int LeashRange = 2000, EliteLeashRange = 3000;

    /// <summary>In cm. Elites and bosses keep away from gates and NPCs, so that they do not attack heroes who arrive or talk there. But
    /// around their camp they always have room to fight, and more of it towards NPCs, because ranged heroes come from there.</summary>
    private const int HavenRadius = 1000, MinArenaAtGates = 1500, MinArenaAtNpcs = 2000;

    /// <summary>The maximum distance from the camp. In a dungeon it covers the whole map.</summary>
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
        foreach (var gate in map.Data.Gates.Values) KeepFrom(gate.Position, MinArenaAtGates);
        foreach (var npc in map.Data.Npcs) KeepFrom(npc.Position, MinArenaAtNpcs);
        return distance;

        void KeepFrom(Position haven, int arena) =>
            distance = Math.Min(distance, position.DistanceTo(haven) - Math.Min(HavenRadius, spawn.Position.DistanceTo(haven) - arena));
    }
}
