using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

// Through the gate: the login server hears who comes, and answers once.
public partial class PlatformUserLogin
{
    internal const int NoConnection = 210041;

    private const int RefusalTexts = 1009, ForgedTicket = -30002, OldTicket = -30003;

    public CS_CMD_LOGIN_ON2 Login_on2 { get; } = new();

    public TCPClient? tcpClient { get; private set; }

    /// <summary>The end of the connection is known already and needs no words.</summary>
    public bool ActiveDisconnect { get; private set; }

    /// <summary>False while the gate opens.</summary>
    public bool TimeDel { get; private set; } = true;

    private void HandleEnterGameBtnClick()
    {
        if (IsShowAgreements && !AgreementCheckBox.Check)
        {
            Tell(Global.GetLang("请先阅读并勾选协议"));
            return;
        }
        if (!TimeDel)
            return;
        if (!UIGlobal.CloseGameMusic) KyAudioManager.Instance.PlaySound("button_login");
        if (!HasAccount)
        {
            PlatSDKMgr.Login();
            return;
        }
        DownLoadUtils.InitZipUpdate();
        if (Global.GetLoginMode() != "0") OnEnterGame();
    }

    private void OnEnterGame()
    {
        if (CurServerInfoVO is not { nStatus: not (Maintenance or ToBeOpened) } server)
        {
            RequestRecommendAndLastSeverData();
            if (CurServerInfoVO is { nStatus: ToBeOpened } closed) Tell(Opening(closed));
            return;
        }
        var port = server.nServerPort.ToString(CultureInfo.InvariantCulture);
        (Global.RootParams["serverip"], Global.RootParams["gameport"], Global.RootParams["loginport"]) = (server.strURL ?? "", port, port);
        Global.Data.ServerData.LastServer = server;
        LocalStorage.SetString(LastServerKey, server.nServerID.ToString(CultureInfo.InvariantCulture));
        RecordSelectServerID = server.nServerID;
        ConnectToLoginServer();
    }

    private void ConnectToLoginServer()
    {
        ResetTCPClient();
        Super.ShowNetWaiting(Global.GetLang("正在连接用户服务器..."));
        tcpClient!.Connect(Global.GetXapParamByName("serverip", "127.0.0.1"), Global.GetUserLoginPort());
    }

    private void ResetTCPClient()
    {
        HangUp();
        ActiveDisconnect = false;
        tcpClient = new TCPClient();
        tcpClient.SocketConnect += SocketConnect;
    }

    /// <summary>It comes on the thread that reads.</summary>
    private void SocketConnect(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (sender != tcpClient || !this.Exists())
            return;
        switch (e.NetSocketType)
        {
            case NetSocketTypes.SOCKET_CONN when e.Error == "Success":
                SendLogin();
                break;
            case NetSocketTypes.SOCKET_CONN:
                Refuse(Global.GetLang(LangVO.GetContent(NoConnection)));
                if (Host.ActiveInHierarchy) RequestRecommendAndLastSeverData();
                break;
            case NetSocketTypes.SOCKET_SEND:
                Refuse(Global.GetLang("向游戏用户服务器发送信息失败"));
                break;
            case NetSocketTypes.SOCKET_CLOSE when !ActiveDisconnect:
                Refuse(Global.GetLang("与游戏用户服务器的连接被断开"));
                break;
            case NetSocketTypes.SOCKT_CMD:
                Take(e.GetObject<SC_CMD_LOGIN_ON2>());
                break;
        }
    });

    private void SendLogin()
    {
        Login_on2.VerSign = TCPCmdProtocolVer.VerSign;
        (Login_on2.uid, Login_on2.name, Login_on2.lastTime) = (Param("uid"), Param("n"), Param("t"));
        (Login_on2.isadult, Login_on2.token, Login_on2.SystemInfo) = (Param("cm"), Param("token"), ZPWXJava.GetSystermInfo());
        var body = DataHelper.ObjectToBytes(Login_on2);
        tcpClient!.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)TCPLoginServerCmds.CMD_LOGIN_ON2));

        // Fields of the protocol are parted at colons.
        static string Param(string name) => Global.GetXapParamByName(name, "").Replace(":", "");
    }

    private void Take(SC_CMD_LOGIN_ON2? answer)
    {
        if (answer is not { result: >= 0, UserToken.Length: > 0 })
        {
            var result = answer?.result ?? -1;
            // The next try begins with the password.
            if (result is ForgedTicket or OldTicket)
            {
                Global.RootParams["uid"] = PlatSDKMgr.NoAccount;
                ShowAccountSign();
            }
            Refuse(StringUtil.substitute(ResultVO.GetResultLang(RefusalTexts, result), result));
            return;
        }
        var session = GameInstance.Game.CurrentSession;
        (session.UserID, session.UserName, session.UserToken, session.UserIsAdult) = (answer.UserID ?? "", answer.UserName ?? "", answer.UserToken, answer.UserIsAdult);
        Super.HideNetWaiting();
        HangUp();
        Super.PlayAnimal();
        RootObj.SetActive(false);
        StartTask(DoorOpenAnima());
    }

    private IEnumerator DoorOpenAnima()
    {
        TimeDel = false;
        yield return null;
        try
        {
            Super.OnExitLoginState();
            PlatformAccountVerify.LoginEventDataCollect();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
        TimeDel = true;
    }

    private void Refuse(string reason)
    {
        ActiveDisconnect = true;
        HangUp();
        Super.HideNetWaiting();
        Tell(reason);
    }

    private void HangUp()
    {
        var old = tcpClient;
        tcpClient = null;
        old?.Disconnect();
    }
}
