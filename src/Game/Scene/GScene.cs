namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>The map the player is on, with everybody there. The servers tell what happens, the player what the leader does.</summary>
public partial class GScene
{
    private const int HeartSpan = 60000, LongestSilence = 10000, PingSpan = 2000, ClockSpan = 14400;

    private readonly DispatcherTimer clientHeartTimer, PingTimer, auxiliaryTimer;
    private long LastClientHearTicks;
    private int m_RenderSceneFrame;

    public GScene()
    {
        clientHeartTimer = Begin("clientHeartTimer", 10000, SendClientHeart);
        PingTimer = Begin("PingTimer", PingSpan, PingTimeTick);
        auxiliaryTimer = Begin("auxiliaryTimer", 300, () => ProcessAutoFindRoad());

        static DispatcherTimer Begin(string name, int span, Action tick)
        {
            var timer = new DispatcherTimer(name) { Interval = TimeSpan.FromMilliseconds(span), Tick = (_, _) => tick() };
            timer.Start();
            return timer;
        }
    }

    /// <summary>The player's own role; null while no map is loaded.</summary>
    public GSprite? Leader { get; private set; }

    public int MapCode { get; private set; } = -1;

    /// <summary>The scene takes commands. Not while one map goes and the next one comes.</summary>
    public bool EnableChangMap { get; private set; }

    public AutoAttack LeaderAutoAttack { get; set; }

    public event MapConversionEventHandler? MapConversion;

    public event SpriteNotifyEventHandler? LeftButtonClickOnSprite;

    /// <summary>Ends its clocks; the next player begins with a new one.</summary>
    public void Close()
    {
        clientHeartTimer.Stop();
        PingTimer.Stop();
        auxiliaryTimer.Stop();
        ClearScene();
    }

    public GSprite? FindSprite(string name) => ObjectsManager.FindSprite(name) as GSprite;

    /// <summary>Once a frame.</summary>
    public void onRenderScene()
    {
        m_RenderSceneFrame++;
        if (!EnableChangMap)
            return;
        Steer();
        GoOnAttacking();
        FightByItself();
        CooldownManager.Update();
        DeathManaged.Update();
        FollowNames();
        if (m_RenderSceneFrame % ClockSpan == ClockSpan - 1) GameInstance.Game.TimeSynchronizationByClient();
    }

    private void SendClientHeart()
    {
        if (!Global.Data.PlayGame || VrelTime.CurMills() - LastClientHearTicks < HeartSpan)
            return;
        LastClientHearTicks = VrelTime.CurMills();
        GameInstance.Game.SpriteHeart();
    }

    private static void PingTimeTick()
    {
        if (!Global.Data.PlayGame || GameInstance.Game.ActiveDisconnect || ++BasePlayZone.InWaitPingCount * PingSpan <= LongestSilence)
            return;
        OBDebug.Log("GameInstance.Game.PingTimeOut()");
        GameInstance.Game.PingTimeOut();
    }
}
