namespace ZaVidaRideva.GameEngine.Scene;

// The last stretch of every cast: near enough, turned to the enemy, told to the server, and shown at once.
public partial class GScene
{
    private const int OnlyAims = 0, Casts = 1, EffectOnly = 107, Charging = 1, NothingDone = 0, Busy = -1, NoSuchSkill = -3, NoMagic = -5;

    /// <summary>Seconds of a charge, how near it ends before its target, and how long the player's hands are off meanwhile.</summary>
    private const float ChargeTime = 0.3f, ChargeStop = 130, ChargeBlock = 0.5f;

    /// <summary>A cast was sent, or the leader is on his way to one. Whoever wants to know clears it before.</summary>
    public bool DoAttackOK { get; set; }

    /// <summary>The end of every cast. False only when the leader is frozen.</summary>
    public bool OB_Attack(int yAngle, Point targetPos, int skillID, bool forceAttack, bool hint)
    {
        if (Leader is not { } leader || Global.IsDongJieSprite(leader))
            return false;
        leader.YAngle = yAngle;
        DoMagicAttack(skillID, targetPos, leader.LockObject, forceAttack, hint);
        return true;
    }

    /// <summary>Chooses whom a skill is for, aims and casts it: 0 when it is done or refused in silence, else below 0 why not.</summary>
    /// <param name="enemyTarget">With -1 somewhere ahead.</param>
    /// <param name="enemyObject">The name of the friend whom a blessing is for.</param>
    /// <param name="forceMagic">Does not wait until the last blow is over; the automatic fight does not know such haste.</param>
    public int DoMagicAttack(int magicCode, Point enemyTarget, string? enemyObject, bool forceMagic, bool hint)
    {
        if (Leader is not { VLife: > 0, canMove: true } leader || Global.IsDongJieSprite(leader) || magicCode < 1 || !Global.CanMapUseMagic(Global.CurrentMapData, magicCode))
            return NothingDone;
        if (forceMagic && Global.IsAutoFighting())
            return NothingDone;
        if (!forceMagic && leader.CurrentMagic > 0 && !CanStrike(leader))
            return Busy;
        HideMouseLeftButtonUpEffect();
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return NoSuchSkill;
        if (skill.BaseMagic > 0 && Global.Data.roleData!.MagicV < skill.BaseMagic)
        {
            if (hint) TellMagicMissing(Global.GetLang(skill.Name));
            return NoMagic;
        }
        if (leader.Action is GActions.Collect or GActions.Magic) leader.Action = GActions.Stand;
        var isNowhere = enemyTarget.X == -1 || enemyTarget.Y == -1;
        leader.EnemyTarget = isNowhere ? Global.GetExtensionPoint(leader.Coordinate, leader.Direction * 45, skill.AttackDistance / 3 * 2) : enemyTarget;
        var target = leader.isUseJoystickForMagic ? null : ChooseFor(leader, skill, enemyObject);
        if (skill.TargetType != ForFriends) AttackingSprite = target;
        (leader.AttackingSprite, leader.CurrentMagic) = (target, magicCode);
        UIEventCenter.Instance.Execute(EventType.LeaderMagic, [magicCode]);
        if (skill.ActionType == OnlyAims && target != null) leader.EnemyTarget = target.Coordinate;
        if (skill.ActionType == Casts) MagicAttack(magicCode, skill.AttackDistance, false);
        ClearTempWaitingSkillID(magicCode);
        return NothingDone;
    }

    /// <summary>Turns a charge, or a leap back, into a move. The leader is seen to go at once; the server's answer puts right what it sees otherwise.</summary>
    public bool FakeZhanShiChongZhuang(GSprite magicer, GSprite? target, int magicCode)
    {
        var isCharge = UIGlobal.WeiYiSkill(magicCode);
        if (!isCharge && !UIGlobal.BackWeiYiSkill(magicCode) || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return false;
        // Nobody runs through his enemy.
        var length = isCharge && target != null ? Math.Clamp((int)(Global.GetTwoPointDistance(magicer.Coordinate, target.Coordinate) - ChargeStop), 0, skill.AttackDistance) : skill.AttackDistance;
        var end = Global.GetPositionByLen(magicer, length, magicCode);
        TimeMark.Mark(TimeMarkTypes.DisableInput, ChargeBlock);
        LeaderInfo.InAction = true;
        Global.DoInjure(magicer, null, end, magicCode);
        magicer.Action = GActions.Magic;
        CMD_SPR_BUMPRespond(magicer.RoleID, end.X, end.Y, magicer.Direction, Charging, magicCode, ChargeTime, 0);
        return true;
    }

    /// <summary>A blow that is no hand attack ends it, and so does one at nobody.</summary>
    public void AutoAttackStatus(GSprite? enemy)
    {
        if (!Global.IsAutoFighting() && Leader is { } leader)
        {
            if (enemy == null && leader.isUseJoystickForMagic && SelectedSprite != null)
                return;
            if (enemy == null && !leader.isUseJoystickForMagic && ImitateHandAttck.Instance.IsSelectOtherFocus())
            {
                ImitateHandAttck.Instance.Request_CMD_SPR_START_TRACE_ROLE();
                return;
            }
            if (enemy is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Monster or GSpriteTypes.BOSS })
                return;
        }
        LeaderAutoAttack = AutoAttack.None;
    }

