namespace ZaVidaRideva.GameFramework.Logic;

// The road of the screens: login, choice of a role, map, world, and back.
public static partial class Super
{
    /// <summary>What all screens stand on.</summary>
    public static StageSL? MainWindowRoot => Global.MainStage;

    public static RoleManager? roleManager;

    /// <summary>The last road to the world ended before it.</summary>
    public static bool ConnectToGameServerFailed { get; private set; }

    /// <summary>Null outside of the world.</summary>
    public static GameManager? MainGameMgr { get; private set; }

    /// <summary>The account is known: on to its roles.</summary>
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

    /// <summary>A role is chosen and its server has let it in.</summary>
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

    /// <summary>Nothing happens when nobody chooses a role.</summary>
    public static void OnExitRoleManagerEnterLogin()
    {
        if (roleManager == null)
            return;
        UIEventCenter.Instance.Execute(EventType.ReLoadGame);
        BackToLogin();
        UIEventCenter.Instance.Execute(EventType.GameExit);
    }

    /// <summary>Back to the first page, with a connection that knows nothing of the last one.</summary>
    /// <param name="showAccount">Whoever was logged out logs in anew at once.</param>
    public static void BackToLogin(bool showAccount = false)
    {
        CloseRoleManager();
        ConnectToGameServerFailed = true;
        // It keeps what was chosen for a hero, as long as he is there.
        UIManager.Close(UIDefine.eSystemSettingPart);
        // Also one that failed while it began.
        EngineObject.DestroyNow(MainGameMgr.OrNull()?.Host);
        MainGameMgr = null;
        if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY) GameInstance.Game.Disconnect();
        GameInstance.Game = new TCPGame();
        // Whoever logs in next chooses a server and a role for himself.
        KuaFuLoginManager.ClearKuaFuData();
        UIManager.Instance.DestroyAll();
        ActivityTipManager_Main.OnReLoadGame();
        NotificationCenter.Instance.ClearObservers();
        UIEventCenter.Instance.ClearObservers();
        HUDRootPanelMgr.Instance?.RegisterUIEvent();
        HUDRootPanelMgr.Instance?.LeaveWorld();
        LoadedMap.Clear();
        TunnelManager.Instance.UseSingle(Tunnels.BackToLogin);
        OnEnterLoginState(showAccount);
    }

    /// <summary>The screen that covers a map while it is made; null when none does.</summary>
    public static LoadingMap? CurrentLoadingMap => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) as LoadingMap;

    public static void ShowLoadingMap(StageSL? root, int loadType, LoadingType type = LoadingType.EnterGame) =>
        UIManager.Instance.OpenUI(UIDefine.eLoadingMap, loadType, root, type);

    /// <summary>The map is there: the world begins.</summary>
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
