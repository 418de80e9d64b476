namespace Dawnmere.Game;

/// <summary>Scenery that moves when somebody comes and when he goes: a gate, a startled bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float Fade = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other) => triggerAnimation.OrNull()?.CrossFade(enterClip, Fade);

    protected override void OnTriggerExit(Collider other) => triggerAnimation.OrNull()?.CrossFade(leaveClip, Fade);
}
