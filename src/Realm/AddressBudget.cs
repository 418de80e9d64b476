using System.Diagnostics;
using System.Net;

namespace Dawnmere.Realms;

/// <summary>The CPU time of all connections from one IP address. An address that has used too much has to wait, so that it cannot slow down
/// the others. There are no limits while the server is closed to other machines.</summary>
internal sealed class AddressBudget(IPAddress address, ConnectionListener listener)
{
    /// <summary>An address may use one quarter of the CPU time.</summary>
    private const int CpuShareDivisor = 4;

    /// <summary>How far <see cref="PaidOffAt"/> may lie in the future before the address has to wait, in timestamp units. 4 s stand for 1 s
    /// of CPU time.</summary>
    private static readonly long BurstAllowance = 4 * Stopwatch.Frequency;

    private readonly Lock _lock = new();
    private long _paidOffAt;

    public IPAddress Address => address;

    /// <summary>The number of open connections. <see cref="ConnectionListener"/> updates it.</summary>
    public int ConnectionCount { get; set; }

    /// <summary>The timestamp at which the address will have paid off the CPU time that it has used. The address with the earliest one is
    /// served first.</summary>
    public long PaidOffAt => Volatile.Read(ref _paidOffAt);

    /// <summary>Whether the address has neither connections nor debts.</summary>
    public bool CanBeRemoved => ConnectionCount == 0 && PaidOffAt <= Stopwatch.GetTimestamp();

    /// <summary>How long the address has to wait before it is served again.</summary>
    public TimeSpan WaitTime => WaitTimeFor(PaidOffAt);

    /// <summary>Charges CPU time, and waits if the address had already used too much. For work on other threads than
    /// <see cref="RealmThread"/>, which does both by itself.</summary>
    public Task PayAndWait(TimeSpan cost)
    {
        var wait = WaitTimeFor(Pay(cost));
        return wait > TimeSpan.Zero ? Task.Delay(wait) : Task.CompletedTask;
    }

    /// <summary>Charges CPU time.</summary>
    /// <returns><see cref="PaidOffAt"/> before this charge, or the current time if the address had no debt.</returns>
    public long Pay(TimeSpan cost)
    {
        lock (_lock)
        {
            var before = Math.Max(_paidOffAt, Stopwatch.GetTimestamp());
            _paidOffAt = before + (long)(cost.TotalSeconds * CpuShareDivisor * Stopwatch.Frequency);
            return before;
        }
    }

    private TimeSpan WaitTimeFor(long paidOffAt)
    {
        var wait = paidOffAt - BurstAllowance - Stopwatch.GetTimestamp();
        return listener.IsOpen && wait > 0 ? Stopwatch.GetElapsedTime(0, wait) : TimeSpan.Zero;
    }
}
