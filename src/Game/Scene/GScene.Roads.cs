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
        new RoadPlan(Global.Data.MapTeleportsDict, fromMap, fromArea).Find(toMap, toArea);

    private static int AreaOf(int mapCode, Predicate<TeleportItem> isReached) =>
        Global.Data.MapTeleportsDict.GetValueOrDefault(mapCode)?.TeleportsList?.Find(isReached)?.Area ?? 0;
}
