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

/// <summary>Named cooldowns of some seconds that block repeated actions. They use the monotonic clock.</summary>
public sealed class TimeMark
{
    private readonly Dictionary<TimeMarkTypes, long> _marks = [];

    private TimeMark() { }

    public static TimeMark Instance { get; } = new();

    public static void Mark(TimeMarkTypes type, double seconds) => Instance.MarkEx(type, seconds);

    /// <summary>Removes all marks, so that none carries over into the next game.</summary>
    public static void ClearAll() => Instance._marks.Clear();

    /// <summary>Whether the mark is running.</summary>
    public static bool Is(TimeMarkTypes type) => Instance.IsEx(type);

    public void MarkEx(TimeMarkTypes type, double seconds) => _marks[type] = MyDateTime.TickCount() + (long)(seconds * 1000);

    public bool IsEx(TimeMarkTypes type) => TimeLeft(type) > TimeSpan.Zero;

    /// <summary>Whether the mark was set and has run out.</summary>
    public static bool IsCDInTime(int type) => Instance.TimeLeft((TimeMarkTypes)type) < TimeSpan.Zero;

    /// <summary>Whether the mark is running. `seconds` is the time left, rounded up.</summary>
    public bool IsCDOutTime(TimeMarkTypes type, out int seconds)
    {
        var left = TimeLeft(type) ?? TimeSpan.Zero;
        seconds = left > TimeSpan.Zero ? (int)Math.Ceiling(left.TotalSeconds) : 0;
        return left > TimeSpan.Zero;
    }

    private TimeSpan? TimeLeft(TimeMarkTypes type) =>
        _marks.TryGetValue(type, out var end) ? TimeSpan.FromMilliseconds(end - MyDateTime.TickCount()) : null;
}
