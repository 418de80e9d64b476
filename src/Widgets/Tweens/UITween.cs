namespace Dawnmere.Widgets;

public enum UITweenStyle { Once, Loop, PingPong }

/// <summary>Moves one thing of its object from a start to an end over time. Switched off it stands still and keeps its place.</summary>
public abstract class UITween : Behaviour
{
    private const float MaxFirstStep = 0.1f;

    /// <summary>Seconds of one play.</summary>
    public float duration = 1;

    /// <summary>Seconds before the first change.</summary>
    public float delay;
    public UITweenStyle style;

    /// <summary>Turns the part of the time that has passed into the part of the way; it may overshoot 1.</summary>
    public Curve animationCurve = Curve.Linear;

    /// <summary>Called in order whenever a play is complete, forward or back.</summary>
    public List<TemplateCall> onFinished = [];

    private float _progress, _waited;
    private bool _hasStarted, _isBackward;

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
        tween._isBackward = false;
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
        _isBackward = !forward;
        _hasStarted = false;
        _waited = 0;
        Enabled = true;
    }

    /// <summary>Back to where its direction begins, and shows it.</summary>
    public void ResetToBeginning() => ResetToBeginning(_isBackward ? 1 : 0);

    public void ResetToBeginning(float factor)
    {
        Rewind(factor);
        Sample(_progress, false);
    }

    /// <summary>On to where its direction ends, and shows it.</summary>
    public void ResetToEnd() => ResetToBeginning(_isBackward ? 0 : 1);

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
        if (delay <= 0 && duration > 0) Sample(_progress, false);
    }

    protected override void OnUpdate()
    {
        var passed = GameTime.RealDelta;
        if (!_hasStarted)
        {
            _waited += passed;
            if (_waited < delay)
                return;
            _hasStarted = true;
            // The frame that made a window is a long one; its opening must be seen all the same.
            passed = Math.Min(MaxFirstStep, _waited - delay);
        }
        _progress += (duration > 0 ? passed / duration : 1) * (_isBackward ? -1 : 1);
        if (duration > 0 && (_isBackward ? _progress > 0 : _progress < 1))
        {
            Sample(_progress, false);
            return;
        }
        switch (style)
        {
            case UITweenStyle.Loop:
                _progress -= MathF.Floor(_progress);
                break;
            case UITweenStyle.PingPong:
                var turns = (int)MathF.Floor(_progress);
                _progress = MathF.Abs(_progress - turns);
                if (turns % 2 != 0)
                {
                    _progress = 1 - _progress;
                    _isBackward = !_isBackward;
                }
                break;
            default:
                _progress = Math.Clamp(_progress, 0, 1);
                Sample(_progress, true);
                Enabled = false;
                onFinished.Run();
                return;
        }
        Sample(_progress, false);
    }

    private void Rewind(float factor)
    {
        _hasStarted = false;
        _waited = 0;
        _progress = Math.Clamp(factor, 0, 1);
    }
}
