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
}
