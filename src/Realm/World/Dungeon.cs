namespace Dawnmere.Realms.World;

/// <summary>A place that each role has for itself, until it has left it or its time is over.</summary>
internal sealed record Dungeon(int ID, int Map, int Level, int EntriesADay, int Boss, TimeSpan Time)
{
    public Award First { get; init; } = new(0, 0, []);

    public Award Later { get; init; } = new(0, 0, []);
}

/// <summary>What one gets when the boss has fallen.</summary>
internal sealed record Award(int Coins, int Experience, List<Pile> Goods);
