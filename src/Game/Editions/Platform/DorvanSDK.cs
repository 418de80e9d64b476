/*
 * Passes login, payment and role events to PellamSDK.Call under fixed command names, handing the
 * caller's string on unchanged. Logout and Exit have empty bodies, so calling them has no effect
 * and does not reach the SDK.
 */
namespace Dawnmere.Game;

/// <summary>SDK calls of a second publisher. Leaving the game is not reported.</summary>
public static class DorvanSDK
{
    public static void Init()
    {
        OBDebug.Log("初始化");
        PellamSDK.Call("init");
    }

    public static void Login() => PellamSDK.Call("login");

    public static void Logout()
    {
    }

    public static void Pay(string payInfoStr) => PellamSDK.Call("pay", payInfoStr);

    public static void CreateRole(string roleInfo) => PellamSDK.Call("createRole", roleInfo);

    public static void EnterServer(string info) => PellamSDK.Call("enterGame", info);

    public static void LevelUp(string info) => PellamSDK.Call("levelUp", info);

    public static void Exit()
    {
    }
}
