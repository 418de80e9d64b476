/*
 * Moves a bar from a start to an end value, passing through a number of full rounds on the way.
 * TweenPercent stores the settings and starts Fill or Empty, which turn the elapsed part into a
 * position. EndRound counts the rounds, and that count shifts the position back into the current
 * round.
 */
namespace Dawnmere.Game;

/// <summary>A progress bar that animates through a number of full rounds, up or down, and calls back after each.</summary>
public class SVSlider : PercentBar
{
    [NotSerialized] public double StartPercent, EndPercent;
    [NotSerialized] public int LoopCount;

    /// <summary>Called at the end of each round.</summary>
    public Action? LoopAction;

    private int _rounds;

    public void TweenPercent(double startPercent, double endPercent, double timeBySec, int loopCount, bool reverse, Action? action)
    {
        StartPercent = startPercent;
        EndPercent = endPercent;
        LoopCount = loopCount;
        LoopAction = action;
        // Must be 0 before the first step, or rounds of the previous play would shift the new one.
        _rounds = 0;
        Play(timeBySec, reverse ? Empty : Fill);
    }

    /// <summary>Stops the animation and shows its final value.</summary>
    public override void StopTween()
    {
        base.StopTween();
        Percent = EndPercent;
    }

    private bool Fill(double part)
    {
        // From 0.5 to 0.25 with 2 rounds, the way is 1.75 long; at part 1 this gives 2.25 - 2 =
        // 0.25. A negative LoopCount counts as 0.
        var at = StartPercent + part * (EndPercent - StartPercent + Math.Max(LoopCount, 0)) - _rounds;
        if (_rounds < LoopCount)
        {
            Percent = (float)(at < 1 ? at : Math.Min(EndPercent, 1));
            if (at >= 1)
                EndRound();
            return false;
        }
        Percent = at < EndPercent ? (float)Math.Min(at, 1) : EndPercent;
        return at >= EndPercent;
    }

    private bool Empty(double part)
    {
        // Mirrors Fill: from 0.25 to 0.5 with 1 round, part 1 gives 0.25 - 0.75 + 1 = 0.5.
        var at = StartPercent - part * (StartPercent - EndPercent + Math.Max(LoopCount, 0)) + _rounds;
        if (_rounds < LoopCount)
        {
            Percent = (float)(at % 1);
            if (at <= 0)
                EndRound();
            return false;
        }
        Percent = at > EndPercent ? (float)Math.Max(at, 0) : EndPercent;
        return at <= EndPercent;
    }

    private void EndRound()
    {
        // Counted before the callback, so a callback that calls TweenPercent keeps its own reset
        // count.
        _rounds++;
        LoopAction?.Invoke();
    }
}
