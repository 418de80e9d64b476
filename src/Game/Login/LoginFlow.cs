using System.Collections;
using System.Diagnostics;

namespace Dawnmere.Game;

/// <summary>Sends the requests between the login and the game world. Every request has a timeout. If one fails, the player returns to the
/// login and reads why.</summary>
public static class LoginFlow
{
    private const int LoginNotSentTextId = 1606;

    private static readonly TimeSpan MaxCountedFrameTime = TimeSpan.FromSeconds(0.1);

    private static FrameCoroutine? _timeoutTask;

    /// <summary>Shorter than the time after which the player can skip the waiting overlay.</summary>
    public static TimeSpan ResponseTimeout { get; set; } = TimeSpan.FromSeconds(14);

    /// <summary>Connection to the login server, until it has answered.</summary>
    public static TCPClient? LoginServer { get; private set; }

    /// <summary>Id of the character that the account has played last on this machine; 0 if none.</summary>
    public static int LastRoleId
    {
        get => LocalStorage.GetIntValue(LastRoleKey);
        private set => LocalStorage.SetInt(LastRoleKey, value);
    }

    /// <summary>Contains a checksum of the account, because a friend's server could send an account name of any length.</summary>
    private static string LastRoleKey => "lastRole" + MD5Helper.get_md5_string(GameInstance.Game.CurrentSession.UserID);

    /// <summary>Shows an overlay that blocks the input until <see cref="EndRequest"/>, and starts the timeout.</summary>
    public static void BeginRequest(string hint)
    {
        Super.ShowNetWaiting(hint);
        _timeoutTask?.Stop();
        _timeoutTask = MainGame._current!.StartTask(WaitForTimeout());
    }

    public static void EndRequest()
    {
        _timeoutTask?.Stop();
        _timeoutTask = null;
        Super.HideNetWaiting();
    }

    /// <summary>Returns to the login and tells the player why.</summary>
    public static void Fail(string reason)
    {
        CancelRequest();
        if (Super.roleManager == null && UIManager.Instance.TryGetUI<PlatformUserLogin>(out var loginPage)) loginPage.ReloadServers();
        Super.OnExitRoleManagerEnterLogin();
        HostStatus.RunWhenAvailable(() => PlatformUserLogin.ShowMessage(reason, Focus), Focus);

        static void Focus() => Super.UserLoginInstance?.Focus();
    }

    /// <summary>Cancels the current request.</summary>
    public static void CancelRequest()
    {
        DisconnectLoginServer();
        EndRequest();
    }

    /// <summary>Connects to the login server and sends a login, which it answers once.</summary>
    public static void AskLoginServer<T>(string ip, int port, TCPLoginServerCmds command, object login, Action<T?> onAnswer) where T : class
    {
        DisconnectLoginServer();
        BeginRequest(Global.GetLang("正在连接用户服务器..."));
        var server = LoginServer = new TCPClient();
        // The events arrive on another thread.
        server.SocketConnect += (_, e) => GameLoop.Post(() =>
        {
            if (server == LoginServer) OnConnectionEvent(e);
        });
        server.Connect(ip, port);

        void OnConnectionEvent(SVSocketConnectEventArgs e)
        {
            switch (e.NetSocketType)
            {
                case NetSocketTypes.SOCKET_CONN when e.Error == "Success":
                    var body = DataHelper.ObjectToBytes(login);
                    server.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));
                    break;
                case NetSocketTypes.SOCKET_CONN:
                    Fail(Super.roleManager == null ? LangVO.GetContent(PlatformUserLogin.NoConnectionTextId)
                        : Global.GetLang("连接游戏用户服务器失败"));
                    break;
                case NetSocketTypes.SOCKET_SEND:
                    Fail(Super.roleManager == null && command == TCPLoginServerCmds.CMD_LOGIN_ON1 ? LangVO.GetContent(LoginNotSentTextId)
                        : Global.GetLang("向游戏用户服务器发送信息失败"));
                    break;
                case NetSocketTypes.SOCKET_CLOSE:
                    Fail(Global.GetLang("与游戏用户服务器的连接被断开"));
                    break;
                case NetSocketTypes.SOCKT_CMD:
                    CancelRequest();
                    onAnswer(e.GetObject<T>());
                    break;
            }
        }
    }

    /// <summary>Creates a login from what the platform has sent about the player.</summary>
    public static CS_CMD_LOGIN_ON2 CreateLoginRequest()
    {
        return new CS_CMD_LOGIN_ON2
        {
            VerSign = TCPCmdProtocolVer.VerSign,
            uid = Param("uid"),
            name = Param("n"),
            lastTime = Param("t"),
            isadult = Param("cm"),
            token = Param("token"),
            SystemInfo = ZPWXJava.GetSystermInfo(),
        };

        // Colons separate the fields of the protocol.
        static string Param(string key) => Global.GetXapParamByName(key, "").Replace(":", "");
    }

    /// <summary>Enters the world with the character of the session.</summary>
    public static void EnterWorld()
    {
        BeginRequest(Global.GetLang("正在进入游戏..."));
        LastRoleId = GameInstance.Game.CurrentSession.RoleID;
        Super.PreParseConfigs();
        if (!GameInstance.Game.InitPlayGame()) Fail(LangVO.GetContent(PlatformUserLogin.NoConnectionTextId));
    }

    private static void DisconnectLoginServer()
    {
        var server = LoginServer;
        LoginServer = null;
        server?.Disconnect();
    }

    /// <summary>Measures real time, like the servers. A long frame counts only in part, because the game cannot receive an answer during
    /// it.</summary>
    private static IEnumerator WaitForTimeout()
    {
        var clock = Stopwatch.StartNew();
        for (var waitingTime = TimeSpan.Zero; waitingTime < ResponseTimeout;)
        {
            clock.Restart();
            yield return null;
            waitingTime += clock.Elapsed < MaxCountedFrameTime ? clock.Elapsed : MaxCountedFrameTime;
        }
        Fail(Global.GetLang("服务器没有回应，请再试一次"));
    }
}
