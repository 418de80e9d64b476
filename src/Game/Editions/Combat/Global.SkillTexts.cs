using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

// Skill descriptions with the numbers of a level.
public static partial class Global
{
    private const int WardSkillType = 305, MultiHitSkillType = 220, FirstGuildSkill = 8001, LastGuildSkill = 8005;
    private const int MaxLevelSteps = 99;
    private const int ShieldSkillType = 120;
    private const int StrengthSkillType = 9001;

    public static string GetHuShiFangYu(double value, int Lv) => $"[00ff00]{TwoDecimals((value / 10 * StepsOf(Lv) + value) * 100)}%[-]";

    public static string GetGuDingzhi(int jichubi, int sklev) => $"{SHColor.I}{jichubi * Math.Min(sklev, MaxLevelSteps + 1)}[-]";

    public static string GetGuDingzhi3(int jichubi, int sklev) => $"{SHColor.I}{jichubi * Math.Min(sklev, MaxLevelSteps + 1) * 10}[-]";

    public static string GetGuDingzhi2(int jichubi, int sklev) => $"{jichubi * StepsOf(sklev) * 10}";

    public static string GetJiNengJiaCheng(double daseAdd, int lv) =>
        ((daseAdd / 10 * StepsOf(lv) + daseAdd) * 100).ToString(CultureInfo.InvariantCulture);

    /// <summary>Describes a skill at the level that the player has learnt.</summary>
    public static string GetSkillEffectString(int skillid)
    {
        if (GetSkillDataByID(skillid) == null || ConfigMagicInfos.GetMaigcInfoVOByCode(skillid) is not { } row)
            return "";
        var scripts = row.MagicScripts.Split('|');
        var level = LevelOf(skillid);
        var v = GetMagicScriptsValue(scripts[0]).Split(',');
        return skillid switch
        {
            ShieldSkillType => StrExt.Format(row.Description,
                GetHuShiFangYu(ValueAt(GetMagicScriptsValue(scripts.ElementAtOrDefault(1) ?? "").Split(','), 0), level),
                GetProportion(ValueAt(v, 0), level), GetGuDingzhi(IntAt(v, 1), level)),
            WardSkillType => StrExt.Format(row.Description, GetHuShiFangYu(ValueAt(v, 0), level), GetGuDingzhi(IntAt(v, 1), level),
                v.ElementAtOrDefault(2) ?? ""),
            StrengthSkillType => StrExt.Format(row.Description, GetGuDingzhi3(IntAt(v, 1), level)),
            _ => StrExt.Format(row.Description, GetProportion(ValueAt(v, 0), level), GetGuDingzhi(IntAt(v, 1), level)),
        };
    }

    /// <summary>Describes any skill at any level.</summary>
    public static string GetSkillInfoByMagicId(int magicId, int skillLv)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicId) is not { } row)
            return "";
        var format = $"{SHColor.B}{row.Description}[-]";
        var v = GetMagicScriptsValue(row.MagicScripts).Split(',');
        return magicId switch
        {
            StrengthSkillType => StrExt.Format(format, GetProportion(ValueAt(v, 0), skillLv),
                $"{(Math.Min(skillLv, MaxLevelSteps + 1) * 10 - 10) * IntAt(v, 1)}"),
            MultiHitSkillType => StrExt.Format(format, GetProportion(ValueAt(v, 2) * ValueAt(v, 1), skillLv),
                GetGuDingzhi(IntAt(v, 3), skillLv)),
            _ => StrExt.Format(format, GetProportion(ValueAt(v, 0), skillLv), GetGuDingzhi(IntAt(v, 1), skillLv)),
        };
    }

    public static string GetXueMengSkillEffectString(int skillId, int skillLv)
    {
        if (skillId is < FirstGuildSkill or > LastGuildSkill || ConfigMagicInfos.GetMaigcInfoVOByCode(skillId) is not { } row)
            return "";
        var v = GetMagicScriptsValue(row.MagicScripts).Split(',');
        var share = ((ValueAt(v, 1) + StepsOf(skillLv) * ValueAt(v, 1) / 10) * 100).ToString(CultureInfo.InvariantCulture);
        return IntAt(v, 2) < 1 ? StrExt.Format(row.Description, share)
            : StrExt.Format(row.Description, share, $"{StepsOf(skillLv) * IntAt(v, 2) * 10}");
    }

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
