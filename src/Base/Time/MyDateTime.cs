namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The device's date and time as read at the start, carried on by a counter that no change of the date touches.</summary>
public static class MyDateTime
{
    /// <summary>The stamps of packets count from here: 1970-01-01 08:00, or an hour beside it in some countries.</summary>
    public static long Before1970Ticks = 621_356_256_000_000_000;

    /// <summary>Milliseconds that only ever grow; tests put their own here.</summary>
    public static Func<long> TickCount { get; set; } = () => Environment.TickCount64;

    public static DateTime StartDateTime { get; private set; }
    public static long StartTickCount { get; private set; }

    public static void Init() => Init(DateTime.Now);

    public static void Init(DateTime now) => (StartDateTime, StartTickCount) = (now, TickCount());

    public static DateTime Now() => StartDateTime.AddMilliseconds(TickCount() - StartTickCount);
}
