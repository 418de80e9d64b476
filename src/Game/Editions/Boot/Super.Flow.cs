namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    /// <summary>The shop wants the player out of his roles.</summary>
    public static void DestroyRoleManagerAndBack() => roleManager?.ClosedBySDK();

    /// <summary>Scripts know both ways by this name.</summary>
    public static void OnExitRoleManager(bool failedReturnLogin)
    {
        if (roleManager is not { ConnectFailed: true }) OnExitRoleManagerEnterGame();
        else if (failedReturnLogin) OnExitRoleManagerEnterLogin();
    }

    public static void DestroyLoadingMap() => UIManager.Instance.CloseUIById(UIDefine.eLoadingMap);
}
