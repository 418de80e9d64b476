using System.Net;

namespace Dawnmere.Game;

// The talk with the login server.
public partial class UserLogin
{
    private const int Unknown = -10006, WrongPassword = -10007, Banned = -10009;

    /// <summary>Why nobody new can come into the player's own world.</summary>
    internal const string FullDisk = "世界现在存不下来，磁盘也许满了。先腾出空间，再试一次。";

    public TCPClient? tcpClient => LoginFlow.LoginServer;

    /// <summary>Where the last try went.</summary>
    public string MyLoginIP { get; private set; } = "";

    /// <summary>The player knows that others may listen on the way to this server, and logs in all the same.</summary>
    internal static string? TrustedServer { get; private set; }

    /// <param name="mayBeNew">The player wants an account of this name if there is none yet.</param>
    private void EnterGame(bool mayBeNew)
    {
        var isNameless = string.IsNullOrWhiteSpace(UserName.Text);
        if (isNameless || UserPassword.Text.Length == 0)
        {
            var (box, text) = isNameless ? (UserName, "请输入账号") : (UserPassword, "请输入密码");
            box.Focus();
            Super.HintMainText(Global.GetLang(text));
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
                EnterGame(mayBeNew);
            });
            return;
        }
        MyLoginIP = server;
        LoginFlow.AskLoginServer<SC_CMD_LOGIN_ON1>(server, Global.GetUserLoginPort(), TCPLoginServerCmds.CMD_LOGIN_ON1,
            new CS_CMD_LOGIN_ON1
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                strUserName = Plain(UserName),
                strPassWord = Plain(UserPassword),
                MustExist = !mayBeNew,
                ShenFenZheng = LocalStorage.GetString(CardKey)
            }, Take);
    }

    private void Take(SC_CMD_LOGIN_ON1? answer)
    {
        if (answer is { result: >= 0, UserToken.Length: > 0 }) Succeed(answer);
        else if (answer?.result == Unknown) AskForNew();
        else LoginFlow.Fail(Global.GetLang(answer?.result switch
        {
            WrongPassword => "密码不正确，或者这个账号已被使用",
            Banned => "这个账号已被封停",
            _ when IsUnsaved() => FullDisk,
            _ => "服务器拒绝了登录，请稍后再试",
        }));
    }

    /// <summary>Whoever has mistyped his name does not want another account.</summary>
    private void AskForNew() => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), string.Format(Global.GetLang("还没有人叫{0}。要创建这个账号吗？"), Plain(UserName)), (answer, _) =>
    {
        if (answer == MyMessageBoxPart.Ok) EnterGame(mayBeNew: true);
        else UserName.Focus();
    });

    /// <summary>The protocol hides nothing: a password may be heard on the way to another machine.</summary>
    private static bool IsHere(string server) => server == "localhost" || IPAddress.TryParse(server, out var address) && IPAddress.IsLoopback(address);

    /// <summary>Fields of the protocol are parted at colons.</summary>
    private static string Plain(TextBox box) => box.Text.Replace(":", "");
}
