namespace ZaVidaRideva.GameEngine.Logic;

// Skills that the leader has learnt, that the auto-fight uses, and that come with a transformation.
public static partial class Global
{
    private const int GuildLeaderSkillCount = 5;
    private const int GuildLeaderSkillType = 1008;
    private const int TransformationSkillType = 1019;
    private const int UnreachableDegrees = 1000000000;

    public static int GetBaseSkillID(int occupation) => BaseSkillIDs[occupation];

    public static SkillData? GetSkillDataByID(int skillID) => Data.roleData?.SkillDataListNew?.Find(skill => skill.SkillID == skillID);

#pragma warning disable CS0612 // only the client uses the field
    public static SkillData? GetSkillDataByDbID(int skillDbID) => SkillDataMgr.GetSkillDataList(-1).Find(skill => skill.DbID == skillDbID);
#pragma warning restore CS0612

    public static bool CanUseSkill(int occupation, int skillTypeID) => GetSkillDataByID(skillTypeID) != null;

    /// <summary>Whether the client starts the cooldown of a skill when the server reports the cast. It does not for skills of guild leaders
    /// and of transformations.</summary>
    public static bool CanAddCoolDown(int skillID) =>
        ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SkillType is not (GuildLeaderSkillType or TransformationSkillType);

    /// <summary>Returns the skills of the current occupation that have to be learnt by hand.</summary>
    public static List<int> GetManuLearnSkill() =>
        [.. ConfigMagicInfos.GetMaigcInfoVODict().Values
            .Where(static row => row.AutoStart == 0 && row.ToOcuupation == ViceOccUtils.GetRoleOcc())
            .Select(static row => row.ID)];

    public static bool HasNotLearnManuSkill() => GetManuLearnSkill().Exists(static skill => GetSkillDataByID(skill) == null);

    public static int GetSkillIDByBook(int occupation, long bookGoodsID)
    {
        if (!ConfigMagicInfos.IsValid())
            return -1;
        var rows = ConfigMagicInfos.GetMaigcInfoVODict().Values;
        return rows.FirstOrDefault(row => row.ToOcuupation == occupation && row.MagicsBook == bookGoodsID)?.ID ?? -1;
    }

    public static int GetUpSkillNeedDegrees(SkillData skillData, MagicInfoVO? skillXmlNode = null) =>
        (skillXmlNode ?? ConfigMagicInfos.GetSkillXmlNode(skillData.SkillID)) != null ? 1 : UnreachableDegrees;

    /// <summary>Returns the preferred skill if it was learnt. Else returns the role's saved default skill if it was learnt and is not the
    /// basic attack, or -1.</summary>
    public static int GetDefaultSkillID(int occupation, int preferSkill)
    {
        if (preferSkill > 0 && GetSkillDataByID(preferSkill) != null)
            return preferSkill;
        var saved = Data.roleData?.DefaultSkillID ?? -1;
        return saved != Super.BaseSkillID && GetSkillDataByID(saved) != null ? saved : -1;
    }

    /// <summary>Returns the role level and the practice that the next level of a skill requires; 1 if nothing is specified.</summary>
    public static void GetUpSkillLearCondition(int skillID, int skillLevel, out int RoleLevel, out int ShuLianDu,
        MagicInfoVO? skillXmlNode = null)
    {
        RoleLevel = 1;
        ShuLianDu = 1;
        if ((skillXmlNode ?? ConfigMagicInfos.GetSkillXmlNode(skillID))?.LearnCondition.Split('|')
            .ElementAtOrDefault(skillLevel - 1)?.Split(',') is [_, var level, var practice])
        {
            RoleLevel = SafeConvertToInt32(level);
            ShuLianDu = SafeConvertToInt32(practice);
        }
    }

    /// <summary>By occupation: pairs of skill type and buff. A final -1 means that these buffs are not shown.</summary>
    public static Dictionary<int, int[]> BuffMagicDict => ConfigSystemParam.GetSystemParamIntDictByName("BuffMagic", '|', ',');

    /// <summary>Skill types of the auto-fight by occupation, the best first.</summary>
    public static Dictionary<int, int[]> GetAutoFightSkillIDs() => ConfigSystemParam.GetSystemParamIntDictByName("SheZhiMagic", '|', ',');

    public static bool IsAutoFightSkill(int skillID) =>
        GetAutoFightSkillIDs().GetValueOrDefault(ViceOccUtils.GetRoleOcc())?.Contains(skillID) == true
        || UIGlobal.GetHorseSkillID()?.Contains(skillID) == true && ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)?.AutoCast == 1;

    /// <summary>Returns the last skill of the auto-fight list that was learnt, else the basic attack.</summary>
    public static int GetAutoFightSkillID()
    {
        var skills = GetAutoFightSkillIDs().GetValueOrDefault(ViceOccUtils.GetRoleOcc());
        var best = skills?.LastOrDefault(static skill => GetSkillDataByID(skill) != null) ?? 0;
        return best > 0 ? best : GetBaseSkillID(ViceOccUtils.GetRoleOcc());
    }

    /// <summary>Reads the skills of a transformation, each as "skill" or "skill,level".</summary>
    public static void GetBianShenSkillDataList(string[] skillList, bool IsSkillLv)
    {
        BianShenSkillDataList.Clear();
        foreach (var (place, text) in skillList.Index())
        {
            var parts = IsSkillLv ? text.Split(',') : [text];
            var level = IsSkillLv ? SafeConvertToInt32(parts.ElementAtOrDefault(1) ?? "") : 1;
#pragma warning disable CS0612 // only the client uses the field
            var skill = SafeConvertToInt32(parts[0]);
            BianShenSkillDataList.Add(new SkillData { DbID = place, UsedNum = 1, SkillID = skill, SkillLevel = level });
        }
    }

    public static void AddBianShenSkillData()
    {
        foreach (var (place, skill) in BianShenSkillDataList.Index()) SkillDataMgr.AddSkillData(place, skill.SkillID, skill.SkillLevel, 0);
#pragma warning restore CS0612
    }

    public static void RemoveBianShenSkillData()
    {
        foreach (var skill in BianShenSkillDataList) SkillDataMgr.RemoveSkillData(skill.SkillID);
    }

    /// <summary>Ends the cooldowns of all skills of the transformation. In the city war the last skill keeps its cooldown.</summary>
    public static void RemoveBianShenSkillCD()
    {
        foreach (var skill in BianShenSkillDataList.SkipLast(CurrentSceneUIClass == SceneUIClasses.LinHaiChengZhan ? 1 : 0))
            CooldownManager.RemoveSkillCoolDownTicks(skill.SkillID);
    }

    /// <summary>Whether only the leader of the winning guild has this skill.</summary>
    public static bool IsMengZhuSkill(int skillID) =>
        BianShenSkillDataList.Count == GuildLeaderSkillCount && BianShenSkillDataList[^1].SkillID == skillID;
}
