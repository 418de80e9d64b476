using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Direction of a slide animation.</summary>
public enum AnimationEnu { None, TopToBottom, BottomToTop, LeftToRight, RightToLeft }

public enum AnimationAlphaEnu { None, zeroToOne, OneTozero }

/// <summary>Settings of an animation in a template: curve, duration, and the additional time that callers wait.</summary>
[SerializableRecord]
public abstract class AnimationSettings
{
    public Curve animationCurve = Curve.EaseInOut;
    public float duration, delay;
}

/// <summary>Settings of a slide animation.</summary>
[SerializableRecord]
public class AnimationZ : AnimationSettings
{
    public AnimationEnu AnimaEnu;
}

/// <summary>Settings of a fade animation.</summary>
[SerializableRecord]
public class AnimationA : AnimationSettings
{
    public AnimationAlphaEnu AnimaEnu;
}

/// <summary>Slides and fades an object in when a window opens, and out when it closes.</summary>
public class AnimationTween : Behaviour
{
    public AnimationA OpenTweenAlpha = new(), CloseTweenAlpha = new();
    public AnimationZ OpenTweenPosition = new(), CloseTweenPosition = new();
    public SceneObject? ParentObject;

    /// <summary>Distance of the slide.</summary>
    public float Length = 100;

    /// <summary>Normal position of the object.</summary>
    [NotSerialized] public Vector3 Point;

    /// <summary>Start and end of a slide that the template defines itself. Not used when a window opens from the top, or closes to the left
    /// or upwards.</summary>
    private (Vector3 From, Vector3 To)? _templateSlide;

    private SceneObject Moved => ParentObject.OrNull() ?? Host;

    public void OpenPlayForward()
    {
        var direction = OpenTweenPosition.AnimaEnu;
        Slide(OpenTweenPosition,
            _templateSlide is { } own && direction != AnimationEnu.TopToBottom ? own : (Point + GetDirection(direction) * -Length, Point));
        Fade(OpenTweenAlpha, fadesIn: OpenTweenAlpha.AnimaEnu == AnimationAlphaEnu.zeroToOne);
    }

    /// <summary>Plays the closing animation and returns its duration in seconds.</summary>
    public float ClosePlayForward()
    {
        var direction = CloseTweenPosition.AnimaEnu;
        Slide(CloseTweenPosition, _templateSlide is { } own && direction is not (AnimationEnu.RightToLeft or AnimationEnu.BottomToTop)
            ? own
            : (Point, Point + GetDirection(direction) * Length));
        // An object that faded in fades out again, whichever direction the closing settings contain.
        Fade(CloseTweenAlpha, fadesIn: OpenTweenAlpha.AnimaEnu switch
        {
            AnimationAlphaEnu.None => CloseTweenAlpha.AnimaEnu == AnimationAlphaEnu.zeroToOne,
            var opening => opening == AnimationAlphaEnu.OneTozero,
        });
        var slideTime = CloseTweenPosition.AnimaEnu == AnimationEnu.None ? 0 : CloseTweenPosition.duration + CloseTweenPosition.delay;
        var fadeTime = CloseTweenAlpha.AnimaEnu == AnimationAlphaEnu.None ? 0 : CloseTweenAlpha.duration + CloseTweenAlpha.delay;
        return Math.Max(0, Math.Max(slideTime, fadeTime));
    }

    /// <summary>Moves the object back to the start of its closing slide.</summary>
    public void resetCloseTween()
    {
        if (CloseTweenPosition.AnimaEnu != AnimationEnu.None)
            Moved.GetComponent<TweenPosition>()?.ResetToBeginning();
    }

    protected override void OnCreated()
    {
        Point = Moved.Transform.LocalPosition;
        if (Moved.GetComponent<TweenPosition>() is { } tween) _templateSlide = (tween.from, tween.to);
    }

    private static Vector3 GetDirection(AnimationEnu direction) => direction switch
    {
        AnimationEnu.TopToBottom => -Vector3.UnitY,
        AnimationEnu.BottomToTop => Vector3.UnitY,
        AnimationEnu.LeftToRight => Vector3.UnitX,
        AnimationEnu.RightToLeft => -Vector3.UnitX,
        _ => Vector3.Zero,
    };

    private void Slide(AnimationZ settings, (Vector3 From, Vector3 To) ends)
    {
        if (settings.AnimaEnu == AnimationEnu.None)
            return;
        var tween = Moved.GetOrAddComponent<TweenPosition>();
        (tween.from, tween.to) = ends;
        Play(tween, settings);
    }

    private void Fade(AnimationA settings, bool fadesIn)
    {
        if (settings.AnimaEnu == AnimationAlphaEnu.None)
            return;
        var tween = Moved.GetOrAddComponent<TweenAlpha>();
        (tween.from, tween.to) = fadesIn ? (0, 1) : (1, 0);
        Play(tween, settings);
    }

    private static void Play(UITween tween, AnimationSettings settings)
    {
        tween.animationCurve = settings.animationCurve;
        tween.style = UITweenStyle.Once;
        tween.duration = settings.duration;
        tween.PlayForward();
        tween.ResetToBeginning();
    }
}

/// <summary>Plays several animations at once.</summary>
public class AnimationTweenManager : Behaviour
{
    public List<AnimationTween> AnimationTween = [];

    public void OpenPlayAnimation() => ExistingTweens.ForEach(static tween => tween.OpenPlayForward());

    /// <summary>Plays all closing animations and returns the longest duration in seconds.</summary>
    public float ClosePlayAnimation() => ExistingTweens.Select(static tween => tween.ClosePlayForward()).DefaultIfEmpty().Max();

    public void CloseResetCloseTween() => ExistingTweens.ForEach(static tween => tween.resetCloseTween());

    private List<AnimationTween> ExistingTweens => AnimationTween.FindAll(static tween => tween.Exists());
}
