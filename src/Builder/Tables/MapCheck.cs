using System.Xml.Linq;
using Dawnmere.Game;
using Server.Data;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Checks that players can reach everything on the maps: NPCs, monsters, gates and the places of quests. Each gate also needs a
/// way back.</summary>
internal sealed class MapCheck(SourceFolder content, BuildReport report)
{
    /// <summary>In cm.</summary>
    private const int CellSize = 100;

    /// <summary>Maximum distance from the arrival point of a gate to the gate that leads back, in cm.</summary>
    private const int MaxReturnGateDistance = 1200;

    /// <summary>Minimum distance between a gate and an elite or boss, in cm, so that heroes do not leave through the gate while they evade
    /// its attacks.</summary>
    private const int MinBossGateDistance = 2500;

    private readonly Dictionary<string, WalkableArea?> _areas = [];

    /// <summary>Returns false if the map has no row in Settings or no grid.</summary>
    public bool HasMap(string map) => FindArea(map) != null;

    public void Check(string file)
    {
        var map = Path.GetFileNameWithoutExtension(file);
        var objects = content.Read($"maps/{map}.xml")!;
        foreach (var element in objects.Descendants().Where(static element => element.Name.LocalName is "NPC" or "Monster" or "Teleport"))
            if (CheckPosition(file, element, "X", "Y", map) is { } position && element.Name == "Monster")
            {
                CheckSpawnArea(file, element, map, position);
                CheckGateDistance(file, element, objects, position);
            }
        if ((string?)objects.Attribute("Safe") is not (null or "true" or "false"))
            report.Error(file, objects, "Safe must be true or false");
        CheckGateKeys(file, objects);
        foreach (var gate in objects.Descendants("Teleport"))
            if ((string?)gate.Attribute("To") is { } target && HasMap(target)
                && CheckPosition(file, gate, "ToX", "ToY", target) is { } arrival && target != map)
                CheckReturnGate(file, gate, map, target, arrival);
        foreach (var barrier in objects.Descendants("Item"))
            CheckBossBarrier(file, barrier, map);
    }

    /// <summary>Checks that players can reach the places to which quests send them.</summary>
    public void CheckQuests()
    {
        foreach (var quest in content.Read("tables/SystemTasks.xml")?.Elements() ?? [])
            foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
            {
                if (((string?)quest.Attribute("TargetPos" + goal))?.Split(',') is not [var x, var y]
                    || (string?)quest.Attribute("TargetMapCode" + goal) is not { } map || FindArea(map) is not { } area)
                    continue;
                var radius = quest.FindInt("TargetFrom" + goal) ?? TaskData.DefaultFindRadius;
                if (!area.GetReachableCells((int)CellParser.ParseDouble(x), (int)CellParser.ParseDouble(y), radius).Any())
                    report.Error(content.GetPath("tables/SystemTasks.xml"), quest,
                        $"TargetPos{goal}: {x}, {y} on map {map} cannot be reached");
            }
    }

    /// <summary>Returns the position in two columns, or null if a hero cannot get there.</summary>
    private (int X, int Y)? CheckPosition(string file, XElement element, string columnX, string columnY, string map)
    {
        if (element.FindInt(columnX) is not { } x || element.FindInt(columnY) is not { } y)
            report.Error(file, element, $"{columnX} and {columnY} must be whole numbers, in cm");
        else if (FindArea(map) is not { } area)
            return null;
        else if (!area.IsWalkable(x, y))
            report.Error(file, element, $"{x}, {y} on map {map} is not walkable");
        else if (!area.IsReachable(x, y))
            report.Error(file, element, $"{x}, {y} on map {map} cannot be reached");
        else
            return (x, y);
        return null;
    }

    private void CheckSpawnArea(string file, XElement spawn, string map, (int X, int Y) position)
    {
        var count = spawn.FindInt("Num") ?? 0;
        var radius = Math.Max(spawn.FindInt("Radius") ?? 0, CellSize);
        var cells = FindArea(map)!.GetReachableCells(position.X, position.Y, radius).Count();
        if (count < 1)
            report.Error(file, spawn, "Num must be at least 1");
        else if (cells < 2 * count)
            report.Error(file, spawn, $"Num: {count} monsters need {2 * count} cells, but Radius covers {cells}");
    }

    private void CheckGateDistance(string file, XElement spawn, XElement objects, (int X, int Y) position)
    {
        var monster = content.Read("tables/Monsters.xml")?.Elements()
            .FirstOrDefault(monster => (string?)monster.Attribute("ID") == (string?)spawn.Attribute("Code"));
        if (monster?.FindInt("MonsterType") is not { } type || !((MonsterTypes)type).IsEliteOrBoss())
            return;
        var distance = objects.Descendants("Teleport").Select(gate => DistanceTo(gate, position)).DefaultIfEmpty(MinBossGateDistance).Min();
        if (distance < MinBossGateDistance)
            report.Error(file, spawn, $"elite or boss is {distance:0} cm from a gate, expected at least {MinBossGateDistance}");
    }

    private void CheckGateKeys(string file, XElement objects)
    {
        // The client writes the key into the cells below the gate, where other numbers have other meanings.
        var keys = new HashSet<int>();
        foreach (var gate in objects.Descendants("Teleport"))
            if (!(gate.FindInt("Key") is >= 10 and <= 99 and var key && keys.Add(key)))
                report.Error(file, gate, "Key must be a number from 10 to 99 that no other gate of the map has");
    }

