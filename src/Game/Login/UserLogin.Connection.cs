using System.Net;

namespace Dawnmere.Game;

// The talk with the login server.
public partial class UserLogin
{
    private const int WrongPassword = -10007, Banned = -10009, TooManyGuesses = -10010;

    public TCPClient? tcpClient { get; private set; }

    /// <summary>Where the last try went.</summary>
    public string MyLoginIP { get; private set; } = "";

    /// <summary>The player knows that others may listen on the way to this server, and logs in all the same.</summary>
    internal static string? TrustedServer { get; private set; }

    private void EnterGame()
    {
        if (UserName.Text.Length == 0 || UserPassword.Text.Length == 0)
        {
            (UserName.Text.Length == 0 ? UserName : UserPassword).Focus();
            return;
        }
        var server = Global.GetXapParamByName("serverip", "127.0.0.1");
        if (!IsHere(server) && server != TrustedServer)
        {
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Global.GetLang("与这个服务器的连接没有加密，别人可能听到密码。仍要登录吗？"), (answer, _) =>
            {
                if (answer != 0)
                    return;
                TrustedServer = server;
                EnterGame();
            });
            return;
        }
        Super.ShowNetWaiting(Global.GetLang("正在连接用户服务器..."));
        HangUp();
        tcpClient = new TCPClient();
        tcpClient.SocketConnect += SocketConnect;
        MyLoginIP = server;
        tcpClient.Connect(server, Global.GetUserLoginPort());
    }

    private void SocketConnect(object? sender, SocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (sender != tcpClient || !this.Exists())
            return;
        switch (e.NetSocketType)
        {
            case NetSocketTypes.SOCKET_CONN when e.Error == "Success":
                var login = new CS_CMD_LOGIN_ON1 { VerSign = TCPCmdProtocolVer.VerSign, strUserName = Plain(UserName), strPassWord = Plain(UserPassword) };
                var body = DataHelper.ObjectToBytes(login);
                tcpClient!.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)TCPLoginServerCmds.CMD_LOGIN_ON1));
                break;
            case NetSocketTypes.SOCKET_CONN or NetSocketTypes.SOCKET_SEND or NetSocketTypes.SOCKET_CLOSE:
                Refuse("连接游戏用户服务器失败");
                break;
            case NetSocketTypes.SOCKT_CMD:
                Take(((SVSocketConnectEventArgs)e).GetObject<SC_CMD_LOGIN_ON1>());
                break;
        }
    });

    private void Take(SC_CMD_LOGIN_ON1? answer)
    {
        if (answer is { result: >= 0, UserToken.Length: > 0 }) Succeed(answer);
        else Refuse(answer?.result switch
        {
            WrongPassword => "密码不正确，或者这个账号已被使用",
            Banned => "这个账号已被封停",
            TooManyGuesses => "密码错误次数过多，请一分钟后再试",
            _ => "服务器拒绝了登录，请稍后再试",
        });
    }

    private void Refuse(string reason)
    {
        HangUp();
        Super.HideNetWaiting();
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang(reason), (_, _) => UserPassword.Focus());
    }

    private void HangUp()
    {
        var old = tcpClient;
        tcpClient = null;
        old?.Disconnect();
    }

    /// <summary>The protocol hides nothing: a password may be heard on the way to another machine.</summary>
    private static bool IsHere(string server) => server == "localhost" || IPAddress.TryParse(server, out var address) && IPAddress.IsLoopback(address);

    /// <summary>Fields of the protocol are parted at colons.</summary>
    private static string Plain(TextBox box) => box.Text.Replace(":", "");
}
