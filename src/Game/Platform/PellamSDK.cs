/*
 * Forwards each step of a player's session, from start to exit, to the store library under the
 * method name that it expects. Every call goes through Call, so none reports success or failure to
 * its caller.
 */
namespace Dawnmere.Game;

/// <summary>Calls to the publisher's library. Errors in it are only written to the log.</summary>
public static class PellamSDK
{
    public static void Init()
    {
        OBDebug.Log("初始化");
        Call("init");
    }

    public static void Login() => Call("login");

    public static void Logout() => Call("logout");

    public static void Pay(string payInfoStr) => Call("pay", payInfoStr);

    public static void CreateRole(string roleInfo) => Call("createRole", roleInfo);

    public static void EnterServer(string info) => Call("enterGame", info);

    public static void LevelUp(string info) => Call("levelUp", info);

    public static void Quit() => Call("exit");

    /// <summary>
    /// Catches every exception, so that an error in the library cannot interrupt the game; only its
    /// message is logged, without the stack trace.
    /// </summary>
    internal static void Call(string method, params object[] arguments)
    {
        try
        {
            StoreSdk.Call(method, arguments);
        }
        catch (Exception error)
        {
            OBDebug.Log(error.Message);
        }
    }
}
