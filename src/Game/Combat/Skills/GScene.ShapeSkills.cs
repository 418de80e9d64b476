namespace ZaVidaRideva.GameEngine.Scene;

// In the shape of a god's weapon the leader has other skills.
public partial class GScene
{
    /// <summary>The skill that comes next, -1 for none.</summary>
    public static int GetBianShenUseSkillID() => IfUsable(GetBianShenSkillID());

    /// <summary>The first of the shape's skills that is rested, else the last.</summary>
    public static int GetBianShenSkillID()
    {
        var skillList = ConfigSystemParam.GetSystemParamByName("BianShenMagic")?.Split('|').ElementAtOrDefault(ViceOccUtils.GetRoleOcc())
            ?? "";
        var skills = Array.ConvertAll(skillList.Split(',', StringSplitOptions.RemoveEmptyEntries), ConvertExt.SafeConvertToInt32);
        var outfitSkills = GetFashionSkillList();
        return skills.Length == 0 ? NoSkill
            : skills.FirstOrDefault(skill => !CooldownManager.SkillCoolDown(skill)
            && (outfitSkills is not { Count: > 0 } || outfitSkills.Contains($"{skill}")), skills[^1]);
    }

    /// <summary>The skills that come with what the shape wears; null when it wears nothing of its own.</summary>
    public static List<string>? GetFashionSkillList() =>
        ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_BianShen_Cloth)?.BianShenSkill is { } skills
        ? [.. skills.Where(static skill => skill.Value == 0
        || ConfigShiZhuang.getFashionDataById(skill.Value) is { Using: 1 }).Select(static skill => $"{skill.Key}")] : null;
}
