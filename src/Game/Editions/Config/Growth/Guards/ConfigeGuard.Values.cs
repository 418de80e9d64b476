using System.Globalization;

namespace Dawnmere.Game;

// Attributes of guards: those of the guard's monster, increased by each level and star of the guard.
public static partial class ConfigeGuard
{
    private const int TopStar = 5;

    private static double SkillUp => ConfigSystemParam.GetSystemParamDoubleByName("GuardSkillUp");

    /// <summary>Returns attack, defence, magic defence and life, and their increase after further levels.</summary>
    public static void GetAttribute(NvShenInfo info, out List<string> names, out List<string> values, out List<string> increases,
        int AddLv) =>
        Compare(info, 0, AddLv, out names, out values, out increases);

    /// <summary>Returns attack, defence, magic defence and life, and their increase after the next star.</summary>
    public static void GetAttributeByStar(NvShenInfo info, out List<string> names, out List<string> values, out List<string> increases) =>
        Compare(info, 1, 0, out names, out values, out increases);

    /// <summary>Returns the attribute numbers, and their values now and after further stars and levels.</summary>
    public static void GetAttributeByStar(NvShenInfo info, out List<int> indices, out List<string> values, out List<string> finalValues,
        int starUp, int LvUp)
    {
        indices = [];
        values = [];
        finalValues = [];
        if (Find(info) is not { } guard)
            return;
        indices = Indices(ViceOccUtils.GetRoleOcc());
        values = [.. guard.At(0, 0).Select(Whole)];
        finalValues = [.. guard.At(starUp, LvUp).Select(Whole)];
    }

    /// <summary>Returns the total attributes of all guards. The attack is 0 if no guard has a minimum attack.</summary>
    public static void GetAttributes(List<NvShenInfo> infos, int occupation, out List<string> names, out List<string> values)
    {
        names = [];
        values = [];
        var sums = new double[4];
        var minAttack = 0.0;
        foreach (var info in infos)
        {
            if (Find(info) is not { } guard)
                return;
            foreach (var (i, value) in guard.At(0, 0).Index())
                sums[i] += value;
            minAttack += guard.Monster.MinAttackPercent;
        }
        if (minAttack <= 0)
            sums[0] = 0;
        names = Names(occupation is 0 or 2 ? 0 : 1);
        values = [.. sums.Select(static sum => Whole(Math.Max(0, sum)))];
    }

    /// <summary>Describes a guard's skill at a level.</summary>
    /// <param name="skillType">2: the skill contains a list of attributes and values.</param>
    public static string GetGuardSkillInfo(int skillType, int skillLevel, int skillID, int star, int level)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return "";
        var factor = (1 + (skillLevel - 1) * SkillUp) * 100;
        var numbers = Parameters(skill);
        return skillType == 2
            ? StringUtil.substitute(skill.Description,
                [.. GetAddGuardSkillValue([.. numbers.Select(number => (number * factor).ToString("f1", CultureInfo.InvariantCulture))],
                    skillLevel)])
            : StringUtil.substitute(skill.Description, Whole(factor * numbers.ElementAtOrDefault(0)), (numbers.ElementAtOrDefault(1) * 100)
                .ToString("G15", CultureInfo.InvariantCulture));
    }

    public static string GetMagicScriptsValue(string str) => MagicInfoVO.GetMagicScriptsValue(str);

    /// <summary>Returns the values from a list "attribute, value, attribute, value".</summary>
    public static string[] GetAddGuardSkillValue(string[] parameters, int skillLevel) =>
        [.. parameters.Where(static (_, index) => index % 2 == 1)];

    /// <summary>Returns the total bonus of all guards for their owner, by attribute.</summary>
    public static Dictionary<int, double> GetSkillinfoDic(List<NvShenInfo> infos)
    {
        var gifts = new Dictionary<int, double>();
        var ofStar = ConfigSystemParam.GetSystemParamDoubleByName("GuardStarUp_ShouHu");
        var ofLevel = ConfigSystemParam.GetSystemParamDoubleByName("GuardLevelUp_ShouHu");
        foreach (var info in infos)
        {
            if (GetGuardVOByID(info.nNvShenID) is not { } guard || ConfigMagicInfos.GetMaigcInfoVOByCode(guard.SG_ID) is not { } skill)
                continue;
            var factor = (ofStar * info.nStar + 1) * (ofLevel * (info.nLevel - 1) + 1 + SkillUp * (info.SG_Level - 1));
            foreach (var pair in Parameters(skill).Chunk(2))
                if (pair is [var attribute, var value])
                    gifts[(int)attribute] = gifts.GetValueOrDefault((int)attribute) + value * factor;
        }
        return gifts;
    }

    /// <summary>Formats a percentage for a skill level.</summary>
    public static string GetProportion(double ratio, int skillLevel) =>
        $"{SHColor.I}{(ratio * 100 * ((skillLevel - 1) * SkillUp + 1)).ToString("G15", CultureInfo.InvariantCulture)}[-]";

    private static void Compare(NvShenInfo info, int stars, int levels, out List<string> names, out List<string> values,
        out List<string> increases)
    {
        names = [];
        values = [];
        increases = [];
        if (Find(info) is not { } guard)
            return;
        var now = guard.At(0, 0);
        names = Names(ViceOccUtils.GetRoleOcc());
        values = [.. now.Select(Whole)];
        increases = [.. guard.At(stars, levels).Zip(now, static (then, before) => Whole(then - before))];
    }

    private static GuardProgress? Find(NvShenInfo info) =>
        GetGuardVOByID(info.nNvShenID) is { } guard && ConfigMonsters.GetMonsterXmlNodeByID(guard.MonsterID) is { } monster
        ? new GuardProgress(monster, guard.Quality, GetTotalLv(info.nStar, info.nLevel, guard.Quality), info.nStar)
        : null;

    private static List<string> Names(int occupation) =>
        Indices(occupation).ConvertAll(static index => ExtPropIndexes.ExtPropIndexChineseNames[index]);

    private static List<int> Indices(int occupation) =>
    [
        occupation switch
        {
            0 or 2 => ExtPropIndexes.MinAttack,
            1 or 3 => ExtPropIndexes.MinMAttack,
            _ => ExtPropIndexes.Strong,
        },
        ExtPropIndexes.MinDefense, ExtPropIndexes.MinMDefense, ExtPropIndexes.MaxLifePercent,
    ];

    private static double[] Parameters(MagicInfoVO skill) =>
        [.. MagicInfoVO.GetMagicScriptsValue(skill.MagicScripts.Split('|')[0]).Split(',').Select(CellParser.ParseDouble)];

    private static string Whole(double value) => Math.Truncate(value).ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>A guard with its quality, level and stars.</summary>
    private sealed record GuardProgress(MonsterVO Monster, int Quality, int Level, int Star)
    {
        /// <summary>Returns attack, defence, magic defence and life after further stars and levels.</summary>
        public double[] At(int stars, int levels)
        {
            var level = levels == 0 ? Level : Math.Min(Level + levels, GetMaxTotalLv(Quality));
            var star = stars == 0 ? Star : Math.Min(Star + stars, TopStar);
            var factor = ((level - 1) * ConfigSystemParam.GetSystemParamDoubleByName("GuardLevelUp_Base") + 1) *
                (star * ConfigSystemParam.GetSystemParamDoubleByName("GuardStarUp_Base") + 1);
            return [factor * Monster.MaxAttackPercent, factor * Monster.DefensePercent, factor * Monster.MDefensePercent,
                factor * Monster.MaxLife];
        }
    }
}
