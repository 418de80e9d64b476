namespace ZaVidaRideva.GameEngine.Logic;

// How roles are called, and what the leader has learnt and earned.
public static partial class Global
{
    private const int FirstCamp = 1, SecondCamp = 2;
    private const int HeroLevelText = 5025051;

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

    /// <summary>A numbered value of the leader, -1 when it has none.</summary>
    public static int GetRoleCommonUseParamsValue(int index) => Data.roleData?.RoleCommonUseIntPamams?.GetValueOrDefault(index, -1) ?? -1;

    public static int GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs index) => GetRoleCommonUseParamsValue((int)index);

    public static int CalcOriginalOccupationID(int Occupation) => Occupation;

    private static string LevelText(int level) => StrExt.Format(GetLang("{0}级"), level);

    private static string RebirthText(int changeLifeCount, int level) => StrExt.Format(GetLang("{0}转{1}级"), changeLifeCount, level);
}
