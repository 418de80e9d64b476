using System.Diagnostics;
using System.Net;

namespace Dawnmere.Realms;

/// <summary>All who come from one address, over however many lines. Whatever the realm does for them they pay for with time: a house has a share of it, of which
/// it may save some up. Who has used his waits, and the others notice nothing.</summary>
/// <param name="door">While it is closed there is only one.</param>
internal sealed class AddressBudget(IPAddress address, ConnectionListener door)
{
    /// <summary>One part in so many. Five who fight in one house need a hundredth of it.</summary>
    private const int CpuShareDivisor = 4;

    /// <summary>So much later than it has come a house may have to wait for what it has had. That lets five log in at once, and a halted line tell all that it has kept.</summary>
    private static readonly long BurstAllowance = 4 * Stopwatch.Frequency;

    private readonly Lock _lock = new();
    private long _paidOffAt;

    public IPAddress Address => address;

    /// <summary>How many there are now. The door counts them.</summary>
    public int ConnectionCount { get; set; }

    /// <summary>When it has made up for all that it has had. Whoever is earlier comes first.</summary>
    public long PaidOffAt => Volatile.Read(ref _paidOffAt);

    /// <summary>Nobody remembers anything of it.</summary>
    public bool CanBeRemoved => ConnectionCount == 0 && PaidOffAt <= Stopwatch.GetTimestamp();

    /// <summary>How long it has to wait before anything else is done for it.</summary>
    public TimeSpan WaitTime => WaitTimeFor(PaidOffAt);

    /// <summary>Pays, and waits for its turn. For what is done beside the realm's threads.</summary>
    public Task PayAndWait(TimeSpan price) => WaitTimeFor(Pay(price)) is { Ticks: > 0 } rest ? Task.Delay(rest) : Task.CompletedTask;

    /// <returns>When it had made up for all before that.</returns>
    public long Pay(TimeSpan cost)
    {
        lock (_lock)
        {
            var before = Math.Max(_paidOffAt, Stopwatch.GetTimestamp());
            _paidOffAt = before + (long)(cost.TotalSeconds * CpuShareDivisor * Stopwatch.Frequency);
            return before;
        }
    }

    private TimeSpan WaitTimeFor(long time) => door.IsOpen && time - BurstAllowance - Stopwatch.GetTimestamp() is > 0 and var left ? Stopwatch.GetElapsedTime(0, left) : TimeSpan.Zero;
}
