namespace Dawnmere.Scripts.Skills;

/// <summary>What the hero's class can learn. A skill keeps its type while it rises; its number changes with each level.</summary>
internal static class ClassSkills
{
    /// <summary>Where a skill strikes: around the hero, and not at its target.</summary>
    private const int AroundCaster = 1;

    /// <summary>In the order of learning, without the plain blow.</summary>
    public static List<int> Types()
    {
        var occupation = Global.Data.roleData!.Occupation;
        var plain = Global.GetBaseSkillID(occupation);
        return [.. (ConfigMagicsLevel.GetGetMagicsLevelListByOcc(occupation) ?? []).Where(row => row.SkillID != plain)
            .OrderBy(static row => row.NeedRoleLevel).Select(static row => row.SkillType).Distinct()];
    }

    /// <summary>The level that the hero has of a skill, or the first one.</summary>
    public static MagicsLevelVO? CurrentLevelOf(int type) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(ConfigMagicsLevel.GetMagicsIdListByType(type));

    public static SkillData? FindKnown(int type) => CurrentLevelOf(type) is { } row ? Global.GetSkillDataByID(row.SkillID) : null;

    /// <summary>What can be learnt next of it; null when there is no more.</summary>
    public static MagicsLevelVO? NextLevelOf(int type) => FindKnown(type) is { } known ? ConfigMagicsLevel.GetNext(known.SkillID) : CurrentLevelOf(type);

    /// <summary>What it does, how strong it is beside a plain blow, and below what it costs.</summary>
    public static (string About, string Values) Describe(MagicInfoVO skill) =>
        (string.Format(Global.GetLang(skill.Description),
            $"{ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(skill.MagicScripts.Split('|')[0]).Split(',')[0]) * 100:0}%"),
        string.Join("   ·   ", new[]
        {
            skill.BaseMagic > 0 ? string.Format(Global.GetLang("魔法 {0}"), skill.BaseMagic) : "",
            skill.CDTime > 0 ? string.Format(Global.GetLang("冷却 {0} 秒"), skill.CDTime / 1000.0) : "",
            RangeOf(skill) is > 0 and var reach ? string.Format(Global.GetLang("距离 {0} 米"), reach / 100.0) : "",
        }.Where(static text => text.Length > 0)));

    /// <summary>What strikes around him reaches as far as the circle that its key shows; he only goes a little nearer to his foe before.</summary>
    private static int RangeOf(MagicInfoVO skill) => skill is { TargetPos: AroundCaster, ScanPara: [var radius, ..] } ? radius : skill.AttackDistance;

    /// <summary>Whether the hero is far enough for the next level of it.</summary>
    public static bool HasLevelFor(int type) => NextLevelOf(type) is { } next && Global.Data.roleData!.Level >= next.NeedRoleLevel;

    /// <summary>Whether he can pay for it, too.</summary>
    public static bool CanLearn(int type) => HasLevelFor(type) && Global.Data.roleData!.Money1 >= NextLevelOf(type)!.NeedJinBi;

    public static void Learn(MagicsLevelVO lesson) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{Global.Data.roleData!.RoleID}:{lesson.SkillID}", inWorld: true);
}
