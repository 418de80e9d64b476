namespace Dawnmere.Game;

/// <summary>Scenery that moves when somebody comes and when he goes: a gate, a startled bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float Fade = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other) => Move(enterClip, leaveClip);

    protected override void OnTriggerExit(Collider other) => Move(leaveClip, enterClip);

    /// <summary>Whoever turns round while it still moves sees it turn round, too.</summary>
    private void Move(string clip, string back)
    {
        if (!triggerAnimation.Exists())
            return;
        var left = triggerAnimation.Current is { } before && before.Name == back ? Math.Max(0, 1 - before.NormalizedTime) : 0;
        if (triggerAnimation.CrossFade(clip, Fade)) triggerAnimation.Current!.NormalizedTime = left;
    }
}
