using System.Collections;

namespace Dawnmere.Game;

/// <summary>What the game's progress bars share: a percent that costs nothing while it stays the same, levels, and an
/// animation by the server's clock.</summary>
public abstract class PercentBar : UISlider
{
    private static readonly WaitForSeconds StepDelay = new(0.01f);

    /// <summary>One part of a bar made of equal parts, from 0 to 1; 0 for other bars.</summary>
    public float PartWidth;
    public int PartLevel;

    /// <summary>The animation's length and what of it has passed, in milliseconds.</summary>
    [NotSerialized] public double TotalTicks = 1000, LastTicks, ElapsedNumTicks;

    private float _ItemWidth;

    /// <summary>Another number ends the animation under way, also when the bar's own event asks for that.</summary>
    private int _animationNumber;

    /// <summary>What is under way; null at the end.</summary>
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

    /// <summary>Stops the animation first.</summary>
    public double PercentByStopTween
    {
        set
        {
            StopTween();
            Percent = value;
        }
    }

    public bool Visibility { get => Host.ActiveSelf; set => EngineUtils.SetActive(Host, value); }

    /// <summary>How many equal parts the bar has.</summary>
    public float PartNum { set => PartWidth = value > 0 ? 1 / value : 0; }

    /// <summary>The width of one item in a bar that grows by items.</summary>
    public float ItemWidth { set => _ItemWidth = value; }

    /// <summary>How many parts or items are filled.</summary>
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

    /// <summary>How many items the whole bar is long.</summary>
    public int MaxLevel
    {
        set
        {
            if (backgroundWidget.Exists())
                backgroundWidget.width = value * (int)_ItemWidth;
        }
    }

    public virtual void StopTween() => (_animationNumber, _animate) = (_animationNumber + 1, null);

    /// <summary>Runs the steps, the first one at once; an animation under way gives way to it.</summary>
    protected void Play(double seconds, Func<double, bool> step)
    {
        _animationNumber++;
        TotalTicks = seconds * 1000;
        LastTicks = Global.GetCorrectLocalTime();
        ElapsedNumTicks = 0;
        _animate = step;
        if (IsActiveAndEnabled) StartTask(Animate(step, _animationNumber));
    }

    /// <summary>The clock has gone on while the bar was hidden.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_animate != null) StartTask(Animate(_animate, ++_animationNumber));
    }

    /// <summary>Calls the step with the part of the time that has passed, until it answers that it is at the end.</summary>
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
