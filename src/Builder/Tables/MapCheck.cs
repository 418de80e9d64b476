using System.Xml.Linq;
using Dawnmere.Game;
using Server.Data;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Walks through the maps as a player would, and finds where he could not stand, where he never comes, and from where he finds no way back.</summary>
internal sealed class MapCheck(SourceFolder content, BuildReport report)
{
    private const int Cell = 100, NearTheGate = 1200, Arena = 2500;

    private readonly Dictionary<string, WalkableArea?> _lands = [];

    /// <summary>False when the map has no row in Settings, or no drawing of its cells.</summary>
    public bool Knows(string map) => Land(map) != null;

    public void Check(string file)
    {
        var map = Path.GetFileNameWithoutExtension(file);
        var things = content.Read($"maps/{map}.xml")!;
        foreach (var thing in things.Descendants().Where(static thing => thing.Name.LocalName is "NPC" or "Monster" or "Teleport"))
            if (PlaceOf(file, thing, "X", "Y", map) is { } place && thing.Name == "Monster")
            {
                CheckRoom(file, thing, map, place);
                CheckGates(file, thing, things, place);
            }
        if ((string?)things.Attribute("Safe") is not (null or "true" or "false"))
            report.Error(file, things, "Safe: a map is safe, true, or not, false");
        // Its number is written into the cells below it: smaller and larger ones mean other things there.
        var keys = new HashSet<string?>();
        foreach (var gate in things.Descendants("Teleport"))
            if ((string?)gate.Attribute("Key") is not { Length: 2 } key || !int.TryParse(key, out var number) || number < 10 || !keys.Add(key))
                report.Error(file, gate, "Key: a gate has a number from 10 to 99 that no other gate of its map has");
        foreach (var gate in things.Descendants("Teleport"))
            if ((string?)gate.Attribute("To") is { } target && Knows(target) && PlaceOf(file, gate, "ToX", "ToY", target) is { } arrival && target != map)
                CheckReturn(file, gate, map, target, arrival);
        foreach (var curtain in things.Descendants("Item")) CheckCurtain(file, curtain, map);
    }

    /// <summary>A quest that sends somebody to a place must not ask for the impossible.</summary>
    public void CheckQuests()
    {
        foreach (var quest in content.Read("tables/SystemTasks.xml")?.Elements() ?? [])
            foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
                if (((string?)quest.Attribute("TargetPos" + goal))?.Split(',') is [var x, var y] && (string?)quest.Attribute("TargetMapCode" + goal) is { } map
                    && Land(map) is { } land && !land.Around((int)CellParser.ParseDouble(x), (int)CellParser.ParseDouble(y), quest.Whole("TargetFrom" + goal) ?? TaskData.DefaultFindRadius)
                    .Any())
                    report.Error(content.At("tables/SystemTasks.xml"), quest, $"nobody comes near {x}, {y} of the map {map}");
    }

    /// <summary>The place that two columns name, if one can stand there and come there.</summary>
    private (int X, int Y)? PlaceOf(string file, XElement thing, string columnX, string columnY, string map)
    {
        if (!int.TryParse((string?)thing.Attribute(columnX), out var x) || !int.TryParse((string?)thing.Attribute(columnY), out var y))
            report.Error(file, thing, $"{columnX} and {columnY} are centimetres");
        else if (Land(map) is not { } land)
            return null;
        else if (!land.IsFree(x, y))
            report.Error(file, thing, $"nobody can stand at {x}, {y} of the map {map}");
        else if (!land.IsReached(x, y))
            report.Error(file, thing, $"no way leads to {x}, {y} of the map {map}");
        else
            return (x, y);
        return null;
    }

    private void CheckRoom(string file, XElement camp, string map, (int X, int Y) place)
    {
        var count = camp.Whole("Num") ?? 0;
        var radius = camp.Whole("Radius") ?? 0;
        var room = Land(map)!.Around(place.X, place.Y, Math.Max(radius, Cell)).Count();
        if (count < 1)
            report.Error(file, camp, "Num: nobody lives here");
        else if (room < 2 * count)
            report.Error(file, camp, $"{count} monsters have no room on {room} cells");
    }

    /// <summary>Who backs off from a great foe goes through no gate.</summary>
    private void CheckGates(string file, XElement camp, XElement things, (int X, int Y) place)
    {
        var isGreat = content.Read("tables/Monsters.xml")?.Elements()
            .FirstOrDefault(kind => (string?)kind.Attribute("ID") == (string?)camp.Attribute("Code"))?.Whole("MonsterType") is { } type && ((MonsterTypes)type).IsEliteOrBoss();
        var far = things.Descendants("Teleport").Select(gate => double.Hypot((gate.Whole("X") ?? 0) - place.X, (gate.Whole("Y") ?? 0) - place.Y)).DefaultIfEmpty(Arena).Min();
        if (isGreat && far < Arena)
            report.Error(file, camp, $"a great foe lives {far:0} from a gate: whoever backs off from it needs {Arena}");
    }

