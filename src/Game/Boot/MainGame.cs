namespace Dawnmere.Game;

/// <summary>Main component of the game: starts it, runs its frames, and ends everything in order.</summary>
public partial class MainGame : Behaviour
{
    /// <summary>In seconds. At first the start has priority over smooth frames. If it takes longer, for example for a download, the frames
    /// become smooth again.</summary>
    private const double MaxStartTime = 3;

    /// <summary>First step that is reported to the app store.</summary>
    private const int StartReportStep = 1;

    public static MainGame? _current;

    private readonly PerRole<bool> _hasIdleStart = new();

    /// <summary>Set it to measure the time without input from now on.</summary>
    public bool firstEnterGame { get => !_hasIdleStart.Value; set => _hasIdleStart.Value = !value; }

    /// <summary>How often Escape was pressed in the world, as counted by <see cref="PlayZoneFacade.EscapeFunc"/>.</summary>
    [NotSerialized] public int exitCount;

    /// <summary>Whether the whole game was started. Tools that only show a part of it handle the Escape key themselves.</summary>
    private bool _isFullGame;

    /// <summary>Whether the game itself runs. During the update check only the interface does.</summary>
    public bool InitOK { get; private set; } = true;

    /// <summary>Checks for updates, then opens the loading screen.</summary>
    public void StartGame()
    {
        InitOK = false;
        _isFullGame = true;
        Edition.Read();
        GameTime.UnthrottledUntil = GameTime.RealTime + MaxStartTime;
        UpdateGame.UpdateNextStep = (_, _) => (UpdateGame.UpdateNextStep, InitOK) = (null, true);
        // The edition of an app store can have its own image on the first screen.
        if (PlatSDKMgr.GetServiceId().Length > 0) StartTask(ConfigFlashImage.InitFlashImageVO(CheckForUpdates));
        else CheckForUpdates();
        PlatSDKMgr.SDKInit();
        PlatSDKMgr.InitCrashReportSDK();

        void CheckForUpdates() => StartTask(UpdateGame.InitConfigVersion());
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

    /// <summary>Disconnects, so that the character leaves the world at once. The app store is notified, too.</summary>
    protected override void OnQuit()
    {
        SafeInvoke.Run(UIManager.Instance.DestroyAll);
        if (PlayZone.GlobalPlayZone is { } zone)
            SafeInvoke.Run(zone.CloseSocket);
        SafeInvoke.Run(PlatSDKMgr.OnAppQuit);
        SafeInvoke.Run(HotfixManager.Instance.Quit);
    }
}
