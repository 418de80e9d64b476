namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The local date and time. It is read once at the start and then advanced by a monotonic clock, so later changes of the system
/// clock have no effect.</summary>
public static class MyDateTime
{
    /// <summary>Zero point of the time stamps in packets, in 100 ns ticks: 1970-01-01 08:00 local time. For some countries it is an hour
    /// earlier or later.</summary>
    public static long Before1970Ticks = 621_356_256_000_000_000;

    /// <summary>Monotonic clock in ms. Tests replace it.</summary>
    public static Func<long> TickCount { get; set; } = () => Environment.TickCount64;

    public static DateTime StartDateTime { get; private set; }
    public static long StartTickCount { get; private set; }

    public static void Init() => Init(DateTime.Now);

    public static void Init(DateTime now) => (StartDateTime, StartTickCount) = (now, TickCount());

    public static DateTime Now() => StartDateTime.AddMilliseconds(TickCount() - StartTickCount);
}
