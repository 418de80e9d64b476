namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetRoleCommonUseParamsValueForOtherRole2(RoleData roleData, int index) => GetWornTitle(roleData);
}
