namespace ZaVidaRideva.GameEngine.Network.Tools;

/// <summary>The server's time, as far as the client knows it.</summary>
[Pending]
public static partial class TimeManager
{
    public static long GetCorrectLocalTime() => GetCorrectDateTime().Ticks / TimeSpan.TicksPerMillisecond;

    public static DateTime GetCorrectDateTime() => DateTime.Now;
}
