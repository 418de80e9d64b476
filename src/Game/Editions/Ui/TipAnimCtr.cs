/*
 * Connects a button's click to one of two ways of animating a tooltip and its background. PlayView
 * restarts the tweens that are already assigned, while PlayOpenView sets the start values itself
 * and begins new animations from the settings. ISOPEN chooses between them once, in OnStarted, so
 * a later change does not switch the handler.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a tooltip and its background with an animation when a button is clicked. Uses the template's tweens or its own
/// settings.</summary>
public class TipAnimCtr : Behaviour
{
    public SceneObject? TipView;
    public UISprite? BakSprite;

    // Scale and alpha animation of the tooltip, then of its background.
    public float view_duration = 0.15f, view_delay, view_ap_duration = 0.15f, view_ap_delay, view_ap_from, view_ap_to = 1;
    public Vector3 view_from = new(0.9f), view_to = Vector3.One;
    public Curve view_curve = Curve.EaseInOut, view_ap_curve = Curve.EaseInOut;
    public float bak_duration = 0.15f, bak_delay, bak_ap_duration = 0.15f, bak_ap_delay, bak_ap_from, bak_ap_to = 1;
    public Vector3 bak_from = new(0.9f), bak_to = Vector3.One;
    public Curve bak_curve = Curve.EaseInOut, bak_ap_curve = Curve.EaseInOut;

    /// <summary>Uses the settings above instead of the template's tweens.</summary>
    public bool ISOPEN;
    public TweenAlpha? viweAlp, bakAlp;
    public TweenScale? viewScale, bakSc;
    public UIButton? PlayButton;

    /// <summary>
    /// Built anew on each use, so it follows changes to the fields; empty entries are skipped by
    /// the callers.
    /// </summary>
    private UITween?[] Prepared => [viweAlp, viewScale, bakAlp, bakSc];

    public void PlayView(SceneObject clicked)
    {
        foreach (var tween in Prepared)
            if (tween.Exists())
            {
                // The direction is set before the rewind, so that a tween last played in reverse
                // restarts at its forward beginning.
                tween.PlayForward();
                tween.ResetToBeginning();
            }
    }

    public void PlayOpenView(SceneObject clicked)
    {
        if (TipView.Exists())
        {
            Grow(TipView, view_from, view_to, view_duration, view_delay, view_curve);
            Fade(TipView, view_ap_from, view_ap_to, view_ap_duration, view_ap_delay, view_ap_curve);
        }
        // Tooltip and background are optional, each without the other.
        if (!BakSprite.Exists())
            return;
        Grow(BakSprite.Host, bak_from, bak_to, bak_duration, bak_delay, bak_curve);
        Fade(BakSprite.Host, bak_ap_from, bak_ap_to, bak_ap_duration, bak_ap_delay, bak_ap_curve);
    }

    protected override void OnStarted()
    {
        // Assigned, not added: this replaces any click handler the button had.
        if (PlayButton.Exists())
            UIEventListener.Get(PlayButton.Host).onClick = ISOPEN ? PlayOpenView : PlayView;
        if (ISOPEN)
            return;
        // Puts the prepared tweens into their starting state, so that the tooltip does not show
        // its final look before the first click.
        foreach (var tween in Prepared)
            tween.OrNull()?.Sample(0, false);
    }

    private static void Grow(SceneObject sceneObject, Vector3 from, Vector3 to, float duration, float delay, Curve curve)
    {
        // Begin receives only the target value, so the start must be put on the object first. By
        // default the scale goes from 0.9 to 1 in 0.15 seconds.
        sceneObject.Transform.LocalScale = from;
        var tween = TweenScale.Begin(sceneObject, duration, to);
        tween.delay = delay;
        tween.animationCurve = curve;
    }

    private static void Fade(SceneObject sceneObject, float from, float to, float duration, float delay, Curve curve)
    {
        // Alpha belongs to a UIRect, so an object without one is scaled but not faded.
        if (sceneObject.GetComponent<UIRect>() is not { } shown)
            return;
        shown.alpha = from;
        var tween = TweenAlpha.Begin(sceneObject, duration, to);
        tween.delay = delay;
        tween.animationCurve = curve;
    }
}
