namespace Dawnmere.Game;

/// <summary>Finds a chain of gates between two areas, from the destination back to the start. An area is the part of a map that can be
/// reached without a gate.</summary>
internal sealed class GateRouteFinder(int startMap, int startArea)
{
    // Gates that were already tried, so that an unreachable destination is detected quickly.
    private readonly HashSet<(int Map, TeleportItem Gate)> _visited = [];

    /// <summary>Returns the gates in walking order, each with the map on which it stands; empty if there is no route or none is
    /// needed.</summary>
    public List<TeleportItem> Find(int toMap, int toArea)
    {
        if ((toMap, toArea) == (startMap, startArea))
            return [];
        foreach (var gate in GScene.FindEndTellItems(toMap, toArea))
            if (_visited.Add((toMap, gate)) && FindChainTo(toMap, gate) is { } chain)
                return chain;
        return [];
    }

    /// <summary>Returns the chain of gates that arrives at this gate from its other side, or null.</summary>
    private List<TeleportItem>? FindChainTo(int map, TeleportItem gate)
    {
        var before = gate.ToMapID;
        var partner = map == before ? GScene.GetTeleport(map, gate.Tip, gate.TeleportKey) : GScene.GetTeleport(before, map);
        if (partner == null || before != startMap && !Global.CanEnterMap(before))
            return null;
        var step = GScene.CopyTell(partner, before);
        if (before == startMap && partner.Area == startArea)
            return [step];
        foreach (var entry in GScene.FindEndTellItems(before, partner.Area))
            if (_visited.Add((before, entry)) && FindChainTo(before, entry) is { } chain)
            {
                chain.Add(step);
                return chain;
            }
        return null;
    }
}
