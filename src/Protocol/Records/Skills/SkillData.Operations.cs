namespace Server.Data;

public partial class SkillData
{
    public int SkillID
    {
        get => _SkillID;
        set => _SkillID = value;
    }

    /// <summary>Updates a list of skills. A role has only one skill of each type, so a changed skill replaces the old one.</summary>
    /// <param name="gained">Receives the new skills.</param>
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
