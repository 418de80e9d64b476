namespace Dawnmere.Game;

/// <summary>
/// Where the leader walks by himself, leg by leg and gate by gate. <see cref="GScene.CancelAutoFindRoad"/> ends it, whatever the
/// reason, and tells those who show it.
/// </summary>
/// <param name="legs">At least one.</param>
public sealed class Route(List<RoadItem> legs)
{
    public List<RoadItem> Legs => legs;

    public RoadItem Goal => legs[^1];

    /// <summary>How far from the goal the scripts want it to end.</summary>
    public int Offset { get; set; }

    /// <summary>The scripts count here.</summary>
    public int CancelNum { get; set; }

    /// <summary>The server takes the leader on: he is on whatever leg begins where he arrives.</summary>
    public bool Leaps { get; set; }

    /// <summary>The leg that comes next, by its place in the list.</summary>
    public int Next { get; set; }

    /// <summary>The leg that the leader walks; null until he sets out on it.</summary>
    public RoadItem? Walked { get; private set; }

    /// <summary>Takes the next leg; null when none leads on from this map.</summary>
    public RoadItem? SetOut(int map)
    {
        if (Leaps && legs.FindIndex(leg => leg.MapID == map) is >= 0 and var first) Next = first;
        if (legs.ElementAtOrDefault(Next) is not { } leg || leg.MapID != map)
            return null;
        Next++;
        return Walked = leg;
    }

    /// <summary>Something has stopped the leader on his leg, or put him elsewhere: he begins it again.</summary>
    public void GoBack()
    {
        if (Walked != null) Next = legs.IndexOf(Walked);
    }

    /// <summary>Behind a gate the leg that led there is done, on whatever map it ends.</summary>
    public void Arrive() => Walked = null;

    /// <summary>Only the gates of the route take the leader on, and one in which it ends. He walks past all others.</summary>
    public bool Opens(int map, int gate) => legs.Exists(leg => leg.MapID == map && (leg.TeleportKey == gate || leg == Goal && GScene.GateKeyAt(GScene.CellOf(leg.ToPos)) == gate));
}
