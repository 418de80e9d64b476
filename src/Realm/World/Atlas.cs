using System.IO.Compression;
using System.Xml.Linq;

namespace Dawnmere.Realms.World;

/// <summary>What the realm knows of the lands and of those who live there, read from the file that is made of their sources.</summary>
internal sealed class Atlas
{
    public Dictionary<int, Land> Lands { get; } = [];

    public Dictionary<int, Kind> Kinds { get; } = [];

    /// <summary>An empty one without a file: roles can be made then, but there is nowhere to go.</summary>
    public static Atlas Read(string? file)
    {
        var atlas = new Atlas();
        if (file == null)
            return atlas;
        using var archive = ZipFile.OpenRead(file);
        foreach (var row in Rows("tables/Monsters.xml"))
            atlas.Kinds.Add(Number(row, "ID"), new Kind(Number(row, "ID"), Number(row, "Level"), Number(row, "MaxLife")));
        foreach (var row in Rows("tables/Settings.xml"))
        {
            var code = Number(row, "Code");
            if (Open($"maps/{code}.xml") is not { } map || archive.GetEntry($"land/{Path.GetFileNameWithoutExtension((string?)row.Attribute("ResName"))}.txt") is not { } drawing)
                continue;
            using var reader = new StreamReader(drawing.Open());
            var lines = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            atlas.Lands.Add(code, new Land(code, lines)
            {
                Villagers = [.. map.Descendants("NPC").Select(static npc => new Villager(Number(npc, "Code"), PlaceOf(npc), Number(npc, "Dir")))],
                Spawns = [.. map.Descendants("Monster").Select(static spawn => new Spawn(Number(spawn, "Code"), PlaceOf(spawn), Number(spawn, "Num"), Number(spawn, "Radius")))],
                Gates = map.Descendants("Teleport").ToDictionary(static gate => Number(gate, "Key"), static gate =>
                    new Gate(PlaceOf(gate), Number(gate, "Radius"), Number(gate, "To"), new Place(Number(gate, "ToX"), Number(gate, "ToY")), Number(gate, "ToDirection"))),
            });
        }
        return atlas;

        XElement? Open(string name)
        {
            if (archive.GetEntry(name) is not { } entry)
                return null;
            using var stream = entry.Open();
            return XElement.Load(stream);
        }

        IEnumerable<XElement> Rows(string name) => Open(name)?.Elements() ?? [];
    }

    private static Place PlaceOf(XElement element) => new(Number(element, "X"), Number(element, "Y"));

    private static int Number(XElement element, string name) => (int?)element.Attribute(name) ?? 0;
}

/// <summary>A point of a map in centimetres from its south-west corner.</summary>
internal readonly record struct Place(int X, int Y)
{
    public (int X, int Y) Cell => (X / Land.CellSize, Y / Land.CellSize);

    public static Place Middle(int cellX, int cellY) => new(cellX * Land.CellSize + Land.CellSize / 2, cellY * Land.CellSize + Land.CellSize / 2);

    public double To(Place other) => Math.Sqrt(Math.Pow(other.X - (double)X, 2) + Math.Pow(other.Y - (double)Y, 2));
}

/// <summary>A kind of monster.</summary>
internal sealed record Kind(int ID, int Level, int MaxLife);

internal sealed record Villager(int ID, Place At, int Direction);

/// <summary>So many monsters of a kind around a place.</summary>
internal sealed record Spawn(int Kind, Place At, int Count, int Radius);

internal sealed record Gate(Place At, int Radius, int To, Place Arrival, int Direction);
