using ZaVidaRideva.GameEngine.Network.Tools;

namespace Dawnmere.Base;

public enum TimeMarkTypes
{
    None,
    TopIconBottomShrinking,
    GFyingImageEx,
    DianPuFaBu,
    DragonEmpireFamilyRecord,
    DisableInput,
}

/// <summary>Marks that run for some seconds and block a repeat meanwhile. They run by the time that only ever grows.</summary>
public sealed class TimeMark
{
    private readonly Dictionary<TimeMarkTypes, long> _marks = [];

    private TimeMark() { }

    public static TimeMark Instance { get; } = new();

    public static void Mark(TimeMarkTypes type, double seconds) => Instance.MarkEx(type, seconds);

    /// <summary>The next game begins without any.</summary>
    public static void ClearAll() => Instance._marks.Clear();

    /// <summary>Whether the mark is running.</summary>
    public static bool Is(TimeMarkTypes type) => Instance.IsEx(type);

    public void MarkEx(TimeMarkTypes type, double seconds) => _marks[type] = MyDateTime.TickCount() + (long)(seconds * 1000);

    public bool IsEx(TimeMarkTypes type) => TimeLeft(type) > TimeSpan.Zero;

    /// <summary>Whether there was a mark and it has ended.</summary>
    public static bool IsCDInTime(int type) => Instance.TimeLeft((TimeMarkTypes)type) < TimeSpan.Zero;

    /// <summary>Whether the mark is running, and for how many seconds yet, rounded up.</summary>
    public bool IsCDOutTime(TimeMarkTypes type, out int seconds)
    {
        var left = TimeLeft(type) ?? TimeSpan.Zero;
        seconds = left > TimeSpan.Zero ? (int)Math.Ceiling(left.TotalSeconds) : 0;
        return left > TimeSpan.Zero;
    }

    private TimeSpan? TimeLeft(TimeMarkTypes type) => _marks.TryGetValue(type, out var end) ? TimeSpan.FromMilliseconds(end - MyDateTime.TickCount()) : null;
}
