using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Realms;

/// <summary>
/// A thread of a realm, so that nothing on it needs a lock. Work that awaits something goes on here. The realm's own work comes first, then that of the
/// house which has had least.
/// </summary>
internal sealed class RealmThread : SynchronizationContext
{
    private readonly object _lock = new();
    private readonly Queue<WorkItem> _serverWork = [];

    private readonly ConditionalWeakTable<AddressBudget, AddressQueue> _queues = [];

    /// <summary>Those for whom there is something to do.</summary>
    private readonly List<AddressQueue> _queuesWithWork = [];

    private readonly TimeProvider _time;
    private readonly Thread _thread;
    private bool _isEnding;

    public RealmThread(string name, TimeProvider time)
    {
        this._time = time;
        _thread = new Thread(Run) { Name = name, IsBackground = true };
        _thread.Start();
    }

    /// <summary>Where that is done which is done for a house.</summary>
    public AddressQueue QueueFor(AddressBudget house) => _queues.GetValue(house, one => new AddressQueue(this, one));

    public override void Post(SendOrPostCallback work, object? state) => Post(null, new WorkItem(work, state));

    /// <param name="row">None for the realm itself.</param>
    public void Post(AddressQueue? row, WorkItem work)
    {
        lock (_lock)
        {
            // With the realm ends all that was still going on.
            if (_isEnding)
                return;
            if (row?.Items.Count == 0) _queuesWithWork.Add(row);
            (row?.Items ?? _serverWork).Enqueue(work);
            Monitor.Pulse(_lock);
        }
    }

    /// <summary>Does this again and again until the realm ends.</summary>
    public void RunEvery(TimeSpan span, Action work) => this.Post(async () =>
    {
        // The next time counts from this one, not from the end of the work.
        var next = Task.Delay(span, _time);
        while (true)
        {
            await next;
            next = Task.Delay(span, _time);
            var begun = Stopwatch.GetTimestamp();
            Execute(new WorkItem(_ => work(), null));
            // Too slow for its span it leaves the others as much time as it takes: else nobody would be answered any more, and nothing saved.
            // A clock that somebody sets by hand waits for the work, and would run on without it meanwhile.
            if (_time == TimeProvider.System && Stopwatch.GetElapsedTime(begun) is var taken && taken > span) next = Task.Delay(taken);
        }
    });

    /// <summary>Ends after the work that was posted before.</summary>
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
        while (Next() is var (row, work))
        {
            SetSynchronizationContext(row ?? (SynchronizationContext)this);
            var begun = Stopwatch.GetTimestamp();
            Execute(work);
            row?.Budget.Pay(Stopwatch.GetElapsedTime(begun));
        }
    }

    /// <summary>Waits until there is something to do.</summary>
    /// <returns>Also for whom; nothing at the end.</returns>
    private (AddressQueue? Row, WorkItem Work)? Next()
    {
        lock (_lock)
            while (true)
            {
                if (_serverWork.TryDequeue(out var next))
                    return (null, next);
                AddressQueue? first = null;
                foreach (var row in _queuesWithWork)
                    if (first == null || row.Budget.PaidOffAt < first.Budget.PaidOffAt) first = row;
                if (first == null && _isEnding)
                    return null;
                if (first == null)
                {
                    Monitor.Wait(_lock);
                }
                else if (!_isEnding && first.Budget.WaitTime is { Ticks: > 0 } rest)
                {
                    Monitor.Wait(_lock, (int)Math.Ceiling(rest.TotalMilliseconds));
                }
                else
                {
                    next = first.Items.Dequeue();
                    if (first.Items.Count == 0) _queuesWithWork.Remove(first);
                    return (first, next);
                }
            }
    }

    /// <summary>One piece of work that fails must not end the realm for everybody.</summary>
    private static void Execute(WorkItem work)
    {
        try
        {
            work.Callback(work.State);
        }
        catch (Exception e)
        {
            OBDebug.LogException(e);
        }
    }
}

internal readonly record struct WorkItem(SendOrPostCallback Callback, object? State);
