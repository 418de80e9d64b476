namespace Dawnmere.Game;

public delegate void SkillCanRotateNotifyHandler(bool CanRotate);

/// <summary>For scripts: raises an event when its object is shown or hidden, so that they can rotate a model.</summary>
public sealed class StartXuanZhuan : Behaviour
{
    [NotSerialized] public SkillCanRotateNotifyHandler? SkillCanRotateNotify;

    protected override void OnEnabled() => SkillCanRotateNotify?.Invoke(true);

    protected override void OnDisabled() => SkillCanRotateNotify?.Invoke(false);
}
