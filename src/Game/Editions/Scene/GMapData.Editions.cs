namespace Dawnmere.Game;

public sealed partial class GMapData
{
    /// <summary>Reads a map without loading its scene.</summary>
    public static GMapData Get(int mapCode, Bundle? bundle)
    {
        var map = new GMapData();
        if (!bundle.Exists())
            return map;
        LoadObstruction(map, mapCode, bundle);
        LoadMapSections(LoadMapXML(map, mapCode, bundle), map);
        LoadMapConfig(map, mapCode);
        // The scene reads the forbidden skills from the table of maps instead.
        if (XmlManager.GetGameMapSettingsXml(mapCode, "MapConfig.xml")?.ElementEx("Limits") is { } limits)
            map.LimitMagicIDs = ConvertExt.String2IntList(XmlManager.GetXElementAttributeStr(limits, "MagicIDs"), ',');
        InitTeleports(map, mapCode);
        InitGuangMus(map, mapCode);
        return map;
    }

    /// <summary>Writes the keys of all gates into the terrain grid.</summary>
    public static void InitTeleports(GMapData mapData, int mapCode)
    {
        foreach (var (gate, _) in ReadTeleports(mapCode))
            mapData.MarkTeleport(gate);
    }
}
