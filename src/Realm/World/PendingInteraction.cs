namespace Dawnmere.Realms.World;

/// <summary>What a hero is gathering, lighting or looting.</summary>
internal sealed record PendingInteraction(int TargetID, TimeSpan StartedAt)
{
    /// <summary>The plant if a teammate has finished gathering it first. The hero still gets it when his own time is over.</summary>
    public Monster? SharedPlant { get; set; }
}
