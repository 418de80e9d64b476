using System.Collections;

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

    private Animator? mAnimator;
    private double AttackAnimEndTime, AttackPublicCDEndTime, mClipStartTime;
    private float mClipLength;
    private string mCurrentClipName = "";
    private bool OnceLoop, mEndAnim, isPrepareStand;
    private int standCount;
    private ClipWrap mWrapMode;

    /// <summary>Whom it moves.</summary>
    [NotBound] public GSprite? gSprite;

    /// <summary>The share of a movement before its end at which one that goes round tells of its end.</summary>
    public float CrossFadeTime = 0.15f;

    [NotBound] public AnimationChangeEventHandler? PrepareAnimation, PlayingAnimation, EndAnimation;

    public bool IsAnimEnd => mEndAnim;

    /// <summary>Seconds that what it shows takes.</summary>
    internal float ClipLength => mClipLength;

    /// <summary>It shows something that is done once, and not begun anew.</summary>
    internal bool IsOnce => mCurrentClipName.Length > 0 && mWrapMode == ClipWrap.Once;

    /// <summary>The name of a movement in the form for a sex and a way to hold weapons.</summary>
    public static string GetOccupation(int Occupation, int Sex, string Name, WeaponStates WeaponState) => (Sex == 1 ? "W_" : "M_") + (Name is not ("Walk" or "Run" or "Stand" or "UIStand") ? "T_" : WeaponState switch
    {
        WeaponStates.K => "K_",
        WeaponStates.D => "D_",
        WeaponStates.J => "J_",
        WeaponStates.Zh => "Zh_",
        WeaponStates.Sh => "Sh_",
        _ => "T_",
    }) + Name;

    /// <summary>Finds the body.</summary>
    public void Init() => mAnimator = Host.GetComponentInChildren<Animator>(includeInactive: true);

    /// <summary>Seconds; not above 0 for what nobody knows.</summary>
    public float GetClip(string clipName) => mAnimator.OrNull()?.Controller?.Find(clipName)?.Length ?? ConfigAnimationClip.GetClipLength(clipName);

    public bool IsPlayerCharacter() => gSprite is { SpriteType: GSpriteTypes.Leader or GSpriteTypes.FakeRole or GSpriteTypes.Other or GSpriteTypes.Hero };

    /// <summary>Whether a skill is still being shown; all else may be broken off.</summary>
    public bool IsContinuePlay(GActions gActions) => gActions != GActions.Magic || GameTime.Time < mClipStartTime + mClipLength;

    /// <summary>The last blow is over, and the moment after it.</summary>
    public bool isCanMagic() => GameTime.Time > AttackPublicCDEndTime;

    public void ChangeAnimation(string animationName, ClipWrap wrap, bool onceLoop, GSprite? gSprite, float animTime)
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
        if (length > 0)
        {
            (mClipLength, mClipStartTime, mCurrentClipName) = (length, now, animationName);
            (isPrepareStand, standCount) = (gSprite is { Action: GActions.Stand }, GameTime.Frame);
            Raise(animationName);
            PrepareAnimation?.Invoke(this, EventArgs.Empty);
            PlayingAnimation?.Invoke(this, EventArgs.Empty);
        }
        if (gSprite is { Action: GActions.Attack or GActions.Magic })
        {
            if (gSprite is { Action: GActions.Attack, AttackNum: not LastOfRow }) gSprite.CurrentAttackFinished = false;
            AttackAnimEndTime = now + mClipLength - Early;
            AttackPublicCDEndTime = now + ConfigMagicInfos.GetSkillPubCDByID(gSprite.CurrentMagic) / 1000.0 + Blend;
            if (mAnimator.Exists())
            {
                // The last of a row of blows begins at once, all others flow into each other.
                if (gSprite is not { Action: GActions.Attack, AttackNum: not LastOfRow } && mAnimator.IsPlaying(animationName)) mAnimator.Play(animationName);
                else mAnimator.CrossFade(animationName, Blend);
            }
        }
        (mWrapMode, OnceLoop) = (wrap, onceLoop);
    }

    /// <summary>Puts the body into a pose without telling anybody.</summary>
    public void SetAnimatorState(string animName)
    {
        Raise(animName);
        isPrepareStand = false;
    }

    /// <summary>Switches a movement on or off after some seconds.</summary>
    public void SetParameterValueByDelay(string animName, bool value, float delay)
    {
        if (mAnimator.Exists()) StartTask(SwitchLater(FormOf(animName), value, delay));
    }

    public override void ManualUpdate()
    {
        if (isPrepareStand && GameTime.Frame != standCount)
        {
            Raise(mCurrentClipName);
            isPrepareStand = false;
        }
        mEndAnim = false;
        if (mCurrentClipName.Length == 0)
            return;
        var now = GameTime.Time;
        if (mWrapMode == ClipWrap.Once)
        {
            if (now <= Math.Max(AttackAnimEndTime, mClipStartTime + mClipLength - Early))
                return;
            if (gSprite is { Action: GActions.Attack }) gSprite.CurrentAttackFinished = true;
            mEndAnim = true;
            EndAnimation?.Invoke(this, EventArgs.Empty);
        }
        else if (OnceLoop && now > AttackAnimEndTime)
        {
            PrepareAnimation?.Invoke(this, EventArgs.Empty);
            PlayingAnimation?.Invoke(this, EventArgs.Empty);
        }
        else if (OnceLoop && mClipLength - (now - mClipStartTime) <= mClipLength * CrossFadeTime)
            EndAnimation?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>Goes on with what another body was in the middle of.</summary>
    internal void GoOn(AnimationManager? before)
    {
        if (before is not { IsOnce: true })
            return;
        (mCurrentClipName, mClipLength, mClipStartTime, mWrapMode, OnceLoop) = (before.mCurrentClipName, before.mClipLength, before.mClipStartTime, ClipWrap.Once, before.OnceLoop);
        (AttackAnimEndTime, AttackPublicCDEndTime) = (before.AttackAnimEndTime, before.AttackPublicCDEndTime);
        Raise(mCurrentClipName);
        mAnimator.OrNull()?.Play(mCurrentClipName, Math.Min(1, (float)(GameTime.Time - mClipStartTime) / mClipLength));
    }

    /// <summary>What is done once has been done before anybody looked: who sits does not sit down, and who lies does not fall.</summary>
    internal void Settle()
    {
        if (!IsOnce)
            return;
        mClipStartTime = GameTime.Time - mClipLength;
        mAnimator.OrNull()?.Play(mCurrentClipName, 1);
    }

    /// <summary>Leaves its owner without a word.</summary>
    public void Forget()
    {
        (gSprite, mCurrentClipName, mClipStartTime, AttackAnimEndTime, AttackPublicCDEndTime) = (null, "", 0, 0, 0);
        (mEndAnim, OnceLoop, PrepareAnimation, PlayingAnimation, EndAnimation) = (false, false, null, null, null);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EndAnimation?.Invoke(this, EventArgs.Empty);
        Forget();
    }

    private string FormOf(string movement)
    {
        var (occupation, sex, weapon) = (gSprite?.Occupation ?? 0, gSprite?.RoleSex ?? 0, gSprite?.WeaponState ?? WeaponStates.D);
        if (!Forms.TryGetValue((occupation, sex, movement, weapon), out var form))
            Forms[(occupation, sex, movement, weapon)] = form = GetOccupation(occupation, sex, movement, weapon);
        return form;
    }

    /// <summary>Names of movements that were put together before.</summary>
    private static readonly Dictionary<(int, int, string, WeaponStates), string> Forms = [];

    /// <summary>Switches one movement on and all others off.</summary>
    private void Raise(string movement)
    {
        if (!mAnimator.Exists())
            return;
        for (var i = 0; i < mAnimator.Clips.Count; i++) mAnimator.SetBool(mAnimator.Clips[i].Name, false);
        mAnimator.SetBool(movement, true);
    }

    private IEnumerator SwitchLater(string movement, bool value, float delay)
    {
        yield return new WaitForSeconds(delay);
        mAnimator.OrNull()?.SetBool(movement, value);
    }
}
