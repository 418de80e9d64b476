namespace ZaVidaRideva.GameEngine.Scene;

// Loads and unloads maps.
public partial class GScene
{
    /// <summary>Map on which gates are created only when a script opens them.</summary>
    private const int BloodCastle = 6090;

    /// <summary>Places the leader on a map whose scenery is loaded. If the files of the map are damaged, the game returns to the
    /// login.</summary>
    public void LoadScene(int mapCode, int leaderX, int leaderY, double direction, bool newLifeDeco)
    {
        if (MapCode >= 0) ClearScene();
        LoadScene(mapCode);
        if (!LoadMapData())
        {
            GameLoop.Post(() =>
            {
                Super.BackToLogin();
                UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("地图文件已损坏，请重新下载。"), null);
            });
            return;
        }
        EnableChangMap = true;
        GlobalConst.WaitChangeLine = false;
        // The leader stays on the map, whatever position the server has sent.
        LoadLeader(Math.Clamp(leaderX, 0, CurrentMapData!.MapWidth - 1), Math.Clamp(leaderY, 0, CurrentMapData.MapHeight - 1),
            (int)direction);
        Global.Data.AutoTravel.FinishLeg();
        // A leader who arrives in the ring of a gate does not go back at once.
        LastTeleportKey = GateKeyAt(CellOf(Leader!.Coordinate));
        JugeSafeRegion();
        TunnelManager.Instance.UseSingle(TunnelIds.SceneLoaded, TunnelData.Make(mapCode));
    }

    /// <summary>Sets only the id of the map.</summary>
    public void LoadScene(int mapCode) => (MapCode, MapPicCode) = (mapCode, ConfigSettings.GetMapPicCodeByCode(mapCode));

    /// <summary>Removes all sprites without reporting their death, and resets everything that belongs to the map.</summary>
    public void ClearScene()
    {
        EnableChangMap = false;
        StoryBoard.ClearStoryBoard();
        ObjectsManager.Clear();
        ClearBodyQueues();
        ClearDecorations();
        HideClickMarker();
        DeathManaged.Clear();
        AttackController.Cancel();
        Telegraphs.Clear();
        HitPrediction.Clear();
        Targets.Clear();
        MovementControl.ForgetPausedAutoFight();
        SelectedMonsterSpriteList.Clear();
        SelectedOtherRoleSpriteList.Clear();
        Goods.Clear();
        LeftButtonClickOnSprite?.Invoke(this,
            new SpriteNotifyEventArgs { RoleID = -1, SpriteType = GSpriteTypes.Leader, ExtensionID = -1 });
        Global.Data.ClearSprites();
        Leader = null;
        _hoveredTarget = null;
        _isPressPending = false;
        _lastSlide = null;
        MovementControl.PointerAtMapChange = Input.PointerPosition;
        // The scripts are told about the safe zones of the next map, even if the state is the same.
        FirstJugeSafeRegion = FirstJugeSafeRegionWithoutNPC = true;
        IsInSafeRegion = false;
        Global.CurrentMapData = null;
        pathFinderFast = null;
        MapCode = -1;
        MapPicCode = -1;
        LastTeleportKey = -1;
        _closedGate = -1;
        LastMapCode = -1;
        LastUpdateUITicks = 0;
        LastUpdateRadarTicks = 0;
        CurDestinationPos = default;
    }

    /// <summary>Reads the files of the map. Returns false if its walkable grid is missing.</summary>
    public bool LoadMapData()
    {
        var map = new GMapData();
        var bundle = Global.CurrentMapLoader;
        Global.CurrentMapData = map;
        GMapData.LoadObstruction(map, MapCode, bundle);
        if (map.fixedObstruction == null)
            return false;
        GMapData.LoadMapSections(GMapData.LoadMapXML(map, MapCode, bundle), map);
        GMapData.LoadMapConfig(map, MapCode);
        if (ConfigSettings.GetSettingMapVOByCode(MapCode) is { } row) map.LimitMagicIDs = row.SkillLimit;
        if (Global.CurrentSceneUIClass == SceneUIClasses.AngelTemple) AddTiaShiShenDianZuDang0();
        InitTeleports();
        GMapData.InitGuangMus(map, MapCode);
        SetGuangMuStateAll(-1);
        return true;
    }

    /// <summary>Creates the gates of the map. Some of them are visible only if the leader meets a condition.</summary>
    public void InitTeleports()
    {
        if (MapCode == BloodCastle && !Global.ShowTeleport || Global.CurrentSceneUIClass == SceneUIClasses.LinhaiFazhen)
            return;
        var map = CurrentMapData!;
        foreach (var gate in map.CurretMapTeleport.Values) Global.RemoveObject(gate, true);
        map.CurretMapTeleport.Clear();
        foreach (var (gate, element) in GMapData.ReadTeleports(MapCode))
        {
            InitGate(gate);
            map.CurretMapTeleport.TryAdd(gate.Key, gate);
            gate.IsShow = ConfigChuanSongMen.Instance.ContainChuanSongMen(MapCode, gate.Key, out var condition)
                ? ConfigChuanSongMen.Instance.ConditionIsEnough(condition!)
                : element.GetAttributeInt("Show", -1) == 1;
        }
    }

    public static void RemoveOtherRole(GSprite sprite) => Global.RemoveObject(sprite, true);
}
