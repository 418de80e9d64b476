namespace Dawnmere.Game;

/// <summary>Changes of the leader's place in the world: when he enters it, uses a portal, is moved by the server, or comes back after a
/// lost connection. The character's data contain the destination.</summary>
public sealed class MapTransition
{
    /// <summary>In seconds. The leader waits no longer for the models of characters nearby, because the server protects him only for a
    /// limited time.</summary>
    private const double BodyLoadTimeout = 6;

    /// <summary>In seconds. The server must answer a request within this time. The player can cancel it earlier.</summary>
    private const float ResponseTimeout = 30;

    /// <summary>When the leader stops waiting for models; null after he has arrived.</summary>
    private double? _deadline;

    private bool _hasServerData;

    /// <summary>Whether all characters nearby have their models, or the leader has waited long enough.</summary>
    public bool IsReady =>
        _deadline == null || GameTime.RealTime >= _deadline || _hasServerData && PlayZone.GlobalPlayZone!.scene.HasAllBodies;

    /// <summary>Whether the leader has arrived. Routes must not continue before, because the server has not yet sent which portals are
    /// open.</summary>
    public bool IsOver => _deadline == null;

    /// <summary>Called after a request for another map. The world stands still until the server has answered.</summary>
    public void BeginRequest(string? hint = null)
    {
        Super.ShowNetWaiting(hint);
        Global.Data.AutoTravel.PauseFor(TravelPause.MapChange);
        if (MainGame._current.OrNull() is not { } game)
            return;
        game.CancelCall(CancelRequest);
        game.CallLater(CancelRequest, ResponseTimeout);
    }

    /// <summary>Called when the server has not answered in time, or the player stops waiting. The leader continues where he is. Does
    /// nothing if he has already left the map.</summary>
    public void CancelRequest()
    {
        if (Global.Data.AutoTravel.Pause != TravelPause.MapChange || GameInstance.Game.ConnectionMonitor.IsLost
            || PlayZone.GlobalPlayZone is not { scene.MapCode: >= 0 } || Super.NetWaiting == null)
            return;
        Refuse(Global.GetLang("服务器没有回应，请再试一次"));
    }

    /// <summary>The server has refused the request. Tells the player why.</summary>
    public void Refuse(string reason)
    {
        Global.Data.AutoTravel.PauseFor(TravelPause.None);
        Super.HideNetWaiting();
        Super.HintMainText(reason);
    }

    /// <summary>Leaves the current place, and ends everything that the leader was doing there. Another map is loaded behind a loading
    /// screen.</summary>
    public void LeaveMap()
    {
        var zone = PlayZone.GlobalPlayZone!;
        var isSameMap = zone.scene.MapCode == Global.Data.roleData!.MapCode;
        Global.Data.AutoTravel.PauseFor(TravelPause.MapChange);
        Super.HideNetWaiting();
        KyAudioManager.Instance.StopWorldSounds();
        zone.scene.AutoFight.StopRunning(0, false);
        GmTools.Clear();
        zone.ClearScene();
        UIManager.Instance.CloseAllNoJudgeMap();
        // If the map stays the same, nothing has to be loaded. This also happens after a lost connection.
        if (isSameMap)
        {
            EnterMap();
            return;
        }
        // A loading screen that is already open continues with this map by itself.
        if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
            return;
        Toasts.OnMapLeft();
        DamageInfoManager.OnMapLeft();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
    }

    /// <summary>Enters the map, which must be loaded. The server then sends the characters nearby.</summary>
    public void EnterMap()
    {
        var role = Global.Data.roleData!;
        // The server has sent the character to another map meanwhile.
        if (Super.CurrentLoadingMap is { } loaded && loaded.MapCode != role.MapCode)
            return;
        PlayZone.GlobalPlayZone!.LoadScene(role.MapCode, role.PosX, role.PosY, role.RoleDirection, false);
        _deadline = GameTime.RealTime + BodyLoadTimeout;
        _hasServerData = false;
        GameInstance.Game.StartPlayGame();
        UIEventCenter.Instance.Execute(EventType.MapChangedSucceed);
    }

    /// <summary>Called when the server begins to send the characters nearby.</summary>
    public void OnServerData() => _hasServerData = true;

    /// <summary>Called once per frame. Tells the server when the player can see the map.</summary>
    public void Update(GScene scene)
    {
        if (_deadline == null)
            return;
        scene.LoadAllBodies();
        if (!IsReady || Super.CurrentLoadingMap != null)
            return;
        _deadline = null;
        GameInstance.Game.SendEndBossAnimation(0, scene.MapCode, 0, 0, 0, 0, 0, 0);
        // Continues the route at once. Nothing else would do that if it ends here.
        scene.ProcessAutoFindRoad();
    }

    /// <summary>Called when the character leaves the world.</summary>
    public void LeaveWorld()
    {
        _deadline = null;
        KyAudioManager.Instance.StopWorldSounds();
        GmTools.Clear();
    }
}
