namespace Dawnmere.Game;

// The connection reports on threads of its own; everything is done in a frame, in the order in which it came.
public partial class PlayZone
{
    public void InitNetwork()
    {
        GameInstance.Game.SocketFailed += GameSocketFailed;
        GameInstance.Game.SocketSuccess += GameSocketSuccess;
        GameInstance.Game.SocketCommand += GameSocketCommand;
        // It may have broken while the map was loaded, when nobody listened.
        if (!GameInstance.Game.ConnectedState)
            GameSocketFailed(this, new SVSocketConnectEventArgs { ErrorMsg = Global.GetLang("连接游戏务器失败") });
    }

    public void ClearNetwork()
    {
        GameInstance.Game.SocketFailed -= GameSocketFailed;
        GameInstance.Game.SocketSuccess -= GameSocketSuccess;
        GameInstance.Game.SocketCommand -= GameSocketCommand;
    }

    public void CloseNetwork()
    {
        ClearNetwork();
        if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY)
            GameInstance.Game.Disconnect();
    }

    /// <summary>The game ends: the server is told.</summary>
    public void CloseSocket()
    {
        CloseNetwork();
        GameInstance.Game = new TCPGame();
    }

    /// <summary>Once a frame. A lost line has its window, whoever may close it.</summary>
    public static void WatchLine()
    {
        var line = GameInstance.Game.ConnectionMonitor;
        line.Step();
        if (line.IsLost && !UIManager.Instance.UIIsOpen(UIDefine.eReconnection)) OpenReconnectionWindow_Proxy();
    }

    /// <summary>The connection may break then.</summary>
    public static bool IsChangingLine() => Super.GData.IsChangingLine;

    /// <summary>For answers to commands: what is not as it should be is told of in the log.</summary>
    /// <param name="length">The command, or how many fields came.</param>
    public static bool AssertNetworkException(bool result, int length, object? msg = null)
    {
        if (!result) OBDebug.LogError($"AssertException: {length}" + (msg == null ? "" : $", 命令: {msg}"));
        return result;
    }

    /// <summary>The shop has logged the player out.</summary>
    public void ReLogin()
    {
        OBDebug.Log("打开登录界面");
        UIGlobal.BackLogin = true;
        ReLoadGame_Proxy(ReConnectType.LoginWindowShowAccount, GameTypes.None);
    }

    private void GameSocketCommand(object? sender, SVSocketConnectEventArgs e) => NotificationCenter.Instance.Post(e);

    /// <summary>A connection that broke is there again: the role is asked for anew.</summary>
    private void GameSocketSuccess(object? sender, SVSocketConnectEventArgs e) => MainGame.QueueOnMainThread(static () =>
    {
        Super.HideNetWaiting();
        Super.PreParseConfigs();
        GameInstance.Game.InitPlayGame();
    });

    private void GameSocketFailed(object? sender, SVSocketConnectEventArgs e) => MainGame.QueueOnMainThread(() =>
    {
        if (GlobalPlayZone != this || !GameInstance.Game.ConnectionMonitor.AcceptsFrom(e.Client))
            return;
        Super.HideNetWaiting();
        if (IsChangingLine())
            return;
        if (!Global.g_bReconnRoleManager)
            (Global.g_strUserName, Global.g_strPassWord) = ("", "");
        // Whether there is still a team, the server tells when he is back.
        Global.Data.CurrentCopyTeamData = null;
        HotfixManager.Instance.InvokeStatic("Hotfix.Scripts.DuoRenFuBen.DuoRenFuBenManager", "SetinstancNUll");
        if (!e.ReturnStartPage)
        {
            KyAudioManager.Instance.LeaveWorld();
            GameInstance.Game.ConnectionMonitor.Lose();
            return;
        }
        ReLoadGame_Proxy(ReConnectType.LoginWindow, GameTypes.None);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), e.ErrorMsg, null);
    });
}
