using System.Collections.Concurrent;

namespace Dawnmere.Realms;

/// <summary>
/// The one thread on which a realm lives, so that nothing in it needs a lock. Work that awaits something goes on here.
/// </summary>
internal sealed class RealmThread : SynchronizationContext
{
    private readonly BlockingCollection<(SendOrPostCallback Work, object? State)> waiting = [];
    private readonly TimeProvider time;
    private readonly Thread thread;

    public RealmThread(TimeProvider time)
    {
        this.time = time;
        thread = new Thread(Run) { Name = "realm", IsBackground = true };
        thread.Start();
    }

    public void Post(Action work) => Post(_ => work(), null);

    public override void Post(SendOrPostCallback work, object? state)
    {
        try
        {
            waiting.Add((work, state));
        }
        catch (InvalidOperationException)
        {
            // The realm has ended, and with it all that was still going on.
        }
    }

    /// <summary>Does this again and again until the realm ends.</summary>
    public void Every(TimeSpan span, Action work) => Post(async () =>
    {
        // The next time counts from this one, not from the end of the work.
        var next = Task.Delay(span, time);
        while (true)
        {
            await next;
            next = Task.Delay(span, time);
            Do(_ => work(), null);
        }
    });

    /// <summary>Ends after the work that was posted before.</summary>
    public void End()
    {
        waiting.CompleteAdding();
        thread.Join();
    }

    private void Run()
    {
        SetSynchronizationContext(this);
        foreach (var (work, state) in waiting.GetConsumingEnumerable()) Do(work, state);
    }

    /// <summary>One piece of work that fails must not end the realm for everybody.</summary>
    private static void Do(SendOrPostCallback work, object? state)
    {
        try
        {
            work(state);
        }
        catch (Exception e)
        {
            OBDebug.LogException(e);
        }
    }
}
