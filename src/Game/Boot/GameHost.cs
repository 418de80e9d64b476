namespace Dawnmere.Game;

/// <summary>Connects the game to the engine: its log, its clocks, an interface, and what runs once a frame.
/// The window, the gallery and tests begin with it.</summary>
public sealed class GameHost : Behaviour
{
    /// <summary>Begins with an empty interface, in the player's language or another one.</summary>
    public static GameHost Start(string? language = null)
    {
        OBDebug.PersistentFolder = Device.PersistentDataPath;
        DebugTextLog.DebugLog = VantorDebugTextLog.DebugLog;
        OBDebug.InitFlag();
        MyDateTime.Init();
        // Its steps come before those of the interface, for it is there first.
        var host = new SceneObject("Game").AddComponent<GameHost>();
        var root = UIRoot.Create().Host;
        Global.UICamera = root.GetComponentInChildren<Camera>();
        Global.UICamera!.Host.AddComponent(new MyAnchorCamera
        { Model = MyAnchorCamera.AnchorModel.Width, isToolkitHierarchy = true, suitableUI_width = 1280, suitableUI_height = 720 });
        Global.fxGrabBlurBackground = null;
        UIManager.Instance.Init(root);
        UISceneManager.Create();
        Global.Language = language ?? Preferences.Language;
        Preferences.Apply();
        HintLines.Create(root);
        return host;
    }

    protected override void OnCreated() => EngineLog.Written += PassOn;

    protected override void OnDestroyed() => EngineLog.Written -= PassOn;

    protected override void OnUpdate()
    {
        VrelTime.Update(GameTime.Delta);
        Global.ExecutionMemoryProtection();
        DispatcherTimerDriver.ExecuteTimers();
        UITimerDriver.ExecuteTimers();
        UIManager.Instance.ReadKeys();
    }

    private static void PassOn(string message, string stack, LogLevel level) => OBDebug.EngineLog(message, stack, (LogType)level);
}
