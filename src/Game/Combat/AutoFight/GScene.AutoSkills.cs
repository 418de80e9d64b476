namespace ZaVidaRideva.GameEngine.Scene;

// Chooses the skills of the auto-fight.
public partial class GScene
{
    private const int NoSkill = -1;
    private const int TypeInSkillData = 1001;
    private const int FireWallSkillType = 203;
    private const int SummonSkill = 5;
    private const int ArcherOccupation = 2;
    private const int FireAuraSkillType = 107;
    private const int FirstQuickKey = 2;
    private const int LastQuickKey = 9;

    /// <summary>Values of <see cref="MagicInfoVO.AutouUseType"/>: for one enemy, or for several.</summary>
    private const int ForOneEnemy = 1, ForSeveralEnemies = 2;

    /// <summary>Steps of the auto-fight between two attempts to cast the fire aura.</summary>
    private const int FireAuraInterval = 10;

    /// <summary>Value of the step counter after the fire aura was cast. It makes the next pause longer.</summary>
    private const int FireAuraCooldown = -150;

    private DateTime _lastFireWall;

    private int _hintedSkillID = NoSkill;
    private int _fireAuraSteps;

    /// <summary>The queued cast of the player, under the name that scripts use; -1 if none.</summary>
    public int ExternalQueueSkillID
    {
        get => AttackController.QueuedCast?.Skill.ID ?? NoSkill;
        set
        {
            var skill = Leader != null ? ConfigMagicInfos.GetMaigcInfoVOByCode(value) : null;
            AttackController.Enqueue(skill != null ? Cast.Create(this, skill, CastTrigger.KeyPress) : null);
        }
    }

    /// <summary>Role id of the leader's summoned pet.</summary>
    public int CallMonsterID { get; set; }

    /// <summary>Returns the skill for the next attack.</summary>
    public int GetAutoUseSkillID(bool shiftPressed, bool isRangeMagic, bool isOnFire)
    {
        if (Global.CurrentSceneUIClass == SceneUIClasses.LianGongFang)
            return BasicAttackID;
        if (IfUsable(GetTempWaitingSkillID()) is > 0 and var queued)
            return queued;
        HintMissingRequirement(BasicAttackID);
        var automatic = GetAutoFightSkillID(isRangeMagic, isOnFire);
        if (automatic <= 0 || automatic == Global.Data.roleData?.DefaultSkillID)
            return BasicAttackID;
        return IsReady(automatic) && HasMagicForSkill(automatic) ? automatic : BasicAttackID;
    }

    /// <summary>Returns the skill that <see cref="GData.TempWaitingSkillID"/> requests, until its waiting time is over; 0 if
    /// none.</summary>
    public static int GetTempWaitingSkillID()
    {
        var skill = Global.Data.TempWaitingSkillID;
        if (skill <= 0)
            return 0;
        var end = Global.Data.TempWaitingSkillIDTicks + ConfigMagicInfos.GetSkillQueueTicks(skill);
        return Global.GetCorrectLocalTime() < end ? skill : 0;
    }

