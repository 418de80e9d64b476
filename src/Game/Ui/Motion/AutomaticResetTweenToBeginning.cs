using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Opening animation of a panel. Whenever the panel is shown, its top and left bars slide in and the tweens of its template
/// play.</summary>
public partial class AutomaticResetTweenToBeginning : PanelBars
{
    // Start and end values of the bar animations.
    public static readonly Vector3
        TOP_P_FROM = new(0, 30, 0), TOP_P_TO = Vector3.Zero,
        TOP_R_FROM = new(45, 0, 0), TOP_R_TO = Vector3.Zero,
        TOP_S_FROM = new(1.15f), TOP_S_TO = Vector3.One,
        LEFT_P_FROM = new(-115, 0, 0), LEFT_P_TO = Vector3.Zero,
        LEFT_R_FROM = new(0, 33, 0), LEFT_R_TO = Vector3.Zero;

    public CloseTweenPosition[]? closeTweenPosition;
    public CloseTweenAlpha[]? closeTweenAlpha;
    public CloseTweenScale[]? closeTweenScale;
    public CloseTweenRotation[]? closeTweenRotation;

    /// <summary>Effects that fade together with the panel.</summary>
    [NotSerialized] public List<KyUIRendererPanel> _KyUIRendererPanel = [];

    /// <summary>Called when the tweens of the template have ended.</summary>
    public List<TemplateCall> OnPlayEnd = [];

    private Animator? _animator;

    /// <summary>Slides the bars in.</summary>
    public void PlayForwardAll()
    {
        SetBarPosition(top, TOP_P_FROM);
        SetBarPosition(left, LEFT_P_FROM);
        // Hide the bars during the few frames that the panel needs for its layout, or they would flash up.
        alphaTop.OrNull()?.ResetToBeginning(0);
        alphaLeft.OrNull()?.ResetToBeginning(0);
        StartTask(PlayBars());
    }

    /// <summary>Slides the bars out.</summary>
    public void PlayReverseAll()
    {
        foreach (var tween in BarTweens)
            tween.ResetToEnd();
        foreach (var tween in BarTweens)
            tween.PlayReverse();
    }

    public void SetDisEnable() => Enabled = false;

    /// <summary>Always 0: these tweens only play when a panel opens, so closing need not wait for them.</summary>
    public float PlayCloseTween() => 0;

    public void AddPanel(KyUIRendererPanel panel)
    {
        if (!_KyUIRendererPanel.Contains(panel))
            _KyUIRendererPanel.Add(panel);
    }

    /// <summary>Fades the effects together with the first alpha tween.</summary>
    public void EffectTweenAlpha()
    {
        if (closeTweenAlpha is [{ tween: { } tween }, ..])
            tween.UpdateHandle = alpha =>
            {
                foreach (var panel in _KyUIRendererPanel)
                    if (panel.Exists())
                        panel.CloseRefreshApha(alpha);
            };
    }

    protected override void OnCreated()
    {
        top = top.OrNull() ?? Transform.Find("TopPanel")?.Host;
        left = left.OrNull() ?? FindChild(Host, "LeftPanel");
        if (FindMovingPart(top, "TOP") is { } first)
        {
            positionTop = first.GetComponent<TweenPosition>();
            rotationTop = first.GetComponent<TweenRotation>();
            scaleTop = first.GetComponent<TweenScale>();
            alphaTop = first.GetComponent<TweenAlpha>();
        }
        if (FindMovingPart(left, "LEFT") is { } second)
        {
            positionLeft = second.GetComponent<TweenPosition>();
            rotationLeft = second.GetComponent<TweenRotation>();
            alphaLeft = second.GetComponent<TweenAlpha>();
        }
        _animator = GetComponent<Animator>();
        if (_animator != null)
            _animator.Enabled = false;
    }

    protected override void OnEnabled()
    {
        PlayForwardAll();
        foreach (var tween in OpeningTweens())
            tween.ResetToBeginning(0);
        StartTask(PlayOpeningTweens());
    }

    // Registers with the panel that owns the window, because that panel asks its animations how long it takes to close.
    protected override void OnStarted()
    {
        for (var current = Transform; current != null; current = current.Parent)
            if (current.Host.GetComponent<IPanel>() is { } panel && panel.GetWindowPanel() != null)
            {
                panel.AddAnimation(this);
                return;
            }
    }

    protected override void OnDisabled()
    {
        if (closeTweenAlpha is [{ tween: { } tween }, ..])
            tween.UpdateHandle = null;
    }

    private static void SetBarPosition(SceneObject? bar, Vector3 position)
    {
        if (bar.Exists() && bar.Transform.ChildCount > 0)
            bar.Transform.GetChild(0).LocalPosition = position;
    }

    /// <summary>Moves a clipped panel to its start position and resets its clip offset, so that its content is visible from the first frame
    /// on.</summary>
    private static void ResetClipping(TweenPosition? tween)
    {
        if (!tween.Exists() || tween.GetComponent<UIPanel>() is not { } panel)
            return;
        tween.Transform.LocalPosition = tween.from;
        panel.clipOffset = Vector2.Zero;
    }

    /// <summary>Returns the moving part of a bar, or null.</summary>
    private SceneObject? FindMovingPart(SceneObject? bar, string name)
    {
        if (bar == null)
            ReportMissing(name);
        return bar?.Transform.ChildCount > 0 ? bar.Transform.GetChild(0).Host : null;
    }

    private IEnumerator PlayBars()
    {
        yield return WaitForEndOfFrame.Instance;
        ResetClipping(positionLeft);
        ResetClipping(positionTop);
        for (var i = 0; i < 3; i++)
            yield return WaitForEndOfFrame.Instance;
        foreach (var tween in BarTweens)
            Replay(tween);
    }

    private IEnumerator PlayOpeningTweens()
    {
        yield return WaitForEndOfFrame.Instance;
        yield return WaitForEndOfFrame.Instance;
        var longest = 0f;
        foreach (var tween in OpeningTweens())
        {
            tween.PlayForward();
            longest = MathF.Max(longest, tween.duration + tween.delay);
        }
        yield return WaitForEndOfFrame.Instance;
        if (_animator.Exists())
            _animator.Enabled = true;
        yield return new WaitForSeconds(longest);
        OnPlayEnd.Run();
    }

    private IEnumerable<UITween> OpeningTweens()
    {
        return new[] { All(closeTweenAlpha), All(closeTweenScale), All(closeTweenPosition), All(closeTweenRotation) }
            .SelectMany(static tweens => tweens).Where(static tween => tween.Exists())!;

        static IEnumerable<UITween?> All<T>(CloseTween<T>?[]? records) where T : UITween =>
            records?.Select(static record => record?.tween) ?? [];
    }
}
