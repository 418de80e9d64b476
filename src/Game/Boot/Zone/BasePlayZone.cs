namespace Dawnmere.Game;

/// <summary>What the world needs before anybody stands in it: the constants of play, the gates, one scene after another.</summary>
public partial class BasePlayZone : UserControl
{
    public const int PING_TIMEOUT = 10000;

    /// <summary>For how many ticks of the scene's ping timer the server has been silent.</summary>
    public static int InWaitPingCount => GameInstance.Game.ConnectionMonitor.SilentPings;

    /// <summary>The notices were asked for since the last login.</summary>
    public static bool alreadyRequestedNotice { get => Global.Data.alreadyRequestedNotice; set => Global.Data.alreadyRequestedNotice = value; }

    /// <summary>Whatever belongs to the world's screen can stand here; it goes with the world.</summary>
    public Canvas Root { get; private set; } = null!;

    public GScene scene { get; protected set; } = null!;

    public void Init()
    {
        Root = this;
        PlayZoneFacade.InitPlayGameGuide?.Invoke();
    }

    public virtual void ClearScene() => scene.ClearScene();

    public virtual void LoadScene(int mapCode, int x, int y, int direction, bool newLifeDeco)
    {
        ClearScene();
        scene.LoadScene(mapCode, x, y, direction, newLifeDeco);
        LoadedMap.FollowLeader();
    }
}
