namespace Dawnmere.Game;

/// <summary>The game while a role is in the world: its scene, and the road on which commands reach those who wait for them.</summary>
public partial class PlayZone : BasePlayZone
{
    public PlayZone()
    {
        GlobalPlayZone = this;
        InitNetCommandCallbacksFrequently();
        InitMapTeleportsList();
        HotfixManager.Instance.InitNetwork();
        HotfixManager.Instance.InitUI();
        InitializeGameUIInterface_Proxy();
        scene = Global.Data.GameScene = new GScene();
        scene.MapConversion += static (sender, e) => ((GScene)sender!).ToMapConversionByTeleportCode(e.Teleport!);
        scene.LeftButtonClickOnSprite += LeftButtonClickOnSprite_Proxy;
        scene.SpriteDeadNotify += SpriteDeadNotify_Proxy;
        scene.AutoFindRoadDecoNotify = AutoFindRoadDecoNotify_Proxy;
        GameInstance.Game.SocketFailed += GameSocketFailed;
        GameInstance.Game.SocketCommand += GameSocketCommand;
        var role = Global.Data.roleData!;
        LoadScene(role.MapCode, role.PosX, role.PosY, role.RoleDirection, true);
        GameInstance.Game.StartPlayGame();
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
    }

    public static PlayZone? GlobalPlayZone { get; private set; }

    public GScene scene { get; private set; } = null!;

    /// <summary>For the scripts: who hears a command of the server.</summary>
    public static void AddCallBack(int messageId, Action<SVSocketConnectEventArgs> handler) => NotificationCenter.Instance.RegisterObserver(messageId, handler);

    public void LoadScene(int mapCode, int x, int y, int direction, bool newLifeDeco)
    {
        Global.SetMapSceneUIClass();
        scene.LoadScene(mapCode, x, y, direction, newLifeDeco);
        Scenery.FollowLeader();
        LoadRadarMap_Proxy();
    }

    public void ClearScene() => scene.ClearScene();

    public void onRenderScene() => scene.onRenderScene();

    /// <summary>The world ends for this player.</summary>
    public void Close()
    {
        GameInstance.Game.SocketFailed -= GameSocketFailed;
        GameInstance.Game.SocketCommand -= GameSocketCommand;
        scene.Close();
        (Global.Data.GameScene, GlobalPlayZone) = (null, null);
    }

    private static void GameSocketCommand(object? sender, SVSocketConnectEventArgs e) => NotificationCenter.Instance.Post(e);

    private static void GameSocketFailed(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (GlobalPlayZone == null)
            return;
        Super.HideNetWaiting();
        Super.BackToLogin();
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), e.ErrorMsg, null);
    });
}
