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

    /// <summary>Returns a numbered value of the leader; -1 if he has none.</summary>
    public static int GetRoleCommonUseParamsValue(int index) => Data.roleData?.RoleCommonUseIntPamams?.GetValueOrDefault(index, -1) ?? -1;

    public static int GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs index) => GetRoleCommonUseParamsValue((int)index);

    public static int CalcOriginalOccupationID(int Occupation) => Occupation;
}
