using System.Net;

namespace Dawnmere.Game;

// Requests to the login server.
public partial class UserLogin
{
    private const int UnknownAccountCode = -10006, WrongPasswordCode = -10007, BannedCode = -10009;

    /// <summary>Tells a new player that he cannot join the hosted world, because it cannot be saved now.</summary>
    internal const string FullDiskText = "世界现在存不下来，磁盘也许满了。先腾出空间，再试一次。";

    public TCPClient? tcpClient => LoginFlow.LoginServer;

    /// <summary>Address of the last login.</summary>
    public string MyLoginIP { get; private set; } = "";

    /// <summary>Whether the player has accepted an unencrypted connection to this server, now or in an earlier game.</summary>
    internal static bool IsTrusted(string server) => LocalStorage.GetIntValue(TrustKey(server)) == 1;

    private static string TrustKey(string server) => $"TrustedServer_{server}";

    /// <summary>Sends name and password.</summary>
    /// <param name="mayBeNew">Whether to create the account if it does not exist.</param>
    private void EnterGame(bool mayBeNew)
    {
        var isNameEmpty = string.IsNullOrWhiteSpace(UserName.Text);
        if (isNameEmpty || UserPassword.Text.Length == 0)
        {
            var (box, text) = isNameEmpty ? (UserName, "请输入账号") : (UserPassword, "请输入密码");
            box.Focus();
            Super.HintMainText(Global.GetLang(text));
            return;
        }
        var server = Global.GetXapParamByName("serverip", "127.0.0.1");
        if (!IsLocalServer(server) && !IsTrusted(server))
        {
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Global.GetLang("与这个服务器的连接没有加密，别人可能听到密码。仍要登录吗？"), (answer, _) =>
            {
                if (answer != 0)
                    return;
                LocalStorage.SetInt(TrustKey(server), 1);
                EnterGame(mayBeNew);
            });
            return;
        }
        MyLoginIP = server;
        LoginFlow.AskLoginServer<SC_CMD_LOGIN_ON1>(server, Global.GetUserLoginPort(), TCPLoginServerCmds.CMD_LOGIN_ON1,
            new CS_CMD_LOGIN_ON1
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                strUserName = UserName.Text,
                strPassWord = UserPassword.Text,
                MustExist = !mayBeNew,
                ShenFenZheng = LocalStorage.GetString(IdentityTokenKey)
            }, OnLoginAnswer);
    }

    private void OnLoginAnswer(SC_CMD_LOGIN_ON1? answer)
    {
        if (answer is { result: >= 0, UserToken.Length: > 0 }) OnLoggedIn(answer);
        else if (answer?.result == UnknownAccountCode) AskToCreateAccount();
        else LoginFlow.Fail(Global.GetLang(answer?.result switch
        {
            WrongPasswordCode => "密码不正确，或者这个账号已被使用",
            BannedCode => "这个账号已被封停",
            _ when IsWorldUnsaved() => FullDiskText,
            _ => "服务器拒绝了登录，请稍后再试",
        }));
    }

    /// <summary>Asks first, because the player may have mistyped his name.</summary>
    private void AskToCreateAccount() =>
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"),
            string.Format(Global.GetLang("这个世界里还没有人叫{0}。要创建这个账号吗？\n\n英雄只在创建他的世界里。"), UserName.Text), (answer, _) =>
    {
        if (answer == MyMessageBoxPart.Ok) EnterGame(mayBeNew: true);
        else UserName.Focus();
    });

    /// <summary>Whether the server runs on this machine. The protocol is not encrypted, so others could read a password on the way to
    /// another one.</summary>
    private static bool IsLocalServer(string server) =>
        server == "localhost" || IPAddress.TryParse(server, out var address) && IPAddress.IsLoopback(address);
}
