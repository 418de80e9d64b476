namespace Dawnmere.Game;

/// <summary>
/// Whether the leader fights by himself. What comes between lets his fight rest; it goes on as soon as it can, unless it is done meanwhile or
/// the player wants something else.
/// </summary>
public sealed class AutoFight(GScene scene)
{
    /// <summary>The server has to agree to what is asked for. While a fight ends nobody else is looked for, only what has fallen is picked up.</summary>
    private enum State { None, Asked, Fighting, Resting, Ending }

    private const int Begins = 1, Ends = 3;

    /// <summary>Seconds in which what the last foe leaves comes to the ground.</summary>
    private const double FallingSpan = 1;

    /// <summary>While it rests it still shows: the player may want to end it.</summary>
    private State _state
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value == State.Resting) scene.AddAutoFightDeco();
            else if (value == State.None) scene.RemoveAutoFightDeco();
        }
    }

    /// <summary>Until when it rests, or something may still fall.</summary>
    private double _until;

    /// <summary>Where it rests. In another land he has another one before him.</summary>
    private int _land;

    /// <summary>Where the one that rests began: who waits before a boss has not been sent to it. Null when it begins where he stands then.</summary>
    private Point? _place;

    /// <summary>The kind that the fight began for, -1 for all. Where none of it is left all others are looked for, but what comes between does not make it another fight.</summary>
    public int Purpose { get; private set; } = -1;

    public bool IsOn
    {
        get => _state is State.Fighting or State.Ending;
        internal set
        {
            if (value != IsOn) _state = value ? State.Fighting : State.None;
        }
    }

    /// <summary>Against whom the fight would go on: null when there is none, or when it is done.</summary>
    public int? Ongoing => _state is State.Asked or State.Fighting ? Purpose : null;

    /// <summary>The same, also while something comes between.</summary>
    public int? Unfinished => IsResting ? Purpose : Ongoing;

    public bool IsResting => _state == State.Resting;

    /// <summary>Against one kind of monster or with -1 against all.</summary>
    public void Begin(int kind, bool isForce) => Begin(kind, isForce, null);

    private void Begin(int kind, bool isForce, Point? place)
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
            if (!IsOn) (Purpose, _state, _until, _land, _place) = (kind, State.Resting, GameTime.Time, scene.MapCode, place);
            return;
        }
        if (leader.Action != GActions.Magic) scene.StopHere(leader);
        if (leader.Action is GActions.Zuoxia or GActions.Shuijiao) scene.InstantStand(leader.Direction);
        if (leader.Action is not (GActions.Magic or GActions.Attack or GActions.Stand)) leader.Action = GActions.Stand;
        if (IsOn)
            return;
        GScene.StartHeroAutoFight(scene.MapCode);
        Purpose = kind;
        _state = State.Asked;
        scene.LookAnew(kind);
        var settings = Global.Data.AutoFightData!;
        (settings.FightPoint, settings.FightStartTicks, settings.IsGoingBackOnOutOfRange) = (place ?? leader.Coordinate, Global.GetCorrectLocalTime(), false);
        GameInstance.Game.SpriteAutoFight(Begins, Global.GetAutoGetThingsFlag(settings));
    }

    /// <summary>The server has answered. Meanwhile the player may have sent the leader elsewhere.</summary>
    public void Hear(bool isBegun)
    {
        if (!isBegun || _state == State.Asked) Global.Data.AutoFightData!.Fighting = isBegun;
        scene.AddAutoFightDeco();
    }

    /// <summary>What the fight was for is done, or lies behind him.</summary>
    public void Finish()
    {
        scene.Steering.ForgetFight();
        if (_state == State.Fighting) (_state, _until) = (State.Ending, GameTime.Time + FallingSpan);
        else if (_state != State.Ending) _state = State.None;
    }

    /// <summary>Nobody else is looked for any more. Ends the fight, if nothing more can fall.</summary>
    public bool IsFinished()
    {
        if (_state == State.Ending && GameTime.Time >= _until) End(0, true);
        return _state != State.Fighting;
    }

    /// <summary>He turns to something else: it ends, also when it only rests.</summary>
    internal void Leave() => End(0, false, State.None);

    /// <summary>The player wants no more of it, whatever comes between.</summary>
    public void Stop()
    {
        End(0, true, State.None);
        scene.Steering.ForgetFight();
    }

    /// <summary>Tells the server why.</summary>
    /// <param name="stand">The leader stops; else whoever ends it moves him on.</param>
    public void End(int why, bool stand) => End(why, stand, IsResting ? State.Resting : State.None);

    private void End(int why, bool stand, State next)
    {
        scene.EnablePickUp = false;
        scene.mCurrentState = null;
        var wasOn = IsOn;
        _state = next;
        if (!wasOn)
            return;
        GameInstance.Game.SpriteAutoFight(Ends, why);
        scene.Attack.End();
        scene.AttackingSprite = null;
        if (stand && scene.Leader is { } leader) scene.StopHere(leader);
    }

    /// <summary>Something comes between, for so many seconds or until the fight is told to go on. Of two such things the longer one counts.</summary>
    public void Rest(double seconds = double.PositiveInfinity)
    {
        var until = GameTime.Time + seconds;
        if (IsResting) _until = Math.Max(_until, until);
        else if (Ongoing != null) (_until, _land, _place) = (until, scene.MapCode, Global.Data.AutoFightData!.FightPoint);
        End(0, false, Unfinished != null ? State.Resting : State.None);
    }

    /// <summary>Nothing is between any more, unless he is in another land or on his way. Who still cannot fight tries again with each step.</summary>
    public void GoOn()
    {
        if (!IsResting)
            return;
        _until = GameTime.Time;
        var isFree = scene.MapCode == _land && !Global.HasRoute;
        if (isFree) Begin(Purpose, false, _place);
        else _state = State.None;
    }

    /// <summary>The server has put him here. Elsewhere it begins anew, now or after what is between.</summary>
    public void MoveHere(bool isElsewhere)
    {
        var isOngoing = Ongoing != null;
        if (isOngoing) Rest();
        if (isElsewhere) _place = null;
        if (isOngoing) GoOn();
    }

    public void Step()
    {
        if (GameTime.Time >= _until) GoOn();
    }
}
