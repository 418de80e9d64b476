namespace ZaVidaRideva.GameEngine.Scene;

// Timers of the scene. Their intervals are in real time.
public partial class GScene
{
    // In ms
    private const int HeartbeatInterval = 60000, PingInterval = 2000, RefreshInterval = 1000, RouteInterval = 2000,
        WalkingRouteInterval = 3000;

    private readonly List<DispatcherTimer> _timers = [];

    public DispatcherTimer clientHeartTimer { get; private set; } = null!;
    public DispatcherTimer auxiliaryTimer { get; private set; } = null!;
    public DispatcherTimer PingTimer { get; private set; } = null!;
    public DispatcherTimer ChatVoiceForServerTimer { get; private set; } = null!;

    /// <summary>When each task was last done, in ms of <see cref="Global.GetFangZhiJiaSuTime"/>.</summary>
    public long LastClientHearTicks, LastUpdateUITicks, LastUpdateRadarTicks;

    /// <summary>Starts the timers. They run as long as the scene exists, also between two maps.</summary>
    public void Scene_Loaded()
    {
        StopTimers();
        clientHeartTimer = Start("clientHeartTimer", 10000, clientHeartTimer_Tick);
        auxiliaryTimer = Start("auxiliaryTimer", 300, auxiliaryTimer_Tick);
        PingTimer = Start("PingTimer", PingInterval, PingTimeTick);
        Start("AutoFightTimer", 100, AutoFightTimer_Tick);
        ChatVoiceForServerTimer = Start("ChatVoiceForServerTimer", VoiceServerInterval, ChatVoiceForServerTimer_Tick);
        ChatVoiceForServerTimer_Tick(this, EventArgs.Empty);

        DispatcherTimer Start(string name, int interval, DispatcherTimerEventHandler tick)
        {
            var clock = new DispatcherTimer(name) { Interval = TimeSpan.FromMilliseconds(interval), Tick = tick };
            _timers.Add(clock);
            clock.Start();
            return clock;
        }
    }

    private void StopTimers()
    {
        foreach (var clock in _timers)
        {
            clock.Stop();
            clock.Dispose();
        }
        _timers.Clear();
    }

    public void clientHeartTimer_Tick(object? sender, EventArgs e) => SendClientHeart();

    public void auxiliaryTimer_Tick(object? sender, EventArgs e)
    {
        if (!EnableChangMap || GlobalConst.WaitChangeLine)
            return;
        ProcessAutoFindRoad();
        UpdateUI();
    }

    public void AutoFightTimer_Tick(object? sender, EventArgs e)
    {
        UpdateAutoFight();
        ProcessPetTrackingLeader();
    }

    public void SendClientHeart()
    {
        if (!Global.Data.PlayGame || Global.GetFangZhiJiaSuTime() - LastClientHearTicks < HeartbeatInterval)
            return;
        LastClientHearTicks = Global.GetFangZhiJiaSuTime();
        GameInstance.Game.SpriteHeart();
    }

    public void PingTimeTick(object? sender, EventArgs e) => GameInstance.Game.ConnectionMonitor.OnPingTimer();

    /// <summary>Updates the small map, and the line of the route on the overview map.</summary>
    public void UpdateUI()
    {
        var now = Global.GetFangZhiJiaSuTime();
        if (Leader is not { VLife: > 0 } leader || now - LastUpdateUITicks < RefreshInterval)
            return;
        LastUpdateUITicks = now;
        var interval = Global.Data.ShowingGamePartMap ? RefreshInterval
            : StoryBoard.ContainStoryBoard(leader.RoleID) ? WalkingRouteInterval : RouteInterval;
        if (now - LastUpdateRadarTicks < interval)
            return;
        LastUpdateRadarTicks = now;
        UpdateAutoFindWayOnPartMap();
        BackgroundHeartNotfiy?.Invoke(this, EventArgs.Empty);
    }
}
