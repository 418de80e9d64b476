namespace Dawnmere.Game;

/// <summary>Why the leader's route pauses: it waits for information about the dungeon behind a gate, for the player's answer to a question,
/// or for the next map.</summary>
public enum TravelPause { None, DungeonInfo, PlayerAnswer, MapChange }

/// <summary>Auto-travel of the leader: the legs of his route, the action at its end, and why it pauses.
/// <see cref="GScene.CancelAutoFindRoad"/> ends a route and also updates the display.</summary>
public sealed class AutoTravel
{
    /// <summary>Never empty. Null without a route, and during a short walk that was not interrupted.</summary>
    public List<RoadItem>? Legs { get; private set; }

    public RoadItem? Goal => Legs?[^1];

    /// <summary>Runs at the end of the walk or route.</summary>
    public ArrivalAction ArrivalAction { get; internal set; } = ArrivalAction.None;

    public TravelPause Pause { get; private set; }

    private object? _openQuestion;

    /// <summary>Whether a teleport is under way. The route then resumes with the leg that begins on the arrival map.</summary>
    public bool IsTeleporting { get; internal set; }

    /// <summary>Whether the route is only a short walk that was interrupted and resumes later. Any other action of the player replaces
    /// it.</summary>
    public bool IsShortWalk { get; internal set; }

    /// <summary>Index of the next leg in <see cref="Legs"/>.</summary>
    public int NextLegIndex { get; internal set; }

    /// <summary>The leg that the leader is walking, or null if none has started.</summary>
    public RoadItem? CurrentLeg { get; private set; }

    /// <summary>Replaces the current route and closes its open question. A map change that is under way continues.</summary>
    public void Begin(ArrivalAction arrivalAction, List<RoadItem>? legs = null)
    {
        var isAsked = Pause == TravelPause.PlayerAnswer;
        ArrivalAction = arrivalAction;
        Legs = legs;
        NextLegIndex = 0;
        CurrentLeg = null;
        IsTeleporting = false;
        IsShortWalk = false;
        if (Pause != TravelPause.MapChange) Pause = TravelPause.None;
        if (isAsked) UIManager.Close(UIDefine.eMessageBox);
    }

    public void End() => Begin(ArrivalAction.None);

    /// <summary>Pauses the route, or resumes it with <see cref="TravelPause.None"/>.</summary>
    public void PauseFor(TravelPause pause) => Pause = pause;

    /// <summary>Pauses the route for a question to the player.</summary>
    /// <returns>A function that tells whether this question is still open, so that a late answer is ignored.</returns>
    public Func<bool> AskPlayer()
    {
        var request = new object();
        Pause = TravelPause.PlayerAnswer;
        _openQuestion = request;
        return () => Pause == TravelPause.PlayerAnswer && _openQuestion == request;
    }

    /// <summary>Starts the next leg that begins on this map, and returns it; null if there is none. Skips legs if a gate or the server has
    /// taken the leader ahead.</summary>
    public RoadItem? StartNextLeg(int map)
    {
        if (Legs?.Skip(NextLegIndex).FirstOrDefault(leg => leg.MapID == map) is not { } next)
            return null;
        NextLegIndex = Legs.IndexOf(next) + 1;
        return CurrentLeg = next;
    }

    /// <summary>Lets the leader start his current leg again, because he was stopped or moved. While he waits at a gate the leg counts as
    /// finished.</summary>
    public void RestartLeg()
    {
        if (CurrentLeg != null && Pause is not (TravelPause.DungeonInfo or TravelPause.PlayerAnswer))
            NextLegIndex = Legs!.IndexOf(CurrentLeg);
    }

    /// <summary>Called when the leader has arrived on a map. Ends the current leg, the pause and the teleport.</summary>
    public void FinishLeg() => (CurrentLeg, Pause, IsTeleporting) = (null, TravelPause.None, false);

    /// <summary>Whether this gate may take the leader, because the route leads through it or ends in it. He walks past all other
    /// gates.</summary>
    public bool UsesGate(int map, int gate) =>
        Legs?.Exists(leg => leg.MapID == map && (leg.TeleportKey == gate || EndsInGate(leg, gate))) == true;

    private bool EndsInGate(RoadItem leg, int gate) =>
        leg == Goal && !ArrivalAction.IsFollowing && !ArrivalAction.StopsAtGate && GScene.GateKeyAt(GScene.CellOf(leg.ToPos)) == gate;
}
