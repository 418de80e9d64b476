namespace Dawnmere.Realms.World;

/// <summary>A place that each role or team has for itself, until all have left it or its time is over.</summary>
internal sealed record Dungeon(int ID, int MapCode, int MinLevel, int EntriesPerDay, int BossID, TimeSpan TimeLimit)
{
    public Award FirstAward { get; init; } = new(0, 0, []);

    public Award RepeatAward { get; init; } = new(0, 0, []);

    /// <summary>From which score on, the best first, one gets how many times as many coins.</summary>
    public List<(int Least, double Coins)> CoinGrades { get; init; } = [];
}

/// <summary>What one gets when the boss has fallen.</summary>
internal sealed record Award(int Coins, int Experience, List<ItemStack> Goods);
