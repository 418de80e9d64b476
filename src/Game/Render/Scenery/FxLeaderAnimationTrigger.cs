namespace Dawnmere.Game;

/// <summary>Scenery that moves when somebody comes and when he goes: a gate, a startled bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float FadeTime = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    private bool _isLeaderInside;
    private bool _isKeptOpen;

    /// <summary>The leader alone is noticed here. Whoever knows of somebody else tells it, as long as he is there.</summary>
    public void KeepOpen(bool isKept) => UpdateState(_isLeaderInside, isKept);

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other) => UpdateState(true, _isKeptOpen);

    protected override void OnTriggerExit(Collider other) => UpdateState(false, _isKeptOpen);

    private void UpdateState(bool isIn, bool isKept)
    {
        var before = _isLeaderInside || _isKeptOpen;
        var now = isIn || isKept;
        _isLeaderInside = isIn;
        _isKeptOpen = isKept;
        if (now == before)
            return;
        if (now) PlayClip(enterClip, leaveClip);
        else PlayClip(leaveClip, enterClip);
    }

    /// <summary>Whoever turns round while it still moves sees it turn round, too.</summary>
    private void PlayClip(string clip, string back)
    {
        if (!triggerAnimation.Exists())
            return;
        var left = triggerAnimation.Current is { } before && before.Name == back ? Math.Max(0, 1 - before.NormalizedTime) : 0;
        if (triggerAnimation.CrossFade(clip, FadeTime)) triggerAnimation.Current!.NormalizedTime = left;
    }
}
