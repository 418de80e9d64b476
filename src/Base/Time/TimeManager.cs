namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The server's time, which every rule, countdown and message of the game goes by.</summary>
public static class TimeManager
{
    private static readonly long Year2000 = new DateTime(2000, 1, 1).Ticks;

    /// <summary>How far the client's clock is ahead, in ticks of 100 ns; 0 until the server has told its time.</summary>
    public static long LocalTimeSubServerTime { get; set; }

    /// <summary>Always a date, whatever number a server has told.</summary>
    private static long ServerTicks => Math.Clamp(MyDateTime.Now().Ticks - LocalTimeSubServerTime, 0, DateTime.MaxValue.Ticks);

    /// <summary>Milliseconds since the year 1.</summary>
    public static long GetCorrectLocalTime() => ServerTicks / TimeSpan.TicksPerMillisecond;

    public static DateTime GetCorrectDateTime() => new(ServerTicks);

    /// <summary>Milliseconds since the year 2000.</summary>
    public static long GetTimeStamp() => (ServerTicks - Year2000) / TimeSpan.TicksPerMillisecond;
}