    /// <summary>Lets go of whom the leader can see no more, and of the dead.</summary>
    public void ActiveTreatment(GSprite sprite)
    {
        if (Global.WatchSprite is { } name && sprite.LockObject == name
            && (FindSprite(name) is not { } watched || Global.Data.MaxUnWatchDistance > 0 && Global.GetTwoPointDistance(watched.Coordinate, sprite.Coordinate) >= Global.Data.MaxUnWatchDistance))
            sprite.LockObject = null;
        if (sprite.LockObject == null || FindSprite(sprite.LockObject) is { VLife: > 0 })
            return;
        sprite.LockObject = null;
        if (sprite.Action != GActions.Magic && sprite.FindRoadType == AutoFindRoadType.MoveToCasting) StopHere(sprite);
    }

    /// <summary>The skill that was kept for its moment has been cast.</summary>
    public static void ClearTempWaitingSkillID(int skillID)
    {
        if (skillID == Global.Data.TempWaitingSkillID && ConfigMagicInfos.GetSkillQueueTicks(skillID) > 0) (Global.Data.TempWaitingSkillID, Global.Data.TempWaitingSkillIDTicks) = (-1, 0);
    }

    public void HideMouseLeftButtonUpEffect() => HideClick();

    /// <summary>Casts what is aimed already, or goes near enough first.</summary>
    /// <param name="notChangeDirection">Who aims at nobody casts as he stands.</param>
    public void MagicAttack(int magicCode, int magicRange, bool notChangeDirection)
    {
        if (Leader is not { } leader || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        var enemy = leader.AttackingSprite;
        if (enemy != null && enemy != leader && !CanSpellCasting(magicRange, magicCode))
        {
            MoveToCasting(magicRange, magicCode);
            (SkillAttackWaitingID, DoAttackOK, _deadEnds) = (skill.ID, true, 0);
            return;
        }
        SkillAttackWaitingID = 0;
        StopHere(leader);
        leader.FindRoadType = AutoFindRoadType.None;
        CooldownManager.SetPublicCD(skill.ID);
        if (enemy != null || !notChangeDirection) Face(leader, enemy?.Coordinate ?? leader.EnemyTarget);
        if (FakeZhanShiChongZhuang(leader, enemy, skill.ID))
            return;
        UIEventCenter.Instance.Execute(EventType.UICtrlBar, [skill.ID]);
        if (skill.SkillAction.Length == 0)
        {
            if (skill.SkillType == EffectOnly) leader.EnemyTarget = leader.Coordinate;
            Tell(leader, skill, null);
            leader.Action = GActions.Stand;
            return;
        }
        LeaderInfo.InAction = true;
        AutoAttackStatus(enemy);
        Tell(leader, skill, enemy);
        leader.Action = GActions.Magic;
        DoAttackOK = true;
    }

    /// <summary>Whom a skill is for when it is not aimed by hand, by what its row says of its place.</summary>
    private GSprite? ChooseFor(GSprite leader, MagicInfoVO skill, string? friend)
    {
        if (skill.TargetType == ForFriends)
            return FindSprite(friend ?? "");
        var (fought, chosen) = (AttackingSprite, SelectedSprite);
        switch (skill.TargetPos)
        {
            case -1 or OnEnemy:
                return chosen is { MonsterType: not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) } && IsFoe(chosen) ? chosen : null;
            case Anywhere:
                var foe = JugeSpriteInAngle(fought, skill.AttackDistance) is { } ahead && IsFoe(ahead) ? ahead : chosen ?? GetLastSelectedSprite();
                if (foe == null || !IsFoe(foe)) foe = FindSprite(Global.ViewSprite ?? "");
                if (foe == null || !IsFoe(foe))
                    return null;
                Global.WatchSprite = foe.Name;
                return foe;
            default:
                if (fought == null && skill.ActionType == OnlyAims) leader.EnemyTarget = GetAttackPointByDir(leader.Coordinate, 1, leader.Direction);
                return fought;
        }
    }

    private static void Tell(GSprite leader, MagicInfoVO skill, GSprite? enemy) => GameInstance.Game.SpriteAction(leader.Direction, GActions.Magic, leader.Coordinate,
        enemy?.Coordinate ?? leader.EnemyTarget, leader.YAngle, skill.ID, enemy?.RoleID ?? -1, 1, enemy?.cx ?? -1, enemy?.cy ?? -1);

    private static void Face(GSprite leader, Point place)
    {
        if (place == leader.Coordinate)
            return;
        leader.Direction = CalcDirection(leader.Coordinate, place);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
    }

    private static void TellMagicMissing(string skill) => GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox,
        StringUtil.substitute(Global.GetLang("当前的魔法值不足"), skill), 0, -1, -1, 0, 10000);
}
