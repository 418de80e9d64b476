namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    private const int GuildLeaderSkillCount = 5;
    private const int UnreachableDegrees = 1000000000;

    // These two methods do nothing. Older scripts call them.
    public static void AddSkillData(int skillDbID, int skillID, int skillLevel, int autoUse) { }

    public static void MergeSkillData(List<SkillData>? list) { }

    public static bool CanUseSkill(int occupation, int skillTypeID) => GetSkillDataByID(skillTypeID) != null;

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
