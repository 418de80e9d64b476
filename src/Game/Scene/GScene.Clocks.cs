namespace ZaVidaRideva.GameEngine.Scene;

// What happens every so often, however fast frames come.
public partial class GScene
{
    // Milliseconds
    private const int HeartSpan = 60000, PingSpan = 2000, LongestSilence = 10000, RefreshSpan = 1000, RouteSpan = 2000, RouteSpanOnTheWay = 3000;

    private readonly List<DispatcherTimer> _clocks = [];
    private long LastClientHearTicks, LastUpdateUITicks, LastUpdateRadarTicks;

    private void StartClocks()
    {
        Start("clientHeartTimer", 10000, SendClientHeart);
        Start("auxiliaryTimer", 300, () =>
        {
            if (!EnableChangMap || GlobalConst.WaitChangeLine)
                return;
            ProcessAutoFindRoad();
            UpdateUI();
        });
        Start("PingTimer", PingSpan, PingTimeTick);
        Start("AutoFightTimer", 100, () =>
        {
            FightByItself();
            ProcessPetTrackingLeader();
        });
        Start("ChatVoiceForServerTimer", VoiceServerSpan, () => ChatVoiceForServerTimer_Tick(this, EventArgs.Empty));
        ChatVoiceForServerTimer_Tick(this, EventArgs.Empty);

        void Start(string name, int span, Action tick)
        {
            var clock = new DispatcherTimer(name) { Interval = TimeSpan.FromMilliseconds(span), Tick = (_, _) => tick() };
            _clocks.Add(clock);
            clock.Start();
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

    private void SendClientHeart()
    {
        if (!Global.Data.PlayGame || Global.GetCorrectLocalTime() - LastClientHearTicks < HeartSpan)
            return;
        LastClientHearTicks = Global.GetCorrectLocalTime();
        GameInstance.Game.SpriteHeart();
    }

    /// <summary>Every command of the server sets the count back; when none comes for too long, the connection is lost.</summary>
    private static void PingTimeTick()
    {
        if (!Global.Data.PlayGame || GameInstance.Game.ActiveDisconnect || ++BasePlayZone.InWaitPingCount * PingSpan <= LongestSilence)
            return;
        OBDebug.Log("GameInstance.Game.PingTimeOut()");
        GameInstance.Game.PingTimeOut();
    }

    /// <summary>Lets the small map and the line of the route follow the leader.</summary>
    private void UpdateUI()
    {
        var now = Global.GetCorrectLocalTime();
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
