namespace ZaVidaRideva.GameEngine.Scene;

// Routes over several maps by areas. An area is the part of a map that can be reached without a gate.
public partial class GScene
{
    private const int KeysPerMap = 1000;

    /// <summary>Returns the area of a place on this map, or 0 if it cannot be reached from any gate.</summary>
    public int FindPosArea(int mapCode, Point pos) => AreaOf(mapCode, gate => IsCanGo(gate.TeleportPos, pos));

    /// <summary>Returns the area of a place on another map, or 0 if no gate can be reached from it.</summary>
    public static int FindPosArea(int mapCode, GMapData mapData, Point pos) =>
        AreaOf(mapCode, gate => FindPath(GSpriteTypes.Leader, CellOf(pos), CellOf(gate.TeleportPos), mapData) != null);

    /// <summary>Returns the legs from the leader to a place; empty if there is no route.</summary>
    public List<RoadItem> FindAutoRoadItems(int toMap, int toArea, int fromMap, int fromArea, Point pos)
    {
        if (toMap == fromMap && LeaderIsCanGo(pos))
            return [new RoadItem { MapID = toMap, ToPos = pos }];
        var route = FindTellItem(fromMap, fromArea, toMap, toArea)
            .ConvertAll(static gate => new RoadItem { MapID = gate.ToMapID, ToPos = gate.TeleportPos, TeleportKey = gate.TeleportKey });
        if (route.Count > 0) route.Add(new RoadItem { MapID = toMap, ToPos = pos, TeleportKey = -1 });
        return route;
    }

    public List<RoadItem> FindAutoRoadItems(int toMap, int toArea, Point pos, int fromArea) =>
        FindAutoRoadItems(toMap, toArea, MapCode, fromArea, pos);

    /// <summary>Returns the gates between two areas in walking order, each with the map on which it stands.</summary>
    public static List<TeleportItem> FindTellItem(int fromMap, int fromArea, int toMap, int toArea) =>
        new GateRouteFinder(fromMap, fromArea).Find(toMap, toArea);

    /// <summary>Returns the gates of an area.</summary>
    public static List<TeleportItem> FindEndTellItems(int map, int area) => Global.GatesOf(map).FindAll(gate => gate.Area == area);

    /// <summary>Returns the gate from one map to another, or null.</summary>
    public static TeleportItem? GetTeleport(int fromMap, int toMap) => Global.GatesOf(fromMap).Find(gate => gate.ToMapID == toMap);

    /// <summary>Returns the other end of a gate within a map, or null.</summary>
    public static TeleportItem? GetTeleport(int map, string? tip, int key) =>
        Global.GatesOf(map).Find(gate => gate.Tip == tip && gate.TeleportKey != key);

    /// <summary>Returns a gate as part of a route, with the map on which it stands.</summary>
    public static TeleportItem CopyTell(TeleportItem gate, int map) => new(map, gate.TeleportPos, gate.Tip, gate.TeleportKey);

    /// <summary>Starts a route to a place in a known area.</summary>
    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int area, int taskID) =>
        StartRoute(mapCode, pos, offset, ToArrivalAction(action, taskID),
            place => FindAutoRoadItems(mapCode, area, MapCode, FindPosArea(MapCode, Leader!.Coordinate), place));

    /// <summary>Returns a number that identifies a gate among those of all maps.</summary>
    public static int GetTellKey(TeleportItem gate, int map) => gate.TeleportKey + map * KeysPerMap;

    /// <summary>Returns a number that identifies the area of a gate among those of all maps.</summary>
    public static int GetAreaKey(TeleportItem gate, int map) => gate.Area + map * KeysPerMap;

    private static int AreaOf(int mapCode, Predicate<TeleportItem> isReached) => Global.GatesOf(mapCode).Find(isReached)?.Area ?? 0;
}
