namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    /// <summary>Called when the store SDK wants to leave the character selection.</summary>
    public static void DestroyRoleManagerAndBack() => roleManager?.ClosedBySDK();

    /// <summary>For scripts: leaves the character selection for the game. If the connection failed, leaves it for the login, but only with
    /// <paramref name="failedReturnLogin"/>.</summary>
    public static void OnExitRoleManager(bool failedReturnLogin)
    {
        if (roleManager is not { ConnectFailed: true }) OnExitRoleManagerEnterGame();
        else if (failedReturnLogin) OnExitRoleManagerEnterLogin();
    }

    /// <summary>Switches to another server with the same character. <see cref="KuaFuLoginManager"/> already knows the server and how to
    /// return.</summary>
    public static void ChangeServer()
    {
        var session = GameInstance.Game.CurrentSession;
        EngineObject.DestroyNow(MainGameMgr.OrNull()?.Host);
        MainGameMgr = null;
        if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY) GameInstance.Game.Disconnect();
        session.PlayGame = false;
        GameInstance.Game = new TCPGame { CurrentSession = session };
        UIManager.Instance.DestroyAll();
        NotificationCenter.Instance.ClearObservers();
        UIEventCenter.Instance.ClearObservers();
        HUDRootPanelMgr.Instance?.RegisterUIEvent();
        LoadedMap.Clear();
        ShowRoleManager();
    }

    public static void DestroyLoadingMap() => UIManager.Instance.CloseUIById(UIDefine.eLoadingMap);
}
