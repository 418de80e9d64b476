namespace ZaVidaRideva.GameEngine.Logic;

// How roles are called, and where villagers and monsters stand.
public static partial class Global
{
    private const int FirstCamp = 1, SecondCamp = 2;
    private const int HeroLevelText = 5025051;

    /// <summary>Monsters of the wolf fort; read once.</summary>
    public static int[]? LangHunYaoSaiMonsters;

    public static string GetOccupationStr(int occupation) => GetLang(occupation switch
    {
        OccType.Warrior => "战士",
        OccType.Magician => "法师",
        OccType.Bow => "道士",
        _ => "通用",
    });

    public static int GetMagicCode(MagicInfoVO? row, string attribute, GSprite? sprite) => attribute switch
    {
        "MagicCode" => row?.MagicCodeVec.First ?? -1,
        "FlyDecoration" => row?.FlyDecorationVec.First ?? -1,
        _ => -1,
    };

    public static NPCTaskState? GetNPCTaskState(int npcID) => Data.roleData?.NPCTaskStateList?.Find(state => state.NPCID == npcID);

    /// <summary>Where a villager stands on a map, (-1, -1) when it does not.</summary>
    public static Point GetNPCPointByID(int mapCode, int npcID) => PlaceOf(Standing(mapCode, "npcs.xml", "NPCs").Find(npc => CodeOf(npc) == npcID));

    public static Point GetFirstNPCPointAndID(int mapCode, out int npcID)
    {
        var first = Standing(mapCode, "npcs.xml", "NPCs").FirstOrDefault();
        npcID = first == null ? -1 : CodeOf(first);
        return PlaceOf(first);
    }

    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        Standing(mapCode, "Monsters.xml", "Monsters").Find(monster => CodeOf(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;

    public static bool IsBufferExist(int bufferID) => Data.roleData is { } role && IsBufferExist(bufferID, role);

    /// <summary>Whether a state is on a role (without one, on the leader) and has not run out.</summary>
    public static bool IsBufferExist(int bufferID, RoleData? roleData)
    {
        if (roleData == null)
            return IsBufferExist(bufferID);
        return GetBufferDataByID(bufferID, roleData) is { } buffer && !IsBufferDataOver(buffer, 0, true);
    }

    public static bool IsOtherBufferExist(int bufferID, RoleData? roleData) => roleData != null && GetBufferDataByID(bufferID, roleData) != null;

    public static bool IsLangHunYaoSai(int monsterID)
    {
        LangHunYaoSaiMonsters ??= ConfigSystemParam.GetSystemParamIntArrayByName("LangHunYaoSaiMonsters") ?? [0];
        return LangHunYaoSaiMonsters is [var first, ..] && first == monsterID;
    }

    /// <summary>Experience after so many rebirths. The last factor serves for all beyond the list.</summary>
    public static long GetExpMultiByZhuanShengExpXiShu(long exp) =>
        ConfigSystemParam.GetSystemParamIntArrayByName("ZhuanShengExpXiShu") is { Length: > 0 } factors
            ? exp * factors[Math.Clamp(Data.roleData?.ChangeLifeCount ?? 0, 0, factors.Length - 1)]
            : exp;

    /// <summary>Kept for the scripts; there is nothing to forget.</summary>
    public static void ClearShouLingData()
    {
    }

    // The number of a role's server is not shown.
    public static string ChangeChatboxRoleName(string name, int zoneID) => name;

    public static string FormatRoleNameZoneid(int zoneID, string name) => name;

    public static string FormatRoleName(int zoneID, string name) => name;

    public static string FormatRoleName(RoleData role) => role.RoleName;

    public static string FormatRoleName(RoleDataMini role) => role.RoleName;

    /// <summary>The camp of a role in a battle.</summary>
    public static string? FormatZhenYingName(RoleData role) => !IsBattleMap() ? null : role.BattleWhichSide switch
    {
        SecondCamp => GetLang("神族"),
        FirstCamp => GetLang("魔族"),
        _ => null,
    };

    public static string FormatRoleLevel(RoleData role) => FormatRoleLevel(role.ChangeLifeCount, role.Level);

    /// <summary>Levels are not shown in a battle.</summary>
    public static string FormatRoleLevel(int changeLifeCount, int level) =>
        IsBattleMap() ? "" : changeLifeCount < 1 ? LevelText(level) : RebirthText(changeLifeCount, level);

    public static string FormatRoleLevel(RoleDataMini role) => IsUniformShapeMap() ? "" : StrExt.Format(GetLang("LV:{0}"), role.Level);

    public static string FormatHeroLevel(HeroDataMini hero) =>
        ConfigFaShenStarInfo.Instance.GetFaShenStarInfoVODataById(hero.HeroID) is { } row
            ? LangVO.GetContent(HeroLevelText, row.Level, row.StarLevel)
            : "";

    /// <summary>Below 0 stands for a part that is not asked for.</summary>
    public static string FormatLevel(int changeLifeCount, int level) => (changeLifeCount < 0, level < 0) switch
    {
        (true, true) => GetLang("1级"),
        (true, false) => LevelText(level),
        (false, true) => StrExt.Format(GetLang("{0}转"), changeLifeCount),
        _ => RebirthText(changeLifeCount, level),
    };

    private static string LevelText(int level) => StrExt.Format(GetLang("{0}级"), level);

    private static string RebirthText(int changeLifeCount, int level) => StrExt.Format(GetLang("{0}转{1}级"), changeLifeCount, level);

    private static List<XElement> Standing(int mapCode, string file, string group) =>
        GetXElementList(GetGameMapSettingsXml(mapCode, file)?.ElementEx(group), "*");

    private static int CodeOf(XElement element) => element.GetAttributeInt("Code", -1);

    private static Point PlaceOf(XElement? element) =>
        element == null ? new Point(-1, -1) : new Point(element.GetAttributeInt("X", -1), element.GetAttributeInt("Y", -1));
}
