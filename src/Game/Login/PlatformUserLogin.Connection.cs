using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

// Login on the selected server.
public partial class PlatformUserLogin
{
    internal const int NoConnectionTextId = 210041;

    private const int RefusalTextId = 1009;
    private const int ForgedTokenCode = -30002, ExpiredTokenCode = -30003;

    public CS_CMD_LOGIN_ON2 Login_on2 { get; private set; } = new();

    public TCPClient? tcpClient => LoginFlow.LoginServer;

    /// <summary>False while the game leaves this page.</summary>
    public bool TimeDel { get; private set; } = true;

    private void HandleEnterGameBtnClick()
    {
        if (IsShowAgreements && !AgreementCheckBox.Check)
        {
            ShowMessage(Global.GetLang("请先阅读并勾选协议"));
            return;
        }
        if (!TimeDel)
            return;
        if (!UIGlobal.CloseGameMusic) KyAudioManager.Instance.PlaySound("button_login");
        if (!IsLoggedIn)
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
            if (CurServerInfoVO is { nStatus: ToBeOpened } closed) ShowMessage(GetOpeningText(closed));
            return;
        }
        var port = server.nServerPort.ToString(CultureInfo.InvariantCulture);
        Global.RootParams["serverip"] = server.strURL ?? "";
        Global.RootParams["gameport"] = port;
        Global.RootParams["loginport"] = port;
        Global.Data.ServerData.LastServer = server;
        LocalStorage.SetString(LastServerKey, server.nServerID.ToString(CultureInfo.InvariantCulture));
        RecordSelectServerID = server.nServerID;
        // The server lists are no longer needed.
        m_RequestRecommendAndLastSeverData?.Stop();
        // News that are still loading would cover the character selection.
        _newsTask?.Stop();
        UIManager.Close(UIDefine.eGonggaoPart);
        LoginFlow.AskLoginServer<SC_CMD_LOGIN_ON2>(Global.GetXapParamByName("serverip", "127.0.0.1"), Global.GetUserLoginPort(),
            TCPLoginServerCmds.CMD_LOGIN_ON2, Login_on2 = LoginFlow.CreateLoginRequest(), OnLoginAnswer);
    }

    private void OnLoginAnswer(SC_CMD_LOGIN_ON2? answer)
    {
        if (answer is not { result: >= 0, UserToken.Length: > 0 })
        {
            var result = answer?.result ?? -1;
            // The player has to log in again. The page for that opens behind the message.
            if (result is ForgedTokenCode or ExpiredTokenCode)
            {
                PlatSDKMgr.ReLogin();
                UpdateAccountButton();
            }
            LoginFlow.Fail(StringUtil.substitute(ResultVO.TextFor(RefusalTextId, result), result));
            return;
        }
        var session = GameInstance.Game.CurrentSession;
        session.UserID = answer.UserID ?? "";
        session.UserName = answer.UserName ?? "";
        session.UserToken = answer.UserToken;
        session.UserIsAdult = answer.UserIsAdult;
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
}
