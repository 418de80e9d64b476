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
        var road = new List<RoadItem>();
        if (toMap == CurrentMapCode)
        {
            if (scene.LeaderIsCanGo(pos)) road.Add(new RoadItem { MapID = toMap, ToPos = pos });
            else FillCurrentMapRoadItems(pos, road);
            return road;
        }
        FintRoadItems(CurrentMapCode, toMap, pos, road, []);
        if (road.Count > 0 && !scene.LeaderIsCanGo(road[0].ToPos))
        {
            var detour = new List<RoadItem>();
            FillCurrentMapRoadItems(road[0].ToPos, detour);
            if (detour.Count > 0) road.InsertRange(0, detour[..^1]);
        }
        return road;
    }

    /// <summary>Returns the legs to a place without checking whether it can be reached on foot. Used to follow a player who keeps
    /// moving.</summary>
    public static List<RoadItem> FindAutoRoadItemsEx(int toMap, Point pos)
    {
        if (toMap == CurrentMapCode)
            return [new RoadItem { MapID = toMap, ToPos = pos }];
        var road = new List<RoadItem>();
        FintRoadItems(CurrentMapCode, toMap, pos, road, []);
        return road;
    }

    /// <summary>Adds the legs from one map to a place on another, through as few gates as possible and only through maps that the leader
    /// may enter. Returns false if there is no route.</summary>
    public static bool FintRoadItems(int current, int toMap, Point pos, List<RoadItem> road, HashSet<int> visited)
    {
        var ways = new Queue<(int Map, List<RoadItem> Legs)>([(current, [])]);
        visited.Add(current);
        while (ways.TryDequeue(out var way))
            foreach (var gate in GatesOf(way.Map))
            {
                if (!visited.Add(gate.ToMapID) || gate.ToMapID != toMap && !CanEnterMap(gate.ToMapID))
                    continue;
                List<RoadItem> legs = [.. way.Legs, MakeLeg(way.Map, gate)];
                if (gate.ToMapID == toMap)
                {
                    road.AddRange(legs);
                    road.Add(new RoadItem { MapID = toMap, ToPos = pos, TeleportKey = NoGate });
                    return true;
                }
                ways.Enqueue((gate.ToMapID, legs));
            }
        return false;
    }

    /// <summary>Adds the legs to a place on this map that can only be reached through gates within the map.</summary>
    public static void FillCurrentMapRoadItems(Point pos, List<RoadItem> road)
    {
        var way = new Stack<TeleportItem>();
        FindCurrentMapTeletem(new TeleportItem(CurrentMapCode, pos, "", NoGate), way, GatesOf(CurrentMapCode));
        road.AddRange(way.Select(static goal => MakeLeg(CurrentMapCode, goal)));
    }

    /// <summary>Pushes a destination onto the stack, and above it the gates that lead there, as few as possible. Removes all gates that
    /// were tried from the list.</summary>
    public static void FindCurrentMapTeletem(TeleportItem goal, Stack<TeleportItem> way, List<TeleportItem> gates)
    {
        var ways = new Queue<List<TeleportItem>>([[goal]]);
        while (ways.TryDequeue(out var legs))
        {
            if (Data.GameScene?.LeaderIsCanGo(legs[^1].TeleportPos) == true)
            {
                legs.ForEach(way.Push);
                return;
            }
            while (FindBaseTelItem(legs[^1].TeleportPos, gates) is { } gate)
            {
                gates.Remove(gate);
                ways.Enqueue([.. legs, gate]);
            }
        }
    }

    /// <summary>Returns a gate that arrives where the leader can walk on to this place, or null.</summary>
    public static TeleportItem? FindBaseTelItem(Point pos, List<TeleportItem> gates) =>
        gates.Find(gate => gate.ToMapID == CurrentMapCode && Data.GameScene?.IsCanGo(gate.ToMapPos, pos) == true);

    internal static bool CanEnterMap(int map) => ConfigSettings.GetSettingMapVOByCode(map) == null || ConfigSettings.VerfyEnterMap(map, false);

    /// <summary>Returns the gates of a map that the leader can see.</summary>
    internal static List<TeleportItem> GatesOf(int map) =>
        Data.MapTeleportsDict.GetValueOrDefault(map)?.TeleportsList?.FindAll(gate => ConfigChuanSongMen.Instance.IsSeen(map, gate.TeleportKey)) ?? [];

    private static RoadItem MakeLeg(int map, TeleportItem gate) => new() { MapID = map, ToPos = gate.TeleportPos, TeleportKey = gate.TeleportKey };
}
