namespace Dawnmere.Game;

/// <summary>Animates the wings of a character together with its body. Their clips are named like those of the body.</summary>
public sealed class RoleWingAnimationController : Behaviour
{
    private const string WingClipSuffix = "_PF";

    private readonly Dictionary<string, string> _names = [];
    private Animator? _animator;
    private string _currentClipName = "";
    private GActions _currentAction;

    [NotSerialized] public GSprite? gSprite;

    /// <param name="sprite">Whose wings they are; null for wings in a panel.</param>
    public void Init(GSprite? sprite)
    {
        gSprite = sprite;
        _animator = Host.GetComponentInChildren<Animator>(includeInactive: true);
    }

    /// <summary>Plays the animation that belongs to an animation of the body.</summary>
    public void PlayAnimation(string clipName, GActions actions)
    {
        if (clipName.Length == 0)
            return;
        PlayAnim(gSprite is { CurrentTraState: not GSprite.TransformationState.ShenQiTra } sprite
            ? AnimationManager.GetOccupation(sprite.Occupation, sprite.RoleSex, clipName, sprite.WeaponState) : clipName, actions);
    }

    public void PlayAnim(string clipName, GActions actions)
    {
        if (clipName.Length == 0)
            return;
        _currentClipName = clipName;
        _currentAction = actions;
        if (!_animator.Exists())
            return;
        if (!_names.TryGetValue(clipName, out var own)) _names[clipName] = own = clipName + WingClipSuffix;
        for (var i = 0; i < _animator.Clips.Count; i++) _animator.SetBool(_animator.Clips[i].Name, false);
        if (actions is GActions.Attack or GActions.Magic) _animator.Play(own);
        else _animator.SetBool(own, true);
    }

    public void PlayAgain() => PlayAnim(_currentClipName, _currentAction);

    protected override void OnEnabled() => PlayAgain();
}
