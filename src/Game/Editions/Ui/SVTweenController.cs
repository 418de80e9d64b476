/*
 * Prepares the tweens of a panel's top and left bars once, at creation, and leaves them disabled.
 * PlayForwardAll and PlayReverseAll then run whatever BarTweens of the base class returns. The two
 * bars are independent: a missing one is reported, and the other is still set up.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Slides the top and left bars of a panel in and out on request.</summary>
public class SVTweenController : PanelBars
{
    /// <summary>
    /// OnCreated copies these into the tweens, so later changes have no effect on them. The top bar
    /// moves 30 units in y (402 to 372) while it shrinks from 1.15 to 1; the left bar moves 117
    /// units in x (-785 to -668).
    /// </summary>
    public Vector3
        TOP_P_FROM = new(0, 402, 0), TOP_P_TO = new(0, 372, 0),
        TOP_R_FROM = new(45, 0, 0), TOP_R_TO = Vector3.Zero,
        TOP_S_FROM = new(1.15f), TOP_S_TO = Vector3.One,
        LEFT_P_FROM = new(-785, 40, 0), LEFT_P_TO = new(-668, 40, 0),
        LEFT_R_FROM = new(0, 33, 0), LEFT_R_TO = Vector3.Zero;

    public void PlayForwardAll()
    {
        foreach (var tween in BarTweens)
            tween.PlayForward();
    }

    public void PlayReverseAll()
    {
        foreach (var tween in BarTweens)
            tween.PlayReverse();
    }

    protected override void OnCreated()
    {
        // A bar that is already assigned is kept; the search by name is only the fallback.
        top = top.OrNull() ?? FindChild(Host, "TopPanel");
        left = left.OrNull() ?? FindChild(Host, "LeftPanel");
        if (top == null)
            ReportMissing("TOP");
        else
        {
            positionTop = Add(top, new TweenPosition { from = TOP_P_FROM, to = TOP_P_TO, duration = TOP_P_DURATION });
            rotationTop = Add(top, new TweenRotation { from = TOP_R_FROM, to = TOP_R_TO, duration = TOP_R_DURATION });
            scaleTop = Add(top, new TweenScale { from = TOP_S_FROM, to = TOP_S_TO, duration = TOP_S_DURATION });
            alphaTop = Add(top, new TweenAlpha { from = TOP_A_FROM, to = TOP_A_TO, duration = TOP_A_DURATION });
        }
        if (left == null)
            ReportMissing("LEFT");
        else
        {
            // Slow at first, then fast.
            var curve = new Curve(new CurveKey(0, 0), new CurveKey(1, 1, 1.8f));
            positionLeft = Add(left, new TweenPosition
            {
                from = LEFT_P_FROM,
                to = LEFT_P_TO,
                duration = LEFT_P_DURATION,
                animationCurve = curve
            });
            // Uses the same curve as the position, so that turn and slide speed up alike. The
            // alpha tween below keeps its default curve.
            rotationLeft = Add(left, new TweenRotation
            {
                from = LEFT_R_FROM,
                to = LEFT_R_TO,
                duration = LEFT_R_DURATION,
                animationCurve = curve
            });
            alphaLeft = Add(left, new TweenAlpha { from = LEFT_A_FROM, to = LEFT_A_TO, duration = LEFT_A_DURATION });
        }
    }

    /// <summary>Adds a tween that does not start by itself.</summary>
    private static T Add<T>(SceneObject bar, T tween) where T : UITween
    {
        // Disabled at once, so that the bar waits for a play call.
        bar.AddComponent(tween).Enabled = false;
        return tween;
    }
}
