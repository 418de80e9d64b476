namespace Dawnmere.Game;

/// <summary>Plays the existing tweens of its object with their current settings.</summary>
public sealed class SVTweenPlay : Behaviour
{
    public TweenPosition? tweenPosition;
    public TweenRotation? tweenRotation;
    public TweenScale? tweenScale;
    public TweenAlpha? tweenAlpha;

    public bool PlayOnAwake;
    public bool PlayOnEnable = true;

    private IEnumerable<UITween> Tweens => new UITween?[] { tweenPosition, tweenRotation, tweenScale, tweenAlpha }
        .Where(static tween => tween.Exists())!;

    /// <summary>Looks up the tweens that are not set.</summary>
    public void Init()
    {
        tweenPosition = tweenPosition.OrNull() ?? GetComponent<TweenPosition>();
        tweenRotation = tweenRotation.OrNull() ?? GetComponent<TweenRotation>();
        tweenScale = tweenScale.OrNull() ?? GetComponent<TweenScale>();
        tweenAlpha = tweenAlpha.OrNull() ?? GetComponent<TweenAlpha>();
    }

    public void PlayForward()
    {
        foreach (var tween in Tweens)
            tween.PlayForward();
    }

    public void ResetToBeginning()
    {
        foreach (var tween in Tweens)
            tween.ResetToBeginning();
    }

    public void PlayAgain()
    {
        // Set the direction first, or the tweens would keep that of the previous play.
        PlayForward();
        ResetToBeginning();
    }

    protected override void OnCreated()
    {
        if (PlayOnAwake && !PlayOnEnable)
            PlayForward();
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            PlayAgain();
    }
}
