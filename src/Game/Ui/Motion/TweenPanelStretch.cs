namespace Dawnmere.Game;

/// <summary>Animates the stretch of a clipped panel, which makes it unroll.</summary>
public sealed class TweenPanelStretch : UITween
{
    public float from = 1, to = 1;

    private UIPanel? _panel;

    /// <summary>The stretch of the panel. 0 without a panel.</summary>
    public float value
    {
        get => Panel?.stretchScale ?? 0;
        set
        {
            if (Panel is { } panel)
                panel.stretchScale = value;
        }
    }

    /// <summary>Another name for <see cref="value"/>.</summary>
    public float alpha { get => value; set => this.value = value; }

    private UIPanel? Panel => _panel.OrNull() ?? (_panel = GetComponent<UIPanel>());

    public static TweenPanelStretch Begin(SceneObject sceneObject, float duration, float end)
    {
        var tween = Begin<TweenPanelStretch>(sceneObject, duration);
        tween.from = tween.value;
        tween.to = end;
        if (duration <= 0)
        {
            tween.Sample(1, true);
            tween.Enabled = false;
        }
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished) => value = from + (to - from) * Math.Clamp(factor, 0, 1);
}
