namespace Dawnmere.Bench;

/// <summary>A fixed amount of work like that of a server: distances, lists and strings. Results are given relative to its time, so that
/// they do not depend on the speed and load of the machine.</summary>
internal sealed class ReferenceWork : IDisposable
{
    public const string Thread = "plain work";

    private const int Searches = 80, ComparisonsPerSearch = 150, Actors = 40_000;

    private readonly SemaphoreSlim _due = new(0), _done = new(0);
    private readonly Dictionary<int, Actor> _actors = Enumerable.Range(0, Actors)
        .ToDictionary(static i => i, static i => new Actor(i, i * 7919L % 1000, i * 6007L % 1000));
    private volatile bool _isOver;
    private int _at;

    public ReferenceWork() => new Thread(Run) { Name = Thread, IsBackground = true }.Start();

    /// <summary>Runs a step on the reference thread and waits for it.</summary>
    public void Step()
    {
        _due.Release();
        _done.Wait();
    }

    public void Dispose()
    {
        _isOver = true;
        _due.Release();
    }

    private void Run()
    {
        for (_due.Wait(); !_isOver; _due.Wait())
        {
            for (var i = 0; i < Searches; i++)
            {
                Search(_actors[i * 31 % Actors]);
                // Like each sent packet, this may have to wake up a thread on an idle machine.
                ThreadPool.QueueUserWorkItem(static _ => { });
                // Let other threads use this core, as the server does between two packets.
                System.Threading.Thread.Yield();
            }
            _done.Release();
        }
    }

    private List<string> Search(Actor from)
    {
        var near = new List<string>();
        for (var look = 0; look < ComparisonsPerSearch; look++)
        {
            _at = (_at + 7919) % Actors;
            var other = _actors[_at];
            if (Math.Sqrt(Math.Pow(other.X - from.X, 2) + Math.Pow(other.Y - from.Y, 2)) < 30) near.Add($"{other.ID}:{other.X}:{other.Y}");
        }
        return near;
    }

    private sealed record Actor(int ID, long X, long Y);
}
