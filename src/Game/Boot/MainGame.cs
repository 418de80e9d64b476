namespace Dawnmere.Game;

/// <summary>The component that owns the process: it begins the start, drives the frames, and ends everything in order.</summary>
public partial class MainGame : Behaviour
{
    /// <summary>In seconds. Whoever has to fetch something first looks at pictures that move smoothly.</summary>
    private const double MaxStartTime = 3;

    /// <summary>The first step that a channel hears of.</summary>
    private const int StartReportStep = 1;

    public static MainGame? _current;

    private readonly PerRole<bool> _hasIdleStart = new();

    /// <summary>The player's idle time begins anew.</summary>
    public bool firstEnterGame { get => !_hasIdleStart.Value; set => _hasIdleStart.Value = !value; }

    /// <summary>How often Escape was pressed in the world; the scripts count.</summary>
    [NotSerialized] public int exitCount;

    /// <summary>Whoever shows only a part of the game has uses of his own for Escape.</summary>
    private bool _isFullGame;

    /// <summary>Whether the game itself runs. While the start looks for a newer version, only the interface does.</summary>
    public bool InitOK { get; private set; } = true;

    /// <summary>Looks for a newer version first; then comes the loading screen.</summary>
    public void StartGame()
    {
        InitOK = false;
        _isFullGame = true;
        Edition.Read();
        GameTime.UnthrottledUntil = GameTime.RealTime + MaxStartTime;
        UpdateGame.UpdateNextStep = (_, _) => (UpdateGame.UpdateNextStep, InitOK) = (null, true);
        // In the edition of a shop the first screen may have a picture of its own.
        if (PlatSDKMgr.GetServiceId().Length > 0) StartTask(ConfigFlashImage.InitFlashImageVO(Look));
        else Look();
        PlatSDKMgr.SDKInit();
        PlatSDKMgr.InitCrashReportSDK();

        void Look() => StartTask(UpdateGame.InitConfigVersion());
    }

    protected override void OnCreated()
    {
        _current = this;
        ZPWXJava.VrelReport(StartReportStep, PlatSDKMgr._uid, default);
        GameLoop.UpdateGame = UpdateFrame;
    }

    protected override void OnDestroyed()
    {
        GameLoop.UpdateGame = null;
        _queuedActions.Clear();
        _delayedActions.Clear();
    }

    protected override void OnPaused(bool paused) => UIEventCenter.Instance.Execute(EventType.OBVoice_PlayState, paused ? 0 : 1);

    /// <summary>The server learns of it, so that the role leaves the world at once; the shop hears of it too.</summary>
    protected override void OnQuit()
    {
        SafeInvoke.Run(UIManager.Instance.DestroyAll);
        if (PlayZone.GlobalPlayZone is { } zone)
            SafeInvoke.Run(zone.CloseSocket);
        SafeInvoke.Run(PlatSDKMgr.OnAppQuit);
        SafeInvoke.Run(HotfixManager.Instance.Quit);
    }
}
