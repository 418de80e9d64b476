using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

// Skill descriptions with the numbers of the current level.
public static partial class Global
{
    private const int MaxLevelSteps = 99;
    private const int ShieldSkillType = 120;
    private const int BlessingSkillType = 304;
    private const int StrengthSkillType = 9001;

    /// <summary>Highest skill level, -1 if the parameters name none.</summary>
    public static int MaxSkillLv()
    {
        if (maxSkillLv < 1) maxSkillLv = (int)ConfigSystemParam.GetSystemParamIntByName("skillLevel");
        if (maxSkillLv >= 1)
            return maxSkillLv;
        OBDebug.LogError("systemprams中skillLevel配置错误");
        return -1;
    }

    /// <summary>Returns the text in the first brackets.</summary>
    public static string GetMagicScriptsValue(string str) =>
        str.IndexOf('(') is >= 0 and var open && str.IndexOf(')', open) is >= 0 and var close ? str[(open + 1)..close] : "";

    public static string GetProportion(double jichubi, int sklev) =>
        $"{SHColor.I}{TwoDecimals((StepsOf(sklev) * (jichubi / MaxSkillLv()) + jichubi) * 100)}%[-]";

    /// <summary>Returns the level that a skill id stands for, because every level has an id of its own.</summary>
    private static int LevelOf(int skill) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skill)?.Level ?? 1;

    private static int StepsOf(int level) => Math.Min(level - 1, MaxLevelSteps);

    private static string TwoDecimals(double value) => value.ToString("f2", CultureInfo.InvariantCulture);

    private static double ValueAt(string[] values, int place) =>
        double.TryParse(values.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out var value) ? value : 0;

    private static int IntAt(string[] values, int place) => (int)ValueAt(values, place);
}
