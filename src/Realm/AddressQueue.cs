namespace Dawnmere.Realms;

/// <summary>Queued work for one IP address on a thread. Work that awaits something continues in the same queue, so its CPU time is charged
/// to the same address.</summary>
internal sealed class AddressQueue(RealmThread thread, AddressBudget budget) : SynchronizationContext
{
    public AddressBudget Budget => budget;

    /// <summary>Only <see cref="RealmThread"/> may use it, because it holds the lock.</summary>
    public Queue<WorkItem> Items { get; } = [];

    public override void Post(SendOrPostCallback work, object? state) => thread.Post(this, new WorkItem(work, state));
}
