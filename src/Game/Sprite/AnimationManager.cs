using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

public delegate void AnimationChangeEventHandler(object? sender, EventArgs e);

/// <summary>Plays the animations of a character model. It chooses the clip for the character's sex and weapon, and reports when an
/// animation begins and ends.</summary>
public sealed class AnimationManager : ManualUpdateBehaviour
{
    /// <summary>In seconds: blend from one clip to the next.</summary>
    private const float BlendTime = 0.15f;

    /// <summary>In seconds: an animation counts as finished this long before its last frame.</summary>
    private const float EndTolerance = 0.1f;

    private const int LastComboAttack = 3;

    /// <summary>The bone that carries the chest, arms and head.</summary>
    private const string WaistBone = "spine";

    private Animator? _animator;
    private double _attackAnimEndTime, _clipStartTime;
    private float _clipLength;
    private string _currentClipName = "";
    private bool _onceLoop, _endAnim, _isPrepareStand;
    private int _standFrame;
    private ClipWrapMode _wrapMode;

    /// <summary>Rotation of the sprite at its last attack.</summary>
    private Quaternion _attackRotation;

    /// <summary>The sprite whose model is animated.</summary>
    [NotSerialized] public GSprite? gSprite;

    /// <summary>The end of a looping clip is reported this early, as a share of its length.</summary>
    public float CrossFadeTime = 0.15f;

    [NotSerialized] public AnimationChangeEventHandler? PrepareAnimation, PlayingAnimation, EndAnimation;

    public bool IsAnimEnd => _endAnim;

    /// <summary>Length of the current clip, in seconds.</summary>
    internal float ClipLength => _clipLength;

    /// <summary>Whether the current animation is played once and not in a loop.</summary>
    internal bool PlaysOnce => _currentClipName.Length > 0 && _wrapMode == ClipWrapMode.Once;

    /// <summary>Whether an attack animation is running. The upper body continues it, whatever the legs do.</summary>
    internal bool IsAttacking => GameTime.Time < _attackAnimEndTime;

    /// <summary>Returns the name of a clip for a sex and a way to hold weapons.</summary>
    public static string GetOccupation(int Occupation, int Sex, string Name, WeaponStates WeaponState) =>
        (Sex == 1 ? "W_" : "M_") + (Name is not ("Walk" or "Run" or "Stand" or "UIStand") ? "T_" : WeaponState switch
        {
            WeaponStates.K => "K_",
            WeaponStates.D => "D_",
            WeaponStates.J => "J_",
            WeaponStates.Zh => "Zh_",
            WeaponStates.Sh => "Sh_",
            _ => "T_",
        }) + Name;

    /// <summary>Finds the animator of the body.</summary>
    public void Init() => _animator = Host.GetComponentInChildren<Animator>(includeInactive: true);

    /// <summary>Returns the length of a clip in seconds; 0 or less if it is unknown.</summary>
    public float GetClip(string clipName) =>
        _animator.OrNull()?.Controller?.Find(clipName)?.Length ?? ConfigAnimationClip.GetClipLength(clipName);

    public bool IsPlayerCharacter() =>
        gSprite is { SpriteType: GSpriteTypes.Leader or GSpriteTypes.FakeRole or GSpriteTypes.Other or GSpriteTypes.Hero };

    /// <summary>Whether the animation of a skill is still running. Always true for other actions.</summary>
    public bool IsContinuePlay(GActions gActions) => gActions != GActions.Magic || GameTime.Time < _clipStartTime + _clipLength;

    /// <summary>Whether the global cooldown of the last attack is over.</summary>
    public bool isCanMagic() => !CooldownManager.IsInPublicCD();

    public void ChangeAnimation(string animationName, ClipWrapMode wrap, bool onceLoop, GSprite? gSprite, float animTime)
    {
        var now = GameTime.Time;
        var isPlain = this.gSprite is { CurrentTraState: GSprite.TransformationState.ShenQiTra };
        if (IsPlayerCharacter() && !isPlain) animationName = ClipNameOf(animationName);
        var length = GetClip(animationName);
        if (length <= 0 && this.gSprite != null)
        {
            animationName = isPlain ? "Stand" : ClipNameOf("Stand");
            length = GetClip(animationName);
        }
        if (IsAttacking && gSprite is { Action: GActions.Walk or GActions.Run or GActions.Stand })
            _animator.OrNull()?.ContinueOnLayer(WaistBone);
        else EndAttack();
        if (length > 0)
        {
            _clipLength = length;
            _clipStartTime = now;
            _currentClipName = animationName;
            _isPrepareStand = gSprite is { Action: GActions.Stand };
            _standFrame = GameTime.Frame;
            SwitchTo(animationName);
            PrepareAnimation?.Invoke(this, EventArgs.Empty);
            PlayingAnimation?.Invoke(this, EventArgs.Empty);
        }
        if (gSprite is { Action: GActions.Attack or GActions.Magic })
        {
            if (gSprite is { Action: GActions.Attack, AttackNum: not LastComboAttack }) gSprite.CurrentAttackFinished = false;
            _attackAnimEndTime = now + _clipLength - EndTolerance;
            _attackRotation = gSprite.Rotation;
            if (_animator.Exists())
            {
                // A skill, or the last attack of a combo, restarts a clip that is still playing. All others blend.
                if (gSprite is not { Action: GActions.Attack, AttackNum: not LastComboAttack } && _animator.IsPlaying(animationName))
                    _animator.Play(animationName);
                else _animator.CrossFade(animationName, BlendTime);
            }
        }
        _wrapMode = wrap;
        _onceLoop = onceLoop;
    }

