using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>How a character in a panel moves.</summary>
public enum PlayRoleActionsType
{
    None = 0,
    ShenQi = 1, // a divine weapon
    Play = 2,
    Stop = 3,
}

/// <summary>Animates a character in a panel or on the login screen: it attacks once with a cry and then stands. The player can turn it by
/// dragging.</summary>
public sealed class PlayRoleActions : Behaviour, IPointerTarget
{
    public string StandName = "KStand", AttackName = "KAttack", attackSound = "";

    private const float BlendTime = 0.5f; // in seconds

    private Animator? _Animator;
    private ClipPlayer? _Animation;
    private bool _started;

    public int Occupation { get; set; }
    public int roleSex { get; set; }

    [NotSerialized] public bool IsPlayAttack = true;

    bool IPointerTarget.TakesDrag => true;

    public void PlayAgain()
    {
        if (!_Animator.Exists())
            return;
        StopAllTasks();
        if (IsPlayAttack) StartTask(AttackThenStand());
        else if (GetClip(StandName) != null) PlayAnimatorClip(StandName);
    }

    public void PlayAnimationAgain()
    {
        if (!_Animation.Exists())
            return;
        if (IsPlayAttack && _Animation[AttackName] is { } attack)
        {
            attack.Wrap = ClipWrapMode.Once;
            _Animation.CrossFade(AttackName, BlendTime);
            PlayAttackSound();
        }
        if (_Animation[StandName] is not { } stand)
            return;
        stand.Wrap = ClipWrapMode.Loop;
        if (IsPlayAttack) _Animation.CrossFadeQueued(StandName, BlendTime);
        else _Animation.CrossFade(StandName, BlendTime);
    }

    /// <summary>Ends the attack. From now on the character only stands.</summary>
    public void StopAttackAnimation()
    {
        IsPlayAttack = false;
        StopAllTasks();
        if (GetClip(StandName) != null) PlayAnimatorClip(StandName);
    }

    public void PlayAnim(string animName) => PlayAnimatorClip(animName);

    public bool IsPlayAnim(string name) => _Animator.Exists() && _Animator.IsPlaying(name);

    public AnimationClip? GetClip(string clipName) => _Animator.OrNull()?.Controller?.Find(clipName);

    public void PlayAnimatorClip(string clipName)
    {
        if (!_Animator.Exists())
            return;
        foreach (var other in _Animator.Parameters) _Animator.SetBool(other, false);
        _Animator.SetBool(clipName, true);
    }

    public void OnDrag(Vector2 delta) =>
        Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, -delta.X * MathF.PI / 180);

    protected override void OnStarted()
    {
        Occupation = Global.CalcOriginalOccupationID(Occupation);
        _Animation = Host.GetComponentInChildren<ClipPlayer>();
        if (_Animation == null) _Animator = Host.GetComponentInChildren<Animator>();
        _started = true;
        if (_Animator != null && GetClip(StandName) == null && GetClip(AttackName) == null)
            OBDebug.LogError($"没有这个动画 | StandName | {StandName} | AttackName |{AttackName}");
        else
            PlayFromStart();
    }

    /// <summary>A character that is shown again starts from the beginning.</summary>
    protected override void OnEnabled()
    {
        if (_started) PlayFromStart();
    }

    private void PlayFromStart()
    {
        if (_Animation.Exists()) PlayAnimationAgain();
        else PlayAgain();
    }

    private IEnumerator AttackThenStand()
    {
        if (GetClip(AttackName) is { } attack)
        {
            PlayAnimatorClip(AttackName);
            PlayAttackSound();
            for (var end = GameTime.Time + attack.Length; GameTime.Time < end;) yield return null;
        }
        if (GetClip(StandName) != null) PlayAnimatorClip(StandName);
    }

    private void PlayAttackSound()
    {
        if (attackSound.Length > 0) KyAudioManager.Instance.PlaySound(attackSound);
    }
}
