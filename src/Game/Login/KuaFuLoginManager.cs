namespace Dawnmere.Game;

/// <summary>Stores the server of the next login while a character visits another server, and while he returns home.</summary>
public static class KuaFuLoginManager
{
    private const string NoClientInfo = "0";

    public static KuaFuServerLoginData? KuaFuServerLoginData { get; private set; }

    public static KuaFuServerLoginData? KuaFuServerLoginDataKuaFu { get; private set; }

    /// <summary>The home server. Its RoleId is only set during a visit to another server and on the way back.</summary>
    public static KuaFuServerLoginData KuaFuServerLoginDataOriginal { get; } = new();

    /// <summary>Makes another server the target of the next login. Returns false if it is the home server.</summary>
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

    /// <summary>Called when a server has accepted the character. On the home server this ends the visit.</summary>
    public static void OnChangeServerComplete()
    {
        if (KuaFuServerLoginData != KuaFuServerLoginDataOriginal)
            return;
        KuaFuServerLoginDataOriginal.RoleId = 0;
        KuaFuServerLoginDataKuaFu = null;
    }

    /// <summary>Returns whether a character enters without being selected. If so, stores his id in the session.</summary>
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

    /// <summary>Replaces the login data by those for the visited server. Returns false and changes nothing if the character is at
    /// home.</summary>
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

    /// <summary>Adds what the visited server needs to a login.</summary>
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
        var pass = new WebLoginToken
        {
            VerSign = verSign,
            UserID = userID,
            UserName = userName,
            LastTime = lastTime,
            Isadult = isadult,
            SignCode = signCode,
        };
        KuaFuServerLoginDataOriginal.WebLoginToken = pass;
        if (KuaFuServerLoginData is { } target) target.WebLoginToken = pass;
    }

    private static KuaFuServerLoginData? VisitedServer =>
        KuaFuServerLoginData is { RoleId: >= 1 } target && target == KuaFuServerLoginDataKuaFu ? target : null;
}
