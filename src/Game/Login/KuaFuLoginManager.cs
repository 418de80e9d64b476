namespace Dawnmere.Game;

/// <summary>Remembers on which server the next login takes place when a role visits another one.</summary>
public static partial class KuaFuLoginManager
{
    /// <summary>Whether the role is on another server; then the session learns its number there.</summary>
    [Pending]
    public static bool DirectLogin() => false;

    /// <summary>Adds to a login what the visited server wants to know.</summary>
    [Pending]
    public static CS_CMD_LOGIN_ON GetKuaFuLoginString(CS_CMD_LOGIN_ON login)
    {
        login.clientInfo = "0";
        return login;
    }
}
