#pragma warning disable CS0612, CS0618 // only the client uses these members

namespace Dawnmere.Game;

/// <summary>Learnt skills of the leader. Every change must go through this class, because it also clears the lookup tables.</summary>
public static class SkillDataMgr
{
    private const int AllOccupations = -1;
    private const int OccupationCount = 3;

    public static List<SkillData> GetSkillDataList() => GetSkillDataList(ViceOccUtils.GetRoleOcc());

    /// <summary>Returns the skills of one occupation; -1 means all.</summary>
    public static List<SkillData> GetSkillDataList(int occupation)
    {
        if (Role is not { } role)
            return [];
        if (occupation == AllOccupations)
            return role.SkillDataList;
        return (role.SkillDataOccDict ??= ByOccupation(role.SkillDataList)).GetValueOrDefault(occupation) ?? [];
    }

    public static void TryAddSkillData(int occupation) =>
        (Role!.SkillDataOccDict ??= ByOccupation(Role.SkillDataList)).TryAdd(occupation, []);

    public static SkillData? GetSkillDataBySkillID(int skillID) => Global.GetSkillDataByID(skillID);

    public static void AddSkillData(int dbID, int skillID, int skillLevel, int autoUse) => Change(skills => skills.Add(new SkillData
    {
        DbID = dbID,
        SkillID = skillID,
        SkillLevel = skillLevel,
        AutoUse = autoUse,
        SkillType = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)?.SkillType ?? 0,
    }));

    public static void SetSkillList(List<SkillData> skills)
    {
        Role!.SkillDataList = skills;
        Change(static _ => { });
    }

    public static void RemoveSkillData(int skillID) => Change(skills => SkillData.Remove(skills, skillID));

    public static void RemoveSkillDataByDB(int id) => RemoveSkillData(id);

    /// <summary>Adds a learnt skill or its new level. A role has one skill of each type.</summary>
    public static void UpdateSkillData(SCSkillLevelUp message)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(message.SkillID) is not { } row)
            return;
        var before = Role!.SkillDataList.Find(skill => skill.SkillType == row.SkillType);
        var learned = new SkillData
        {
            SkillID = message.SkillID,
            SkillType = row.SkillType,
            SkillLevel = message.SkillLevel,
            UsedNum = message.SkillUsedNum,
            AutoUse = before?.AutoUse ?? 1,
            Using = before?.Using ?? 0,
        };
        Change(skills => SkillData.Merge(skills, [learned], out _));
        if (before != null) before.SkillLevel = message.SkillLevel;
    }

    private static RoleData? Role => Global.Data.roleData;

    private static void Change(Action<List<SkillData>> change)
    {
        if (Role is not { } role)
            return;
        change(role.SkillDataList);
        role.SkillDataDict = null;
        role.SkillDataOccDict = null;
    }

    /// <summary>Lists the skills of each occupation. A skill may belong to several.</summary>
    private static Dictionary<int, List<SkillData>> ByOccupation(List<SkillData> skills)
    {
        var views = new Dictionary<int, List<SkillData>>();
        foreach (var skill in skills)
            if (ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skill.SkillID) is { } level)
                for (var occupation = 0; occupation < OccupationCount; occupation++)
                    if ((level.ToOcuupation & 1 << occupation) != 0) views.ListOf(occupation).Add(skill);
        return views;
    }
}
