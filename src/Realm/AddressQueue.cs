namespace Dawnmere.Realms;

/// <summary>What is to be done on a thread for one house, in the order in which it has come. Also what goes on after it has awaited something is paid for by that house.</summary>
internal sealed class AddressQueue(RealmThread thread, AddressBudget house) : SynchronizationContext
{
    public AddressBudget Budget => house;

    /// <summary>The thread's own.</summary>
    public Queue<WorkItem> Items { get; } = [];

    public override void Post(SendOrPostCallback work, object? state) => thread.Post(this, new WorkItem(work, state));
}
