namespace Dawnmere.Widgets;

public enum UITweenStyle { Once, Loop, PingPong }

/// <summary>Animates a property of its object from a start to an end. Disabling the component pauses it.</summary>
public abstract class UITween : Behaviour
{
    private const float MaxFirstStep = 0.1f;

    /// <summary>Seconds from start to end.</summary>
    public float duration = 1;

    /// <summary>Seconds before the animation begins.</summary>
    public float delay;
    public UITweenStyle style;

    /// <summary>Maps the elapsed part of the duration to the progress of the animation, which may exceed 1.</summary>
    public Curve animationCurve = Curve.Linear;

    /// <summary>Called when a tween of the style Once has ended, in either direction.</summary>
    public List<TemplateCall> onFinished = [];

    private float _progress, _waited;
    private bool _hasStarted, _isBackward;

    /// <summary>Starts a tween of this type on an object, reusing an existing one. Its settings can still be changed after this
    /// call.</summary>
    public static T Begin<T>(SceneObject sceneObject, float duration) where T : UITween, new()
    {
        var tween = sceneObject.GetComponent<T>();
        if (tween == null)
        {
            tween = sceneObject.AddComponent<T>();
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

    /// <summary>Continues from the current position.</summary>
    public void Play(bool forward)
    {
        _isBackward = !forward;
        _hasStarted = false;
        _waited = 0;
        Enabled = true;
    }

    /// <summary>Returns to the start of the current direction and applies it.</summary>
    public void ResetToBeginning() => ResetToBeginning(_isBackward ? 1 : 0);

    public void ResetToBeginning(float factor)
    {
        Rewind(factor);
        Sample(_progress, false);
    }

    /// <summary>Jumps to the end of the current direction and applies it.</summary>
    public void ResetToEnd() => ResetToBeginning(_isBackward ? 0 : 1);

    /// <summary>Applies the state at a fraction of the duration.</summary>
    public void Sample(float factor, bool isFinished) => OnTween(animationCurve.Evaluate(Math.Clamp(factor, 0, 1)), isFinished);

    /// <summary>Applies the progress to the property. `factor` may exceed 1.</summary>
    protected abstract void OnTween(float factor, bool isFinished);

    public virtual void SetStartToCurrentValue()
    {
    }

    public virtual void SetEndToCurrentValue()
    {
    }

    /// <summary>Applies the current progress immediately, unless there is a delay, because the object may be drawn before the first
    /// update.</summary>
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
            // The frame that creates a window is often long. Limit it so that the opening animation remains visible.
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
