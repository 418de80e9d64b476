namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>The map the player is on, with everybody there. The servers tell what happens, the player what the leader does. It
/// lives as long as the player is in the world; maps come and go.</summary>
public partial class GScene
{
    // In frames
    private const int SightSpan = 10;

    private int _renderSceneFrame;

    public GScene()
    {
        AutoFight = new AutoFight(this);
        Targets = new Targeting(this);
        AttackController = new AttackController(this);
        AutoRetaliation = new AutoRetaliation(this);
        MovementControl = new MovementControl(this);
        Telegraphs = new TelegraphZones(this);
        HitPrediction = new HitPrediction(this);
        Goods = new GroundLoot(this);
        Scene_Loaded();
    }

    /// <summary>The player's own role; null while no map is loaded.</summary>
    public GSprite? Leader { get; private set; }

    /// <summary>-1 between two maps.</summary>
    public int MapCode { get; private set; } = -1;

    /// <summary>Several maps may share one land.</summary>
    public int MapPicCode { get; private set; } = -1;

    public GMapData? CurrentMapData => Global.CurrentMapData;

    /// <summary>The scene takes commands. Not while one map goes and the next one comes.</summary>
    public bool EnableChangMap { get; private set; }

    /// <summary>Ends it; the next player begins with a new one.</summary>
    public void Close()
    {
        StopClocks();
        ClearScene();
    }

    public GSprite? FindSprite(string name) => FindName(name) as GSprite;

    public static IObject? FindName(string name) => ObjectsManager.FindSprite(name);

    public static void Add(IObject thing) => ObjectsManager.Add(thing);

    public static void Remove(IObject thing) => ObjectsManager.Remove(thing);

    /// <summary>Once a frame. What costs much comes every few frames, and of bodies one of a kind at a time.</summary>
    public void onRenderScene()
    {
        _renderSceneFrame++;
        if (EnableChangMap)
        {
            OnFrameEvents();
            LoadWaitingBodies();
            if (_renderSceneFrame % SightSpan == 0)
            {
                if (ShouldUpdateOtherRoleVisibility()) UpdateOtherRoleVisible();
                UpdateNPC();
            }
            HitPrediction.Step();
            Telegraphs.Step();
            AttackController.Step();
            CooldownManager.Update();
            DeathManaged.Update();
            Nameplates.Instance?.Follow();
        }
        SystemSettingManager.GetInstance().Update();
    }

    /// <summary>What the player does with stick and mouse, unless the game has taken them from him for a moment.</summary>
    public void OnFrameEvents()
    {
        if (TimeMark.Is(TimeMarkTypes.DisableInput))
            return;
        MovementControl.Step();
        UpdateLeaderDirection(false);
        UpdateSelectedObject();
    }
}
