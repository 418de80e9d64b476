namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The server's time, as far as the client knows it.</summary>
public static class TimeManager
{
    private static readonly long Year2000 = new DateTime(2000, 1, 1).Ticks;

    private static readonly TimeSpan GoodRoundTrip = TimeSpan.FromSeconds(0.5);

    /// <summary>Round trip of the answer that the current time is based on. The shorter it was, the more exact is the time.</summary>
    private static TimeSpan _bestRoundTrip;

    /// <summary>How far the client's clock is ahead of the server's, in 100 ns ticks. 0 until the server has sent its time.</summary>
    public static long LocalTimeSubServerTime { get; set; }

    /// <summary>Round trip of the latest time request.</summary>
    public static TimeSpan RoundTripTime { get; private set; }

    /// <summary>The server's time in ticks, clamped to a valid date because the server may send any number.</summary>
    private static long ServerTicks => Math.Clamp(MyDateTime.Now().Ticks - LocalTimeSubServerTime, 0, DateTime.MaxValue.Ticks);

    /// <summary>Applies the server's answer to a time request: role, time of the request, server time. Assumes that the request took half
    /// of the round trip. Returns false if the answer is malformed.</summary>
    /// <param name="isKnown">The server's time is known already. Then a slow answer only counts if it is the fastest so far or shows that a
    /// clock was changed.</param>
    public static bool ApplyServerTime(string[]? answer, bool isKnown = false)
    {
        if (answer is not [_, var requestText, var serverText, ..] || !long.TryParse(requestText, out var requestTicks)
            || !long.TryParse(serverText, out var serverTicks))
            return false;
        var now = MyDateTime.Now().Ticks;
        RoundTripTime = TimeSpan.FromTicks(now - requestTicks);
        var ahead = now - (now - requestTicks) / 2 - serverTicks;
        // A difference longer than the round trip cannot come from a delay: one of the clocks was changed.
        if (!isKnown || RoundTripTime < GoodRoundTrip || RoundTripTime < _bestRoundTrip
            || Math.Abs((double)ahead - LocalTimeSubServerTime) > RoundTripTime.Ticks)
            (LocalTimeSubServerTime, _bestRoundTrip) = (ahead, RoundTripTime);
        return true;
    }

    /// <summary>Corrects the clock if it is behind the time stamp of a server message. That happens after the computer has slept, or when
    /// the server's clock was set forward.</summary>
    /// <returns>Whether the clock was behind. It is still off by the message's travel time then, so request the exact time.</returns>
    public static bool CorrectIfBehind(long serverTicks)
    {
        if (serverTicks < ServerTicks + GoodRoundTrip.Ticks || serverTicks > DateTime.MaxValue.Ticks)
            return false;
        LocalTimeSubServerTime = MyDateTime.Now().Ticks - serverTicks;
        _bestRoundTrip = TimeSpan.MaxValue;
        return true;
    }

    /// <summary>Milliseconds since the year 1.</summary>
    public static long GetCorrectLocalTime() => ServerTicks / TimeSpan.TicksPerMillisecond;

    public static DateTime GetCorrectDateTime() => new(ServerTicks);

    /// <summary>Milliseconds since the year 2000.</summary>
    public static long GetTimeStamp() => (ServerTicks - Year2000) / TimeSpan.TicksPerMillisecond;
}
