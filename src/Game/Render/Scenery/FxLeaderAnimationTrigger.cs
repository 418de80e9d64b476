namespace Dawnmere.Game;

/// <summary>Scenery that moves when somebody comes and when he goes: a gate, a startled bird.</summary>
public sealed class FxLeaderAnimationTrigger : Behaviour
{
    private const float Fade = 0.1f;

    public ClipPlayer? triggerAnimation;
    public string enterClip = "", leaveClip = "";

    /// <summary>It moves only for those who may enter this land; 0 for everybody.</summary>
    [Names("Settings")] public int land;

    private bool _moved;

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other)
    {
        _moved = land == 0 || ConfigSettings.VerfyEnterMap(land, false);
        if (_moved) triggerAnimation.OrNull()?.CrossFade(enterClip, Fade);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (_moved) triggerAnimation.OrNull()?.CrossFade(leaveClip, Fade);
    }
}