    /// <summary>A hero who arrives through a gate must find the way back nearby, but must not stand in it.</summary>
    private void CheckReturnGate(string file, XElement gate, string map, string target, (int X, int Y) arrival)
    {
        var (distance, radius) = (content.Read($"maps/{target}.xml")?.Descendants("Teleport") ?? [])
            .Where(other => (string?)other.Attribute("To") == map)
            .Select(other => (Distance: DistanceTo(other, arrival), Radius: other.FindInt("Radius") ?? 0))
            .OrderBy(static other => other.Distance).FirstOrDefault((double.MaxValue, 0));
        if (distance > MaxReturnGateDistance)
            report.Error(file, gate, $"map {target} has no gate back to map {map} near {arrival.X}, {arrival.Y}");
        else if (distance < radius)
            report.Error(file, gate, $"arrival at {arrival.X}, {arrival.Y} on map {target} is inside the gate back");
    }

    /// <summary>A barrier needs a visible object, and only works in dungeons.</summary>
    private void CheckBossBarrier(string file, XElement barrier, string map)
    {
        var scene = content.Read($"maps/{FindSceneName(map)}.scene");
        var objects = scene?.DescendantsAndSelf("Object").Select(static element => (string?)element.Attribute("name")).ToList() ?? [];
        if (((string?)barrier.Attribute("ZuDang"))?.Split('_', ',') is not { Length: 4 } ends
            || !Array.TrueForAll(ends, static end => int.TryParse(end, out _)))
            report.Error(file, barrier, "ZuDang must be \"x_y,x_y\", the two ends of the barrier");
        else if (((string?)barrier.Attribute("Path") ?? "").Split('/').FirstOrDefault(part => !objects.Contains(part)) is { } missing)
            report.Error(file, barrier, $"Path: the scene has no object \"{missing}\"");
        else if (content.Read("tables/FuBen.xml")?.Elements().Any(dungeon => (string?)dungeon.Attribute("MapCode") == map) != true)
            report.Error(file, barrier, "a boss barrier needs a dungeon, but the map has no row in FuBen");
    }

    private static double DistanceTo(XElement gate, (int X, int Y) position) =>
        double.Hypot((gate.FindInt("X") ?? 0) - position.X, (gate.FindInt("Y") ?? 0) - position.Y);

    private string? FindSceneName(string map)
    {
        var row = content.Read("tables/Settings.xml")?.Elements().FirstOrDefault(row => (string?)row.Attribute("Code") == map);
        return Path.GetFileNameWithoutExtension((string?)row?.Attribute("ResName"));
    }

    private WalkableArea? FindArea(string map)
    {
        if (_areas.TryGetValue(map, out var known))
            return known;
        var file = content.GetPath($"models/land/{FindSceneName(map)}.txt");
        return _areas[map] = File.Exists(file) ? new WalkableArea(File.ReadAllLines(file)) : null;
    }

    /// <summary>The grid of a map. Only its largest connected part counts as reachable.</summary>
    private sealed class WalkableArea
    {
        private readonly string[] _rows;
        private readonly HashSet<(int X, int Y)> _reachableCells = [];

        /// <param name="rows">The northernmost row first. "#" is an obstacle.</param>
        public WalkableArea(string[] rows)
        {
            _rows = rows;
            var remaining = Enumerable.Range(0, rows.Length)
                .SelectMany(y => Enumerable.Range(0, rows[rows.Length - 1 - y].Length).Select(x => (X: x, Y: y)))
                .Where(IsWalkable).ToHashSet();
            while (remaining.Count > _reachableCells.Count)
            {
                var part = TakeConnectedCells(remaining);
                if (part.Count > _reachableCells.Count)
                    _reachableCells = part;
            }
        }

        public bool IsWalkable(int x, int y) => x >= 0 && y >= 0 && IsWalkable((x / CellSize, y / CellSize));

        public bool IsReachable(int x, int y) => _reachableCells.Contains((x / CellSize, y / CellSize));

        /// <summary>Returns the reachable cells whose centres are within a circle. All lengths are in cm.</summary>
        public IEnumerable<(int X, int Y)> GetReachableCells(int x, int y, int radius) => _reachableCells
            .Where(cell => double.Hypot(cell.X * CellSize + CellSize / 2 - x, cell.Y * CellSize + CellSize / 2 - y) <= radius);

        private bool IsWalkable((int X, int Y) cell) =>
            _rows.ElementAtOrDefault(_rows.Length - 1 - cell.Y)?.ElementAtOrDefault(cell.X) is not (null or '\0' or '#');

        /// <summary>Removes one connected group of cells and returns it.</summary>
        private static HashSet<(int X, int Y)> TakeConnectedCells(HashSet<(int X, int Y)> remaining)
        {
            var part = new HashSet<(int X, int Y)>();
            var open = new Stack<(int X, int Y)>([remaining.First()]);
            remaining.Remove(open.Peek());
            while (open.TryPop(out var cell))
            {
                part.Add(cell);
                foreach (var next in (ReadOnlySpan<(int X, int Y)>)
                    [(cell.X + 1, cell.Y), (cell.X - 1, cell.Y), (cell.X, cell.Y + 1), (cell.X, cell.Y - 1)])
                    if (remaining.Remove(next))
                        open.Push(next);
            }
            return part;
        }
    }
}
