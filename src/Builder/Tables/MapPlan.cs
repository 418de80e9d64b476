using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Makes the files of the maps: what stands on each from <c>maps/CODE.xml</c>, and the grid of its cells from the
/// drawing beside its land model.</summary>
internal sealed class MapPlan(SourceFolder content)
{
    private const byte Free = 1, Safe = 255;
    private const int CellSize = 100; // centimetres

    /// <summary>The sections of a map, each of which the client asks for by map code and name.</summary>
    private static readonly (string Asset, string[] Elements)[] Files =
    [
        ("MapConfig", ["Settings", "Limits"]),
        ("teleports", ["Teleports"]),
        ("npcs", ["NPCs"]),
        ("Monsters", ["Monsters"]),
        ("guangmu", ["GuangMus"]),
    ];

    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var maps = content.Files("maps", "*.xml");
        if (maps.Length == 0 || content.Read("tables/Settings.xml") is not { } settings)
            yield break;
        yield return new BuildItem("GameSite/local/Map.awb", maps, _ => BundleWriter.Write(maps.SelectMany(Sections)));
        foreach (var map in settings.Elements("Map").DistinctBy(static map => (string?)map.Attribute("PicCode")))
        {
            var land = content.At($"models/land/{Path.GetFileNameWithoutExtension((string?)map.Attribute("ResName"))}.txt");
            var own = $"maps/{(string?)map.Attribute("Code")}.xml";
            if (!File.Exists(land) || content.Read(own) is not { } things)
            {
                report.Error(content.At("tables/Settings.xml"), map, $"the map needs {(File.Exists(land) ? content.At(own) : land)}");
                continue;
            }
            var isSafe = (string?)things.Attribute("Safe") == "true";
            yield return new BuildItem($"MapConfig/MapConfig{(string?)map.Attribute("PicCode")}.awb", [land, content.At(own)],
                _ => BundleWriter.Write(Grid(File.ReadAllLines(land), isSafe)));
        }
    }

    private static IEnumerable<(string, byte[])> Sections(string map)
    {
        var root = XDocument.Load(map).Root!;
        var code = Path.GetFileNameWithoutExtension(map);
        foreach (var (asset, elements) in Files)
            yield return ($"{code}{asset}.xml", Encoding.UTF8.GetBytes(
                GameDocument.Text(new XElement("Root", elements.Select(name => root.Element(name) ?? new XElement(name))))));
    }

    /// <summary>The drawing has its north on top, the grid counts from the south.</summary>
    private static IEnumerable<(string, byte[])> Grid(string[] rows, bool isSafe)
    {
        var size = rows.Length;
        if (size > byte.MaxValue || rows.Any(row => row.Length != size))
            throw new FormatException($"a map is a square of {byte.MaxValue} cells at most");
        var bytes = new byte[9 + size * size];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, size);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), size);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                bytes[9 + x * size + y] = rows[size - 1 - y][x] == '#' ? (byte)0 : isSafe ? Safe : Free;
        yield return ("obs.bytes", bytes);
        var length = (size * CellSize).ToString(CultureInfo.InvariantCulture);
        yield return ("Mask.xml", Encoding.UTF8.GetBytes(GameDocument.Text(new XElement("Mask", new XAttribute("Width", length), new XAttribute("Height", length),
            new XAttribute("SectWith", length), new XAttribute("SectHeight", length), new XElement("GameObjects")))));
    }
}
