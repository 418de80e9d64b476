namespace ZaVidaRideva.GameEngine.Logic;

// Routes over several maps, gate by gate. They need no areas: what the leader cannot walk to is reached by gates within the map.
public static partial class Global
{
    private const int EndOfRoad = -1;

    /// <summary>The legs to a place; none when there is no way.</summary>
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

    /// <summary>The same without a look at the ground, for following somebody who keeps moving.</summary>
    public static List<RoadItem> FindAutoRoadItemsEx(int toMap, Point pos)
    {
        if (toMap == CurrentMapCode)
            return [new RoadItem { MapID = toMap, ToPos = pos }];
        var road = new List<RoadItem>();
        FintRoadItems(CurrentMapCode, toMap, pos, road, []);
        return road;
    }

    /// <summary>Adds the legs from one map to a place of another: through as few gates as possible, and through no map that the leader may not enter.</summary>
    public static bool FintRoadItems(int current, int toMap, Point pos, List<RoadItem> road, HashSet<int> visited)
    {
        var ways = new Queue<(int Map, List<RoadItem> Legs)>([(current, [])]);
        visited.Add(current);
        while (ways.TryDequeue(out var way))
            foreach (var gate in GatesOf(way.Map))
            {
                if (!visited.Add(gate.ToMapID) || gate.ToMapID != toMap && !MayPass(gate.ToMapID))
                    continue;
                List<RoadItem> legs = [.. way.Legs, Leg(way.Map, gate)];
                if (gate.ToMapID == toMap)
                {
                    road.AddRange(legs);
                    road.Add(new RoadItem { MapID = toMap, ToPos = pos, TeleportKey = EndOfRoad });
                    return true;
                }
                ways.Enqueue((gate.ToMapID, legs));
            }
        return false;
    }

    /// <summary>Adds the legs to a place of this map that one cannot walk to, through gates that lead from part to part of it.</summary>
    public static void FillCurrentMapRoadItems(Point pos, List<RoadItem> road)
    {
        var way = new Stack<TeleportItem>();
        FindCurrentMapTeletem(new TeleportItem(CurrentMapCode, pos, "", EndOfRoad), way, GatesOf(CurrentMapCode));
        road.AddRange(way.Select(static goal => Leg(CurrentMapCode, goal)));
    }

    /// <summary>Puts a goal on the way, and onto it the gates of this map that one takes before, as few as possible. They leave the list.</summary>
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

    /// <summary>The gate that lands where one can walk on to a place of this map.</summary>
    public static TeleportItem? FindBaseTelItem(Point pos, List<TeleportItem> gates) =>
        gates.Find(gate => gate.ToMapID == CurrentMapCode && Data.GameScene?.IsCanGo(gate.ToMapPos, pos) == true);

    internal static bool MayPass(int map) => ConfigSettings.GetSettingMapVOByCode(map) == null || ConfigSettings.VerfyEnterMap(map, false);

    /// <summary>Those that are there for the leader.</summary>
    internal static List<TeleportItem> GatesOf(int map) =>
        Data.MapTeleportsDict.GetValueOrDefault(map)?.TeleportsList?.FindAll(gate => ConfigChuanSongMen.Instance.IsSeen(map, gate.TeleportKey)) ?? [];

    private static RoadItem Leg(int map, TeleportItem gate) => new() { MapID = map, ToPos = gate.TeleportPos, TeleportKey = gate.TeleportKey };
}
