/*
 * Resets the account id, then picks a way back by where the player is: leaving the world,
 * reopening the store's login on the login page, or posting the return to the game loop.
 */
namespace Dawnmere.Game;

// A logout at the app store always returns the player to the login page, also from the world.
public sealed partial class PlatSDKEventListening
{
    public void LoginOutCallback()
    {
        OBDebug.Log(" LoginOutCallback is executed");
        Global.RootParams["uid"] = PlatSDKMgr.NoAccount;
        try
        {
            if (PlayZone.GlobalPlayZone is { } zone)
            {
                PlayZone.CloseFirstWorldPart_Proxy();
                zone.ReLogin();
            }
            else if (UIManager.Instance.UIIsOpen(UIDefine.ePlatformUserLogin) && Super.roleManager == null)
                PlatSDKMgr.Login();
            else
                GameLoop.Post(static () =>
                {
                    Super.BackToLogin();
                    UIManager.Instance.Execute<PlatformUserLogin>((int)UIDefine.ePlatformUserLogin,
                        static panel => panel?.ShowSelectServerWindow(), true, false);
                });
            // If the branch above has already called Login, m_canchange is false by now, so this
            // second call does not open the store's login twice.
            if (PlatSDKMgr.Has(ChannelFeature.LoginAgainAfterLogout))
                PlatSDKMgr.Login();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
