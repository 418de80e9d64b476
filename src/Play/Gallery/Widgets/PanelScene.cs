/*
 * Shows three things about panels and motion: overlapping windows sorted by depth, a clip region
 * inside another, and one tween of each of six kinds. BuildContent sets up all of it, and the
 * tweens then run by themselves. Update only swings the inner clip region, so BuildContent must
 * have set _innerClip before it runs.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Panels ordered by depth, nested clip regions, and tweens.</summary>
public sealed class PanelScene : WidgetScene
{
    private SceneObject _innerClip = null!;

    public override string Name => "panels";

    /// <summary>
    /// Swings up to 90 units to each side of the centre of the outer region.
    /// </summary>
    public override void Update() => _innerClip.Transform.LocalPosition = new Vector3(MathF.Sin((float)GameTime.Time) * 90, 0, 0);

    protected override void BuildContent()
    {
        AddTitle("Panels  面板");
        AddText("Order by depth", Root, 40, 80, 14, Muted);
        for (var i = 0; i < 3; i++)
        {
            // The depths become 11, 10 and 12, so the window made second lies at the bottom and
            // creation order does not decide.
            var panel = new SceneObject("Window", Root).AddComponent(new UIPanel { depth = 10 + (i * 2 + 1) % 3 });
            panel.Transform.LocalPosition = new Vector3(-600 + i * 70, 250 - i * 50, 0);
            AddSprite("window", panel.Host, 0, 0, 260, 180);
            AddText($"depth {panel.depth}", panel.Host, 20, 12, 18, Amber);
            AddText("窗口中的文字随窗口排序。", panel.Host, 20, 60, 16);
        }
        AddText("Clip regions intersect, with soft edges", Root, 480, 80, 14, Muted);
        var outer = AddClipPanel(Root, new Vector3(20, 130, 0), new Vector4(0, 0, 320, 240), 20);
        AddSprite("parchment", outer, -200, -160, 400, 320);
        // Narrower but taller than the outer region, so the outer one cuts top and bottom. At a
        // swing of 90 the inner one reaches 210 to the right, past the outer edge at 160, and both
        // cut the sides.
        _innerClip = AddClipPanel(outer, Vector3.Zero, new Vector4(0, 0, 240, 300), 21);
        for (var i = 0; i < 8; i++)
            AddText("Clipped text 裁剪的文字 clipped", _innerClip, -150, -130 + i * 34, 20, ParseColor("3B2A18"));

        AddText("Tweens", Root, 840, 80, 14, Muted);
        // Rises to 1.19 at 63 percent of the time and settles at 1, so a move of 160 units
        // overshoots to about 190.
        var curve = new Curve(new CurveKey(0, 0, 0, 1), new CurveKey(0.63f, 1.19f, 1, 1), new CurveKey(1, 1, 1, 0));
        ConfigureTween(AddTween<TweenPosition>(0), curve).to += new Vector3(160, 0, 0);
        ConfigureTween(AddTween<TweenRotation>(1), curve).to = new Vector3(0, 0, 180);
        ConfigureTween(AddTween<TweenScale>(2), curve).from = new Vector3(0.4f);
        ConfigureTween(AddTween<TweenAlpha>(3), Curve.EaseInOut).from = 0;
        ConfigureTween(AddTween<TweenColor>(4), Curve.EaseInOut).to = ParseColor("ff5040");
        var size = ConfigureTween(AddTween<TweenSize>(5), Curve.EaseInOut);
        size.from = new Vector2(60);
        size.to = new Vector2(160, 60);
    }

    private static SceneObject AddClipPanel(SceneObject parent, Vector3 place, Vector4 region, int depth)
    {
        var panel = new SceneObject("Clip", parent).AddComponent(new UIPanel
        { depth = depth, clipping = UIClipping.SoftEdges, baseClipRegion = region, clipSoftness = new Vector2(16) });
        panel.Transform.LocalPosition = place;
        return panel.Host;
    }

    private T AddTween<T>(int i) where T : UITween, new()
    {
        AddText(typeof(T).Name, Root, 840, 130 + i * 84, 14, Muted);
        var sprite = AddSprite("button_round_normal", Root, 1010, 140 + i * 84, 60, 60);
        sprite.pivot = UIPivot.Center;
        var tween = UITween.Begin<T>(sprite.Host, 1.4f);
        // Both ends start at the current value, so a caller needs to change only the one that
        // differs, and "to +=" has a base to add to.
        tween.SetStartToCurrentValue();
        tween.SetEndToCurrentValue();
        return tween;
    }

    private static T ConfigureTween<T>(T tween, Curve curve) where T : UITween
    {
        // The tween is returned in its own type, so callers can set its from and to in the same
        // statement.
        tween.style = UITweenStyle.PingPong;
        tween.animationCurve = curve;
        return tween;
    }
}
