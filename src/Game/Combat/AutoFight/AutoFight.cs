namespace Dawnmere.Game;

/// <summary>The leader's auto-fight. An interruption pauses it. It resumes afterwards, unless it has been stopped or the player does
/// something else.</summary>
public sealed class AutoFight(GScene scene)
{
    /// <summary>Requested: waits for the server's consent. Ending: only picks up the remaining loot.</summary>
    private enum State { None, Requested, Fighting, Paused, Ending }

    private const int StartCommand = 1;
    private const int StopCommand = 3;

    /// <summary>Seconds until the loot of the last enemy has reached the ground.</summary>
    private const double LootDropTime = 1;

    /// <summary>Changes also switch the indicator on the screen. The indicator stays while the fight is paused, so that the player can end
    /// it.</summary>
    private State Current
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value == State.Paused) scene.AddAutoFightDeco();
            else if (value == State.None) scene.RemoveAutoFightDeco();
        }
    }

    /// <summary>Game time at which a pause ends, or at which all loot has dropped.</summary>
    private double _resumeAt;

    /// <summary>Map on which the fight was paused. It does not resume on another one.</summary>
    private int _pausedMap;

    /// <summary>Starting point of the paused fight; null to start where the leader stands when it resumes. The point matters next to a
    /// boss, which is attacked only if the fight started there.</summary>
    private Point? _pausedPoint;

    /// <summary>Kind of monster for which the fight was started, -1 for all. It does not change when other monsters are attacked because
    /// none of this kind is left.</summary>
    public int TargetKind { get; private set; } = -1;

    public bool IsOn
    {
        get => Current is State.Fighting or State.Ending;
        internal set
        {
            if (value != IsOn) Current = value ? State.Fighting : State.None;
        }
    }

    /// <summary>Target kind of the fight that is requested or looks for enemies; null if there is none.</summary>
    public int? ActiveTargetKind => Current is State.Requested or State.Fighting ? TargetKind : null;

    /// <summary>Target kind of the fight, also while it is paused; null if there is none.</summary>
    public int? PendingTargetKind => IsPaused ? TargetKind : ActiveTargetKind;

    public bool IsPaused => Current == State.Paused;

    /// <summary>Whether the leader looks for enemies, and does not only pick up the remaining loot.</summary>
    public bool IsSeekingEnemies => Current == State.Fighting;

    /// <summary>Starts the fight against one kind of monster, -1 for all.</summary>
    public void Start(int kind, bool isForce) => Start(kind, isForce, null);

    private void Start(int kind, bool isForce, Point? center)
    {
        if (!CanStart() || scene.Leader is not { } leader)
            return;
        scene.CancelAutoFindRoad(true);
        // A frozen or rooted leader starts as soon as he is free.
        if (Global.IsDongJieSprite(leader, isForce))
        {
            if (!IsOn) PauseUntilFree(kind, center);
            return;
        }
        if (leader.Action != GActions.Magic) scene.StopMoving(leader);
        if (leader.Action is GActions.Zuoxia or GActions.Shuijiao) scene.InstantStand(leader.Direction);
        if (leader.Action is not (GActions.Magic or GActions.Attack or GActions.Stand)) leader.Action = GActions.Stand;
        if (IsOn)
            return;
        GScene.StartHeroAutoFight(scene.MapCode);
        TargetKind = kind;
        Current = State.Requested;
        scene.ResetSearch(kind);
        var settings = Global.Data.AutoFightData!;
        settings.FightPoint = center ?? leader.Coordinate;
        settings.FightStartTicks = Global.GetCorrectLocalTime();
        settings.IsGoingBackOnOutOfRange = false;
        GameInstance.Game.SpriteAutoFight(StartCommand, Global.GetAutoGetThingsFlag(settings));
    }

    /// <summary>Whether the fight may start here and now. Some events do not allow it.</summary>
    private bool CanStart()
    {
        if (!scene.EnableChangMap || !SystemHelpMgr.CanAutoFight())
            return false;
        if (scene.Leader is not { VLife: > 0 } || GScene.OnLeaderPreMove())
            return false;
        if (Global.CurrentSceneUIClass is SceneUIClasses.ShuiJingHuanJing or SceneUIClasses.MengZhanCaiJiCopy
            or SceneUIClasses.TianTi or SceneUIClasses.HuanYingSiYuan)
            return false;
        if (Global.CurrentSceneUIClass != SceneUIClasses.LinHaiChengZhan)
            return true;
        Super.HintMainText(Global.GetLang("王都神殿无法自动战斗"));
        return false;
    }

    private void PauseUntilFree(int kind, Point? center)
    {
        TargetKind = kind;
        Current = State.Paused;
        _resumeAt = GameTime.Time;
        _pausedMap = scene.MapCode;
        _pausedPoint = center;
    }

    /// <summary>Called when the server has answered the request. An answer that comes after the player has cancelled starts
    /// nothing.</summary>
    public void OnServerReply(bool isStarted)
    {
        if (!isStarted || Current == State.Requested) Global.Data.AutoFightData!.Fighting = isStarted;
        scene.AddAutoFightDeco();
    }

    /// <summary>Stops the fight once the remaining loot is picked up.</summary>
    public void StopAfterLoot()
    {
        scene.MovementControl.ForgetPausedAutoFight();
        if (Current == State.Fighting)
        {
            Current = State.Ending;
            _resumeAt = GameTime.Time + LootDropTime;
        }
        else if (Current != State.Ending) Current = State.None;
    }

    /// <summary>Stops a fight that only picks up loot, once all loot has dropped.</summary>
    public void StopIfAllLootDropped()
    {
        if (Current == State.Ending && GameTime.Time >= _resumeAt) StopRunning(0, true);
    }

    /// <summary>Stops the fight because the player wants it, even if it is paused.</summary>
    public void Stop(int reason = 0)
    {
        Stop(reason, true, State.None);
        scene.MovementControl.ForgetPausedAutoFight();
    }

    /// <summary>Stops the fight for another activity, also while it is paused. The leader does not stop.</summary>
    internal void StopAndKeepMoving() => Stop(0, false, State.None);

    /// <summary>Stops a running fight; a paused one stays paused.</summary>
    /// <param name="stand">Whether the leader stops. Otherwise the caller moves him.</param>
    public void StopRunning(int reason, bool stand) => Stop(reason, stand, IsPaused ? State.Paused : State.None);

    private void Stop(int reason, bool stand, State next)
    {
        scene.EnablePickUp = false;
        scene.mCurrentState = null;
        var wasOn = IsOn;
        Current = next;
        if (!wasOn)
            return;
        GameInstance.Game.SpriteAutoFight(StopCommand, reason);
        scene.AttackController.Cancel();
        scene.AttackingSprite = null;
        if (stand && scene.Leader is { } leader) scene.StopMoving(leader);
    }

    /// <summary>Pauses the fight for so many seconds, or until <see cref="Resume"/>. Of two pauses the longer one counts.</summary>
    public void Pause(double seconds = double.PositiveInfinity)
    {
        var until = GameTime.Time + seconds;
        if (IsPaused) _resumeAt = Math.Max(_resumeAt, until);
        else if (ActiveTargetKind != null)
        {
            _resumeAt = until;
            _pausedMap = scene.MapCode;
            _pausedPoint = Global.Data.AutoFightData!.FightPoint;
        }
        Stop(0, false, PendingTargetKind != null ? State.Paused : State.None);
    }

    /// <summary>Resumes a paused fight, unless the leader is on another map or a route. If he cannot fight yet, <see cref="Update"/> tries
    /// again.</summary>
    public void Resume()
    {
        if (!IsPaused)
            return;
        _resumeAt = GameTime.Time;
        var isFree = scene.MapCode == _pausedMap && !Global.HasRoute;
        if (isFree) Start(TargetKind, false, _pausedPoint);
        else Current = State.None;
    }

    /// <summary>Called when the server has moved the leader. If he is elsewhere now, the fight gets a new starting point.</summary>
    public void OnTeleported(bool isElsewhere)
    {
        var isOngoing = ActiveTargetKind != null;
        if (isOngoing) Pause();
        if (isElsewhere) _pausedPoint = null;
        if (isOngoing) Resume();
    }

    public void Update()
    {
        if (GameTime.Time >= _resumeAt) Resume();
    }
}
