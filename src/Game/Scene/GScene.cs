namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>The current map with all sprites on it. It handles the server's messages and the player's input. One scene exists as long as
/// the player is in the world, and loads one map after another.</summary>
public partial class GScene
{
    // In frames
    private const int VisibilityInterval = 10;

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

    /// <summary>The player's own character; null while no map is loaded.</summary>
    public GSprite? Leader { get; private set; }

    /// <summary>-1 between two maps.</summary>
    public int MapCode { get; private set; } = -1;

    /// <summary>Id of the scenery. Several maps may share one.</summary>
    public int MapPicCode { get; private set; } = -1;

    public GMapData? CurrentMapData => Global.CurrentMapData;

    /// <summary>Whether the scene handles commands. False while the map changes.</summary>
    public bool EnableChangMap { get; private set; }

    /// <summary>Ends the scene. The next character gets a new one.</summary>
    public void Close()
    {
        StopTimers();
        ClearScene();
    }

    public GSprite? FindSprite(string name) => FindName(name) as GSprite;

    public static IObject? FindName(string name) => ObjectsManager.FindSprite(name);

    public static void Add(IObject obj) => ObjectsManager.Add(obj);

    public static void Remove(IObject obj) => ObjectsManager.Remove(obj);

    /// <summary>Called once per frame. Expensive work is done only every few frames, and of each kind at most one body is loaded.</summary>
    public void onRenderScene()
    {
        _renderSceneFrame++;
        if (EnableChangMap)
        {
            OnFrameEvents();
            LoadWaitingBodies();
            if (_renderSceneFrame % VisibilityInterval == 0)
            {
                if (ShouldUpdateOtherRoleVisibility()) UpdateOtherRoleVisible();
                UpdateNPC();
            }
            HitPrediction.Update();
            Telegraphs.Update();
            AttackController.Update();
            CooldownManager.Update();
            DeathManaged.Update();
            Nameplates.Instance?.UpdateAll();
        }
        SystemSettingManager.GetInstance().Update();
    }

    /// <summary>Handles the joystick and the mouse, unless the game has disabled them for a moment.</summary>
    public void OnFrameEvents()
    {
        if (TimeMark.Is(TimeMarkTypes.DisableInput))
            return;
        MovementControl.Update();
        UpdateLeaderDirection(false);
        UpdateSelectedObject();
    }
}
