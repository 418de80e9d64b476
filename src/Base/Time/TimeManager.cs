namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The server's time, which every rule, countdown and message of the game goes by.</summary>
public static class TimeManager
{
    private static readonly long Year2000 = new DateTime(2000, 1, 1).Ticks;

    private static readonly TimeSpan GoodRoundTrip = TimeSpan.FromSeconds(0.5);

    /// <summary>How long the answer took by which the time is known.</summary>
    private static TimeSpan _bestRoundTrip;

    /// <summary>How far the client's clock is ahead, in ticks of 100 ns; 0 until the server has told its time.</summary>
    public static long LocalTimeSubServerTime { get; set; }

    /// <summary>Between the last question about the time and its answer.</summary>
    public static TimeSpan RoundTripTime { get; private set; }

    /// <summary>Always a date, whatever number a server has told.</summary>
    private static long ServerTicks => Math.Clamp(MyDateTime.Now().Ticks - LocalTimeSubServerTime, 0, DateTime.MaxValue.Ticks);

    /// <summary>Takes the server's answer about its time: role, the time of the question, the server's time. The answer took half
    /// of the time between question and answer. False when it tells nothing.</summary>
    /// <param name="isKnown">It was told before: what was held up on one of the ways would only spoil it.</param>
    public static bool ApplyServerTime(string[]? answer, bool isKnown = false)
    {
        if (answer is not [_, var asked, var server, ..] || !long.TryParse(asked, out var then) || !long.TryParse(server, out var theirs))
            return false;
        var now = MyDateTime.Now().Ticks;
        RoundTripTime = TimeSpan.FromTicks(now - then);
        var ahead = now - (now - then) / 2 - theirs;
        // What no way explains is a clock that was set.
        if (!isKnown || RoundTripTime < GoodRoundTrip || RoundTripTime < _bestRoundTrip || Math.Abs((double)ahead - LocalTimeSubServerTime) > RoundTripTime.Ticks)
            (LocalTimeSubServerTime, _bestRoundTrip) = (ahead, RoundTripTime);
        return true;
    }

    /// <summary>What the server's clock showed when it said so: it cannot be earlier now. A machine that has slept is behind it, and so is
    /// everybody when the server's country goes over to summer time.</summary>
    /// <returns>Whether the time was wrong. It is right but for the way here then, and worth a question.</returns>
    public static bool CorrectIfBehind(long told)
    {
        if (told < ServerTicks + GoodRoundTrip.Ticks || told > DateTime.MaxValue.Ticks)
            return false;
        LocalTimeSubServerTime = MyDateTime.Now().Ticks - told;
        _bestRoundTrip = TimeSpan.MaxValue;
        return true;
    }

    /// <summary>Milliseconds since the year 1.</summary>
    public static long GetCorrectLocalTime() => ServerTicks / TimeSpan.TicksPerMillisecond;

    public static DateTime GetCorrectDateTime() => new(ServerTicks);

    /// <summary>Milliseconds since the year 2000.</summary>
    public static long GetTimeStamp() => (ServerTicks - Year2000) / TimeSpan.TicksPerMillisecond;
}
