namespace Dawnmere.Game;

/// <summary>
/// Whether the leader fights by himself. What comes between lets his fight rest; it goes on as soon as it can, unless it is done meanwhile or
/// the player wants something else.
/// </summary>
public sealed class AutoFight(GScene scene)
{
    /// <summary>The server has to agree to what is asked for. While a fight ends nobody else is looked for, only what has fallen is picked up.</summary>
    private enum State { None, Requested, Fighting, Paused, Ending }

    private const int StartCommand = 1;
    private const int StopCommand = 3;

    /// <summary>Seconds in which what the last foe leaves comes to the ground.</summary>
    private const double LootDropTime = 1;

    /// <summary>While it rests it still shows: the player may want to end it.</summary>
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

    /// <summary>Until when it rests, or something may still fall.</summary>
    private double _resumeAt;

    /// <summary>Where it rests. In another land he has another one before him.</summary>
    private int _pausedMap;

    /// <summary>Where the one that rests began: who waits before a boss has not been sent to it. Null when it begins where he stands then.</summary>
    private Point? _pausedPoint;

    /// <summary>The kind that the fight began for, -1 for all. Where none of it is left all others are looked for, but what comes between does not make it another fight.</summary>
    public int TargetKind { get; private set; } = -1;

    public bool IsOn
    {
        get => Current is State.Fighting or State.Ending;
        internal set
        {
            if (value != IsOn) Current = value ? State.Fighting : State.None;
        }
    }

    /// <summary>Against whom the fight would go on: null when there is none, or when it is done.</summary>
    public int? ActiveTargetKind => Current is State.Requested or State.Fighting ? TargetKind : null;

    /// <summary>The same, also while something comes between.</summary>
    public int? PendingTargetKind => IsPaused ? TargetKind : ActiveTargetKind;

    public bool IsPaused => Current == State.Paused;

    /// <summary>Against one kind of monster or with -1 against all.</summary>
    public void Start(int kind, bool isForce) => Start(kind, isForce, null);

    private void Start(int kind, bool isForce, Point? center)
    {
        if (!scene.EnableChangMap || !SystemHelpMgr.CanAutoFight())
            return;
        if (scene.Leader is not { VLife: > 0 } leader || GScene.OnLeaderPreMove())
            return;
        if (Global.CurrentSceneUIClass is SceneUIClasses.ShuiJingHuanJing or SceneUIClasses.MengZhanCaiJiCopy
            or SceneUIClasses.TianTi or SceneUIClasses.HuanYingSiYuan)
            return;
        if (Global.CurrentSceneUIClass == SceneUIClasses.LinHaiChengZhan)
        {
            Super.HintMainText(Global.GetLang("王都神殿无法自动战斗"));
            return;
        }
        scene.CancelAutoFindRoad(true);
        // Whom frost or a web holds begins as soon as he is free.
        if (Global.IsDongJieSprite(leader, isForce))
        {
            if (!IsOn)
            {
                TargetKind = kind;
                Current = State.Paused;
                _resumeAt = GameTime.Time;
                _pausedMap = scene.MapCode;
                _pausedPoint = center;
            }
            return;
        }
        if (leader.Action != GActions.Magic) scene.StopHere(leader);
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

    /// <summary>The server has answered. Meanwhile the player may have sent the leader elsewhere.</summary>
    public void OnServerReply(bool isStarted)
    {
        if (!isStarted || Current == State.Requested) Global.Data.AutoFightData!.Fighting = isStarted;
        scene.AddAutoFightDeco();
    }

    /// <summary>What the fight was for is done, or lies behind him.</summary>
    public void Finish()
    {
        scene.Steering.ForgetFight();
        if (Current == State.Fighting)
        {
            Current = State.Ending;
            _resumeAt = GameTime.Time + LootDropTime;
        }
        else if (Current != State.Ending) Current = State.None;
    }

    /// <summary>Nobody else is looked for any more. Ends the fight, if nothing more can fall.</summary>
    public bool CheckFinished()
    {
        if (Current == State.Ending && GameTime.Time >= _resumeAt) End(0, true);
        return Current != State.Fighting;
    }

    /// <summary>He turns to something else: it ends, also when it only rests.</summary>
    internal void Abandon() => End(0, false, State.None);

    /// <summary>The player wants no more of it, whatever comes between.</summary>
    public void Stop()
    {
        End(0, true, State.None);
        scene.Steering.ForgetFight();
    }

    /// <summary>Tells the server why.</summary>
    /// <param name="stand">The leader stops; else whoever ends it moves him on.</param>
    public void End(int reason, bool stand) => End(reason, stand, IsPaused ? State.Paused : State.None);

    private void End(int reason, bool stand, State next)
    {
        scene.EnablePickUp = false;
        scene.mCurrentState = null;
        var wasOn = IsOn;
        Current = next;
        if (!wasOn)
            return;
        GameInstance.Game.SpriteAutoFight(StopCommand, reason);
        scene.AttackQueue.Cancel();
        scene.AttackingSprite = null;
        if (stand && scene.Leader is { } leader) scene.StopHere(leader);
    }

    /// <summary>Something comes between, for so many seconds or until the fight is told to go on. Of two such things the longer one counts.</summary>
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
        End(0, false, PendingTargetKind != null ? State.Paused : State.None);
    }

    /// <summary>Nothing is between any more, unless he is in another land or on his way. Who still cannot fight tries again with each step.</summary>
    public void Resume()
    {
        if (!IsPaused)
            return;
        _resumeAt = GameTime.Time;
        var isFree = scene.MapCode == _pausedMap && !Global.HasRoute;
        if (isFree) Start(TargetKind, false, _pausedPoint);
        else Current = State.None;
    }

    /// <summary>The server has put him here. Elsewhere it begins anew, now or after what is between.</summary>
    public void OnTeleported(bool isOtherMap)
    {
        var isOngoing = ActiveTargetKind != null;
        if (isOngoing) Pause();
        if (isOtherMap) _pausedPoint = null;
        if (isOngoing) Resume();
    }

    public void Step()
    {
        if (GameTime.Time >= _resumeAt) Resume();
    }
}
