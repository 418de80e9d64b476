namespace Dawnmere.Realms.World;

/// <summary>What somebody picks, lights or searches, and since when.</summary>
internal sealed record PendingInteraction(int TargetID, TimeSpan StartedAt)
{
    /// <summary>The plant, once a friend at his side has picked it: it stands for him until he has it too, or lets go.</summary>
    public Monster? SharedPlant { get; set; }
}
