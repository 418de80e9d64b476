namespace Dawnmere.Game;

/// <summary>The game while a role is in the world: its scene, and the road on which commands reach those who wait for them.</summary>
public partial class PlayZone : BasePlayZone
{
    private const int MapEnteredEvent = 3;

    /// <summary>The one that is played in; null outside of the world.</summary>
    public static PlayZone? GlobalPlayZone { get; private set; }

    public static MapTransition MapTransition { get; } = new();

    /// <summary>The role was in the world, and has left it.</summary>
    public static bool IsDestroy { get; private set; }

    /// <summary>For the scripts: who hears a command of the server.</summary>
    public static void AddCallBack(int messageId, Action<SVSocketConnectEventArgs> handler) => NotificationCenter.Instance.RegisterObserver(messageId, handler);

    /// <summary>Lets the role in. The commands have their listeners before anybody can ask for the zone, and the scene is there before the
    /// server hears that the map is loaded: from then on it tells of everybody around.</summary>
    public void UserControl_Loaded()
    {
        InitNetCommandCallbacksFrequently();
        HotfixManager.Instance.InitNetwork();
        GlobalPlayZone = this;
        IsDestroy = false;
        Init();
        InitializeGameArguments();
        EnterGame();
    }

    public override void LoadScene(int mapCode, int x, int y, int direction, bool newLifeDeco)
    {
        base.LoadScene(mapCode, x, y, direction, newLifeDeco);
        LoadRadarMap_Proxy();
    }

    public void onRenderScene()
    {
        MapTransition.Update(scene);
        scene.onRenderScene();
        UpdateGmTools();
    }

    public bool onUIRenderFrame()
    {
        RefreshRoleFace_Proxy();
        return false;
    }

    /// <summary>Reads what the player has chosen for this role.</summary>
    public static void InitCookies()
    {
        Global.LoadSystemSettings();
        Global.SVLoadAutoFightSettings();
    }

    /// <summary>Reads the lines that tell something worth knowing, once.</summary>
    public static void InitAutoSystemChat()
    {
        if (Super.AutoSystemChatItemsArray == null) AutoSystemChatMgr.LoadAutoSystemChatItems();
    }

    /// <summary>A value of the leader, or of the role that the player looks at; -1 when it is not known.</summary>
    public static double GetCurrentRoleProp_temp(int index, bool isMySelf) =>
        (isMySelf ? Global.Data.CurrentRolePropFields : Global.Data.OtherRolePropFields) is { } values && (uint)index < values.Length ? values[index] : -1;

    /// <summary>The world ends for this player.</summary>
    public override void OnClose()
    {
        if (GlobalPlayZone != this)
            return;
        MapTransition.LeaveWorld();
        _uiTimer.Dispose();
        StopPaymentVerify();
        ClearNetwork();
        scene?.Close(); // it may have failed before there was one
        Global.Data.GameScene = null;
        Global.Data.AutoTravel = new AutoTravel();
        GlobalPlayZone = null;
        IsDestroy = true;
    }

    /// <summary>The camera shows everything again that somebody has hidden from it.</summary>
    public void OpenSceneCamera() => MainGame.OpenSceneCamera();

    private void EnterGame()
    {
        InitializeGameInterface();
        InitializeGameScene();
        if (OrderIDsStorage.GetValidOrderInfo().Count > 0) StartPaymentVerify();
        InitNetwork();
        MapTransition.EnterMap();
        SystemHelpMgr.ShowSystemHelp(SystemHelpModes.ToMap, Global.Data.roleData!.MapCode);
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, MapEnteredEvent);
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        GameInstance.Game.Request_CMD_SPR_QUERY_CHATLIST();
    }

    private void InitializeGameInterface()
    {
        UIGlobal.BackLogin = false;
        HotfixManager.Instance.InitUI();
        InitializeGameUIInterface_Proxy();
        StartUITimer();
        PlatSDKMgr.NoviceSceneLoadedEvent();
    }
}
