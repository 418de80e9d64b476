namespace Dawnmere.Widgets;

/// <summary>What the player was busy with until just now: a press that comes too late is still meant for it. For how long decides whose hand has ended it.</summary>
public sealed class InputGrace(double lasts)
{
    /// <summary>Seconds for the second press of a hand in haste, for one more page that never came, and for what came or went by itself.</summary>
    public const double DoubleClickTime = 0.4, PageTurnTime = 0.8, SurpriseTime = 1;

    private double _start = double.MinValue;

    /// <summary>0 when the player has gone on to something else.</summary>
    public double Duration { get; set; } = lasts;

    public object? Target { get; private set; }

    /// <summary>A press came at any time since the last frame, and what opens may take a long one.</summary>
    public bool IsActive => Duration > 0 && GameTime.RealTime - GameTime.RealDelta < _start + Duration;

    public void Start(object? of) => (Target, _start) = (of, GameTime.RealTime);
}
