namespace Dawnmere.Game;

/// <remarks>Portals of all maps, for routes between them.</remarks>
public partial class BasePlayZone
{
    public static void InitMapTeleportsList()
    {
        var maps = Global.Data.MapTeleportsDict;
        maps.Clear();
        foreach (var code in ConfigSettings.GetSettingsMapVODict().Keys)
            maps[code] = InitMapTeleports(code);
        // The table also contains portals that are already in the files of the maps.
        foreach (var gate in ConfigMapTeleports.Instance.DictMapTeleportsVOCfg.Values)
            if (maps.TryGetValue(gate.MapCode, out var map)
                && !map.TeleportsList!.Exists(known => known.TeleportPos == new Point(gate.X, gate.Y)))
                map.TeleportsList!.Add(new TeleportItem(gate.To, new Point(gate.X, gate.Y), null, -1)
                {
                    ToMapPos = new Point(gate.ToX, gate.ToY),
                });
    }

    /// <summary>Reads the portals from the map's own file.</summary>
    public static MapTeleports InitMapTeleports(int mapCode)
    {
        var gates = Global.GetGameMapSettingsXml(mapCode, "teleports.xml")?.ElementsList("Teleport") ?? [];
        return new MapTeleports
        {
            MapID = mapCode,
            TeleportsList = gates.ConvertAll(static gate =>
                new TeleportItem(Number(gate, "To"), Place(gate, "X", "Y"), gate.GetAttributeStr("Tip"), Number(gate, "Key"))
                {
                    ToMapPos = Place(gate, "ToX", "ToY"),
                    Area = Number(gate, "Area"),
                }),
        };

        static int Number(XElement gate, string name) => gate.GetAttributeInt(name, -1);

        static Point Place(XElement gate, string x, string y) => new(Number(gate, x), Number(gate, y));
    }
}
