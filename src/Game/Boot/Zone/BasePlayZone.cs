namespace Dawnmere.Game;

/// <summary>Prepares the world for a character: constants of the game, portals, and the scene.</summary>
public partial class BasePlayZone : UserControl
{
    public const int PING_TIMEOUT = 10000;

    /// <summary>How many ticks of the ping timer the server has been silent.</summary>
    public static int InWaitPingCount => GameInstance.Game.ConnectionMonitor.SilentPings;

    /// <summary>Whether the notices were requested since the last login.</summary>
    public static bool alreadyRequestedNotice
    {
        get => Global.Data.alreadyRequestedNotice;
        set => Global.Data.alreadyRequestedNotice = value;
    }

    /// <summary>Parent for objects that belong to the world screen. They are destroyed with it.</summary>
    public Canvas Root { get; private set; } = null!;

    public GScene scene { get; protected set; } = null!;

    public void Init()
    {
        Root = this;
        PlayZoneFacade.InitPlayGameGuide?.Invoke();
    }

    public virtual void ClearScene() => scene.ClearScene();

    public virtual void LoadScene(int mapCode, int x, int y, double direction, bool newLifeDeco)
    {
        ClearScene();
        scene.LoadScene(mapCode, x, y, direction, newLifeDeco);
        LoadedMap.FollowLeader();
    }
}
