namespace Dawnmere.Widgets;

/// <summary>For a short time after a panel or object has closed or changed, clicks still count for it. So a click that comes slightly too
/// late does not hit what appears behind. The duration depends on the cause.</summary>
public sealed class InputGrace(double duration)
{
    /// <summary>After a click, in seconds: a second click of a double click may follow.</summary>
    public const double DoubleClickTime = 0.4;

    /// <summary>After a key press that opened or closed something, in seconds: the player may press the key twice, or hold it.</summary>
    public const double PageTurnTime = 0.8;

    /// <summary>How long input is ignored after something has appeared or closed by itself, in seconds.</summary>
    public const double SurpriseTime = 1;

    private double _start = double.MinValue;

    /// <summary>In seconds. 0 ends the grace time.</summary>
    public double Duration { get; set; } = duration;

    public object? Target { get; private set; }

    /// <summary>Whether clicks still count for <see cref="Target"/>. The length of the last frame is added, because the click may have come
    /// at its start.</summary>
    public bool IsActive => Duration > 0 && GameTime.RealTime - GameTime.RealDelta < _start + Duration;

    public void Start(object? of) => (Target, _start) = (of, GameTime.RealTime);
}
