namespace ZaVidaRideva.GameEngine.Logic;

// What the leader has learnt, what the automatic fight may use of it, and the skills of another shape.
public static partial class Global
{
    private const int GuildLeaderSkillCount = 5;
    private const int UnreachableDegrees = 1000000000;

    public static int GetBaseSkillID(int occupation) => BaseSkillIDs[occupation];

    public static SkillData? GetSkillDataByID(int skillID) => Data.roleData?.SkillDataListNew?.Find(skill => skill.SkillID == skillID);

#pragma warning disable CS0612 // kept by the client alone
    public static SkillData? GetSkillDataByDbID(int skillDbID) => SkillDataMgr.GetSkillDataList(-1).Find(skill => skill.DbID == skillDbID);
#pragma warning restore CS0612

    public static bool CanUseSkill(int occupation, int skillTypeID) => GetSkillDataByID(skillTypeID) != null;

    /// <summary>Skills of a guild's leader and of other shapes do not rest.</summary>
    public static bool CanAddCoolDown(int skillID) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SkillType is not (1008 or 1019);

    /// <summary>All that one learns by hand in the occupation that the leader plays.</summary>
    public static List<int> GetManuLearnSkill() =>
        [.. ConfigMagicInfos.GetMaigcInfoVODict().Values.Where(static row => row.AutoStart == 0
        && row.ToOcuupation == ViceOccUtils.GetRoleOcc()).Select(static row => row.ID)];

    public static bool HasNotLearnManuSkill() => GetManuLearnSkill().Exists(static skill => GetSkillDataByID(skill) == null);

    public static int GetSkillIDByBook(int occupation, long bookGoodsID) => !ConfigMagicInfos.IsValid() ? -1
        : ConfigMagicInfos.GetMaigcInfoVODict().Values.FirstOrDefault(row => row.ToOcuupation == occupation
        && row.MagicsBook == bookGoodsID)?.ID ?? -1;

    public static int GetUpSkillNeedDegrees(SkillData skillData, MagicInfoVO? skillXmlNode = null) =>
        (skillXmlNode ?? ConfigMagicInfos.GetSkillXmlNode(skillData.SkillID)) != null ? 1 : UnreachableDegrees;

    /// <summary>The skill that the leader prefers, as long as it is more than the plain blow.</summary>
    public static int GetDefaultSkillID(int occupation, int preferSkill)
    {
        if (preferSkill > 0 && GetSkillDataByID(preferSkill) != null)
            return preferSkill;
        return Data.roleData?.DefaultSkillID is { } chosen && chosen != Super.BaseSkillID && GetSkillDataByID(chosen) != null ? chosen : -1;
    }

    /// <summary>What the next level of a skill asks for; 1 where nothing is said.</summary>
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

    /// <summary>By occupation: a kind of skill and the state that it leaves, and so on; -1 at the end where such states are not shown.</summary>
    public static Dictionary<int, int[]> BuffMagicDict => ConfigSystemParam.GetSystemParamIntDictByName("BuffMagic", '|', ',');

    /// <summary>The kinds of skills that the automatic fight uses, the best first, by occupation.</summary>
    public static Dictionary<int, int[]> GetAutoFightSkillIDs() => ConfigSystemParam.GetSystemParamIntDictByName("SheZhiMagic", '|', ',');

    public static bool IsAutoFightSkill(int skillID) =>
        GetAutoFightSkillIDs().GetValueOrDefault(ViceOccUtils.GetRoleOcc())?.Contains(skillID) == true
        || UIGlobal.GetHorseSkillID()?.Contains(skillID) == true && ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)?.AutoCast == 1;

    /// <summary>The last of them that the leader has learnt.</summary>
    public static int GetAutoFightSkillID() =>
        GetAutoFightSkillIDs().GetValueOrDefault(ViceOccUtils.GetRoleOcc())?.LastOrDefault(static skill => GetSkillDataByID(skill) != null)
        is > 0 and var best
            ? best : GetBaseSkillID(ViceOccUtils.GetRoleOcc());

    /// <summary>Reads the skills of a shape, each alone or as "skill,level".</summary>
    public static void GetBianShenSkillDataList(string[] skillList, bool IsSkillLv)
    {
        BianShenSkillDataList.Clear();
        foreach (var (place, text) in skillList.Index())
        {
            var parts = IsSkillLv ? text.Split(',') : [text];
#pragma warning disable CS0612 // kept by the client alone
            BianShenSkillDataList.Add(new SkillData
            {
                DbID = place,
                UsedNum = 1,
                SkillID = SafeConvertToInt32(parts[0]),
                SkillLevel = IsSkillLv
                ? SafeConvertToInt32(parts.ElementAtOrDefault(1) ?? "") : 1
            });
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

    /// <summary>In the war for the city the last one rests on.</summary>
    public static void RemoveBianShenSkillCD()
    {
        foreach (var skill in BianShenSkillDataList.SkipLast(CurrentSceneUIClass == SceneUIClasses.LinHaiChengZhan ? 1 : 0))
            CooldownManager.RemoveSkillCoolDownTicks(skill.SkillID);
    }

    /// <summary>The skill that only the leader of the winning guild has.</summary>
    public static bool IsMengZhuSkill(int skillID) =>
        BianShenSkillDataList.Count == GuildLeaderSkillCount && BianShenSkillDataList[^1].SkillID == skillID;
}
