namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    private const int HeroLevelText = 5025051;

    public static int GetMagicCode(MagicInfoVO? row, string attribute, GSprite? sprite) => attribute switch
    {
        "MagicCode" => row?.MagicCodeVec.First ?? -1,
        "FlyDecoration" => row?.FlyDecorationVec.First ?? -1,
        _ => -1,
    };

    /// <summary>Returns the experience multiplied by the rebirth factor. The last factor also applies to more rebirths.</summary>
    public static long GetExpMultiByZhuanShengExpXiShu(long exp) =>
        ConfigSystemParam.GetSystemParamIntArrayByName("ZhuanShengExpXiShu") is { Length: > 0 } factors
            ? exp * factors[Math.Clamp(Data.roleData?.ChangeLifeCount ?? 0, 0, factors.Length - 1)]
            : exp;

    /// <summary>Does nothing. Scripts still call it.</summary>
    public static void ClearShouLingData()
    {
    }

    // The server number of the character is not shown.
    public static string ChangeChatboxRoleName(string name, int zoneID) => name;

    public static string FormatRoleNameZoneid(int zoneID, string name) => name;

    public static string FormatHeroLevel(HeroDataMini hero) =>
        ConfigFaShenStarInfo.Instance.GetFaShenStarInfoVODataById(hero.HeroID) is { } row
            ? LangVO.GetContent(HeroLevelText, row.Level, row.StarLevel)
            : "";

    public static string FormatRoleLevel(RoleData role) => FormatRoleLevel(role.ChangeLifeCount, role.Level);

    /// <summary>Returns "" in a battle, where levels are hidden.</summary>
    public static string FormatRoleLevel(int changeLifeCount, int level) =>
        IsBattleMap() ? "" : changeLifeCount < 1 ? LevelText(level) : RebirthText(changeLifeCount, level);

    public static string FormatRoleLevel(RoleDataMini role) => IsUniformShapeMap() ? "" : StrExt.Format(GetLang("LV:{0}"), role.Level);

    /// <summary>Formats rebirths and level. A negative number leaves out its part.</summary>
    public static string FormatLevel(int changeLifeCount, int level) => (changeLifeCount < 0, level < 0) switch
    {
        (true, true) => GetLang("1级"),
        (true, false) => LevelText(level),
        (false, true) => StrExt.Format(GetLang("{0}转"), changeLifeCount),
        _ => RebirthText(changeLifeCount, level),
    };

    private static string LevelText(int level) => StrExt.Format(GetLang("{0}级"), level);

    private static string RebirthText(int changeLifeCount, int level) => StrExt.Format(GetLang("{0}转{1}级"), changeLifeCount, level);
}
