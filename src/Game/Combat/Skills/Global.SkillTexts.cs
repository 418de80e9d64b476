using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

// What a skill does, in words: the numbers of its script grow with its level and are put into its description.
public static partial class Global
{
    private const int MostSteps = 99, Shield = 120, Blessing = 304, Ward = 305, Strength = 9001, ManyBlows = 220, FirstBlood = 8001, LastBlood = 8005;

    /// <summary>The highest level of all skills, -1 while the parameters do not name one.</summary>
    public static int MaxSkillLv()
    {
        if (maxSkillLv < 1) maxSkillLv = (int)ConfigSystemParam.GetSystemParamIntByName("skillLevel");
        if (maxSkillLv >= 1)
            return maxSkillLv;
        OBDebug.LogError("systemprams中skillLevel配置错误");
        return -1;
    }

    /// <summary>What stands between the first brackets.</summary>
    public static string GetMagicScriptsValue(string str) => str.IndexOf('(') is >= 0 and var open && str.IndexOf(')', open) is >= 0 and var close ? str[(open + 1)..close] : "";

    public static string GetHuShiFangYu(double value, int Lv) => $"[00ff00]{Two((value / 10 * StepsOf(Lv) + value) * 100)}%[-]";

    public static string GetProportion(double jichubi, int sklev) => $"{SHColor.I}{Two((StepsOf(sklev) * (jichubi / MaxSkillLv()) + jichubi) * 100)}%[-]";

    public static string GetGuDingzhi(int jichubi, int sklev) => $"{SHColor.I}{jichubi * Math.Min(sklev, MostSteps + 1)}[-]";

    public static string GetGuDingzhi3(int jichubi, int sklev) => $"{SHColor.I}{jichubi * Math.Min(sklev, MostSteps + 1) * 10}[-]";

    public static string GetGuDingzhi2(int jichubi, int sklev) => $"{jichubi * StepsOf(sklev) * 10}";

    public static string GetJiNengJiaCheng(double daseAdd, int lv) => ((daseAdd / 10 * StepsOf(lv) + daseAdd) * 100).ToString(CultureInfo.InvariantCulture);

    /// <summary>Of a skill that the leader has learnt, at his level of it.</summary>
    public static string GetSkillEffectString(int skillid)
    {
        if (GetSkillDataByID(skillid) == null || ConfigMagicInfos.GetMaigcInfoVOByCode(skillid) is not { } row)
            return "";
        var scripts = row.MagicScripts.Split('|');
        var (level, v) = (LevelOf(skillid), GetMagicScriptsValue(scripts[0]).Split(','));
        return skillid switch
        {
            Shield => StrExt.Format(row.Description, GetHuShiFangYu(Share(GetMagicScriptsValue(scripts.ElementAtOrDefault(1) ?? "").Split(','), 0), level), GetProportion(Share(v, 0), level), GetGuDingzhi(Whole(v, 1), level)),
            Ward => StrExt.Format(row.Description, GetHuShiFangYu(Share(v, 0), level), GetGuDingzhi(Whole(v, 1), level), v.ElementAtOrDefault(2) ?? ""),
            Strength => StrExt.Format(row.Description, GetGuDingzhi3(Whole(v, 1), level)),
            _ => StrExt.Format(row.Description, GetProportion(Share(v, 0), level), GetGuDingzhi(Whole(v, 1), level)),
        };
    }

    /// <summary>Of any skill at any level.</summary>
    public static string GetSkillInfoByMagicId(int magicId, int skillLv)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicId) is not { } row)
            return "";
        var (format, v) = ($"{SHColor.B}{row.Description}[-]", GetMagicScriptsValue(row.MagicScripts).Split(','));
        return magicId switch
        {
            Strength => StrExt.Format(format, GetProportion(Share(v, 0), skillLv), $"{(Math.Min(skillLv, MostSteps + 1) * 10 - 10) * Whole(v, 1)}"),
            ManyBlows => StrExt.Format(format, GetProportion(Share(v, 2) * Share(v, 1), skillLv), GetGuDingzhi(Whole(v, 3), skillLv)),
            _ => StrExt.Format(format, GetProportion(Share(v, 0), skillLv), GetGuDingzhi(Whole(v, 1), skillLv)),
        };
    }

    public static string GetXueMengSkillEffectString(int skillId, int skillLv)
    {
        if (skillId is < FirstBlood or > LastBlood || ConfigMagicInfos.GetMaigcInfoVOByCode(skillId) is not { } row)
            return "";
        var v = GetMagicScriptsValue(row.MagicScripts).Split(',');
        var share = ((Share(v, 1) + StepsOf(skillLv) * Share(v, 1) / 10) * 100).ToString(CultureInfo.InvariantCulture);
        return Whole(v, 2) < 1 ? StrExt.Format(row.Description, share) : StrExt.Format(row.Description, share, $"{StepsOf(skillLv) * Whole(v, 2) * 10}");
    }

    /// <summary>Each level of a skill is a skill of its own.</summary>
    private static int LevelOf(int skill) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skill)?.Level ?? 1;

    private static int StepsOf(int level) => Math.Min(level - 1, MostSteps);

    private static string Two(double value) => value.ToString("f2", CultureInfo.InvariantCulture);

    private static double Share(string[] values, int place) => double.TryParse(values.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out var value) ? value : 0;

    private static int Whole(string[] values, int place) => (int)Share(values, place);
}
