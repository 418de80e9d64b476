namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    /// <summary>The shop wants the player out of his roles.</summary>
    public static void DestroyRoleManagerAndBack() => roleManager?.ClosedBySDK();

    /// <summary>Scripts know both ways by this name.</summary>
    public static void OnExitRoleManager(bool failedReturnLogin)
    {
        if (roleManager is not { ConnectFailed: true }) OnExitRoleManagerEnterGame();
        else if (failedReturnLogin) OnExitRoleManagerEnterLogin();
    }

    /// <summary>Out of the world and into that of another server with the same hero. <see cref="KuaFuLoginManager"/> has been told which, and knows the way back.</summary>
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
