namespace Dawnmere.Game;

/// <summary>What the leader waits for: news of how it stands behind the gate, the player's answer whether he still goes in, or the passage to another place.
/// Only for that the world stands still.</summary>
public enum TravelPause { None, DungeonInfo, PlayerAnswer, MapChange }

/// <summary>
/// Where the leader goes by himself, leg by leg and gate by gate, what for, and what he waits for. <see cref="GScene.CancelAutoFindRoad"/> ends
/// a route, whatever the reason, and tells those who show it.
/// </summary>
public sealed class AutoTravel
{
    /// <summary>At least one; null while he walks only within sight, or not at all.</summary>
    public List<RoadItem>? Legs { get; private set; }

    public RoadItem? Goal => Legs?[^1];

    /// <summary>What he does where the way ends.</summary>
    public ArrivalAction ArrivalAction { get; internal set; } = ArrivalAction.None;

    public TravelPause Pause { get; private set; }

    private object? _question;

    /// <summary>The server takes the leader on: he is on whatever leg begins where he arrives.</summary>
    public bool Leaps { get; internal set; }

    /// <summary>Something has stopped him on a walk within sight, which became a leg by that. Whatever else the player wants takes its place.</summary>
    public bool IsWalk { get; internal set; }

    /// <summary>The leg that comes next, by its place in the list.</summary>
    public int Next { get; internal set; }

    /// <summary>The leg that the leader walks; null until he sets out on it.</summary>
    public RoadItem? Walked { get; private set; }

    /// <summary>Whatever he was about before gives way, and what he is asked about it goes. Only a passage to another place cannot be taken back.</summary>
    public void Begin(ArrivalAction errand, List<RoadItem>? legs = null)
    {
        var isAsked = Pause == TravelPause.PlayerAnswer;
        ArrivalAction = errand;
        Legs = legs;
        Next = 0;
        Walked = null;
        Leaps = false;
        IsWalk = false;
        if (Pause != TravelPause.MapChange) Pause = TravelPause.None;
        if (isAsked) UIManager.Close(UIDefine.eMessageBox);
    }

    public void End() => Begin(ArrivalAction.None);

    /// <summary>He waits, or with <see cref="TravelPause.None"/> goes on.</summary>
    public void PauseFor(TravelPause why) => Pause = why;

    /// <summary>He waits for the player's answer.</summary>
    /// <returns>Whether an answer is still one to this question: it may have gone, or another one stand in its place.</returns>
    public Func<bool> AskPlayer()
    {
        var question = new object();
        Pause = TravelPause.PlayerAnswer;
        _question = question;
        return () => Pause == TravelPause.PlayerAnswer && _question == question;
    }

    /// <summary>Takes the next leg that begins on this map; null when none leads on from here. A gate may take him while he is sent back to it,
    /// or the server past all of them.</summary>
    public RoadItem? SetOut(int map)
    {
        if (Legs?.Skip(Next).FirstOrDefault(leg => leg.MapID == map) is not { } next)
            return null;
        Next = Legs.IndexOf(next) + 1;
        return Walked = next;
    }

    /// <summary>Something has stopped the leader on his leg, or put him elsewhere: he begins it again. Who waits before a gate has walked it.</summary>
    public void GoBack()
    {
        if (Walked != null && Pause is not (TravelPause.DungeonInfo or TravelPause.PlayerAnswer)) Next = Legs!.IndexOf(Walked);
    }

    /// <summary>Behind a gate the leg that led there is done, on whatever map it ends, and a leap that came too late.</summary>
    public void Arrive() => (Walked, Pause, Leaps) = (null, TravelPause.None, false);

    /// <summary>Only the gates of the route take the leader on, and one in which it ends, unless somebody waits for him there
    /// or he has still to say whether he goes in. He walks past all others.</summary>
    public bool Opens(int map, int gate) => Legs?.Exists(leg => leg.MapID == map && (leg.TeleportKey == gate || EndsInside(leg, gate))) == true;

    private bool EndsInside(RoadItem leg, int gate) =>
        leg == Goal && !ArrivalAction.Follows && !ArrivalAction.StaysBefore && GScene.GateKeyAt(GScene.CellOf(leg.ToPos)) == gate;
}
