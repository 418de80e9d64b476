namespace Dawnmere.Widgets;

/// <summary>What the player was busy with until just now: a press that comes too late is still meant for it. For how long decides whose hand has ended it.</summary>
public sealed class InputGrace(double lasts)
{
    /// <summary>Seconds for the second press of a hand in haste, for one more page that never came, and for what came or went by itself.</summary>
    public const double Twice = 0.4, OneMore = 0.8, Surprise = 1;

    private double _since = double.MinValue;

    /// <summary>0 when the player has gone on to something else.</summary>
    public double Lasts { get; set; } = lasts;

    public object? Of { get; private set; }

    /// <summary>A press came at any time since the last frame, and what opens may take a long one.</summary>
    public bool IsOn => Lasts > 0 && GameTime.RealTime - GameTime.RealDelta < _since + Lasts;

    public void Begin(object? of) => (Of, _since) = (of, GameTime.RealTime);
}
