namespace ZaVidaRideva.GameEngine.Logic;

// Skills that the leader has learnt, that the auto-fight uses, and that come with a transformation.
public static partial class Global
{
    private const int GuildLeaderSkillType = 1008;
    private const int TransformationSkillType = 1019;

    public static int GetBaseSkillID(int occupation) => BaseSkillIDs[occupation];

    public static SkillData? GetSkillDataByID(int skillID) => Data.roleData?.SkillDataListNew?.Find(skill => skill.SkillID == skillID);

#pragma warning disable CS0612 // only the client uses the field
    public static SkillData? GetSkillDataByDbID(int skillDbID) => SkillDataMgr.GetSkillDataList(-1).Find(skill => skill.DbID == skillDbID);
#pragma warning restore CS0612

    /// <summary>Whether the client starts the cooldown of a skill when the server reports the cast. It does not for skills of guild leaders
    /// and of transformations.</summary>
    public static bool CanAddCoolDown(int skillID) =>
        ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SkillType is not (GuildLeaderSkillType or TransformationSkillType);

    /// <summary>By occupation: pairs of skill type and buff. A final -1 means that these buffs are not shown.</summary>
    public static Dictionary<int, int[]> BuffMagicDict => ConfigSystemParam.GetSystemParamIntDictByName("BuffMagic", '|', ',');

    /// <summary>Skill types of the auto-fight by occupation, the best first.</summary>
    public static Dictionary<int, int[]> GetAutoFightSkillIDs() => ConfigSystemParam.GetSystemParamIntDictByName("SheZhiMagic", '|', ',');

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
}
