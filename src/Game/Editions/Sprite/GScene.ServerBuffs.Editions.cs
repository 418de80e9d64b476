namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public void ServerEnterAutoFightingProtect(int autoFightingProtect) =>
        Change(Global.Data.RoleID, role => role.AutoFightingProtect = autoFightingProtect);

    public void DSHideCmd(int roleID, long hideStart) => Change(roleID, role => role.DSHideStart = hideStart);
}
