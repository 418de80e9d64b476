namespace ZaVidaRideva.GameEngine.Logic;

// Routes over several maps, gate by gate. They need no areas: parts of the current map that cannot be reached on foot are reached by gates
// within it.
public static partial class Global
{
    private const int NoGate = -1;

    /// <summary>Returns the legs to a place; empty if there is no route.</summary>
    public static List<RoadItem> FindAutoRoadItems(int toMap, Point pos)
    {
        if (Data.GameScene is not { } scene)
            return [];
        var route = new List<RoadItem>();
        if (toMap == CurrentMapCode)
        {
            if (scene.LeaderIsCanGo(pos)) route.Add(new RoadItem { MapID = toMap, ToPos = pos });
            else FillCurrentMapRoadItems(pos, route);
            return route;
        }
        FintRoadItems(CurrentMapCode, toMap, pos, route, []);
        if (route.Count > 0 && !scene.LeaderIsCanGo(route[0].ToPos))
        {
            var detour = new List<RoadItem>();
            FillCurrentMapRoadItems(route[0].ToPos, detour);
            if (detour.Count > 0) route.InsertRange(0, detour[..^1]);
        }
        return route;
    }

    /// <summary>Returns the legs to a place without checking whether it can be reached on foot. Used to follow a player who keeps
    /// moving.</summary>
    public static List<RoadItem> FindAutoRoadItemsEx(int toMap, Point pos)
    {
        if (toMap == CurrentMapCode)
            return [new RoadItem { MapID = toMap, ToPos = pos }];
        var route = new List<RoadItem>();
        FintRoadItems(CurrentMapCode, toMap, pos, route, []);
        return route;
    }

    /// <summary>Adds the legs from one map to a place on another, through as few gates as possible and only through maps that the leader
    /// may enter. Returns false if there is no route.</summary>
    public static bool FintRoadItems(int current, int toMap, Point pos, List<RoadItem> route, HashSet<int> visited)
    {
        var queue = new Queue<(int Map, List<RoadItem> Legs)>([(current, [])]);
        visited.Add(current);
        while (queue.TryDequeue(out var branch))
            foreach (var gate in GatesOf(branch.Map))
            {
                if (!visited.Add(gate.ToMapID) || gate.ToMapID != toMap && !CanEnterMap(gate.ToMapID))
                    continue;
                List<RoadItem> legs = [.. branch.Legs, MakeLeg(branch.Map, gate)];
                if (gate.ToMapID == toMap)
                {
                    route.AddRange(legs);
                    route.Add(new RoadItem { MapID = toMap, ToPos = pos, TeleportKey = NoGate });
                    return true;
                }
                queue.Enqueue((gate.ToMapID, legs));
            }
        return false;
    }

    /// <summary>Adds the legs to a place on this map that can only be reached through gates within the map.</summary>
    public static void FillCurrentMapRoadItems(Point pos, List<RoadItem> route)
    {
        var gatesOnWay = new Stack<TeleportItem>();
        FindCurrentMapTeletem(new TeleportItem(CurrentMapCode, pos, "", NoGate), gatesOnWay, GatesOf(CurrentMapCode));
        route.AddRange(gatesOnWay.Select(static goal => MakeLeg(CurrentMapCode, goal)));
    }

    /// <summary>Pushes a destination onto the stack, and above it the gates that lead there, as few as possible. Removes all gates that
    /// were tried from the list.</summary>
    public static void FindCurrentMapTeletem(TeleportItem goal, Stack<TeleportItem> gatesOnWay, List<TeleportItem> gates)
    {
        var queue = new Queue<List<TeleportItem>>([[goal]]);
        while (queue.TryDequeue(out var legs))
        {
            if (Data.GameScene?.LeaderIsCanGo(legs[^1].TeleportPos) == true)
            {
                legs.ForEach(gatesOnWay.Push);
                return;
            }
            while (FindBaseTelItem(legs[^1].TeleportPos, gates) is { } gate)
            {
                gates.Remove(gate);
                queue.Enqueue([.. legs, gate]);
            }
        }
    }

    /// <summary>Returns a gate that arrives where the leader can walk on to this place, or null.</summary>
    public static TeleportItem? FindBaseTelItem(Point pos, List<TeleportItem> gates) =>
        gates.Find(gate => gate.ToMapID == CurrentMapCode && Data.GameScene?.IsCanGo(gate.ToMapPos, pos) == true);

    internal static bool CanEnterMap(int map) =>
        ConfigSettings.GetSettingMapVOByCode(map) == null || ConfigSettings.VerfyEnterMap(map, false);

    /// <summary>Returns the gates of a map that the leader can see.</summary>
    internal static List<TeleportItem> GatesOf(int map) =>
        Data.MapTeleportsDict.GetValueOrDefault(map)?.TeleportsList?.FindAll(gate => ConfigChuanSongMen.Instance.IsSeen(map,
            gate.TeleportKey)) ?? [];

    private static RoadItem MakeLeg(int map, TeleportItem gate) =>
        new() { MapID = map, ToPos = gate.TeleportPos, TeleportKey = gate.TeleportKey };
}
