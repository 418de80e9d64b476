namespace ZaVidaRideva.GameEngine.Scene;

// Routes over several maps, area by area.
public partial class GScene
{
    /// <summary>The area of this map that a place lies in, 0 where no gate tells.</summary>
    public int FindPosArea(int mapCode, Point pos) => AreaOf(mapCode, gate => IsCanGo(gate.TeleportPos, pos));

    /// <summary>The same for a map that the leader is not on.</summary>
    public static int FindPosArea(int mapCode, GMapData mapData, Point pos) =>
        AreaOf(mapCode, gate => FindPath(GSpriteTypes.Leader, CellOf(pos), CellOf(gate.TeleportPos), mapData) != null);

    /// <summary>The legs from the leader to a place; none when there is no way.</summary>
    public List<RoadItem> FindAutoRoadItems(int toMap, int toArea, int fromMap, int fromArea, Point pos)
    {
        if (toMap == fromMap && LeaderIsCanGo(pos))
            return [new RoadItem { MapID = toMap, ToPos = pos }];
        var road = FindTellItem(fromMap, fromArea, toMap, toArea)
            .ConvertAll(static gate => new RoadItem { MapID = gate.ToMapID, ToPos = gate.TeleportPos, TeleportKey = gate.TeleportKey });
        if (road.Count > 0) road.Add(new RoadItem { MapID = toMap, ToPos = pos, TeleportKey = -1 });
        return road;
    }

    public List<RoadItem> FindAutoRoadItems(int toMap, int toArea, Point pos, int fromArea) => FindAutoRoadItems(toMap, toArea, MapCode, fromArea, pos);

    /// <summary>The gates between two areas in walking order, each with the map it stands on.</summary>
    public static List<TeleportItem> FindTellItem(int fromMap, int fromArea, int toMap, int toArea) =>
        new GateRouteFinder(fromMap, fromArea).Find(toMap, toArea);

    /// <summary>The gates of an area.</summary>
    public static List<TeleportItem> FindEndTellItems(int map, int area) => Global.GatesOf(map).FindAll(gate => gate.Area == area);

    /// <summary>The gate from one map to another.</summary>
    public static TeleportItem? GetTeleport(int fromMap, int toMap) => Global.GatesOf(fromMap).Find(gate => gate.ToMapID == toMap);

    /// <summary>The other end of a gate within a map.</summary>
    public static TeleportItem? GetTeleport(int map, string? tip, int key) => Global.GatesOf(map).Find(gate => gate.Tip == tip && gate.TeleportKey != key);

    /// <summary>A gate as a leg of a road: with the map that it stands on.</summary>
    public static TeleportItem CopyTell(TeleportItem gate, int map) => new(map, gate.TeleportPos, gate.Tip, gate.TeleportKey);

    private static int AreaOf(int mapCode, Predicate<TeleportItem> isReached) => Global.GatesOf(mapCode).Find(isReached)?.Area ?? 0;
}
