using System.Collections;

namespace Dawnmere.Game;

/// <summary>Base class of progress bars: a percentage that is only redrawn when it changes, discrete levels, and an animation that runs on
/// the server's clock.</summary>
public abstract class PercentBar : UISlider
{
    private static readonly WaitForSeconds StepDelay = new(0.01f);

    /// <summary>Width of one segment in a bar of equal segments, from 0 to 1. 0 for other bars.</summary>
    public float PartWidth;
    public int PartLevel;

    /// <summary>Length of the animation, time of its last step, and elapsed time, in milliseconds.</summary>
    [NotSerialized] public double TotalTicks = 1000, LastTicks, ElapsedNumTicks;

    private float _ItemWidth;

    /// <summary>Changes with every new animation. A running coroutine ends when it no longer matches.</summary>
    private int _animationNumber;

    /// <summary>The running animation, or null.</summary>
    private Func<double, bool>? _animate;

    /// <summary>From 0 to 1.</summary>
    public double Percent
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            this.value = (float)value;
        }
    } = -1;

    /// <summary>Stops the animation and sets the percentage.</summary>
    public double PercentByStopTween
    {
        set
        {
            StopTween();
            Percent = value;
        }
    }

    public bool Visibility { get => Host.ActiveSelf; set => EngineUtils.SetActive(Host, value); }

    /// <summary>Number of equal segments.</summary>
    public float PartNum { set => PartWidth = value > 0 ? 1 / value : 0; }

    /// <summary>Width of one item, in a bar that grows by whole items.</summary>
    public float ItemWidth { set => _ItemWidth = value; }

    /// <summary>Number of filled segments or items.</summary>
    public int Level
    {
        get => PartLevel;
        set
        {
            PartLevel = value;
            if (PartWidth != 0)
                this.value = value * PartWidth;
            else if (_ItemWidth != 0 && foregroundWidget.Exists())
            {
                foregroundWidget.width = value * (int)_ItemWidth;
                this.value = 1;
            }
        }
    }

    /// <summary>Length of the whole bar, in items.</summary>
    public int MaxLevel
    {
        set
        {
            if (backgroundWidget.Exists())
                backgroundWidget.width = value * (int)_ItemWidth;
        }
    }

    public virtual void StopTween() => (_animationNumber, _animate) = (_animationNumber + 1, null);

    /// <summary>Starts an animation and stops the one before. The step function gets the elapsed part of the time and returns true at the
    /// end.</summary>
    protected void Play(double seconds, Func<double, bool> step)
    {
        _animationNumber++;
        TotalTicks = seconds * 1000;
        LastTicks = Global.GetCorrectLocalTime();
        ElapsedNumTicks = 0;
        _animate = step;
        if (IsActiveAndEnabled) StartTask(Animate(step, _animationNumber));
    }

    // Continues the animation. Its clock went on while the bar was hidden.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_animate != null) StartTask(Animate(_animate, ++_animationNumber));
    }

    /// <summary>Calls the step function every few milliseconds until it returns true.</summary>
    private IEnumerator Animate(Func<double, bool> step, int run)
    {
        while (run == _animationNumber)
        {
            double now = Global.GetCorrectLocalTime();
            ElapsedNumTicks += now - LastTicks;
            LastTicks = now;
            if (step(TotalTicks > 0 ? ElapsedNumTicks / TotalTicks : 1))
            {
                if (run == _animationNumber) _animate = null;
                yield break;
            }
            yield return StepDelay;
        }
    }
}
