namespace Dawnmere.Realms.World;

/// <summary>A map with a separate instance for each hero or team. It closes when all have left, or after the time limit.</summary>
internal sealed record Dungeon(int ID, int MapCode, int MinLevel, int EntriesPerDay, int BossID, TimeSpan TimeLimit)
{
    public Award FirstAward { get; init; } = new(0, 0, []);

    public Award RepeatAward { get; init; } = new(0, 0, []);

    /// <summary>Coin multiplier by minimum score, best first.</summary>
    public List<(int Least, double Coins)> CoinGrades { get; init; } = [];
}

/// <summary>The reward for defeating the boss.</summary>
internal sealed record Award(int Coins, int Experience, List<ItemStack> Goods);