    /// <summary>Who has gone through a gate finds the way back beside him, but does not stand in it.</summary>
    private void CheckReturn(string file, XElement gate, string map, string target, (int X, int Y) arrival)
    {
        var back = (content.Read($"maps/{target}.xml")?.Descendants("Teleport") ?? []).Where(other => (string?)other.Attribute("To") == map)
            .Select(other => (Far: double.Hypot((other.Whole("X") ?? 0) - arrival.X, (other.Whole("Y") ?? 0) - arrival.Y), Radius: other.Whole("Radius") ?? 0))
            .OrderBy(static other => other.Far).FirstOrDefault((Far: double.MaxValue, Radius: 0));
        if (back.Far > NearTheGate)
            report.Error(file, gate, $"the map {target} has no gate back to {map} near {arrival.X}, {arrival.Y}");
        else if (back.Far < back.Radius)
            report.Error(file, gate, $"whoever arrives at {arrival.X}, {arrival.Y} of the map {target} stands in the gate back");
    }

    /// <summary>Nobody would ever go through one that does not lift, or that cannot be seen to.</summary>
    private void CheckCurtain(string file, XElement curtain, string map)
    {
        var scenery = content.Read($"maps/{LandName(map)}.scene")?.DescendantsAndSelf("Object").Select(static part => (string?)part.Attribute("name")).ToList() ?? [];
        if (((string?)curtain.Attribute("ZuDang"))?.Split('_', ',') is not { Length: 4 } ends || !Array.TrueForAll(ends, static end => int.TryParse(end, out _)))
            report.Error(file, curtain, "ZuDang: the ends of what it bars are \"x_y,x_y\"");
        else if (((string?)curtain.Attribute("Path") ?? "").Split('/').FirstOrDefault(part => !scenery.Contains(part)) is { } missing)
            report.Error(file, curtain, $"Path: there is no \"{missing}\" in the scenery");
        else if (content.Read("tables/FuBen.xml")?.Elements().Any(dungeon => (string?)dungeon.Attribute("MapCode") == map) != true)
            report.Error(file, curtain, "only in a dungeon a curtain lifts");
    }

    private string? LandName(string map) =>
        Path.GetFileNameWithoutExtension(content.Read("tables/Settings.xml")?.Elements().FirstOrDefault(row => (string?)row.Attribute("Code") == map)?.Attribute("ResName")?.Value);

    private WalkableArea? Land(string map)
    {
        if (_lands.TryGetValue(map, out var known))
            return known;
        var file = content.At($"models/land/{LandName(map)}.txt");
        return _lands[map] = File.Exists(file) ? new WalkableArea(File.ReadAllLines(file)) : null;
    }

    /// <summary>The cells of a land and the largest part of them that hangs together: all its gates, people and camps belong there.</summary>
    private sealed class WalkableArea
    {
        private readonly string[] _rows;
        private readonly HashSet<(int X, int Y)> _reached = [];

        /// <param name="rows">The northern one first.</param>
        public WalkableArea(string[] rows)
        {
            _rows = rows;
            var left = Enumerable.Range(0, rows.Length).SelectMany(y => Enumerable.Range(0, rows[rows.Length - 1 - y].Length).Select(x => (X: x, Y: y))).Where(IsFree).ToHashSet();
            while (left.Count > _reached.Count)
                if (TakePart(left) is var part && part.Count > _reached.Count)
                    _reached = part;
        }

        public bool IsFree(int x, int y) => x >= 0 && y >= 0 && IsFree((x / Cell, y / Cell));

        public bool IsReached(int x, int y) => _reached.Contains((x / Cell, y / Cell));

        /// <summary>The cells within a circle to which one can come.</summary>
        public IEnumerable<(int X, int Y)> Around(int x, int y, int radius) =>
            _reached.Where(cell => double.Hypot(cell.X * Cell + Cell / 2 - x, cell.Y * Cell + Cell / 2 - y) <= radius);

        private bool IsFree((int X, int Y) cell) => _rows.ElementAtOrDefault(_rows.Length - 1 - cell.Y)?.ElementAtOrDefault(cell.X) is not (null or '\0' or '#');

        private static HashSet<(int X, int Y)> TakePart(HashSet<(int X, int Y)> left)
        {
            var part = new HashSet<(int X, int Y)>();
            var edge = new Stack<(int X, int Y)>([left.First()]);
            left.Remove(edge.Peek());
            while (edge.TryPop(out var cell))
            {
                part.Add(cell);
                foreach (var next in (ReadOnlySpan<(int X, int Y)>)[(cell.X + 1, cell.Y), (cell.X - 1, cell.Y), (cell.X, cell.Y + 1), (cell.X, cell.Y - 1)])
                    if (left.Remove(next))
                        edge.Push(next);
            }
            return part;
        }
    }
}
