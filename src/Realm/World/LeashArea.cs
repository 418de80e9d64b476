namespace Dawnmere.Realms.World;

/// <summary>Where a monster may go, and so where it can be fought.</summary>
internal sealed class LeashArea(MonsterDefinition definition, MapInstance map, Spawn spawn)
{
    /// <summary>How far from its camp it follows. Great ones ask their foes to step back again and again.</summary>
    private const int LeashRange = 2000, EliteLeashRange = 3000;

    /// <summary>So near to a gate or a villager nobody meets a great one: who arrives there, or reads what he is told, has not asked for it. But so far
    /// from its home it has room to fight, whatever lies there, and more towards villagers: whoever shoots comes from them.</summary>
    private const int HavenRadius = 1000, MinArenaAtGates = 1500, MinArenaAtNpcs = 2000;

    /// <summary>How far from home it follows; in a dungeon, whose guests have come for it, to the door.</summary>
    public int Range => map.Dungeon != null ? 2 * map.Data.Size * MapData.CellSize
        : spawn.Radius + (definition.IsElite ? EliteLeashRange : LeashRange);

    public bool Contains(Position position) => DistanceToEdge(position) >= 0;

    /// <summary>How far it is from there to the end of the country; less than nothing outside.</summary>
    public double DistanceToEdge(Position position)
    {
        var distance = Range - position.DistanceTo(spawn.Position);
        if (map.Dungeon != null || !definition.IsElite)
            return distance;
        foreach (var gate in map.Data.Gates.Values) KeepFrom(gate.Position, MinArenaAtGates);
        foreach (var npc in map.Data.Npcs) KeepFrom(npc.Position, MinArenaAtNpcs);
        return distance;

        void KeepFrom(Position haven, int arena) =>
            distance = Math.Min(distance, position.DistanceTo(haven) - Math.Min(HavenRadius, spawn.Position.DistanceTo(haven) - arena));
    }
}
