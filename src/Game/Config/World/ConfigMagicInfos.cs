namespace Dawnmere.Game;

/// <summary>The skills by id, and the titles that skill levels earn.</summary>
public static class ConfigMagicInfos
{
    private const int Occupations = 4;
    private const int SharedTitles = -1;

    public static readonly Dictionary<int, MagicInfoVO> MagicInfoVODict = [];

    /// <summary>Skills of each occupation, the shared ones in every list; null before the first load.</summary>
    public static List<MagicInfoVO>[]? RoleOccMagicList;

    public static readonly Dictionary<int, List<MagicTitleVO>> MagicFaceDic = [];
    public static readonly Dictionary<int, MagicTitleVO> MagicFaceIDDic = [];

    public static void PreCacheSettingsXmlNodesOld() => XmlTable.Load("Config/Magics.Xml", Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => XmlTable.Fill<MagicInfoVO>(
        textContent, "Magic", xmlName, resName,
        static row =>
        {
            MagicInfoVODict[row.ID] = row;
            for (var occ = 0; occ < Occupations; occ++)
                if (row.ToOcuupation < 0 || row.ToOcuupation == occ)
                    RoleOccMagicList![occ].Add(row);
        },
        forget: static () => RoleOccMagicList = [.. Enumerable.Range(0, Occupations).Select(static _ => new List<MagicInfoVO>())]);

    public static void InitOrCheckMaigcInfoVODict()
    {
        if (MagicInfoVODict.Count == 0)
            PreCacheSettingsXmlNodesOld();
    }

    public static Dictionary<int, MagicInfoVO> GetMaigcInfoVODict()
    {
        InitOrCheckMaigcInfoVODict();
        return MagicInfoVODict;
    }

    public static MagicInfoVO? GetMaigcInfoVOByCode(int code) => GetMaigcInfoVODict() is var all && code > 0 ? all.GetValueOrDefault(code) : null;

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

    public static List<MagicInfoVO>? GetOccMagicList(int occ) => RoleOccMagicList?.ElementAtOrDefault(occ);

    public static bool IsValid() => GetMaigcInfoVODict().Count > 0;

    public static string GetSkillNameByID(int skillID) => GetMaigcInfoVOByCode(skillID)?.Name ?? "";

    public static int GetSkillIconIDByID(int skillID) => GetMaigcInfoVOByCode(skillID)?.MagicIcon ?? -1;

    /// <summary>Milliseconds without any cast, at the leader's attack speed.</summary>
    public static float GetSkillPubCDByID(int skillID) => GetMaigcInfoVOByCode(skillID) is { } row ? CalcCDTimeByAttackSpeed(row.PubCDTime) : 0;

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
                StringUtil.substitute(Global.GetLang("【{0}】技能不能被绑定"), row.Name), 0, -1, -1, 0, 10000);
        return row.Bangding > 0;
    }

    /// <summary>Milliseconds that a queued cast of the skill waits.</summary>
    public static long GetSkillQueueTicks(int skillID) => Math.Max(0, GetMaigcInfoVOByCode(skillID)?.Queue ?? 0) * 1000L;

    public static int GetSkillActionType(int skillID) => Math.Max(-1, GetMaigcInfoVOByCode(skillID)?.ActionType ?? 0);

    public static string GetSkillActionName(int skillID) => GetMaigcInfoVOByCode(skillID)?.SkillAction ?? "";

    public static string GetWuXiongIconWithSystemOpen(int skillID) => GetMaigcInfoVOByCode(skillID)?.GetWuXingIcon() ?? "";

    public static bool IsZhuZaiSkill(int type) => type is >= 3000 and <= 3002;

    public static void PreCacheMagicFaceXmlNodes() => XmlTable.Load("Config/JiNengTouXian.Xml", Consts.GAME_RES_NAME, ParseXMlToMagicFaceVO);

    public static void InitOrCheckMagicFaceDic()
    {
        if (MagicFaceDic.Count == 0 || MagicFaceIDDic.Count == 0)
            PreCacheMagicFaceXmlNodes();
    }

    /// <summary>Titles of an occupation with the shared ones, by level.</summary>
    public static List<MagicTitleVO>? GetMagicFaceVOList(int occ)
    {
        InitOrCheckMagicFaceDic();
        var (own, shared) = (MagicFaceDic.GetValueOrDefault(occ), MagicFaceDic.GetValueOrDefault(SharedTitles));
        return own == null || shared == null ? own ?? shared : [.. own.Concat(shared).OrderBy(static row => row.SkillLeve)];
    }

    public static MagicTitleVO? GetMagicFaceVO(int occ, int lv) => GetMagicFaceVOList(occ)?.Find(row => row.SkillLeve == lv);

    public static MagicTitleVO? GetMagicFaceVO(int ID)
    {
        InitOrCheckMagicFaceDic();
        return MagicFaceIDDic.GetValueOrDefault(ID);
    }

    public static string GetMagicTitlePic(int ID) => GetMagicFaceVO(ID)?.TouXianPic ?? "";

    private static void ParseXMlToMagicFaceVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<MagicTitleVO>(textContent, "JiNengTouXian", xmlName, resName, static row =>
        {
            MagicFaceDic.ListOf(row.Occupation).Add(row);
            MagicFaceIDDic.TryAdd(row.ID, row);
        });
}
