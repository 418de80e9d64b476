namespace ZaVidaRideva.GameEngine.Scene;

// Which skill the leader uses when nobody chooses one for him.
public partial class GScene
{
    private const int NoSkill = -1;
    private const int OwnSkillType = 1001;
    private const int FireWall = 203;
    private const int Summons = 5;
    private const int Archer = 2;
    private const int FireOfHeaven = 107;
    private const int FirstQuickKey = 2;
    private const int LastQuickKey = 9;

    /// <summary>The kinds that strike one enemy, many, or both.</summary>
    private const int AtOne = 1, AtMany = 2;

    /// <summary>How many steps of the automatic fight lie between two tries of the skill that needs no hand, and after it was used.</summary>
    private const int AutoCastInterval = 10;

    private const int AutoCastCooldown = -150;

    /// <summary>When a fire wall was cast last.</summary>
    private DateTime _lastUseHuoQiantTime;

    private int _hasHintMagicNotEnoughSkillID = NoSkill;
    private int _autoUseLieHuoSkillCount;

    /// <summary>Scripts know the player's wish by this name, -1 for none.</summary>
    public int ExternalQueueSkillID
    {
        get => AttackQueue.QueuedCast?.Skill.ID ?? NoSkill;
        set => AttackQueue.Enqueue(Leader != null && ConfigMagicInfos.GetMaigcInfoVOByCode(value) is { } skill
            ? Cast.Choose(this, skill, CastTrigger.KeyPress) : null);
    }

    /// <summary>The beast that the leader has called.</summary>
    public int CallMonsterID { get; set; }

    /// <summary>The skill of the next blow.</summary>
    public int GetAutoUseSkillID(bool shiftPressed, bool isRangeMagic, bool isOnFire)
    {
        if (Global.CurrentSceneUIClass == SceneUIClasses.LianGongFang)
            return BasicAttackID;
        if (IfUsable(GetTempWaitingSkillID()) is > 0 and var queued)
            return queued;
        HintMissingRequirement(BasicAttackID);
        return GetAutoFightSkillID(isRangeMagic, isOnFire) is > 0 and var automatic && automatic != Global.Data.roleData?.DefaultSkillID
            && IsReady(automatic) && HasMagicForSkill(automatic) ? automatic : BasicAttackID;
    }

    /// <summary>What the player has asked for a moment ago, 0 for nothing.</summary>
    public static int GetTempWaitingSkillID() =>
        Global.Data is { TempWaitingSkillID: > 0 and var skill, TempWaitingSkillIDTicks: var since }
        && Global.GetCorrectLocalTime() < since + ConfigMagicInfos.GetSkillQueueTicks(skill) ? skill : 0;

