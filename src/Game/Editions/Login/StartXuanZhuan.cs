namespace Dawnmere.Game;

public delegate void SkillCanRotateNotifyHandler(bool CanRotate);

/// <summary>For scripts: tells whoever listens whether its object is shown, so that what stands there may be turned.</summary>
public sealed class StartXuanZhuan : Behaviour
{
    [NotSerialized] public SkillCanRotateNotifyHandler? SkillCanRotateNotify;

    protected override void OnEnabled() => SkillCanRotateNotify?.Invoke(true);

    protected override void OnDisabled() => SkillCanRotateNotify?.Invoke(false);
}
