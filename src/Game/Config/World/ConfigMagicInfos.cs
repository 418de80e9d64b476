namespace Dawnmere.Game;

/// <summary>Skills by ID, and the titles for skill levels.</summary>
public static class ConfigMagicInfos
{
    private const int SharedTitles = -1, Occupations = 4;

    private static readonly Table<MagicInfoVO> Skills = new();
    private static readonly Table<MagicTitleVO> Titles = new();

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Skills.Fill(textContent);

    public static Dictionary<int, MagicInfoVO> GetMaigcInfoVODict() => Skills.ByKey;

    public static MagicInfoVO? GetMaigcInfoVOByCode(int code) => code > 0 ? Skills.Find(code) : null;

    public static MagicInfoVO? GetSkillXmlNode(int id) => GetMaigcInfoVOByCode(id);

    public static int GetMaigcSearchDirection(int code)
    {
        if (code <= 0)
            return 0;
        if (GetMaigcInfoVOByCode(code) is { } row)
            return row.SearchDirection;
        OBDebug.LogError("GetMaigcInfoVOByCode is  null  +", code);
        return 0;
    }

    /// <summary>Returns the skills of an occupation, including those for all occupations. Null for an unknown occupation.</summary>
    public static List<MagicInfoVO>? GetOccMagicList(int occ) => !Skills.IsLoaded ? null : Skills.GetDerived(static rows =>
        Enumerable.Range(0, Occupations).Select(occ => rows.FindAll(row => row.ToOcuupation < 0 || row.ToOcuupation == occ))
            .ToList()).ElementAtOrDefault(occ);

    public static bool IsValid() => Skills.IsLoaded;

    public static string GetSkillNameByID(int skillID) => GetMaigcInfoVOByCode(skillID)?.Name ?? "";

    public static int GetSkillIconIDByID(int skillID) => GetMaigcInfoVOByCode(skillID)?.MagicIcon ?? -1;

    /// <summary>Returns the global cooldown in milliseconds at the player's attack speed.</summary>
    public static float GetSkillPubCDByID(int skillID) =>
        GetMaigcInfoVOByCode(skillID) is { } row ? CalcCDTimeByAttackSpeed(row.PubCDTime) : 0;

    public static int CalcCDTimeByAttackSpeed(int pubCDTime)
    {
        if (Global.Data.CurrentRolePropFields is { } props && props.Length > ExtPropIndexes.AttackSpeed &&
            props[ExtPropIndexes.AttackSpeed] is > 0 and var speed)
            pubCDTime = (int)(pubCDTime * speed);
        return Math.Max(0, pubCDTime);
    }

    public static float GetSkillWalkCDByID(int skillID) => GetMaigcInfoVOByCode(skillID)?.WalkCD ?? 0;

    public static bool CanSkillByBangDing(int skillID, bool hintUser)
    {
        if (GetMaigcInfoVOByCode(skillID) is not { } row)
            return false;
        if (row.Bangding <= 0 && hintUser)
            GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox,
                StringUtil.substitute(Global.GetLang("【{0}】技能不能被绑定"), Global.GetLang(row.Name)), 0, -1, -1, 0, 10000);
        return row.Bangding > 0;
    }

    /// <summary>Returns how long a queued cast of the skill stays valid, in milliseconds.</summary>
    public static long GetSkillQueueTicks(int skillID) => Math.Max(0, GetMaigcInfoVOByCode(skillID)?.Queue ?? 0) * 1000L;

    public static int GetSkillActionType(int skillID) => Math.Max(-1, GetMaigcInfoVOByCode(skillID)?.ActionType ?? 0);

    public static string GetSkillActionName(int skillID) => GetMaigcInfoVOByCode(skillID)?.SkillAction ?? "";

    public static string GetWuXiongIconWithSystemOpen(int skillID) => GetMaigcInfoVOByCode(skillID)?.GetWuXingIcon() ?? "";

    public static bool IsZhuZaiSkill(int type) => type is >= 3000 and <= 3002;

    /// <summary>Returns the titles of an occupation and the shared ones, sorted by level.</summary>
    public static List<MagicTitleVO>? GetMagicFaceVOList(int occ)
    {
        var titles = Titles.GroupBy(static row => row.Occupation);
        var own = titles.GetValueOrDefault(occ);
        var shared = titles.GetValueOrDefault(SharedTitles);
        return own == null || shared == null ? own ?? shared : [.. own.Concat(shared).OrderBy(static row => row.SkillLeve)];
    }

    public static MagicTitleVO? GetMagicFaceVO(int occ, int lv) => GetMagicFaceVOList(occ)?.Find(row => row.SkillLeve == lv);

    public static MagicTitleVO? GetMagicFaceVO(int ID) => Titles.Find(ID);

    public static string GetMagicTitlePic(int ID) => GetMagicFaceVO(ID)?.TouXianPic ?? "";
}
