namespace Dawnmere.Game;

// A second visit to the login server, where a fresh token is needed before the game server lets the player in.
public sealed partial class RoleManager
{
    private TCPClient? m_tcpClient;

    public void TcpReLoadProcInit() => TcpReLoadProcInit(Global.GetXapParamByName("serverip", "127.0.0.1"), Global.GetUserLoginPort());

    public void TcpReLoadProcInit(string ip, int port)
    {
        Super.ShowNetWaiting(Global.GetLang("正在连接用户服务器..."));
        m_tcpClient = new TCPClient();
        m_tcpClient.SocketConnect += SocketConnect;
        m_tcpClient.Connect(ip, port);
    }

    public void SocketConnect(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (sender != m_tcpClient || m_tcpClient == null)
            return;
        switch (e.NetSocketType)
        {
            case NetSocketTypes.SOCKET_CONN when e.Error == "Success":
                SendLogin(m_tcpClient);
                Super.HideNetWaiting();
                break;
            case NetSocketTypes.SOCKET_CONN or NetSocketTypes.SOCKET_SEND:
                Super.HideNetWaiting();
                Tell(Global.GetLang(e.NetSocketType == NetSocketTypes.SOCKET_CONN ? "连接游戏用户服务器失败" : "向游戏用户服务器发送信息失败"));
                break;
            case NetSocketTypes.SOCKET_CLOSE:
                Super.HideNetWaiting();
                OBDebug.LogError("与游戏用户服务器的连接被断开");
                break;
            case NetSocketTypes.SOCKT_CMD:
                Take(e.GetObject<SC_CMD_LOGIN_ON2>());
                break;
        }
    });

    private static void SendLogin(TCPClient client)
    {
        string uid = Param("uid"), name = Param("n"), time = Param("t"), adult = Param("cm"), token = Param("token");
        if (Global.GetLoginMode() != "0" || KuaFuLoginManager.IsKuaFuLoginMode1(ref uid, ref name, ref time, ref adult, ref token))
            Send(client, TCPLoginServerCmds.CMD_LOGIN_ON2, new CS_CMD_LOGIN_ON2
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                uid = uid,
                name = name,
                lastTime = time,
                isadult = adult,
                token = token,
                SystemInfo = ZPWXJava.GetSystermInfo(),
            });
        else
            Send(client, TCPLoginServerCmds.CMD_LOGIN_ON1, new CS_CMD_LOGIN_ON1
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                strUserName = Global.g_strUserName,
                strPassWord = Global.g_strPassWord,
            });

        static string Param(string key) => Global.GetXapParamByName(key, "").Replace(":", "");
    }

    private static void Send<T>(TCPClient client, TCPLoginServerCmds command, T login) where T : class
    {
        var body = DataHelper.ObjectToBytes(login);
        client.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));
    }

    private void Take(SC_CMD_LOGIN_ON2? answer)
    {
        var client = m_tcpClient;
        m_tcpClient = null;
        client?.Disconnect();
        Super.HideNetWaiting();
        if (answer is not { result: >= 0 })
        {
            var result = answer?.result ?? -1;
            Tell($"{ServerErrorCodeVO.GetResultLang((int)TCPLoginServerCmds.CMD_LOGIN_ON2, result)}:{result}");
            return;
        }
        var session = GameInstance.Game.CurrentSession;
        (session.UserID, session.UserName, session.UserToken, session.UserIsAdult) = (answer.UserID ?? "", answer.UserName ?? "", answer.UserToken ?? "", answer.UserIsAdult);
        InitRoleManager();
    }
}
