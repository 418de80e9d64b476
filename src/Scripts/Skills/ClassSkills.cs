namespace Dawnmere.Scripts.Skills;

/// <summary>The skills of the hero's class. All levels of a skill share a type, but each level has its own skill ID.</summary>
internal static class ClassSkills
{
    /// <summary>Value of TargetPos for skills that hit enemies around the hero.</summary>
    private const int AroundCaster = 1;

    /// <summary>Skill types in the order of learning, without the basic attack.</summary>
    public static List<int> Types()
    {
        var occupation = Global.Data.roleData!.Occupation;
        var basicAttack = Global.GetBaseSkillID(occupation);
        return [.. (ConfigMagicsLevel.GetGetMagicsLevelListByOcc(occupation) ?? []).Where(row => row.SkillID != basicAttack)
            .OrderBy(static row => row.NeedRoleLevel).Select(static row => row.SkillType).Distinct()];
    }

    /// <summary>The hero's level of a skill, or its first level if he has not learned it.</summary>
    public static MagicsLevelVO? CurrentLevelOf(int type) =>
        ConfigMagicsLevel.GetMagicsLevelVOBySkillId(ConfigMagicsLevel.GetMagicsIdListByType(type));

    public static SkillData? FindLearned(int type) => CurrentLevelOf(type) is { } row ? Global.GetSkillDataByID(row.SkillID) : null;

    /// <summary>The next level to learn, or null if the hero has the highest.</summary>
    public static MagicsLevelVO? NextLevelOf(int type) =>
        FindLearned(type) is { } known ? ConfigMagicsLevel.GetNext(known.SkillID) : CurrentLevelOf(type);

    /// <summary>The description with the damage, and a line with mana cost, cooldown and range.</summary>
    public static (string Description, string Values) Describe(MagicInfoVO skill) =>
        (skill.GetDescription(1),
        string.Join("   ·   ", new[]
        {
            skill.BaseMagic > 0 ? string.Format(Global.GetLang("魔法 {0}"), skill.BaseMagic) : "",
            skill.CDTime > 0 ? string.Format(Global.GetLang("冷却 {0} 秒"), skill.CDTime / 1000.0) : "",
            RangeOf(skill) is > 0 and var range ? string.Format(Global.GetLang("距离 {0} 米"), range / 100.0) : "",
        }.Where(static text => text.Length > 0)));

    /// <summary>Returns the range of a skill. For a skill around the hero, this is the radius of its area.</summary>
    private static int RangeOf(MagicInfoVO skill) =>
        skill is { TargetPos: AroundCaster, ScanPara: [var radius, ..] } ? radius : skill.AttackDistance;

    /// <summary>Whether the hero has the level for the skill's next level.</summary>
    public static bool HasLevelFor(int type) => NextLevelOf(type) is { } next && Global.Data.roleData!.Level >= next.NeedRoleLevel;

    /// <summary>Whether the hero has the level and the coins for the skill's next level.</summary>
    public static bool CanLearn(int type) => HasLevelFor(type) && Global.Data.roleData!.Money1 >= NextLevelOf(type)!.NeedJinBi;

    public static void Learn(MagicsLevelVO nextLevel) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{Global.Data.roleData!.RoleID}:{nextLevel.SkillID}",
            inWorld: true);
}
