namespace Dawnmere.Game;

/// <summary>Finds a chain of gates between two areas of the world, from its end backwards. Areas of one map are parted by
/// something that only a gate leads past.</summary>
internal sealed class GateRouteFinder(int startMap, int startArea)
{
    // Gates from which the start cannot be reached, so that an unreachable goal is known at once.
    private readonly HashSet<(int Map, TeleportItem Gate)> _seen = [];

    /// <summary>The gates in walking order, each with the map it stands on; none when there is no way, or none is needed.</summary>
    public List<TeleportItem> Find(int toMap, int toArea)
    {
        if ((toMap, toArea) == (startMap, startArea))
            return [];
        foreach (var gate in GScene.FindEndTellItems(toMap, toArea))
            if (_seen.Add((toMap, gate)) && Lead(toMap, gate) is { } chain)
                return chain;
        return [];
    }

    /// <summary>The chain that ends where a gate of a map arrives from.</summary>
    private List<TeleportItem>? Lead(int map, TeleportItem gate)
    {
        var before = gate.ToMapID;
        var partner = map == before ? GScene.GetTeleport(map, gate.Tip, gate.TeleportKey) : GScene.GetTeleport(before, map);
        if (partner == null || before != startMap && !Global.MayPass(before))
            return null;
        var step = GScene.CopyTell(partner, before);
        if (before == startMap && partner.Area == startArea)
            return [step];
        foreach (var entry in GScene.FindEndTellItems(before, partner.Area))
            if (_seen.Add((before, entry)) && Lead(before, entry) is { } chain)
            {
                chain.Add(step);
                return chain;
            }
        return null;
    }
}
