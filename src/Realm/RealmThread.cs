using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Realms;

/// <summary>A thread with work queues, so that the server's data needs no locks. Awaited work continues on the same thread. The server's
/// own work comes first, then that of the IP address with the earliest <see cref="AddressBudget.PaidOffAt"/>.</summary>
internal sealed class RealmThread : SynchronizationContext
{
    /// <summary>Not a <see cref="Lock"/>, because the thread also uses it with <see cref="Monitor"/> to wait for work.</summary>
    private readonly object _lock = new();
    private readonly Queue<WorkItem> _serverWork = [];
    private readonly ConditionalWeakTable<AddressBudget, AddressQueue> _queues = [];
    private readonly List<AddressQueue> _queuesWithWork = [];
    private readonly TimeProvider _time;
    private readonly Thread _thread;
    private bool _isEnding;

    public RealmThread(string name, TimeProvider time)
    {
        _time = time;
        _thread = new Thread(Run) { Name = name, IsBackground = true };
        _thread.Start();
    }

    /// <summary>Returns the queue for the work of an IP address.</summary>
    public AddressQueue QueueFor(AddressBudget budget) => _queues.GetValue(budget, key => new AddressQueue(this, key));

    public override void Post(SendOrPostCallback work, object? state) => Post(null, new WorkItem(work, state));

    /// <param name="queue">Null for the server's own work.</param>
    public void Post(AddressQueue? queue, WorkItem work)
    {
        lock (_lock)
        {
            if (_isEnding) return;
            if (queue == null)
            {
                _serverWork.Enqueue(work);
            }
            else
            {
                if (queue.Items.Count == 0) _queuesWithWork.Add(queue);
                queue.Items.Enqueue(work);
            }
            Monitor.Pulse(_lock);
        }
    }

    /// <summary>Runs work at a fixed interval until the thread ends.</summary>
    public void RunEvery(TimeSpan interval, Action work) => this.Post(async () =>
    {
        // The next run counts from the start of this one, not from its end.
        var next = Task.Delay(interval, _time);
        while (true)
        {
            await next;
            next = Task.Delay(interval, _time);
            var start = Stopwatch.GetTimestamp();
            Execute(new WorkItem(_ => work(), null));
            var duration = Stopwatch.GetElapsedTime(start);
            // After work that took longer than its interval, pause for as long as it took, so that requests and saves get their turn. Not
            // with the clock of a test, because the test waits for the work.
            if (_time == TimeProvider.System && duration > interval) next = Task.Delay(duration);
        }
    });

    /// <summary>Finishes the work that is already queued, then ends the thread.</summary>
    public void End()
    {
        lock (_lock)
        {
            _isEnding = true;
            Monitor.Pulse(_lock);
        }
        _thread.Join();
    }

    private void Run()
    {
        while (WaitForWork() is var (queue, work))
        {
            SetSynchronizationContext(queue ?? (SynchronizationContext)this);
            var start = Stopwatch.GetTimestamp();
            Execute(work);
            queue?.Budget.Pay(Stopwatch.GetElapsedTime(start));
        }
    }

    /// <summary>Waits for the next work.</summary>
    /// <returns>The work and its queue, which is null for the server's own work. Nothing if the thread has to end.</returns>
    private (AddressQueue? Queue, WorkItem Work)? WaitForWork()
    {
        lock (_lock)
            while (true)
            {
                if (_serverWork.TryDequeue(out var work))
                    return (null, work);
                if (_queuesWithWork.MinBy(static queue => queue.Budget.PaidOffAt) is not { } next)
                {
                    if (_isEnding)
                        return null;
                    Monitor.Wait(_lock);
                    continue;
                }
                var wait = next.Budget.WaitTime;
                if (!_isEnding && wait > TimeSpan.Zero)
                {
                    Monitor.Wait(_lock, (int)Math.Ceiling(wait.TotalMilliseconds));
                    continue;
                }
                work = next.Items.Dequeue();
                if (next.Items.Count == 0) _queuesWithWork.Remove(next);
                return (next, work);
            }
    }

    /// <summary>Logs exceptions, so that one failure does not stop the server.</summary>
    private static void Execute(WorkItem work)
    {
        try
        {
            work.Callback(work.State);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}

internal readonly record struct WorkItem(SendOrPostCallback Callback, object? State);
