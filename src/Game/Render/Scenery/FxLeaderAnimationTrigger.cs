namespace Dawnmere.Game;

/// <summary>Scenery that plays an animation when the player comes and when he leaves, for example a gate or a bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float FadeTime = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    private bool _isLeaderInside;
    private bool _isKeptOpen;

    /// <summary>Keeps the scenery in its "entered" state for other characters. The trigger itself only detects the player.</summary>
    public void KeepOpen(bool isKeptOpen) => UpdateState(_isLeaderInside, isKeptOpen);

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other) => UpdateState(true, _isKeptOpen);

    protected override void OnTriggerExit(Collider other) => UpdateState(false, _isKeptOpen);

    private void UpdateState(bool isInside, bool isKeptOpen)
    {
        var before = _isLeaderInside || _isKeptOpen;
        var now = isInside || isKeptOpen;
        _isLeaderInside = isInside;
        _isKeptOpen = isKeptOpen;
        if (now == before)
            return;
        if (now) PlayClip(enterClip, leaveClip);
        else PlayClip(leaveClip, enterClip);
    }

    /// <summary>Plays a clip. If the opposite one is still running, starts at the matching position.</summary>
    private void PlayClip(string clip, string back)
    {
        if (!triggerAnimation.Exists())
            return;
        var left = triggerAnimation.Current is { } before && before.Name == back ? Math.Max(0, 1 - before.NormalizedTime) : 0;
        if (triggerAnimation.CrossFade(clip, FadeTime)) triggerAnimation.Current!.NormalizedTime = left;
    }
}
