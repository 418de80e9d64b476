using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Realms;

/// <summary>
/// A thread of a realm, so that nothing on it needs a lock. Work that awaits something goes on here. The realm's own work comes first, then that of the
/// house which has had least.
/// </summary>
internal sealed class RealmThread : SynchronizationContext
{
    private readonly object gate = new();
    private readonly Queue<Work> own = [];

    private readonly ConditionalWeakTable<House, Row> rows = [];

    /// <summary>Those for whom there is something to do.</summary>
    private readonly List<Row> waiting = [];

    private readonly TimeProvider time;
    private readonly Thread thread;
    private bool isEnding;

    public RealmThread(string name, TimeProvider time)
    {
        this.time = time;
        thread = new Thread(Run) { Name = name, IsBackground = true };
        thread.Start();
    }

    /// <summary>Where that is done which is done for a house.</summary>
    public Row For(House house) => rows.GetValue(house, one => new Row(this, one));

    public override void Post(SendOrPostCallback work, object? state) => Post(null, new Work(work, state));

    /// <param name="row">None for the realm itself.</param>
    public void Post(Row? row, Work work)
    {
        lock (gate)
        {
            // With the realm ends all that was still going on.
            if (isEnding)
                return;
            if (row?.Waiting.Count == 0) waiting.Add(row);
            (row?.Waiting ?? own).Enqueue(work);
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Does this again and again until the realm ends.</summary>
    public void Every(TimeSpan span, Action work) => this.Post(async () =>
    {
        // The next time counts from this one, not from the end of the work.
        var next = Task.Delay(span, time);
        while (true)
        {
            await next;
            next = Task.Delay(span, time);
            var begun = Stopwatch.GetTimestamp();
            Do(new Work(_ => work(), null));
            // Too slow for its span it leaves the others as much time as it takes: else nobody would be answered any more, and nothing saved.
            // A clock that somebody sets by hand waits for the work, and would run on without it meanwhile.
            if (time == TimeProvider.System && Stopwatch.GetElapsedTime(begun) is var taken && taken > span) next = Task.Delay(taken);
        }
    });

    /// <summary>Ends after the work that was posted before.</summary>
    public void End()
    {
        lock (gate)
        {
            isEnding = true;
            Monitor.Pulse(gate);
        }
        thread.Join();
    }

    private void Run()
    {
        while (Next() is var (row, work))
        {
            SetSynchronizationContext(row ?? (SynchronizationContext)this);
            var begun = Stopwatch.GetTimestamp();
            Do(work);
            row?.House.Pay(Stopwatch.GetElapsedTime(begun));
        }
    }

    /// <summary>Waits until there is something to do.</summary>
    /// <returns>Also for whom; nothing at the end.</returns>
    private (Row? Row, Work Work)? Next()
    {
        lock (gate)
            while (true)
            {
                if (own.TryDequeue(out var next))
                    return (null, next);
                Row? first = null;
                foreach (var row in waiting)
                    if (first == null || row.House.Even < first.House.Even) first = row;
                if (first == null && isEnding)
                    return null;
                if (first == null)
                {
                    Monitor.Wait(gate);
                }
                else if (!isEnding && first.House.Rest is { Ticks: > 0 } rest)
                {
                    Monitor.Wait(gate, (int)Math.Ceiling(rest.TotalMilliseconds));
                }
                else
                {
                    next = first.Waiting.Dequeue();
                    if (first.Waiting.Count == 0) waiting.Remove(first);
                    return (first, next);
                }
            }
    }

    /// <summary>One piece of work that fails must not end the realm for everybody.</summary>
    private static void Do(Work work)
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

internal readonly record struct Work(SendOrPostCallback Callback, object? State);
