namespace Dawnmere.Game;

/// <summary>Remembers where the next login takes place when a role visits another server, and the way back.</summary>
public static class KuaFuLoginManager
{
    private const string NoClientInfo = "0";

    public static KuaFuServerLoginData? KuaFuServerLoginData { get; private set; }

    public static KuaFuServerLoginData? KuaFuServerLoginDataKuaFu { get; private set; }

    /// <summary>The server at home. Its role is set while one is away, and on the way back.</summary>
    public static KuaFuServerLoginData KuaFuServerLoginDataOriginal { get; } = new();

    /// <summary>The next login is that of another server, which has told how to come in; false when it is the one at home.</summary>
    public static bool ChangeToKuaFuServer(KuaFuServerLoginData? data)
    {
        if (data == null)
            return false;
        KuaFuServerLoginData = KuaFuServerLoginDataKuaFu = data;
        KuaFuServerLoginDataOriginal.RoleId = GameInstance.Game.CurrentSession.roleData?.RoleID ?? 0;
        return data.ServerId != KuaFuServerLoginDataOriginal.ServerId;
    }

    public static void ChangeToOriginalServer() => KuaFuServerLoginData = KuaFuServerLoginDataOriginal;

    public static void ClearKuaFuData()
    {
        KuaFuServerLoginDataOriginal.RoleId = 0;
        KuaFuServerLoginData = KuaFuServerLoginDataKuaFu = null;
    }

    /// <summary>The role is in a world again. At home that ends the journey.</summary>
    public static void OnChangeServerComplete()
    {
        if (KuaFuServerLoginData != KuaFuServerLoginDataOriginal)
            return;
        KuaFuServerLoginDataOriginal.RoleId = 0;
        KuaFuServerLoginDataKuaFu = null;
    }

    /// <summary>Whether a role enters without being chosen; then the session knows which.</summary>
    public static bool DirectLogin()
    {
        if (KuaFuServerLoginData is not { RoleId: >= 1 } target)
            return false;
        GameInstance.Game.CurrentSession.RoleID = target.RoleId;
        return true;
    }

    public static bool LoginKuaFuServer(out string ip, out int port)
    {
        (ip, port) = VisitedServer is { } server ? (server.ServerIp ?? "", server.ServerPort) : ("", 0);
        return VisitedServer != null;
    }

    /// <summary>What proves the player to the other server's login; the values stay as they are while one is at home.</summary>
    public static bool IsKuaFuLoginMode1(ref string? uid, ref string? name, ref string? lastTime, ref string? isadult, ref string? token)
    {
        if (VisitedServer?.WebLoginToken is not { } pass)
            return false;
        uid = pass.UserID ?? "";
        name = pass.UserName ?? "";
        lastTime = pass.LastTime ?? "";
        isadult = pass.Isadult ?? "";
        token = pass.SignCode ?? "";
        return true;
    }

    /// <summary>Adds to a login what the visited server wants to know.</summary>
    public static CS_CMD_LOGIN_ON GetKuaFuLoginString(CS_CMD_LOGIN_ON login)
    {
        var server = VisitedServer;
        login.RoleId = server?.RoleId ?? 0;
        login.GameId = server?.GameId ?? 0;
        login.GameType = server?.GameType ?? 0;
        login.ServerId = server?.ServerId ?? 0;
        login.ServerIp = server?.ServerIp ?? "";
        login.ServerPort = server?.ServerPort ?? 0;
        login.clientInfo = Global.Data.ServerData.ClientInfo is { Length: > 0 } info ? info : NoClientInfo;
        return login;
    }

    public static void UpdateWebToken(int verSign, string userID, string userName, string lastTime, string isadult, string signCode)
    {
        var pass = new WebLoginToken { VerSign = verSign, UserID = userID, UserName = userName, LastTime = lastTime, Isadult = isadult, SignCode = signCode };
        KuaFuServerLoginDataOriginal.WebLoginToken = pass;
        if (KuaFuServerLoginData is { } target) target.WebLoginToken = pass;
    }

    private static KuaFuServerLoginData? VisitedServer =>
        KuaFuServerLoginData is { RoleId: >= 1 } target && target == KuaFuServerLoginDataKuaFu ? target : null;
}
