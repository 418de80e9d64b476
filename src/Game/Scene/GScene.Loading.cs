namespace ZaVidaRideva.GameEngine.Scene;

// One map comes, another goes.
public partial class GScene
{
    /// <summary>For the scripts that follow: a map is loaded.</summary>
    private const int MapLoaded = 20000101;

    /// <summary>Gates of these open later, and elsewhere than their file says.</summary>
    private const int BloodCastle = 6090;

    /// <summary>Puts the leader on a map whose scenery is there. A map that cannot be read is not entered.</summary>
    public void LoadScene(int mapCode, int leaderX, int leaderY, int direction, bool newLifeDeco)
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
        // Whatever a server says, he stands on the map.
        LoadLeader(Math.Clamp(leaderX, 0, CurrentMapData!.MapWidth - 1), Math.Clamp(leaderY, 0, CurrentMapData.MapHeight - 1), direction);
        Global.Data.AutoTravel.Arrive();
        // Who arrives on a gate does not go back at once.
        LastTeleportKey = GateKeyAt(CellOf(Leader!.Coordinate));
        JugeSafeRegion();
        TunnelManager.Instance.UseSingle(MapLoaded, TunnelData.Make(mapCode));
    }

    /// <summary>Only says which map it is.</summary>
    public void LoadScene(int mapCode) => (MapCode, MapPicCode) = (mapCode, ConfigSettings.GetMapPicCodeByCode(mapCode));

    /// <summary>Everybody goes, and nobody is told of it.</summary>
    public void ClearScene()
    {
        EnableChangMap = false;
        StoryBoard.ClearStoryBoard();
        ObjectsManager.Clear();
        ForgetArriving();
        ForgetDecorations();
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
        LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs { RoleID = -1, SpriteType = GSpriteTypes.Leader, ExtensionID = -1 });
        Global.Data.ForgetEverybody();
        Leader = null;
        _meant = null;
        _isPressAwaited = false;
        _aside = null;
        MovementControl.CarriedOn = Input.PointerPosition;
        // Each place tells anew whether one is safe there.
        FirstJugeSafeRegion = FirstJugeSafeRegionWithoutNPC = true;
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

    /// <summary>Reads the files of the map and sets up what they tell of; false when nobody could walk there.</summary>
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

    /// <summary>Sets up the gates that the map's file tells of. Those that show only to some look at the leader's deeds.</summary>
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

    /// <summary>Takes another player off the map.</summary>
    public static void RemoveOtherRole(GSprite sprite) => Global.RemoveObject(sprite, true);
}
