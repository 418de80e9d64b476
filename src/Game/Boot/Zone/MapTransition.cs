namespace Dawnmere.Game;

/// <summary>The hero's way from one place of the world to the next, and what happens at both of its ends: when he comes in for the first
/// time, goes through a gate or is sent, and when a lost line is there again. The role's data tell where he goes.</summary>
public sealed class MapTransition
{
    /// <summary>For so many seconds he waits for the sight of those whom he meets. The server lets nobody strike him for longer.</summary>
    private const double BodyLoadTimeout = 6;

    /// <summary>Seconds in which a gate has to answer. Whoever does not want to wait so long may end it earlier.</summary>
    private const float ResponseTimeout = 30;

    /// <summary>Until when he waits; null while he sees where he is.</summary>
    private double? _deadline;

    private bool _hasServerData;

    /// <summary>All whom he meets have their bodies, or he has waited long enough.</summary>
    public bool IsReady => _deadline == null || GameTime.RealTime >= _deadline || _hasServerData && PlayZone.GlobalPlayZone!.scene.HasAllBodies;

    /// <summary>He sees where he is. Before that no way leads on: he has not heard yet what stands open there.</summary>
    public bool IsOver => _deadline == null;

    /// <summary>He has asked to be let through, and the world stands still until he hears.</summary>
    public void BeginRequest(string? hint = null)
    {
        Super.ShowNetWaiting(hint);
        Global.Data.AutoTravel.PauseFor(TravelPause.MapChange);
        if (MainGame._current.OrNull() is not { } game)
            return;
        game.CancelCall(CancelRequest);
        game.CallLater(CancelRequest, ResponseTimeout);
    }

    /// <summary>Nobody has answered: he goes on where he stands. Whoever has left his land already comes to the next one.</summary>
    public void CancelRequest()
    {
        if (Global.Data.AutoTravel.Pause != TravelPause.MapChange || GameInstance.Game.ConnectionMonitor.IsLost || PlayZone.GlobalPlayZone is not { scene.MapCode: >= 0 } || Super.NetWaiting == null)
            return;
        Refuse(Global.GetLang("服务器没有回应，请再试一次"));
    }

    /// <summary>He is not let through, and reads why.</summary>
    public void Refuse(string reason)
    {
        Global.Data.AutoTravel.PauseFor(TravelPause.None);
        Super.HideNetWaiting();
        Super.HintMainText(reason);
    }

    /// <summary>The old place goes at once, with all that was done or asked for there. A land that is another one comes behind its picture.</summary>
    public void LeaveMap()
    {
        var zone = PlayZone.GlobalPlayZone!;
        var isSameLand = zone.scene.MapCode == Global.Data.roleData!.MapCode;
        Global.Data.AutoTravel.PauseFor(TravelPause.MapChange);
        Super.HideNetWaiting();
        KyAudioManager.Instance.StopWorldSounds();
        zone.scene.AutoFight.StopRunning(0, false);
        GmTools.Clear();
        zone.ClearScene();
        UIManager.Instance.CloseAllNoJudgeMap();
        // Also behind its picture: a line that broke there is back, and the land is ready.
        if (isSameLand)
        {
            EnterMap();
            return;
        }
        // While another land is still being loaded, its picture goes on to this one by itself.
        if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
            return;
        Toasts.OnMapLeft();
        DamageInfoManager.OnMapLeft();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
    }

    /// <summary>The land is there: he stands in it, and the server tells him who else does.</summary>
    public void EnterMap()
    {
        var role = Global.Data.roleData!;
        // Whoever was sent on meanwhile appears there.
        if (Super.CurrentLoadingMap is { } loaded && loaded.MapCode != role.MapCode)
            return;
        PlayZone.GlobalPlayZone!.LoadScene(role.MapCode, role.PosX, role.PosY, role.RoleDirection, false);
        _deadline = GameTime.RealTime + BodyLoadTimeout;
        _hasServerData = false;
        GameInstance.Game.StartPlayGame();
        UIEventCenter.Instance.Execute(EventType.MapChangedSucceed);
    }

    /// <summary>The server begins to tell whom he meets.</summary>
    public void OnServerData() => _hasServerData = true;

    /// <summary>Once a frame. As soon as the picture of the land has gone, the server hears that he sees who is there.</summary>
    public void Update(GScene scene)
    {
        if (_deadline == null)
            return;
        scene.LoadAllBodies();
        if (!IsReady || Super.CurrentLoadingMap != null)
            return;
        _deadline = null;
        GameInstance.Game.SendEndBossAnimation(0, scene.MapCode, 0, 0, 0, 0, 0, 0);
        // His way goes on at once. One that ends here has no line left that tells of it.
        scene.ProcessAutoFindRoad();
    }

    /// <summary>He leaves the world.</summary>
    public void LeaveWorld()
    {
        _deadline = null;
        KyAudioManager.Instance.StopWorldSounds();
        GmTools.Clear();
    }
}
