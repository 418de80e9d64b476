namespace ZaVidaRideva.GameEngine.Scene;

// Skills of the leader while he is transformed.
public partial class GScene
{
    /// <summary>Returns the next skill to use, -1 if none.</summary>
    public static int GetBianShenUseSkillID() => IfUsable(GetBianShenSkillID());

    /// <summary>Returns the first skill of the transformation that is off cooldown, else the last one; -1 if there is none. If the leader
    /// wears an outfit with skills of its own, the first one must be among these.</summary>
    public static int GetBianShenSkillID()
    {
        var skillsByOccupation = ConfigSystemParam.GetSystemParamByName("BianShenMagic")?.Split('|');
        var skillList = skillsByOccupation?.ElementAtOrDefault(ViceOccUtils.GetRoleOcc()) ?? "";
        var skills = Array.ConvertAll(skillList.Split(',', StringSplitOptions.RemoveEmptyEntries), ConvertExt.SafeConvertToInt32);
        if (skills.Length == 0)
            return NoSkill;
        var outfitSkills = GetFashionSkillList();
        return skills.FirstOrDefault(IsAvailable, skills[^1]);

        bool IsAvailable(int skill) =>
            !CooldownManager.SkillCoolDown(skill) && (outfitSkills is not { Count: > 0 } || outfitSkills.Contains($"{skill}"));
    }

    /// <summary>Returns the skills that come with the outfit of the transformation; null if no such outfit is worn.</summary>
    public static List<string>? GetFashionSkillList()
    {
        var outfit = ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_BianShen_Cloth);
        if (outfit?.BianShenSkill is not { } skills)
            return null;
        return [.. skills.Where(static skill => skill.Value == 0 || ConfigShiZhuang.getFashionDataById(skill.Value) is { Using: 1 })
            .Select(static skill => $"{skill.Key}")];
    }
}