    /// <summary>Returns the best skill for the auto-fight, else the basic attack. Buffs come before heals, and heals before
    /// attacks.</summary>
    public int GetAutoFightSkillID(bool isRangeMagic, bool isOnFire)
    {
        if (HomeUIFacade.AutoLieHuoSkill?.Invoke() is { } scriptSkill and not NoSkill)
            return scriptSkill;
        if (AutoZengYiSkills() is var buff and not NoSkill)
            return buff;
        if (FindHealSkill() is var healing and not NoSkill)
            return healing;
        var singleTargetSkills = new List<int>();
        var range = new List<int>();
        foreach (var skill in SkillDataMgr.GetSkillDataList())
        {
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is not { } row || !IsEnabledForAutoFight(skill, row)
                || !CanAutoUse(row) || IsFireWallRedundant(row, isOnFire))
                continue;
            var kind = SkillTypeOf(skill, row);
            if (row.AutouUseType == ForOneEnemy || IsForAnyNumber(row)) singleTargetSkills.Add(kind);
            if (row.AutouUseType == ForSeveralEnemies || IsForAnyNumber(row)) range.Add(kind);
        }
        // Against enemies that can be interrupted only the basic attack is used, so that the player has a skill ready for it.
        if ((AttackingSprite ?? SelectedSprite) is { } enemy && HasSkill(enemy, AbilityKeyword.Interruptible.IsUsedBy))
            return BasicAttackID;
        var best = ReleaseSkills(isRangeMagic ? range : singleTargetSkills);
        if (best == NoSkill) best = ReleaseSkills(isRangeMagic ? singleTargetSkills : range);
        if (Global.Data is { AutoFightData.HeTiSkill: true, roleData.HeroData: { } companion }
            && companion.HTSkillCD < Global.GetCorrectLocalTime()
            && ConfigFaShenStarInfo.GetComSkillID(companion.HeroID) is > 0 and var comboSkill)
            return comboSkill;
        return best == NoSkill ? BasicAttackID : best;
    }

    /// <summary>Heals between two fights, unless a cast of the player comes first. Buffs are not cast, because they would run out before
    /// the next fight.</summary>
    public void HealBetweenFights()
    {
        if (Leader is not { } leader || AttackController is not { ApproachCast: null, IsQueuedCastReady: false } || !CanAttack(leader))
            return;
        if (FindHealSkill() is var skill and not NoSkill) ExternalSkillAttack(skill, false);
    }

    /// <summary>Returns a heal if a friend or the leader needs one, else -1.</summary>
    private int FindHealSkill()
    {
        return SkillDataMgr.GetSkillDataList().Find(IsHealNeeded)?.SkillID ?? NoSkill;

        bool IsHealNeeded(SkillData skill) =>
            ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { SkillType: Cast.HealSkillType } row
            && IsEnabledForAutoFight(skill, row) && CanAutoUse(row) && IsFriendHurt(row.ID);
    }

    /// <summary>Returns a buff of the leader that has run out, else -1.</summary>
    public static int AutoZengYiSkills()
    {
        if (Global.Data.AutoFightData is not { AutoZhaohuanShenshou: true }
            || Global.BuffMagicDict.GetValueOrDefault(Global.CalcOriginalOccupationID(ViceOccUtils.GetRoleOcc())) is not { } pairs)
            return NoSkill;
        for (var i = 0; i + 1 < pairs.Length; i += 2)
        {
            var skill = ConfigMagicsLevel.GetMagicsIdListByType(pairs[i]);
            if (skill > 0 && !HasEqualBuff(pairs[i + 1], skill) && CanCastBuff(skill))
                return skill;
        }
        return NoSkill;

        static bool CanCastBuff(int skill) =>
            Global.GetSkillDataByID(skill) is { AutoUse: 1 } && IsReady(skill) && HasMagicForSkill(skill) && !ProvokesTooMany(skill);
    }

    /// <summary>Whether a buff is active and at least as strong as the leader's own skill. A friend may have cast a weaker one.</summary>
    private static bool HasEqualBuff(int state, int skill)
    {
        if (!Global.IsBufferExist(state))
            return false;
        var values = MagicInfoVO.GetMagicScriptsValue(ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!.MagicScripts).Split(',');
        return Global.GetBufferDataByID(state)!.BufferVal >= Math.Round(ConvertExt.SafeConvertToDouble(values[0]) * 100);
    }

    /// <summary>Whether the buff would provoke more monsters than the leader can fight without spare potions. Most of them would not have
    /// noticed him.</summary>
    private static bool ProvokesTooMany(int skill) =>
        !HasSparePotions && ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!.MagicScripts.Contains("Provoke(", StringComparison.Ordinal);

    /// <summary>Whether a skill of this type is on one of the quick keys.</summary>
    public static bool JiNeng_ShangZhen(int skilltype) => Super.GetMainQuickKeys(ViceOccUtils.GetRoleOcc())
        .Any(key => key.Key is >= FirstQuickKey and <= LastQuickKey && key.Value.SkillType == skilltype);

    public bool JugeShenShouExists() => CallMonsterID > 0 && ObjectsManager.FindSprite(CallMonsterID) is { VLife: > 0 };

    /// <summary>Returns the learnt skill of the best of these types, -1 if none.</summary>
    public static int ReleaseSkills(List<int> tepList)
    {
        var occupation = Global.CalcOriginalOccupationID(ViceOccUtils.GetRoleOcc());
        var types = Global.GetAutoFightSkillIDs().GetValueOrDefault(occupation);
        var best = types?.FirstOrDefault(tepList.Contains, NoSkill) ?? NoSkill;
        if (best == NoSkill)
            return NoSkill;
        var learned = SkillDataMgr.GetSkillDataList().Find(skill =>
            ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row && SkillTypeOf(skill, row) == best);
        return learned?.SkillID ?? NoSkill;
    }

    /// <summary>Whether a fire wall burns there already. Only checked for mages.</summary>
    public bool IsOnHuoQiang(Point p) => ViceOccUtils.GetRoleOcc() == MageOccupation && _huoQiangPoint.ContainsValue(p);

    public static int GetDefaultSkillID() => Global.Data.roleData?.DefaultSkillID ?? NoSkill;

    /// <summary>Casts the fire aura regularly. It has no animation.</summary>
    public void AutoUseLieHuoSkill()
    {
        if (++_fireAuraSteps <= FireAuraInterval)
            return;
        _fireAuraSteps = 0;
        var fireAura = SkillDataMgr.GetSkillDataList().Find(static skill => skill.SkillType == FireAuraSkillType);
        if (fireAura is not { Using: > 0, AutoUse: not 0 } || CooldownManager.SkillCoolDown(fireAura.SkillID))
            return;
        if (Leader is not { VLife: > 0 } leader
            || leader.Action is GActions.Collect or GActions.CollectDig or GActions.CollectChuTou or GActions.Fishing)
            return;
        Global.DoInjure(leader, null, leader.Coordinate, fireAura.SkillID);
        _fireAuraSteps = FireAuraCooldown;
    }

    /// <summary>Returns the skill if it can be used now, else -1. Tells the player if only mana is missing.</summary>
    private static int IfUsable(int skillID)
    {
        if (skillID <= 0 || !IsReady(skillID))
            return NoSkill;
        if (HasMagicForSkill(skillID))
            return skillID;
        if (Global.GetSkillDataByID(skillID) != null) Super.HintMainText(Global.GetLang("当前的魔法值不足"));
        return NoSkill;
    }

    /// <summary>Tells the player once why not even the basic attack is possible.</summary>
    private void HintMissingRequirement(int skillID)
    {
        var reason = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill ? MissingRequirement(skill) : null;
        if (reason != null && _hintedSkillID != skillID) Super.HintMainText(reason);
        _hintedSkillID = reason != null ? skillID : NoSkill;
    }

    /// <summary>Whether a skill is off cooldown, allowed on this map, and not excluded by scripts.</summary>
    private static bool IsReady(int skillID) =>
        Global.CanMapUseMagic(Global.CurrentMapData, skillID) && !CooldownManager.SkillCoolDown(skillID)
        && !TunnelManager.Instance.UseSingle(TunnelIds.ShouldSkipSkill, TunnelData.Make(skillID)).Read<bool>();

    private bool CanAutoUse(MagicInfoVO row)
    {
        if (row.ID == BasicAttackID || !HasMagicForSkill(row.ID) || !IsReady(row.ID))
            return false;
        if (row.UseType == NeedsWeapon && !HasWeapon())
            return false;
        if (Telegraphs.HasAny && Cast.IsMovementSkill(row))
            return false;
        var isForSecondPet = row.MagicType == SummonSkill && ViceOccUtils.GetRoleOcc() == ArcherOccupation && JugeShenShouExists();
        return !isForSecondPet;
    }

    /// <summary>Whether the player has enabled the skill for the auto-fight: in the settings or, for some types, by a quick key.</summary>
    private static bool IsEnabledForAutoFight(SkillData skill, MagicInfoVO row)
    {
        var isZhuZai = ConfigMagicInfos.IsZhuZaiSkill(row.SkillType);
        if (row.SkillType != TypeInSkillData && !isZhuZai)
            return skill.AutoUse == 1;
        return JiNeng_ShangZhen(skill.SkillType) && (!isZhuZai || Global.Data.AutoFightData!.autoZhuZai);
    }

    private bool IsFireWallRedundant(MagicInfoVO row, bool isOnFire)
    {
        if (row.SkillType != FireWallSkillType || ViceOccUtils.GetRoleOcc() != MageOccupation)
            return false;
        var elapsed = Global.GetCorrectDateTime() - _lastFireWall;
        return isOnFire || elapsed.TotalSeconds < ConfigSystemParam.GetSystemParamDoubleByName("AutoFightFireWCoolDown");
    }

    /// <summary>Whether the weakest friend has less life than the percentage at which the leader drinks a potion. This setting also counts
    /// while potions are turned off. Otherwise a heal would be cast for every scratch.</summary>
    private static bool IsFriendHurt(int skillID) =>
        UIGlobal.GetLeastBloodSpriteFromAround(skillID) is { VLifeMax: > 0 } friend
        && friend.VLife * 100 < friend.VLifeMax * Global.Data.AutoFightData!.LifeLessThanX;

    /// <summary>Whether the auto-fight uses the skill against one enemy as well as against several.</summary>
    private static bool IsForAnyNumber(MagicInfoVO row) => row.AutouUseType is 0 or 5 or 6;

    private static int SkillTypeOf(SkillData skill, MagicInfoVO row) => row.SkillType == TypeInSkillData ? skill.SkillType : row.SkillType;
}
