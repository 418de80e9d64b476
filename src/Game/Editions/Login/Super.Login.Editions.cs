/*
 * Opens the login panel directly at its server selection, then shows the login stage behind the
 * same call.
 */
namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    public static void ShowPlatformUserLoginWithServerList()
    {
        UIManager.Instance.Execute<PlatformUserLogin>((int)UIDefine.ePlatformUserLogin, static panel => panel?.ShowSelectServerWindow(),
            true, false);
        ShowLoginStage();
    }
}
