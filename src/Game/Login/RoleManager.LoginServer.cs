namespace Dawnmere.Game;

// Second login at the login server, if the game server requires a fresh token.
public sealed partial class RoleManager
{
    public void TcpReLoadProcInit() => TcpReLoadProcInit(Global.GetXapParamByName("serverip", "127.0.0.1"), Global.GetUserLoginPort());

    public void TcpReLoadProcInit(string ip, int port)
    {
        var ticket = LoginFlow.CreateLoginRequest();
        if (Global.GetLoginMode() != "0"
            || KuaFuLoginManager.IsKuaFuLoginMode1(
                ref ticket.uid, ref ticket.name, ref ticket.lastTime, ref ticket.isadult, ref ticket.token))
            LoginFlow.AskLoginServer<SC_CMD_LOGIN_ON2>(ip, port, TCPLoginServerCmds.CMD_LOGIN_ON2, ticket, OnLoginAnswer);
        else
            LoginFlow.AskLoginServer<SC_CMD_LOGIN_ON2>(ip, port, TCPLoginServerCmds.CMD_LOGIN_ON1, new CS_CMD_LOGIN_ON1
            {
                VerSign = TCPCmdProtocolVer.VerSign,
                strUserName = Global.g_strUserName,
                strPassWord = Global.g_strPassWord,
            }, OnLoginAnswer);
    }

    private void OnLoginAnswer(SC_CMD_LOGIN_ON2? answer)
    {
        if (answer is not { result: >= 0 })
        {
            var result = answer?.result ?? -1;
            LoginFlow.Fail($"{ServerErrorCodeVO.GetResultLang((int)TCPLoginServerCmds.CMD_LOGIN_ON2, result)}:{result}");
            return;
        }
        var session = GameInstance.Game.CurrentSession;
        session.UserID = answer.UserID ?? "";
        session.UserName = answer.UserName ?? "";
        session.UserToken = answer.UserToken ?? "";
        session.UserIsAdult = answer.UserIsAdult;
        InitRoleManager();
    }
}
