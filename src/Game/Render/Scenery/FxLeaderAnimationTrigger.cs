namespace Dawnmere.Game;

/// <summary>Scenery that moves when somebody comes and when he goes: a gate, a startled bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float Fade = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    private bool _isIn;
    private bool _isKept;

    /// <summary>The leader alone is noticed here. Whoever knows of somebody else tells it, as long as he is there.</summary>
    public void Keep(bool isKept) => Turn(_isIn, isKept);

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other) => Turn(true, _isKept);

    protected override void OnTriggerExit(Collider other) => Turn(false, _isKept);

    private void Turn(bool isIn, bool isKept)
    {
        var before = _isIn || _isKept;
        var now = isIn || isKept;
        _isIn = isIn;
        _isKept = isKept;
        if (now == before)
            return;
        if (now) Move(enterClip, leaveClip);
        else Move(leaveClip, enterClip);
    }

    /// <summary>Whoever turns round while it still moves sees it turn round, too.</summary>
    private void Move(string clip, string back)
    {
        if (!triggerAnimation.Exists())
            return;
        var left = triggerAnimation.Current is { } before && before.Name == back ? Math.Max(0, 1 - before.NormalizedTime) : 0;
        if (triggerAnimation.CrossFade(clip, Fade)) triggerAnimation.Current!.NormalizedTime = left;
    }
}
