namespace ZaVidaRideva.GameFramework.Logic;

// The road of the screens: login, choice of a role, map, world, and back.
public static partial class Super
{
    public static RoleManager? roleManager;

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
        LeaveRoles();
        UIManager.Instance.DestroyAll();
        RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Main);
        LeaveLoginMap();
        ShowLoadingMap(LoadingType.EnterGame);
    }

    /// <summary>Back to the first page, with a connection that knows nothing of the last one.</summary>
    public static void OnExitRoleManagerEnterLogin()
    {
        LeaveRoles();
        BackToLogin();
    }

    public static void BackToLogin()
    {
        // Also one that failed while it began.
        PlayZone.GlobalPlayZone?.Close();
        MainGameMgr = null;
        if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY) GameInstance.Game.Disconnect();
        GameInstance.Game = new TCPGame();
        UIManager.Instance.DestroyAll();
        ActivityTipManager_Main.OnReLoadGame();
        BasePlayZone.alreadyRequestedNotice = false;
        UIGlobal.YiBoYunTianData = null;
        NotificationCenter.Instance.ClearObservers();
        UIEventCenter.Instance.ClearObservers();
        HUDRootPanelMgr.Instance?.RegisterUIEvent();
        Scenery.Clear();
        HideNetWaiting();
        TunnelManager.Instance.UseSingle(Tunnels.BackToLogin);
        OnEnterLoginState(false);
    }

    public static void ShowLoadingMap(LoadingType type) => UIManager.Instance.OpenUI(UIDefine.eLoadingMap, type);

    /// <summary>The map is there: the world begins.</summary>
    public static void ShowGameManager() => MainGameMgr = new GameManager();

    private static void LeaveRoles()
    {
        ActivityTipManager_Main.OnReLoadGame();
        roleManager?.Release();
        roleManager = null;
    }
}
