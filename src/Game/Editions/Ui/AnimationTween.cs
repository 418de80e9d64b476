using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Which way something slides.</summary>
public enum AnimationEnu { None, TopToBottom, BottomToTop, LeftToRight, RightToLeft }

public enum AnimationAlphaEnu { None, zeroToOne, OneTozero }

/// <summary>A movement of a template: its curve, its seconds, and what is added to them when it is waited for.</summary>
[SerializableRecord]
public abstract class AnimationSettings
{
    public Curve animationCurve = Curve.EaseInOut;
    public float duration, delay;
}

/// <summary>A slide.</summary>
[SerializableRecord]
public class AnimationZ : AnimationSettings
{
    public AnimationEnu AnimaEnu;
}

/// <summary>A fade.</summary>
[SerializableRecord]
public class AnimationA : AnimationSettings
{
    public AnimationAlphaEnu AnimaEnu;
}

/// <summary>Slides and fades an object in when something opens, and out when it closes.</summary>
public class AnimationTween : Behaviour
{
    public AnimationA OpenTweenAlpha = new(), CloseTweenAlpha = new();
    public AnimationZ OpenTweenPosition = new(), CloseTweenPosition = new();
    public SceneObject? ParentObject;

    /// <summary>How far it slides.</summary>
    public float Length = 100;

    /// <summary>Where it rests.</summary>
    [NotSerialized] public Vector3 Point;

    /// <summary>The ends of a slide that the template has made itself. They count for whatever does not come from above, and does not go to the left or up.</summary>
    private (Vector3 From, Vector3 To)? _own;

    private SceneObject Moved => ParentObject.OrNull() ?? Host;

    public void OpenPlayForward()
    {
        var way = OpenTweenPosition.AnimaEnu;
        Slide(OpenTweenPosition, _own is { } own && way != AnimationEnu.TopToBottom ? own : (Point + Way(way) * -Length, Point));
        Fade(OpenTweenAlpha, fadesIn: OpenTweenAlpha.AnimaEnu == AnimationAlphaEnu.zeroToOne);
    }

    /// <summary>Answers how many seconds it takes.</summary>
    public float ClosePlayForward()
    {
        var way = CloseTweenPosition.AnimaEnu;
        Slide(CloseTweenPosition, _own is { } own && way is not (AnimationEnu.RightToLeft or AnimationEnu.BottomToTop) ? own : (Point, Point + Way(way) * Length));
        // What faded in fades out, whatever the closing fade is called.
        Fade(CloseTweenAlpha, fadesIn: OpenTweenAlpha.AnimaEnu switch
        {
            AnimationAlphaEnu.None => CloseTweenAlpha.AnimaEnu == AnimationAlphaEnu.zeroToOne,
            var opening => opening == AnimationAlphaEnu.OneTozero,
        });
        var slides = CloseTweenPosition.AnimaEnu == AnimationEnu.None ? 0 : CloseTweenPosition.duration + CloseTweenPosition.delay;
        var fades = CloseTweenAlpha.AnimaEnu == AnimationAlphaEnu.None ? 0 : CloseTweenAlpha.duration + CloseTweenAlpha.delay;
        return Math.Max(0, Math.Max(slides, fades));
    }

    /// <summary>Back to where it rests.</summary>
    public void resetCloseTween()
    {
        if (CloseTweenPosition.AnimaEnu != AnimationEnu.None)
            Moved.GetComponent<TweenPosition>()?.ResetToBeginning();
    }

    protected override void OnCreated()
    {
        Point = Moved.Transform.LocalPosition;
        if (Moved.GetComponent<TweenPosition>() is { } tween) _own = (tween.from, tween.to);
    }

    private static Vector3 Way(AnimationEnu direction) => direction switch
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

/// <summary>Plays several at once.</summary>
public class AnimationTweenManager : Behaviour
{
    public List<AnimationTween> AnimationTween = [];

    public void OpenPlayAnimation() => Living.ForEach(static tween => tween.OpenPlayForward());

    /// <summary>Answers the seconds of the longest.</summary>
    public float ClosePlayAnimation() => Living.Select(static tween => tween.ClosePlayForward()).DefaultIfEmpty().Max();

    public void CloseResetCloseTween() => Living.ForEach(static tween => tween.resetCloseTween());

    private List<AnimationTween> Living => AnimationTween.FindAll(static tween => tween.Exists());
}
