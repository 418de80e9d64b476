namespace Dawnmere.Game;

/// <summary>The game while a character is in the world: owns the scene, and passes the server's commands to their handlers.</summary>
public partial class PlayZone : BasePlayZone
{
    private const int MapEnteredEvent = 3;

    /// <summary>Null outside the world.</summary>
    public static PlayZone? GlobalPlayZone { get; private set; }

    public static MapTransition MapTransition { get; } = new();

    /// <summary>Whether a character was in the world and has left it.</summary>
    public static bool IsDestroy { get; private set; }

    /// <summary>Adds a handler for a command of the server.</summary>
    public static void AddCallBack(int messageId, Action<SVSocketConnectEventArgs> handler) =>
        NotificationCenter.Instance.RegisterObserver(messageId, handler);

    /// <summary>Enters the world. The handlers must exist before anything can use this object, and the scene before the server hears that
    /// the map is loaded. From then on it sends the characters nearby.</summary>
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

    public override void LoadScene(int mapCode, int x, int y, double direction, bool newLifeDeco)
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

    /// <summary>Reads the settings for this character.</summary>
    public static void InitCookies()
    {
        Global.LoadSystemSettings();
        Global.SVLoadAutoFightSettings();
    }

    /// <summary>Reads the tips for loading screens, once.</summary>
    public static void InitAutoSystemChat()
    {
        if (Super.AutoSystemChatItemsArray == null) AutoSystemChatMgr.LoadAutoSystemChatItems();
    }

    /// <summary>Returns an attribute of the leader, or of the character that the player inspects; -1 if it is unknown.</summary>
    public static double GetCurrentRoleProp_temp(int index, bool isMySelf) =>
        (isMySelf ? Global.Data.CurrentRolePropFields : Global.Data.OtherRolePropFields) is { } values && (uint)index < values.Length
            ? values[index] : -1;

    /// <summary>Leaves the world.</summary>
    public override void OnClose()
    {
        if (GlobalPlayZone != this)
            return;
        MapTransition.LeaveWorld();
        _uiTimer.Dispose();
        StopPaymentVerify();
        ClearNetwork();
        scene?.Close(); // null if the start has failed before
        Global.Data.GameScene = null;
        Global.Data.AutoTravel = new AutoTravel();
        GlobalPlayZone = null;
        IsDestroy = true;
    }

    /// <summary>Shows all layers of the main camera again.</summary>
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
