namespace Dawnmere.Widgets;

public enum UITweenStyle { Once, Loop, PingPong }

/// <summary>Moves one thing of its object from a start to an end over time. Switched off it stands still and keeps its place.</summary>
public abstract class UITween : Behaviour
{
    private const float LongestStart = 0.1f;

    /// <summary>Seconds of one play.</summary>
    public float duration = 1;

    /// <summary>Seconds before the first change.</summary>
    public float delay;
    public UITweenStyle style;

    /// <summary>Turns the part of the time that has passed into the part of the way; it may overshoot 1.</summary>
    public Curve animationCurve = Curve.Linear;

    /// <summary>Called in order whenever a play is complete, forward or back.</summary>
    public List<TemplateCall> onFinished = [];

    private float _factor, _waited;
    private bool _started, _backward;

    /// <summary>Re-uses or adds the tween of this kind and plays it once from its beginning.
    /// What is set right after still counts.</summary>
    public static T Begin<T>(SceneObject thing, float duration) where T : UITween, new()
    {
        var tween = thing.GetComponent<T>();
        if (tween == null)
        {
            tween = thing.AddComponent<T>();
            tween.animationCurve = Curve.EaseInOut;
        }
        tween.duration = duration;
        tween.delay = 0;
        tween.style = UITweenStyle.Once;
        tween.Rewind(0);
        tween._backward = false;
        tween.Enabled = true;
        return tween;
    }

    public void AddOnFinished(Action code) => onFinished.Add(code);

    public void SetOnFinished(Action code) => onFinished = [code];

    public void PlayForward() => Play(forward: true);

    public void PlayReverse() => Play(forward: false);

    /// <summary>Goes on from where it stands.</summary>
    public void Play(bool forward)
    {
        _backward = !forward;
        _started = false;
        _waited = 0;
        Enabled = true;
    }

    /// <summary>Back to where its direction begins, and shows it.</summary>
    public void ResetToBeginning() => ResetToBeginning(_backward ? 1 : 0);

    public void ResetToBeginning(float factor)
    {
        Rewind(factor);
        Sample(_factor, false);
    }

    /// <summary>On to where its direction ends, and shows it.</summary>
    public void ResetToEnd() => ResetToBeginning(_backward ? 0 : 1);

    /// <summary>Shows the state at a part of the time.</summary>
    public void Sample(float factor, bool isFinished) => OnTween(animationCurve.Evaluate(Math.Clamp(factor, 0, 1)), isFinished);

    /// <summary>Applies a part of the way.</summary>
    protected abstract void OnTween(float factor, bool isFinished);

    public virtual void SetStartToCurrentValue()
    {
    }

    public virtual void SetEndToCurrentValue()
    {
    }

    /// <summary>What comes in the middle of a frame is drawn once before its first step. Without a duration it has arrived already.</summary>
    protected override void OnStarted()
    {
        if (delay <= 0 && duration > 0) Sample(_factor, false);
    }

    protected override void OnUpdate()
    {
        var passed = GameTime.RealDelta;
        if (!_started)
        {
            _waited += passed;
            if (_waited < delay)
                return;
            _started = true;
            // The frame that made a window is a long one; its opening must be seen all the same.
            passed = Math.Min(LongestStart, _waited - delay);
        }
        _factor += (duration > 0 ? passed / duration : 1) * (_backward ? -1 : 1);
        if (duration > 0 && (_backward ? _factor > 0 : _factor < 1))
        {
            Sample(_factor, false);
            return;
        }
        switch (style)
        {
            case UITweenStyle.Loop:
                _factor -= MathF.Floor(_factor);
                break;
            case UITweenStyle.PingPong:
                var turns = (int)MathF.Floor(_factor);
                _factor = MathF.Abs(_factor - turns);
                if (turns % 2 != 0)
                {
                    _factor = 1 - _factor;
                    _backward = !_backward;
                }
                break;
            default:
                _factor = Math.Clamp(_factor, 0, 1);
                Sample(_factor, true);
                Enabled = false;
                onFinished.Run();
                return;
        }
        Sample(_factor, false);
    }

    private void Rewind(float factor)
    {
        _started = false;
        _waited = 0;
        _factor = Math.Clamp(factor, 0, 1);
    }
}
