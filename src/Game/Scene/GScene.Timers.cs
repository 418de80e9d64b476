namespace ZaVidaRideva.GameEngine.Scene;

// What happens every so often, however fast frames come.
public partial class GScene
{
    // Milliseconds
    private const int HeartSpan = 60000, PingSpan = 2000, RefreshSpan = 1000, RouteSpan = 2000, RouteSpanOnTheWay = 3000;

    private readonly List<DispatcherTimer> _clocks = [];

    public DispatcherTimer clientHeartTimer { get; private set; } = null!;
    public DispatcherTimer auxiliaryTimer { get; private set; } = null!;
    public DispatcherTimer PingTimer { get; private set; } = null!;
    public DispatcherTimer ChatVoiceForServerTimer { get; private set; } = null!;

    /// <summary>When each was last done, on the clock that never goes back.</summary>
    public long LastClientHearTicks, LastUpdateUITicks, LastUpdateRadarTicks;

    /// <summary>Winds up the clocks. They run as long as the scene lives, and each turn looks whether there is anything to do.</summary>
    public void Scene_Loaded()
    {
        StopClocks();
        clientHeartTimer = Start("clientHeartTimer", 10000, clientHeartTimer_Tick);
        auxiliaryTimer = Start("auxiliaryTimer", 300, auxiliaryTimer_Tick);
        PingTimer = Start("PingTimer", PingSpan, PingTimeTick);
        Start("AutoFightTimer", 100, AutoFightTimer_Tick);
        ChatVoiceForServerTimer = Start("ChatVoiceForServerTimer", VoiceServerSpan, ChatVoiceForServerTimer_Tick);
        ChatVoiceForServerTimer_Tick(this, EventArgs.Empty);

        DispatcherTimer Start(string name, int span, DispatcherTimerEventHandler tick)
        {
            var clock = new DispatcherTimer(name) { Interval = TimeSpan.FromMilliseconds(span), Tick = tick };
            _clocks.Add(clock);
            clock.Start();
            return clock;
        }
    }

    private void StopClocks()
    {
        foreach (var clock in _clocks)
        {
            clock.Stop();
            clock.Dispose();
        }
        _clocks.Clear();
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
        if (!Global.Data.PlayGame || Global.GetFangZhiJiaSuTime() - LastClientHearTicks < HeartSpan)
            return;
        LastClientHearTicks = Global.GetFangZhiJiaSuTime();
        GameInstance.Game.SpriteHeart();
    }

    public void PingTimeTick(object? sender, EventArgs e) => GameInstance.Game.ConnectionMonitor.Listen();

    /// <summary>Lets the small map and the line of the route follow the leader.</summary>
    public void UpdateUI()
    {
        var now = Global.GetFangZhiJiaSuTime();
        if (Leader is not { VLife: > 0 } leader || now - LastUpdateUITicks < RefreshSpan)
            return;
        LastUpdateUITicks = now;
        var span = Global.Data.ShowingGamePartMap ? RefreshSpan : StoryBoard.ContainStoryBoard(leader.RoleID) ? RouteSpanOnTheWay : RouteSpan;
        if (now - LastUpdateRadarTicks < span)
            return;
        LastUpdateRadarTicks = now;
        UpdateAutoFindWayOnPartMap();
        BackgroundHeartNotfiy?.Invoke(this, EventArgs.Empty);
    }
}
