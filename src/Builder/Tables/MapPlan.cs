/*
 * Turns the maps into build items: one bundle, Map.awb, with the objects of all maps, and one
 * bundle per PicCode with the grid of walkable cells and a mask. GetItems is an iterator, so it
 * looks up files and reports errors only while a caller enumerates it. The contents come from the
 * function given to each item, where CreateSections or CreateGridFiles hands named files to
 * BundleWriter. A row of tables/Settings.xml ties the names of a map together: Code leads to its
 * object file, ResName to its grid, and PicCode names its bundle.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Plans the data files of the maps: the objects from <c>maps/CODE.xml</c>, and the grid of walkable cells from the text file
/// beside the model of the map.</summary>
internal sealed class MapPlan(SourceFolder content)
{
    /// <summary>
    /// Values of a cell in obs.bytes. A '#' in the text file gives 0. Every other character gives
    /// 1, or 255 throughout if the root of the map's object file says Safe="true" in exactly this
    /// spelling.
    /// </summary>
    private const byte ObstacleCell = 0;
    private const byte WalkableCell = 1;
    private const byte SafeCell = 255;

    /// <summary>In cm.</summary>
    private const int CellSize = 100;

    /// <summary>Width and height of the grid as two numbers, and one unused byte.</summary>
    private const int GridHeaderSize = 9;

    /// <summary>The client loads each of these groups of elements as a file of its own, by map code and name.</summary>
    private static readonly (string Asset, string[] Elements)[] Sections =
    [
        ("MapConfig", ["Settings", "Limits"]),
        ("teleports", ["Teleports"]),
        ("npcs", ["NPCs"]),
        ("Monsters", ["Monsters"]),
        ("guangmu", ["GuangMus"]),
    ];

    public IEnumerable<BuildItem> GetItems(BuildReport report)
    {
        var maps = content.GetFiles("maps", "*.xml");
        if (maps.Length == 0 || content.Read("tables/Settings.xml") is not { } settings)
            yield break;
        yield return new BuildItem("GameSite/local/Map.awb", maps, _ => BundleWriter.Write(maps.SelectMany(CreateSections)));
        // The bundle is named after PicCode, so two rows with the same one would plan the same
        // target twice. The first row decides which grid and object file are used.
        foreach (var map in settings.Elements("Map").DistinctBy(static map => (string?)map.Attribute("PicCode")))
        {
            var grid = content.GetPath($"models/land/{Path.GetFileNameWithoutExtension((string?)map.Attribute("ResName"))}.txt");
            var objectFile = $"maps/{(string?)map.Attribute("Code")}.xml";
            if (!File.Exists(grid) || content.Read(objectFile) is not { } objects)
            {
                var missing = File.Exists(grid) ? content.GetPath(objectFile) : grid;
                report.Error(content.GetPath("tables/Settings.xml"), map, $"the map needs the file {missing}");
                continue;
            }
            var isSafe = (string?)objects.Attribute("Safe") == "true";
            yield return new BuildItem($"MapConfig/MapConfig{(string?)map.Attribute("PicCode")}.awb", [grid, content.GetPath(objectFile)],
                _ => BundleWriter.Write(CreateGridFiles(File.ReadAllLines(grid), isSafe)));
        }
    }

    private static IEnumerable<(string, byte[])> CreateSections(string map)
    {
        var root = XDocument.Load(map).Root!;
        var code = Path.GetFileNameWithoutExtension(map);
        foreach (var (asset, elements) in Sections)
        {
            // A group that the map lacks becomes an empty element, so every map gets the same set
            // of files. An element that already has a parent is copied when it is added, so the
            // loaded document stays as it is.
            var section = new XElement("Root", elements.Select(name => root.Element(name) ?? new XElement(name)));
            yield return ($"{code}{asset}.xml", Encoding.UTF8.GetBytes(GameDocument.ToText(section)));
        }
    }

    /// <param name="rows">The northernmost row first, whereas the grid begins in the south.</param>
    private static IEnumerable<(string, byte[])> CreateGridFiles(string[] rows, bool isSafe)
    {
        var size = rows.Length;
        if (size > byte.MaxValue || rows.Any(row => row.Length != size))
            throw new FormatException($"the grid of a map must be a square of at most {byte.MaxValue} rows");
        var bytes = new byte[GridHeaderSize + size * size];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, size);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), size);
        var freeCell = isSafe ? SafeCell : WalkableCell;
        // The grid is stored column by column from the south, while the text runs row by row from
        // the north. With a size of 3, the cell x = 1, y = 0 is read from rows[2][1] and written
        // to byte 9 + 1 * 3 + 0 = 12.
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                bytes[GridHeaderSize + x * size + y] = rows[size - 1 - y][x] == '#' ? ObstacleCell : freeCell;
        yield return ("obs.bytes", bytes);
        var length = (size * CellSize).ToString(CultureInfo.InvariantCulture);
        var mask = new XElement("Mask", new XAttribute("Width", length), new XAttribute("Height", length),
            new XAttribute("SectWith", length), new XAttribute("SectHeight", length), new XElement("GameObjects"));
        yield return ("Mask.xml", Encoding.UTF8.GetBytes(GameDocument.ToText(mask)));
    }
}
