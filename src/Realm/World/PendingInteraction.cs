namespace Dawnmere.Realms.World;

/// <summary>What a hero is gathering, lighting or looting.</summary>
internal sealed record PendingInteraction(int TargetID, TimeSpan StartedAt)
{
    /// <summary>The plant if a teammate finished gathering it first. The hero still gets it when his time is over.</summary>
    public Monster? SharedPlant { get; set; }
}
