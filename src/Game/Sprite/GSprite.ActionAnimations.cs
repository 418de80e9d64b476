namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Animations of a character's actions, and what happens when they begin and end.</remarks>
public partial class GSprite
{
    /// <summary>Shows the current action of a character.</summary>
    /// <param name="oldAction">The previous action.</param>
    public void ChangeAction(GActions oldAction)
    {
        PlayRunSound();
        // The animations of a rider depend on his mount.
        if (mHorseObject.Exists())
            return;
        if (Action != GActions.Magic || NeedsHands(oldAction)) IsShowAllWeapon(!NeedsHands(Action));
        if (AnimationMgr.OrNull() is { } body) PlayAction(body, oldAction);
        ClearGuaJiaTime();
        UseTools(Action);
        if (oldAction is GActions.SoulTransmit or GActions.SoulTransmit1) UseTunnel(TunnelIds.SoulTransmitEnded);
        UseTunnel(TunnelIds.ActionChanged);
    }

    public void IsShowAllWeapon(bool isShow)
    {
        if (WeaponList == null)
            return;
        foreach (var weapon in WeaponList) EngineUtils.SetActive(weapon, isShow);
    }

    /// <summary>Starts or stops the sound of the leader's steps, or of his mount's.</summary>
    public void PlayRunSound()
    {
        if (!IsLeader)
            return;
        var isMoving = Action is GActions.Walk or GActions.Run;
        KyAudioManager.Instance.SetFootStepActive(isMoving, isMoving && mHorseObject.Exists()
            ? Math.Max(0, (int)(Global.Data.roleData?.HorseDbID ?? 0)) : 0);
    }

    /// <summary>Resets the time that the leader has been attacked without doing anything, because he walks or casts.</summary>
    public void ClearGuaJiaTime()
    {
        if (IsLeader && Action is GActions.Walk or GActions.Run or GActions.Magic && Global.Data.GameScene is { } scene)
            scene.SetAutoGuaJiTimes = 0;
    }

    public bool HasClip(string name) => AnimatorComponent.OrNull()?.Controller?.Find(name) != null;

    /// <summary>Returns the length of a clip in seconds, or 0 if the body does not have it.</summary>
    public float GetClipLength(string name) => AnimatorComponent.OrNull()?.Controller?.Find(name)?.Length ?? 0;

    /// <summary>Whether an action lasts until the character does something else, like sitting, lying or working.</summary>
    internal static bool IsLasting(GActions action) =>
        action is GActions.Zuoxia or GActions.Shuijiao or >= GActions.SoulTransmit and <= GActions.CollectDig or GActions.Fishing
            or GActions.CollectChuTou;

    private static bool NeedsHands(GActions action) => action is >= GActions.Wenhao and <= GActions.Shuijiao
        or >= GActions.SoulTransmit and <= GActions.CollectDig or GActions.Fishing or GActions.CollectChuTou;

    private void PlayAction(AnimationManager body, GActions oldAction)
    {
        var wrap = ClipWrapMode.Once;
        string clip;
        var isOnceLoop = false;
        if (CurrentMagic >= 0 && (Action == GActions.Magic || Action == GActions.Attack && IsLeader))
            clip = ConfigMagicInfos.GetSkillActionName(CurrentMagic);
        else
        {
            clip = Global.GetActionName(this, Action, IsInSafeRegion, ref wrap);
            if (IsMonster && Action == GActions.Attack) clip = Global.GetMonsterActionName(CurrentMagic, ref wrap, !HasClip("Attack02"));
            isOnceLoop = wrap == ClipWrapMode.Loop
                && !(oldAction == GActions.Attack && Action == GActions.Stand && AttackNum <= 1 && body.IsPlayerCharacter());
        }
        body.ChangeAnimation(clip, wrap, isOnceLoop, this, 0);
        WingAnimController.OrNull()?.PlayAnimation(clip, Action);
        if (Action is GActions.SoulTransmit or GActions.SoulTransmit1) body.SetParameterValueByDelay(clip, false, 0.1f);
    }

    private void UseTools(GActions action)
    {
        if (action == GActions.Fishing) ShowFishingPole();
        else HideFishingPole();
        if (action == GActions.CollectChuTou) ShowChuTouPole();
        else HideChuTouPole();
        if (action == GActions.CollectDig) ShowHYDPole();
        else HideHYDPole();
    }

    /// <summary>Plays the effects and sounds of an action when its animation begins.</summary>
    private void PrepareAnimation(object? sender, EventArgs e)
    {
        if (mDestroyed)
            return;
        switch (Action)
        {
            case GActions.Attack or GActions.Magic:
                DoMagicDecoration(-1);
                PlayAttackSound();
                break;
            case GActions.Injured when IsLeader && !(mHorseObject.Exists() && Global.Data.roleData is { HorseDbID: > 0 })
                && Random.Shared.NextSingle() > 0.75f:
                KyAudioManager.Instance.PlaySound(ConfigSounds.GetInjuredSound(Occupation, RoleSex));
                break;
            // A character that was already dead does not cry again.
            case GActions.Death when double.IsPositiveInfinity(_fallenAt):
                KyAudioManager.Instance.PlaySound(ConfigSounds.GetDeathSound(Occupation, RoleSex), CryVolume);
                break;
        }
    }

    private void PlayingAnimation(object? sender, EventArgs e)
    {
    }

    /// <summary>Called when an animation has ended. After an attack, a skill or a gesture the character stands, runs or attacks again, and
    /// the listeners are notified.</summary>
    private void EndAnimation(object? sender, EventArgs e)
    {
        if (mDestroyed)
            return;
        var action = Action;
        switch (action)
        {
            case GActions.Attack or GActions.Magic:
                LastAttackTicks = Global.GetCorrectLocalTime();
                if (IsLeader) LeaderInfo.InAction = false;
                if (action == GActions.Magic) SkillMoveType = GSkillMoveType.None;
                CurrentAttackFinished = true;
                if (action == GActions.Attack && WaitToContinueAttack)
                {
                    WaitToContinueAttack = false;
                    Action = GActions.Attack;
                }
                else
                    StandOrRun();
                NotifyActionEnd(action);
                break;
            case GActions.PreAttack:
                Action = GActions.PreAttack;
                NotifyActionEnd(action);
                break;
            case GActions.Injured or GActions.IdleStand or GActions.ChuSheng:
                if (IsLeader && action == GActions.IdleStand) LeaderInfo.InAction = false;
                StandOrRun();
                break;
            case >= GActions.Wenhao and <= GActions.Tiaoxin:
                StandOrRun();
                NotifyActionEnd(action);
                break;
            case var _ when IsLasting(action):
                NotifyActionEnd(action);
                break;
            default:
                if (IsLeader) LeaderInfo.InAction = false;
                break;
        }
    }

    /// <summary>Lets the sprite stand, or run if it is on its way.</summary>
    private void StandOrRun() => Action = StoryBoard.FindStoryBoard(RoleID) is { NoAction: false } ? GActions.Run : GActions.Stand;

    private void NotifyActionEnd(GActions action) =>
        SpriteChangeAction?.Invoke(this, new SpriteChangeActionEventArgs { Action = (int)action });
}
