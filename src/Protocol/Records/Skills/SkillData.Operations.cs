namespace Server.Data;

public partial class SkillData
{
    public int SkillID
    {
        get => _SkillID;
        set => _SkillID = value;
    }

    /// <summary>
    /// Brings a role's skills up to date. A role has one skill of each type: a change replaces it or adds a new one.
    /// </summary>
    public static void Merge(List<SkillData>? skills, List<SkillData>? changes, out List<SkillData> gained)
    {
        gained = [];
        if (skills == null) return;
        foreach (var change in changes ?? [])
        {
            var skill = skills.Find(skill => skill.SkillType == change.SkillType);
            if (skill == null)
            {
                skills.Add(change);
                gained.Add(change);
                continue;
            }
            skill.SkillID = change.SkillID;
            skill.UsedNum = change.UsedNum;
            skill.AutoUse = change.AutoUse;
            skill.Using = change.Using;
        }
    }

    public static void Remove(List<SkillData>? skills, int skillId)
    {
        var index = skills?.FindIndex(skill => skill.SkillID == skillId) ?? -1;
        if (index >= 0) skills!.RemoveAt(index);
    }
}
