namespace Dawnmere.Realms.World;

/// <summary>A map with a separate instance for each hero or team. It closes when all have left, or after the time limit.</summary>
internal sealed record Dungeon(int ID, int MapCode, int MinLevel, int EntriesPerDay, int BossID, TimeSpan TimeLimit)
{
    public DungeonReward FirstReward { get; init; } = new(0, 0, []);

    public DungeonReward RepeatReward { get; init; } = new(0, 0, []);

    /// <summary>Coin multiplier by minimum score, best first.</summary>
    public List<(int MinScore, double Multiplier)> CoinGrades { get; init; } = [];
}

/// <summary>The reward for defeating the boss.</summary>
internal sealed record DungeonReward(int Coins, int Experience, List<ItemStack> Items);
