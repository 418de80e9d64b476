namespace ZaVidaRideva.GameEngine.Logic;

// Texts about characters, and numbered values of the leader.
public static partial class Global
{
    private const int FirstCamp = 1, SecondCamp = 2;

    public static string GetOccupationStr(int occupation) => GetLang(occupation switch
    {
        OccType.Warrior => "战士",
        OccType.Magician => "法师",
        OccType.Bow => "道士",
        _ => "通用",
    });

    public static string FormatRoleName(int zoneID, string name) => name;

    public static string FormatRoleName(RoleData role) => role.RoleName;

    public static string FormatRoleName(RoleDataMini role) => role.RoleName;

    /// <summary>Returns the camp of a character in a battle, or null.</summary>
    public static string? FormatZhenYingName(RoleData role) => !IsBattleMap() ? null : role.BattleWhichSide switch
    {
        SecondCamp => GetLang("神族"),
        FirstCamp => GetLang("魔族"),
        _ => null,
    };

    public static string FormatRoleLevel(RoleData role) => FormatRoleLevel(role.ChangeLifeCount, role.Level);

    /// <summary>Returns "" in a battle, where levels are hidden.</summary>
    public static string FormatRoleLevel(int changeLifeCount, int level) =>
        IsBattleMap() ? "" : changeLifeCount < 1 ? LevelText(level) : RebirthText(changeLifeCount, level);

    public static string FormatRoleLevel(RoleDataMini role) => IsUniformShapeMap() ? "" : StrExt.Format(GetLang("LV:{0}"), role.Level);

    /// <summary>Returns a numbered value of the leader; -1 if he has none.</summary>
    public static int GetRoleCommonUseParamsValue(int index) => Data.roleData?.RoleCommonUseIntPamams?.GetValueOrDefault(index, -1) ?? -1;

    public static int GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs index) => GetRoleCommonUseParamsValue((int)index);

    public static int CalcOriginalOccupationID(int Occupation) => Occupation;

    private static string LevelText(int level) => StrExt.Format(GetLang("{0}级"), level);

    private static string RebirthText(int changeLifeCount, int level) => StrExt.Format(GetLang("{0}转{1}级"), changeLifeCount, level);
}