    /// <summary>First what keeps the leader strong, then healing, then the best that hits many where many stand, or one; else the plain blow.</summary>
    public int GetAutoFightSkillID(bool isRangeMagic, bool isOnFire)
    {
        if (HomeUIFacade.AutoLieHuoSkill?.Invoke() is { } scriptSkill and not NoSkill)
            return scriptSkill;
        if (AutoZengYiSkills() is var buff and not NoSkill)
            return buff;
        if (FindHealSkill() is var healing and not NoSkill)
            return healing;
        var single = new List<int>();
        var range = new List<int>();
        foreach (var skill in SkillDataMgr.GetSkillDataList())
        {
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is not { } row || !IsEnabledForAutoFight(skill, row)
                || !CanAutoUse(row) || IsFireWallRedundant(row, isOnFire))
                continue;
            var kind = KindOf(skill, row);
            if (row.AutouUseType is 0 or 5 or 6 or AtOne) single.Add(kind);
            if (row.AutouUseType is 0 or 5 or 6 or AtMany) range.Add(kind);
        }
        // What a skill puts out is left to the player, who must have one ready.
        if ((AttackingSprite ?? SelectedSprite) is { } enemy && HasSkill(enemy, AbilityKeyword.Falter.IsIn))
            return BasicAttackID;
        var best = ReleaseSkills(isRangeMagic ? range : single);
        if (best == NoSkill) best = ReleaseSkills(isRangeMagic ? single : range);
        if (Global.Data is { AutoFightData.HeTiSkill: true, roleData.HeroData: { } hero } && hero.HTSkillCD < Global.GetCorrectLocalTime()
            && ConfigFaShenStarInfo.GetComSkillID(hero.HeroID) is > 0 and var comboSkill)
            return comboSkill;
        return best == NoSkill ? BasicAttackID : best;
    }

    /// <summary>Between two fights: whoever has learnt to heal does, after what the player wants. A blessing would run out before the next one.</summary>
    public void HealBetweenFights()
    {
        if (Leader is { } leader && AttackQueue is { ApproachCast: null, IsQueuedCastReady: false } && CanAttack(leader)
            && FindHealSkill() is var skill and not NoSkill) ExternalSkillAttack(skill, false);
    }

    /// <summary>What heals somebody who is hurt, -1 for none.</summary>
    private int FindHealSkill() =>
        SkillDataMgr.GetSkillDataList().Find(skill =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { SkillType: Cast.HealSkillType } row
        && IsEnabledForAutoFight(skill, row) && CanAutoUse(row) && IsFriendHurt(row.ID))?.SkillID ?? NoSkill;

    /// <summary>A blessing of the leader that has run out, -1 for none.</summary>
    public static int AutoZengYiSkills()
    {
        if (Global.Data.AutoFightData is not { AutoZhaohuanShenshou: true }
            || Global.BuffMagicDict.GetValueOrDefault(Global.CalcOriginalOccupationID(ViceOccUtils.GetRoleOcc())) is not { } pairs)
            return NoSkill;
        for (var i = 0; i + 1 < pairs.Length; i += 2)
            if (ConfigMagicsLevel.GetMagicsIdListByType(pairs[i]) is > 0 and var skill && !HasEqualBuff(pairs[i + 1], skill)
                && MayBless(skill))
                return skill;
        return NoSkill;

        static bool MayBless(int skill) =>
            Global.GetSkillDataByID(skill) is { AutoUse: 1 } && IsReady(skill) && HasMagicForSkill(skill) && !ProvokesTooMany(skill);
    }

    /// <summary>The state lasts and is as strong as the leader's own skill would make it: a friend may have brought less.</summary>
    private static bool HasEqualBuff(int state, int skill) =>
        Global.IsBufferExist(state) && Global.GetBufferDataByID(state)!.BufferVal >= Math.Round(
        ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!.MagicScripts)
        .Split(',')[0]) * 100);

    /// <summary>With it comes the whole pack, of which only a few would have noticed him.</summary>
    private static bool ProvokesTooMany(int skill) =>
        !HasSparePotions && ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!.MagicScripts.Contains("Provoke(", StringComparison.Ordinal);

    /// <summary>A kind of skill lies on one of the player's quick keys.</summary>
    public static bool JiNeng_ShangZhen(int skilltype) =>
        Super.GetMainQuickKeys(ViceOccUtils.GetRoleOcc()).Any(key => key.Key is >= FirstQuickKey and <= LastQuickKey
        && key.Value.SkillType == skilltype);

    public bool JugeShenShouExists() => CallMonsterID > 0 && ObjectsManager.FindSprite(CallMonsterID) is { VLife: > 0 };

    /// <summary>The learnt skill of the best of some kinds, -1 for none.</summary>
    public static int ReleaseSkills(List<int> tepList)
    {
        var wanted = Global.GetAutoFightSkillIDs()
            .GetValueOrDefault(Global.CalcOriginalOccupationID(ViceOccUtils.GetRoleOcc()))?.FirstOrDefault(tepList.Contains, NoSkill)
                ?? NoSkill;
        return wanted == NoSkill ? NoSkill
            : SkillDataMgr.GetSkillDataList().Find(skill => ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row
            && KindOf(skill, row) == wanted)?.SkillID ?? NoSkill;
    }

    /// <summary>A mage's fire burns there already.</summary>
    public bool IsOnHuoQiang(Point p) => ViceOccUtils.GetRoleOcc() == Mage && _huoQiangPoint.ContainsValue(p);

    public static int GetDefaultSkillID() => Global.Data.roleData?.DefaultSkillID ?? NoSkill;

    /// <summary>Casts by itself, now and then, the skill that burns around the leader without a movement.</summary>
    public void AutoUseLieHuoSkill()
    {
        if (++_autoUseLieHuoSkillCount <= AutoCastInterval)
            return;
        _autoUseLieHuoSkillCount = 0;
        if (SkillDataMgr.GetSkillDataList().Find(static skill => skill.SkillType == FireOfHeaven) is not { Using: > 0, AutoUse: not 0 } fire
            || CooldownManager.SkillCoolDown(fire.SkillID)
            || Leader is not { VLife: > 0,
                Action: not (GActions.Collect or GActions.CollectDig or GActions.CollectChuTou or GActions.Fishing) } leader)
            return;
        Global.DoInjure(leader, null, leader.Coordinate, fire.SkillID);
        _autoUseLieHuoSkillCount = AutoCastCooldown;
    }

    /// <summary>What the player wants, as soon as it can be. Without the magic for it he is told.</summary>
    private static int IfUsable(int skillID)
    {
        if (skillID <= 0 || !IsReady(skillID))
            return NoSkill;
        if (HasMagicForSkill(skillID))
            return skillID;
        if (Global.GetSkillDataByID(skillID) != null) Super.HintMainText(Global.GetLang("当前的魔法值不足"));
        return NoSkill;
    }

    /// <summary>Says once why not even the plain blow can be struck.</summary>
    private void HintMissingRequirement(int skillID)
    {
        var reason = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill ? MissingRequirement(skill) : null;
        if (reason != null && _hasHintMagicNotEnoughSkillID != skillID) Super.HintMainText(reason);
        _hasHintMagicNotEnoughSkillID = reason != null ? skillID : NoSkill;
    }

    /// <summary>Rested, allowed on this map, and not passed over by the scripts.</summary>
    private static bool IsReady(int skillID) =>
        Global.CanMapUseMagic(Global.CurrentMapData, skillID) && !CooldownManager.SkillCoolDown(skillID)
        && !TunnelManager.Instance.UseSingle(Tunnels.PassSkill, TunnelData.Make(skillID)).Read<bool>();

    private bool CanAutoUse(MagicInfoVO row)
    {
        if (row.ID == BasicAttackID || !HasMagicForSkill(row.ID) || !IsReady(row.ID))
            return false;
        if (row.UseType == NeedsWeapon && !HasWeapon())
            return false;
        if (Telegraphs.HasAny && Cast.IsMovementSkill(row))
            return false;
        var isForSecondPet = row.MagicType == Summons && ViceOccUtils.GetRoleOcc() == Archer && JugeShenShouExists();
        return !isForSecondPet;
    }

    /// <summary>The player has switched it on, or put it on a key.</summary>
    private static bool IsEnabledForAutoFight(SkillData skill, MagicInfoVO row)
    {
        var isZhuZai = ConfigMagicInfos.IsZhuZaiSkill(row.SkillType);
        return row.SkillType == OwnSkillType || isZhuZai
            ? JiNeng_ShangZhen(skill.SkillType) && (!isZhuZai || Global.Data.AutoFightData!.autoZhuZai) : skill.AutoUse == 1;
    }

    private bool IsFireWallRedundant(MagicInfoVO row, bool isOnFire) => row.SkillType == FireWall && ViceOccUtils.GetRoleOcc() == Mage
        && (isOnFire || (Global.GetCorrectDateTime() - _lastUseHuoQiantTime).TotalSeconds < ConfigSystemParam
        .GetSystemParamDoubleByName("AutoFightFireWCoolDown"));

    /// <summary>Healing is for wounds, not for scratches: below the share of life at which the leader would drink.</summary>
    private static bool IsFriendHurt(int skillID) =>
        UIGlobal.GetLeastBloodSpriteFromAround(skillID) is { VLifeMax: > 0 } friend
        && friend.VLife * 100 < friend.VLifeMax * Global.Data.AutoFightData!.LifeLessThanX;

    private static int KindOf(SkillData skill, MagicInfoVO row) => row.SkillType == OwnSkillType ? skill.SkillType : row.SkillType;
}