    /// <summary>Sets the pose of the body, without notifying the listeners.</summary>
    public void SetAnimatorState(string animName)
    {
        EndAttack();
        SwitchTo(animName);
        _isPrepareStand = false;
    }

    /// <summary>Shows a pose at once, without a blend.</summary>
    internal void SetPose(string pose) => _animator.OrNull()?.Play(pose);

    /// <summary>Switches an animation on or off after some seconds.</summary>
    public void SetParameterValueByDelay(string animName, bool value, float delay)
    {
        if (_animator.Exists()) StartTask(SetAfterDelay(ClipNameOf(animName), value, delay));
    }

    public override void ManualUpdate()
    {
        if (_isPrepareStand && GameTime.Frame != _standFrame)
        {
            SwitchTo(_currentClipName);
            _isPrepareStand = false;
        }
        _endAnim = false;
        if (_currentClipName.Length == 0)
            return;
        var now = GameTime.Time;
        if (_attackAnimEndTime > 0 && _wrapMode == ClipWrapMode.Loop)
        {
            if (IsAttacking) TurnChestToEnemy();
            else EndAttack();
        }
        if (_wrapMode == ClipWrapMode.Once)
        {
            if (now <= Math.Max(_attackAnimEndTime, _clipStartTime + _clipLength - EndTolerance))
                return;
            if (gSprite is { Action: GActions.Attack }) gSprite.CurrentAttackFinished = true;
            _endAnim = true;
            EndAnimation?.Invoke(this, EventArgs.Empty);
        }
        else if (_onceLoop && now > _attackAnimEndTime)
        {
            PrepareAnimation?.Invoke(this, EventArgs.Empty);
            PlayingAnimation?.Invoke(this, EventArgs.Empty);
        }
        else if (_onceLoop && _clipLength - (now - _clipStartTime) <= _clipLength * CrossFadeTime)
            EndAnimation?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>Continues the animation of the previous body, if it is played only once.</summary>
    internal void ContinueFrom(AnimationManager? previous)
    {
        if (previous is not { PlaysOnce: true })
            return;
        _currentClipName = previous._currentClipName;
        _clipLength = previous._clipLength;
        _clipStartTime = previous._clipStartTime;
        _wrapMode = ClipWrapMode.Once;
        _onceLoop = previous._onceLoop;
        _attackAnimEndTime = previous._attackAnimEndTime;
        _attackRotation = previous._attackRotation;
        SwitchTo(_currentClipName);
        _animator.OrNull()?.Play(_currentClipName, Math.Min(1, (float)(GameTime.Time - _clipStartTime) / _clipLength));
    }

    /// <summary>Jumps to the end of an animation that is played once, because it began before the player saw the character. A
    /// sitting character must not sit down again.</summary>
    internal void SkipToEnd()
    {
        if (!PlaysOnce)
            return;
        _clipStartTime = GameTime.Time - _clipLength;
        _animator.OrNull()?.Play(_currentClipName, 1);
    }

    /// <summary>Detaches the animations from the sprite, without notifying the listeners.</summary>
    public void Detach()
    {
        EndAttack();
        gSprite = null;
        _currentClipName = "";
        _clipStartTime = 0;
        _endAnim = false;
        _onceLoop = false;
        PrepareAnimation = null;
        PlayingAnimation = null;
        EndAnimation = null;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EndAnimation?.Invoke(this, EventArgs.Empty);
        Detach();
    }

    /// <summary>Lets the upper body follow the animation of the legs again.</summary>
    private void EndAttack()
    {
        _attackAnimEndTime = 0;
        _animator.OrNull()?.EndLayer();
    }

    /// <summary>Turns the chest to the attacked enemy while the legs run past it. If the enemy is behind the character, the chest looks
    /// ahead again.</summary>
    private void TurnChestToEnemy()
    {
        if (gSprite?.CurrTrans is not { } body || !_animator.Exists())
            return;
        var rotation = gSprite.AttackingSprite?.CurrTrans is { } enemy
            ? GSprite.RotationToward(body.Position, enemy.Position, _attackRotation) : _attackRotation;
        _animator.TurnLayer(Vector3.Transform(Vector3.UnitZ, Quaternion.Conjugate(body.Rotation) * rotation).X);
    }

    private string ClipNameOf(string movement)
    {
        var occupation = gSprite?.Occupation ?? 0;
        var sex = gSprite?.RoleSex ?? 0;
        var weapon = gSprite?.WeaponState ?? WeaponStates.D;
        if (!ClipNames.TryGetValue((occupation, sex, movement, weapon), out var form))
            ClipNames[(occupation, sex, movement, weapon)] = form = GetOccupation(occupation, sex, movement, weapon);
        return form;
    }

    /// <summary>Clip names that were already put together.</summary>
    private static readonly Dictionary<(int, int, string, WeaponStates), string> ClipNames = [];

    /// <summary>Switches one animation on and all others off.</summary>
    private void SwitchTo(string movement)
    {
        if (!_animator.Exists())
            return;
        for (var i = 0; i < _animator.Clips.Count; i++) _animator.SetBool(_animator.Clips[i].Name, false);
        _animator.SetBool(movement, true);
    }

    private IEnumerator SetAfterDelay(string movement, bool value, float delay)
    {
        yield return new WaitForSeconds(delay);
        _animator.OrNull()?.SetBool(movement, value);
    }
}
