namespace Dawnmere.Realms.World;

/// <summary>Where a monster may go, and so where it can be fought.</summary>
internal sealed class LeashArea(MonsterDefinition kind, MapInstance ground, Spawn home)
{
    /// <summary>How far from its camp it follows. Great ones ask their foes to step back again and again.</summary>
    private const int Leash = 2000, LongLeash = 3000;

    /// <summary>So near to a gate or a villager nobody meets a great one: who arrives there, or reads what he is told, has not asked for it. But so far
    /// from its home it has room to fight, whatever lies there, and more towards villagers: whoever shoots comes from them.</summary>
    private const int Threshold = 1000, Arena = 1500, ArenaByVillagers = 2000;

    /// <summary>How far from home it follows; in a dungeon, whose guests have come for it, to the door.</summary>
    public int Range => ground.Dungeon != null ? 2 * ground.Land.Size * MapData.CellSize : home.Radius + (kind.IsGreat ? LongLeash : Leash);

    public bool Contains(Position place) => Leeway(place) >= 0;

    /// <summary>How far it is from there to the end of the country; less than nothing outside.</summary>
    public double Leeway(Position place)
    {
        var leeway = Range - place.To(home.At);
        if (ground.Dungeon != null || !kind.IsGreat)
            return leeway;
        foreach (var gate in ground.Land.Gates.Values) KeepFrom(gate.At, Arena);
        foreach (var villager in ground.Land.Villagers) KeepFrom(villager.At, ArenaByVillagers);
        return leeway;

        void KeepFrom(Position haven, int arena) => leeway = Math.Min(leeway, place.To(haven) - Math.Min(Threshold, home.At.To(haven) - arena));
    }
}
