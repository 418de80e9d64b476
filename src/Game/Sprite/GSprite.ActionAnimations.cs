namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How a role's body shows what it does, and what its movements bring with them when they begin and end.</remarks>
public partial class GSprite
{
    /// <summary>Shows what a role does now; before it did something else.</summary>
    public void ChangeAction(GActions oldAction)
    {
        PlayRunSound();
        // Who rides is moved by the mount.
        if (mHorseObject.Exists())
            return;
        if (Action != GActions.Magic || NeedsHands(oldAction)) IsShowAllWeapon(!NeedsHands(Action));
        if (AnimationMgr.OrNull() is { } body) Move(body, oldAction);
        ClearGuaJiaTime();
        UseTools(Action);
        if (oldAction is GActions.SoulTransmit or GActions.SoulTransmit1) Tell(TransmissionEnded);
        Tell(ActionShown);
    }

    public void IsShowAllWeapon(bool isShow)
    {
        if (WeaponList == null)
            return;
        foreach (var weapon in WeaponList) EngineUtils.SetActive(weapon, isShow);
    }

    /// <summary>The leader's steps are heard, or his mount's.</summary>
    public void PlayRunSound()
    {
        if (!IsLeader)
            return;
        var moves = Action is GActions.Walk or GActions.Run;
        KyAudioManager.Instance.SetFootStepActive(moves, moves && mHorseObject.Exists() ? Math.Max(0, (int)(Global.Data.roleData?.HorseDbID ?? 0)) : 0);
    }

    /// <summary>Who walks or casts is not away.</summary>
    public void ClearGuaJiaTime()
    {
        if (IsLeader && Action is GActions.Walk or GActions.Run or GActions.Magic && Global.Data.GameScene is { } scene) scene.SetAutoGuaJiTimes = 0;
    }

    public bool HasClip(string name) => AnimatorComponent.OrNull()?.Controller?.Find(name) != null;

    /// <summary>Seconds, 0 for what the body cannot do.</summary>
    public float GetClipLength(string name) => AnimatorComponent.OrNull()?.Controller?.Find(name)?.Length ?? 0;

    /// <summary>Who has sat or lain down, or is at work, stays so until he does something else.</summary>
    internal static bool Lasts(GActions action) =>
        action is GActions.Zuoxia or GActions.Shuijiao or >= GActions.SoulTransmit and <= GActions.CollectDig or GActions.Fishing or GActions.CollectChuTou;

    private static bool NeedsHands(GActions action) => action is >= GActions.Wenhao and <= GActions.Shuijiao
        or >= GActions.SoulTransmit and <= GActions.CollectDig or GActions.Fishing or GActions.CollectChuTou;

    private void Move(AnimationManager body, GActions oldAction)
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
            isOnceLoop = wrap == ClipWrapMode.Loop && !(oldAction == GActions.Attack && Action == GActions.Stand && AttackNum <= 1 && body.IsPlayerCharacter());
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

    /// <summary>A movement begins, or begins again.</summary>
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
            case GActions.Injured when IsLeader && !(mHorseObject.Exists() && Global.Data.roleData is { HorseDbID: > 0 }) && Random.Shared.NextSingle() > 0.75f:
                KyAudioManager.Instance.PlaySound(ConfigSounds.GetInjuredSound(Occupation, RoleSex));
                break;
            // Whoever lies there already does not fall once more.
            case GActions.Death when double.IsPositiveInfinity(_lies):
                KyAudioManager.Instance.PlaySound(ConfigSounds.GetDeathSound(Occupation, RoleSex), CryVolume);
                break;
        }
    }

    private void PlayingAnimation(object? sender, EventArgs e)
    {
    }

    /// <summary>A movement is over. Whoever struck, cast or greeted stands again and tells of it.</summary>
    private void EndAnimation(object? sender, EventArgs e)
    {
        if (mDestroyed)
            return;
        var done = Action;
        switch (done)
        {
            case GActions.Attack or GActions.Magic:
                LastAttackTicks = Global.GetCorrectLocalTime();
                if (IsLeader) LeaderInfo.InAction = false;
                if (done == GActions.Magic) SkillMoveType = GSkillMoveType.None;
                CurrentAttackFinished = true;
                if (done == GActions.Attack && WaitToContinueAttack)
                {
                    WaitToContinueAttack = false;
                    Action = GActions.Attack;
                }
                else
                    GoOn();
                TellEnd(done);
                break;
            case GActions.PreAttack:
                Action = GActions.PreAttack;
                TellEnd(done);
                break;
            case GActions.Injured or GActions.IdleStand or GActions.ChuSheng:
                if (IsLeader && done == GActions.IdleStand) LeaderInfo.InAction = false;
                GoOn();
                break;
            case >= GActions.Wenhao and <= GActions.Tiaoxin:
                GoOn();
                TellEnd(done);
                break;
            case var _ when Lasts(done):
                TellEnd(done);
                break;
            default:
                if (IsLeader) LeaderInfo.InAction = false;
                break;
        }
    }

    /// <summary>It stands, or runs on if it is on its way.</summary>
    private void GoOn() => Action = StoryBoard.FindStoryBoard(RoleID) is { NoAction: false } ? GActions.Run : GActions.Stand;

    private void TellEnd(GActions done) => SpriteChangeAction?.Invoke(this, new SpriteChangeActionEventArgs { Action = (int)done });
}
