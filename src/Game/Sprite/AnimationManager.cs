using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

public delegate void AnimationChangeEventHandler(object? sender, EventArgs e);

/// <summary>Plays the movements of one role's model: it finds the form of a movement that suits its sex and weapon, and tells
/// when it begins and ends.</summary>
public sealed class AnimationManager : ManualUpdateBehaviour
{
    /// <summary>Seconds in which one movement flows into the next.</summary>
    private const float Blend = 0.15f;

    /// <summary>Seconds before its last picture at which a movement counts as done.</summary>
    private const float Early = 0.1f;

    private const int LastOfRow = 3;

    /// <summary>The bone that carries chest, arms and head.</summary>
    private const string Waist = "spine";

    private Animator? _animator;
    private double _attackAnimEndTime, _attackPublicCDEndTime, _clipStartTime;
    private float _clipLength;
    private string _currentClipName = "";
    private bool _onceLoop, _endAnim, _isPrepareStand;
    private int _standCount;
    private ClipWrapMode _wrapMode;

    /// <summary>Where the last blow went.</summary>
    private Quaternion _blow;

    /// <summary>Whom it moves.</summary>
    [NotSerialized] public GSprite? gSprite;

    /// <summary>The share of a movement before its end at which one that goes round tells of its end.</summary>
    public float CrossFadeTime = 0.15f;

    [NotSerialized] public AnimationChangeEventHandler? PrepareAnimation, PlayingAnimation, EndAnimation;

    public bool IsAnimEnd => _endAnim;

    /// <summary>Seconds that what it shows takes.</summary>
    internal float ClipLength => _clipLength;

    /// <summary>It shows something that is done once, and not begun anew.</summary>
    internal bool IsOnce => _currentClipName.Length > 0 && _wrapMode == ClipWrapMode.Once;

    /// <summary>A blow has begun, and is neither over nor broken off: the arms go on with it, whatever the legs do.</summary>
    internal bool Strikes => GameTime.Time < _attackAnimEndTime;

    /// <summary>The name of a movement in the form for a sex and a way to hold weapons.</summary>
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

    /// <summary>Finds the body.</summary>
    public void Init() => _animator = Host.GetComponentInChildren<Animator>(includeInactive: true);

    /// <summary>Seconds; not above 0 for what nobody knows.</summary>
    public float GetClip(string clipName) => _animator.OrNull()?.Controller?.Find(clipName)?.Length ?? ConfigAnimationClip.GetClipLength(clipName);

    public bool IsPlayerCharacter() => gSprite is { SpriteType: GSpriteTypes.Leader or GSpriteTypes.FakeRole or GSpriteTypes.Other or GSpriteTypes.Hero };

    /// <summary>Whether a skill is still being shown; all else may be broken off.</summary>
    public bool IsContinuePlay(GActions gActions) => gActions != GActions.Magic || GameTime.Time < _clipStartTime + _clipLength;

    /// <summary>The last blow is over, and the moment after it.</summary>
    public bool isCanMagic() => GameTime.Time > _attackPublicCDEndTime;

    public void ChangeAnimation(string animationName, ClipWrapMode wrap, bool onceLoop, GSprite? gSprite, float animTime)
    {
        var now = GameTime.Time;
        var isPlain = this.gSprite is { CurrentTraState: GSprite.TransformationState.ShenQiTra };
        if (IsPlayerCharacter() && !isPlain) animationName = FormOf(animationName);
        var length = GetClip(animationName);
        if (length <= 0 && this.gSprite != null)
        {
            animationName = isPlain ? "Stand" : FormOf("Stand");
            length = GetClip(animationName);
        }
        if (Strikes && gSprite is { Action: GActions.Walk or GActions.Run or GActions.Stand }) _animator.OrNull()?.Keep(Waist);
        else EndBlow();
        if (length > 0)
        {
            _clipLength = length;
            _clipStartTime = now;
            _currentClipName = animationName;
            _isPrepareStand = gSprite is { Action: GActions.Stand };
            _standCount = GameTime.Frame;
            Raise(animationName);
            PrepareAnimation?.Invoke(this, EventArgs.Empty);
            PlayingAnimation?.Invoke(this, EventArgs.Empty);
        }
        if (gSprite is { Action: GActions.Attack or GActions.Magic })
        {
            if (gSprite is { Action: GActions.Attack, AttackNum: not LastOfRow }) gSprite.CurrentAttackFinished = false;
            (_attackAnimEndTime, _blow) = (now + _clipLength - Early, gSprite.Rotation);
            _attackPublicCDEndTime = now + ConfigMagicInfos.GetSkillPubCDByID(gSprite.CurrentMagic) / 1000.0 + Blend;
            if (_animator.Exists())
            {
                // The last of a row of blows begins at once, all others flow into each other.
                if (gSprite is not { Action: GActions.Attack, AttackNum: not LastOfRow } && _animator.IsPlaying(animationName)) _animator.Play(animationName);
                else _animator.CrossFade(animationName, Blend);
            }
        }
        _wrapMode = wrap;
        _onceLoop = onceLoop;
    }

