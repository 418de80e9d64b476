namespace Dawnmere.Game;

/// <summary>Connects the game to the engine: log, clocks, interface, and the component that runs each frame. The window, the gallery and
/// the tests use it.</summary>
public sealed class GameHost : Behaviour
{
    /// <summary>Starts with an empty interface.</summary>
    /// <param name="language">Null for the player's own.</param>
    public static GameHost Start(string? language = null)
    {
        OBDebug.PersistentFolder = Device.PersistentDataPath;
        DebugTextLog.DebugLog = VantorDebugTextLog.DebugLog;
        OBDebug.InitFlag();
        MyDateTime.Init();
        var host = new SceneObject("Game").AddComponent<GameHost>();
        host.Host.AddComponent<MainGame>();
        host.Host.AddComponent<FPSCounter>();
        var root = UIRoot.Create().Host;
        Global.MainStage = root.AddComponent<StageSL>();
        Global.UICamera = root.GetComponentInChildren<Camera>();
        Global.UICamera!.Host.AddComponent(new MyAnchorCamera
        { Model = MyAnchorCamera.AnchorModel.Width, isToolkitHierarchy = true, suitableUI_width = 1280, suitableUI_height = 720 });
        Global.fxGrabBlurBackground = null;
        UIManager.Instance.Init(root);
        UISceneManager.Create();
        QdQualityManager.InitializeWithConfigEx();
        Global.Language = language ?? Preferences.Language;
        Preferences.Apply();
        Toasts.Create(root);
        HUDRootPanelMgr.Create(root);
        return host;
    }

    /// <summary>Removes everything that would remain for the next game: panels, objects, listeners and texts.</summary>
    public static void End()
    {
        HostStatus.Now = HostStatus.State.Own;
        UIManager.Instance.DestroyAll();
        Super.UnloadLoginMap();
        HotfixManager.Clear();
        XHotFix.XHotFixManager.Clear();
        GameLoader.Instance.UnLoadAll();
        World.Clear(survivorsToo: true);
        UIEventCenter.Instance.ClearObservers();
        NotificationCenter.Instance.ClearObservers();
        Global.MainStage = null;
        Global.UICamera = null;
        Global.MainCamera = null;
        FxResLoader.PlayerMagicCount = 0;
        GScene.mVisibleOtherRoleCount = 0;
        UpdateGame.OwnServer = null;
        PlatSDKMgr._loginJsonMsg = "";
        PlatSDKMgr._isVerifyAccount = false;
        TimeMark.ClearAll();
        Super.goodsHintDict.Clear();
    }

    protected override void OnCreated()
    {
        EngineLog.Written += ForwardLog;
        GameLoop.UpdateClocks = static () => VrelTime.Update(GameTime.Delta);
        Screen.Resized += QdQualityManager.ResetResolution;
        QdQualityManager.OnPostEffectSettingChanged += ApplyPostEffectKeywords;
        QdQualityManager.OnQualitySettingChanged += MainGame.ApplyQualityLayers;
    }

    protected override void OnDestroyed()
    {
        EngineLog.Written -= ForwardLog;
        GameLoop.UpdateClocks = null;
        Screen.Resized -= QdQualityManager.ResetResolution;
        QdQualityManager.OnPostEffectSettingChanged -= ApplyPostEffectKeywords;
        QdQualityManager.OnQualitySettingChanged -= MainGame.ApplyQualityLayers;
    }

    private static void ApplyPostEffectKeywords()
    {
        Rendering.SetGlobalKeyword("_DISABLE_GRAB", !QdQualityManager.PostEffectEnabled);
        Rendering.SetGlobalKeyword("_DISABLE_REFRACTION", !QdQualityManager.WaterDistortEnabled);
    }

    private static void ForwardLog(string message, string stack, LogLevel level) => OBDebug.EngineLog(message, stack, (LogType)level);
}
