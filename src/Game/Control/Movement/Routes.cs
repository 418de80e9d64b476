namespace Dawnmere.Game;

/// <summary>A gate on a map, and where it leads. Places are in cm.</summary>
public class TeleportItem
{
    public int TeleportKey { get; set; }
    public Point TeleportPos { get; set; }
    public int ToMapID { get; set; }
    public Point ToMapPos { get; set; }
    public string? Tip { get; set; }
    public int Area { get; set; }

    public TeleportItem()
    {
    }

    public TeleportItem(int toMapId, Point teleportPos, string? tip, int teleportKey)
    {
        ToMapID = toMapId;
        TeleportPos = teleportPos;
        Tip = tip;
        TeleportKey = teleportKey;
    }
}

/// <summary>The gates of one map.</summary>
public class MapTeleports
{
    public int MapID { get; set; }
    public List<TeleportItem>? TeleportsList { get; set; }
}

/// <summary>One leg of a route: walk to a place on a map, then take the gate there, if there is one.</summary>
public class RoadItem
{
    public int MapID { get; set; }
    public Point ToPos { get; set; }

    /// <summary>Key of the gate. Values below 10 mean that the route ends here.</summary>
    public int TeleportKey { get; set; }
}