    /// <summary>Puts the body into a pose without telling anybody.</summary>
    public void SetAnimatorState(string animName)
    {
        EndBlow();
        Raise(animName);
        _isPrepareStand = false;
    }

    /// <summary>The body is in this pose already, and does not flow into it.</summary>
    internal void Skip(string pose) => _animator.OrNull()?.Play(pose);

    /// <summary>Switches a movement on or off after some seconds.</summary>
    public void SetParameterValueByDelay(string animName, bool value, float delay)
    {
        if (_animator.Exists()) StartTask(SwitchLater(FormOf(animName), value, delay));
    }

    public override void ManualUpdate()
    {
        if (_isPrepareStand && GameTime.Frame != _standCount)
        {
            Raise(_currentClipName);
            _isPrepareStand = false;
        }
        _endAnim = false;
        if (_currentClipName.Length == 0)
            return;
        var now = GameTime.Time;
        if (_attackAnimEndTime > 0 && _wrapMode == ClipWrapMode.Loop)
        {
            if (Strikes) TurnToFoe();
            else EndBlow();
        }
        if (_wrapMode == ClipWrapMode.Once)
        {
            if (now <= Math.Max(_attackAnimEndTime, _clipStartTime + _clipLength - Early))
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

    /// <summary>Goes on with what another body was in the middle of.</summary>
    internal void GoOn(AnimationManager? before)
    {
        if (before is not { IsOnce: true })
            return;
        _currentClipName = before._currentClipName;
        _clipLength = before._clipLength;
        _clipStartTime = before._clipStartTime;
        _wrapMode = ClipWrapMode.Once;
        _onceLoop = before._onceLoop;
        _attackAnimEndTime = before._attackAnimEndTime;
        _attackPublicCDEndTime = before._attackPublicCDEndTime;
        _blow = before._blow;
        Raise(_currentClipName);
        _animator.OrNull()?.Play(_currentClipName, Math.Min(1, (float)(GameTime.Time - _clipStartTime) / _clipLength));
    }

    /// <summary>What is done once has been done before anybody looked: who sits does not sit down, and who lies does not fall.</summary>
    internal void Settle()
    {
        if (!IsOnce)
            return;
        _clipStartTime = GameTime.Time - _clipLength;
        _animator.OrNull()?.Play(_currentClipName, 1);
    }

    /// <summary>Leaves its owner without a word.</summary>
    public void Forget()
    {
        EndBlow();
        gSprite = null;
        _currentClipName = "";
        _clipStartTime = 0;
        _attackPublicCDEndTime = 0;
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
        Forget();
    }

    /// <summary>The arms go along with the legs again.</summary>
    private void EndBlow()
    {
        _attackAnimEndTime = 0;
        _animator.OrNull()?.LetGo();
    }

    /// <summary>The chest turns to whom he strikes while the legs run past him. Behind his back nobody can strike: there it looks ahead again.</summary>
    private void TurnToFoe()
    {
        if (gSprite?.CurrTrans is not { } body || !_animator.Exists())
            return;
        var blow = gSprite.AttackingSprite?.CurrTrans is { } foe ? GSprite.RotationToward(body.Position, foe.Position, _blow) : _blow;
        _animator.TurnKept(Vector3.Transform(Vector3.UnitZ, Quaternion.Conjugate(body.Rotation) * blow).X);
    }

    private string FormOf(string movement)
    {
        var occupation = gSprite?.Occupation ?? 0;
        var sex = gSprite?.RoleSex ?? 0;
        var weapon = gSprite?.WeaponState ?? WeaponStates.D;
        if (!Forms.TryGetValue((occupation, sex, movement, weapon), out var form))
            Forms[(occupation, sex, movement, weapon)] = form = GetOccupation(occupation, sex, movement, weapon);
        return form;
    }

    /// <summary>Names of movements that were put together before.</summary>
    private static readonly Dictionary<(int, int, string, WeaponStates), string> Forms = [];

    /// <summary>Switches one movement on and all others off.</summary>
    private void Raise(string movement)
    {
        if (!_animator.Exists())
            return;
        for (var i = 0; i < _animator.Clips.Count; i++) _animator.SetBool(_animator.Clips[i].Name, false);
        _animator.SetBool(movement, true);
    }

    private IEnumerator SwitchLater(string movement, bool value, float delay)
    {
        yield return new WaitForSeconds(delay);
        _animator.OrNull()?.SetBool(movement, value);
    }
}
