namespace Dawnmere.Game;

// Events of the connection. They arrive on other threads, and are handled in their order on the main thread.
public partial class PlayZone
{
    public void InitNetwork()
    {
        GameInstance.Game.SocketFailed += GameSocketFailed;
        GameInstance.Game.SocketSuccess += GameSocketSuccess;
        GameInstance.Game.SocketCommand += GameSocketCommand;
        // The connection may have broken while the map was loading, before these handlers were added.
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

    /// <summary>Disconnects at the end of the game.</summary>
    public void CloseSocket()
    {
        CloseNetwork();
        GameInstance.Game = new TCPGame();
    }

    /// <summary>Called once per frame. While the connection is lost, its window opens again if the player closes it.</summary>
    public static void UpdateConnection()
    {
        var connection = GameInstance.Game.ConnectionMonitor;
        connection.Update();
        if (connection.IsLost && !UIManager.Instance.UIIsOpen(UIDefine.eReconnection)) OpenReconnectionWindow_Proxy();
    }

    /// <summary>Whether the character changes to another line, a parallel instance of the same server. The connection may break during
    /// that.</summary>
    public static bool IsChangingLine() => Super.GData.IsChangingLine;

    /// <summary>Writes an error to the log if an answer is not as expected.</summary>
    /// <param name="length">The command, or the number of fields.</param>
    /// <returns>The result, unchanged.</returns>
    public static bool AssertNetworkException(bool result, int length, object? msg = null)
    {
        if (!result) OBDebug.LogError($"AssertException: {length}" + (msg == null ? "" : $", 命令: {msg}"));
        return result;
    }

    /// <summary>Returns to the login after the player has logged out of the app store.</summary>
    public void ReLogin()
    {
        OBDebug.Log("打开登录界面");
        UIGlobal.BackLogin = true;
        ReLoadGame_Proxy(ReConnectType.LoginWindowShowAccount, GameTypes.None);
    }

    private void GameSocketCommand(object? sender, SVSocketConnectEventArgs e) => NotificationCenter.Instance.Post(e);

    /// <summary>Requests the character again when a lost connection is back.</summary>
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
        {
            Global.g_strUserName = "";
            Global.g_strPassWord = "";
        }
        // The server sends the team again if it still exists.
        Global.Data.CurrentCopyTeamData = null;
        HotfixManager.Instance.InvokeStatic("Hotfix.Scripts.DuoRenFuBen.DuoRenFuBenManager", "SetinstancNUll");
        if (!e.ReturnStartPage)
        {
            KyAudioManager.Instance.StopWorldSounds();
            GameInstance.Game.ConnectionMonitor.OnConnectionLost();
            return;
        }
        ReLoadGame_Proxy(ReConnectType.LoginWindow, GameTypes.None);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), e.ErrorMsg, null);
    });
}
