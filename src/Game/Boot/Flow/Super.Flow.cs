namespace ZaVidaRideva.GameFramework.Logic;

// Changes between the login, the character selection, a map and the world.
public static partial class Super
{
    /// <summary>Root of all screens.</summary>
    public static StageSL? MainWindowRoot => Global.MainStage;

    public static RoleManager? roleManager;

    /// <summary>True after a return to the login, until the server has accepted a character again.</summary>
    public static bool ConnectToGameServerFailed { get; private set; }

    /// <summary>Null outside the world.</summary>
    public static GameManager? MainGameMgr { get; private set; }

    /// <summary>Continues with the character list after the login.</summary>
    public static void OnExitLoginState()
    {
        Global.CurrentListData = new LineData
        {
            LineID = 1,
            GameServerIP = Global.GetXapParamByName("serverip", "127.0.0.1"),
            GameServerPort = Global.GetGameServerPort(),
        };
        Global.LineDataList = [Global.CurrentListData];
        SystemSettingManager.GetInstance().Init();
        ShowRoleManager();
    }

    public static void ShowRoleManager()
    {
        if (roleManager != null)
            return;
        roleManager = new RoleManager { DirectLogin = KuaFuLoginManager.DirectLogin() };
        PlatSDKMgr._hasEntergame = false;
    }

    /// <summary>Continues with the loading screen when the server has accepted a character.</summary>
    public static void OnExitRoleManagerEnterGame()
    {
        ConnectToGameServerFailed = false;
        CloseRoleManager();
        ActivityTipManager_Main.OnReLoadGame();
        UIManager.Instance.DestroyAll();
        RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Main);
        UnloadLoginMap();
        ShowLoadingMap(MainWindowRoot, LoadingMap.RoleSelection);
    }

    /// <summary>Returns to the login. Does nothing outside the character selection.</summary>
    public static void OnExitRoleManagerEnterLogin()
    {
        if (roleManager == null)
            return;
        UIEventCenter.Instance.Execute(EventType.ReLoadGame);
        BackToLogin();
        UIEventCenter.Instance.Execute(EventType.GameExit);
    }

    /// <summary>Returns to the login, with a new connection.</summary>
    /// <param name="showAccount">Opens the page for the account at once, after the player has logged out.</param>
    public static void BackToLogin(bool showAccount = false)
    {
        CloseRoleManager();
        ConnectToGameServerFailed = true;
        // Close the settings before the character is dropped, because the panel saves settings for him.
        UIManager.Close(UIDefine.eSystemSettingPart);
        // Destroy the world screen even if its start has failed.
        EngineObject.DestroyNow(MainGameMgr.OrNull()?.Host);
        MainGameMgr = null;
        if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY) GameInstance.Game.Disconnect();
        GameInstance.Game = new TCPGame();
        // The next player selects his own server and character.
        KuaFuLoginManager.ClearKuaFuData();
        UIManager.Instance.DestroyAll();
        ActivityTipManager_Main.OnReLoadGame();
        NotificationCenter.Instance.ClearObservers();
        UIEventCenter.Instance.ClearObservers();
        HUDRootPanelMgr.Instance?.RegisterUIEvent();
        HUDRootPanelMgr.Instance?.LeaveWorld();
        LoadedMap.Clear();
        TunnelManager.Instance.UseSingle(TunnelIds.BackToLogin);
        OnEnterLoginState(showAccount);
    }

    /// <summary>The loading screen of a map, or null.</summary>
    public static LoadingMap? CurrentLoadingMap => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) as LoadingMap;

    public static void ShowLoadingMap(StageSL? root, int loadType, LoadingType type = LoadingType.EnterGame) =>
        UIManager.Instance.OpenUI(UIDefine.eLoadingMap, loadType, root, type);

    /// <summary>Enters the world when its map is loaded.</summary>
    public static void ShowGameManager(StageSL? root)
    {
        if (MainGameMgr.Exists())
            return;
        var place = root.OrNull()?.Host;
        MainGameMgr = new SceneObject(nameof(GameManager), place) { Layer = place?.Layer ?? 0 }.AddComponent<GameManager>();
        MainGameMgr.UserControl_Loaded();
    }

    private static void CloseRoleManager()
    {
        LoginFlow.CancelRequest();
        roleManager?.Release();
        roleManager = null;
    }
}
