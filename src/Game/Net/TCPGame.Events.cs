/*
 * Turns the events of the socket into steps of the login and into the three events of the class. A
 * successful connection sends the login at once. The answer to it either moves the state to
 * CLIENT_LOGON and raises SocketSuccess, or ends in SocketFailed, while other commands go on to
 * SocketCommand. Fail and Refuse set ActiveDisconnect before they raise SocketFailed, so the close
 * that follows is not reported a second time.
 */
namespace ZaVidaRideva.GameEngine.Network;

/// <remarks>Handles the events of the connection.</remarks>
public partial class TCPGame
{
    private const string NoConnectionText = "连接游戏务器失败";
    private const int BannedCode = -10;

    private void SocketConnect(object? sender, SVSocketConnectEventArgs e)
    {
        // A connection that was replaced can still raise events.
        if (sender != GameClient) return;
        e.Client = GameClient;
        switch (e.NetSocketType)
        {
            // An error text other than "Success" falls to the next case, which reports the failure
            // without a message box.
            case NetSocketTypes.SOCKET_CONN when e.Error == "Success":
                GameState = GameStates.CLIENT_CONNECTED;
                SendLogin();
                break;
            case NetSocketTypes.SOCKET_CONN:
                Fail(e, NoConnectionText, showBox: false);
                break;
            case NetSocketTypes.SOCKET_SEND:
                Fail(e, "与游戏服务器通讯失败");
                break;
            case NetSocketTypes.SOCKET_CLOSE:
                // Cleared even when the end was expected, so that requests marked inWorld are
                // dropped from here on.
                CurrentSession.PlayGame = false;
                if (!ActiveDisconnect)
                    Fail(e, "亲爱的玩家，你暂时与服务器断开了连接。请放心，我们已经保存了您的数据，请重新登陆！");
                break;
            case NetSocketTypes.SOCKT_CMD:
                // Any command shows that the server is alive, not just the answer to a heartbeat,
                // so the count restarts before the command is examined.
                ConnectionMonitor.SilentPings = 0;
                if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_CLIENTHEART) TCPPing.RecordRecCmd(e.CmdID);
                if (e.CmdID == (int)TCPGameServerCmds.CMD_LOGIN_ON) OnLoginAnswer(e);
                else SocketCommand?.Invoke(this, e);
                break;
        }
    }

    /// <summary>
    /// Refills the one record that is reused for each login. RoleRandToken is -1 in a new session,
    /// and after an accepted login it is the code that OnLoginAnswer stored.
    /// </summary>
    private void SendLogin()
    {
        _login_on.UserID = CurrentSession.UserID;
        _login_on.UserName = CurrentSession.UserName;
        _login_on.UserToken = CurrentSession.UserToken;
        _login_on.RoleRandToken = CurrentSession.RoleRandToken;
        _login_on.UserIsAdult = CurrentSession.UserIsAdult;
        _login_on.VerSign = TCPCmdProtocolVer.VerSign;
        Send(TCPGameServerCmds.CMD_LOGIN_ON, KuaFuLoginManager.GetKuaFuLoginString(_login_on));
    }

    private void OnLoginAnswer(SVSocketConnectEventArgs e)
    {
        var answer = e.GetObject<SC_CMD_LOGIN_ON>();
        // Null with bytes means an unreadable answer. Null without bytes is a valid answer with
        // code 0, which reaches the default case and is stored as the token.
        if (answer is null && e.bytecount > 0)
        {
            Fail(e, NoConnectionText);
            return;
        }
        var code = answer?.errorCode ?? 0; // a record with only zeros has no bytes
        switch (code)
        {
            case StdErrorCode.Error_Connection_Closing2 or StdErrorCode.Error_Connection_Closing:
                Fail(e, "登陆的用户名已经在线，请稍后重新刷新登陆");
                break;
            case StdErrorCode.Error_Token_Expired2 or StdErrorCode.Error_Token_Expired:
                Refuse(e, ErrorText("登陆游戏服务器时失败, 已经超过了口令最长有效时间, 请退出游戏重新进入..."));
                break;
            case BannedCode:
                Refuse(e, ErrorText("登陆游戏服务器时失败, 你已经被游戏管理员禁止登陆"));
                break;
            case StdErrorCode.Error_Version_Not_Match2:
                Refuse(e, ErrorText("登陆游戏服务器时失败, 客户端的版本太旧，请更新客户端后再重新登陆"));
                break;
            // Must stay below the named codes, because BannedCode (-10) would match here too and
            // lose its own text. Codes from 0 upwards are accepted logins.
            case < 0:
                Refuse(e, StdErrorCode.GetConnectErrorMsg(code));
                break;
            default:
                // Store the token before the state changes, because the heartbeats that then begin contain it.
                CurrentSession.RoleRandToken = code;
                GameState = GameStates.CLIENT_LOGON;
                // Runs in the background, so that SocketSuccess does not wait for it.
                _ = Task.Run(RoleData.WarmUpSerializer);
                SocketSuccess?.Invoke(this, e);
                break;
        }
    }

    private static string ErrorText(string text) => Colors.Bracket(StdErrorCode.ErrorColor, Global.GetLang(text));

    /// <summary>
    /// Takes untranslated text and passes it through ErrorText, whereas Refuse expects a finished
    /// message. It leaves ReturnStartPage as it is, so the player is not sent back to the first
    /// page by this method.
    /// </summary>
    private void Fail(SVSocketConnectEventArgs e, string text, bool showBox = true)
    {
        ActiveDisconnect = true;
        e.ErrorMsg = ErrorText(text);
        e.ShowMsgBox = showBox;
        SocketFailed?.Invoke(this, e);
    }

    /// <summary>Ends the login for good, because another attempt would be refused too. The player returns to the first page.</summary>
    private void Refuse(SVSocketConnectEventArgs e, string message)
    {
        ActiveDisconnect = true;
        e.ErrorMsg = message;
        e.ShowMsgBox = true;
        e.ReturnStartPage = true;
        SocketFailed?.Invoke(this, e);
    }
}
