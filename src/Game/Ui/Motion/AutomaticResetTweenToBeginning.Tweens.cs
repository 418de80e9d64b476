namespace Dawnmere.Game;

// All tweens below the panel, as listed by its template. Tabs replay them each time they are shown.
public partial class AutomaticResetTweenToBeginning
{
    public TweenAlpha[]? myTweenAlpha;
    public TweenColor[]? myTweenColor;
    public TweenPosition[]? myTweenPosition;
    public TweenRotation[]? myTweenRotation;
    public TweenTransform[]? myTweenTransform;
    public TweenScale[]? myTweenScale;
    public TweenPanelStretch[]? myTweenPanelStretch;
    public UITween[]? otherTween;

    public void SetAllTweenPlayForward()
    {
        ForEach(Replay, myTweenAlpha, myTweenColor, myTweenPosition, myTweenRotation, myTweenTransform, myTweenScale);
        ForEach(static tween => tween.ResetToBeginning(0), myTweenPanelStretch, otherTween);
    }

    public void SetAllTweenPlayReverse() => ForEach(static tween =>
    {
        tween.ResetToEnd();
        tween.PlayReverse();
    }, myTweenPosition, myTweenAlpha, myTweenColor, myTweenRotation, myTweenTransform, myTweenScale, myTweenPanelStretch);

    public void SetAllTweenResetToEnd() => ForEach(static tween => tween.ResetToEnd(),
        myTweenPosition, myTweenAlpha, myTweenColor, myTweenRotation, myTweenTransform, myTweenScale, myTweenPanelStretch);

    public void SetAllTweenRest()
    {
        ForEach(static tween => tween.ResetToBeginning(),
            myTweenPosition, myTweenAlpha, myTweenColor, myTweenRotation, myTweenTransform, myTweenScale);
        ForEach(static tween =>
        {
            tween.ResetToBeginning();
            tween.PlayReverse();
        }, myTweenPanelStretch);
    }

    /// <summary>Inserts position tweens before the existing ones.</summary>
    public void AddTweenPostion(List<TweenPosition> tweens)
    {
        tweens.AddRange(myTweenPosition ?? []);
        myTweenPosition = [.. tweens];
    }

    /// <summary>Collects all tweens below this object. For tools that write templates.</summary>
    public void Init()
    {
        myTweenAlpha = Collect<TweenAlpha>(1);
        myTweenColor = Collect<TweenColor>(2);
        myTweenPosition = Collect<TweenPosition>(3);
        myTweenRotation = Collect<TweenRotation>(4);
        myTweenTransform = Collect<TweenTransform>(5);
        myTweenScale = Collect<TweenScale>(6);
        myTweenPanelStretch = Collect<TweenPanelStretch>(7);

        T[] Collect<T>(int kind) where T : UITween
        {
            var found = Host.GetComponentsInChildren<T>(includeInactive: true);
            foreach (var tween in found)
                OBDebug.Log($"Panel tween of kind {kind}: {tween.Host.Name}");
            return [.. found];
        }
    }

    private static void Replay(UITween tween)
    {
        tween.ResetToBeginning(0);
        tween.PlayForward();
    }

    private static void ForEach(Action<UITween> action, params UITween?[]?[] lists)
    {
        foreach (var list in lists)
            foreach (var tween in list ?? [])
                if (tween.Exists())
                    action(tween);
    }
}
