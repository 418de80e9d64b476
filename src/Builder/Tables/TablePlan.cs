using System.Text;
using Dawnmere.Engine;
using Dawnmere.Game;
using Vrel.Xml;
using ZaVidaRideva.GameEngine.Logic;
using Linq = System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Plans the bundles with the tables. Every XML file under <c>tables</c> is a table, and its row class decides the encoding and
/// the bundle. Files without a row class are copied to the common bundle.</summary>
internal sealed class TablePlan(SourceFolder content)
{
    /// <summary>Identifies the version of the client's row classes. It affects the encoded tables, for example by the default values of
    /// missing cells.</summary>
    public static readonly string RowClassVersion = typeof(TableAttribute).Module.ModuleVersionId.ToString();

    private const string GateTable = "MapTeleports";

    /// <summary>The files of the bundles, by the name under which the client opens them.</summary>
    private static readonly Dictionary<string, string> BundleFiles = new()
    {
        [Consts.GAME_RES_NAME] = "GameSite/local/GameRes.awb",
        [Consts.GAME_RES_NAME_VO] = "GameSite/local/GameRes_VO.awb",
        [Consts.GAME_PROTORES_NAME] = "GameSite/local/GameProtoRes.awb",
        [Consts.ISOLATE_RES_NAME] = "GameSite/local/ServerRes/1/IsolateRes.awb",
        [Consts.ISOLATE_RES_NAME_VO] = "GameSite/local/ServerRes/1/IsolateRes_VO.awb",
    };

    /// <param name="Asset">File name in the bundle.</param>
    private sealed record BundleEntry(string Bundle, string Asset, string[] Sources, Func<byte[]> Build);

    public IEnumerable<BuildItem> GetItems(BuildReport report)
    {
        var entries = new List<BundleEntry>();
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var path in content.GetFiles("tables", "*.xml", SearchOption.AllDirectories))
        {
            var tableEntries = CreateEntries(path, TableSchema.GetTableName(content, path))
                .DistinctBy(static entry => entry.Asset).ToList();
            entries.AddRange(tableEntries);
            // The client caches most tables by their file name without folder and bundle.
            var name = Path.GetFileNameWithoutExtension(path);
            if (tableEntries.Exists(static entry => entry.Bundle != Consts.GAME_PROTORES_NAME) && !files.TryAdd(name, path))
                report.Error(path, 0, $"the table name \"{name}\" is already used by {files[name]}");
        }
        foreach (var path in content.GetFiles("tables", "*.txt"))
            entries.Add(new BundleEntry(Consts.GAME_RES_NAME, Path.GetFileName(path), [path], () => File.ReadAllBytes(path)));
        if (content.GetFiles("maps", "*.xml") is { Length: > 0 } maps)
            foreach (var schema in TableSchema.FindAll(GateTable))
                entries.Add(new BundleEntry(schema.Bundle, XmlVOPathManager.Instance.GetWholeProtoPath(GateTable + ".xml"), maps,
                    () => TableEncoder.EncodeList(CollectGates(maps), schema)));
        return entries.Count == 0
            ? []
            : BundleFiles.Select(bundle => CreateItem(bundle.Value, entries.FindAll(entry => entry.Bundle == bundle.Key)));
    }

    /// <summary>Returns an entry for each row class that reads the table. Some may have the same name.</summary>
    private static IEnumerable<BundleEntry> CreateEntries(string path, string table)
    {
        var schemas = TableSchema.FindAll(table).ToList();
        if (schemas.Count == 0)
            yield return new BundleEntry(Consts.GAME_RES_NAME, table + ".xml", [path], () => GameDocument.Read(path));
        foreach (var schema in schemas)
            yield return schema.Encoding switch
            {
                TableEncoding.List => new BundleEntry(schema.Bundle, XmlVOPathManager.Instance.GetWholeProtoPath(table + ".xml"), [path],
                    () => TableEncoder.EncodeList(Parse(path), schema)),
                TableEncoding.Delta => new BundleEntry(schema.Bundle, table + "Bin.bytes", [path],
                    () => TableEncoder.EncodeDelta(Parse(path), schema)),
                TableEncoding.Masked => new BundleEntry(schema.Bundle, "config.bytes", [path],
                    () => TableEncoder.EncodeMasked(Parse(path), schema)),
                _ => new BundleEntry(schema.Bundle, table + ".xml", [path], () => GameDocument.Read(path)),
            };
    }

    /// <summary>Returns the gates of all maps as one table, which the client needs for routes over several maps.</summary>
    private static XElement CollectGates(string[] maps)
    {
        var table = new Linq.XElement("Gates");
        foreach (var map in maps)
            foreach (var gate in Linq.XDocument.Load(map).Descendants("Teleport"))
                table.Add(new Linq.XElement("Teleport",
                    new Linq.XAttribute("ID", table.Elements().Count() + 1),
                    new Linq.XAttribute("MapCode", Path.GetFileNameWithoutExtension(map)),
                    gate.Attribute("To"), gate.Attribute("ToX"), gate.Attribute("ToY"), gate.Attribute("X"), gate.Attribute("Y")));
        return XElement.Parse(table.ToString());
    }

    private static BuildItem CreateItem(string target, List<BundleEntry> entries) =>
        new(target, [.. entries.SelectMany(static entry => entry.Sources)],
            report => BundleWriter.Write(entries.Select(entry => (entry.Asset, BuildEntry(entry, report)))), RowClassVersion);

    private static byte[] BuildEntry(BundleEntry entry, BuildReport report)
    {
        try
        {
            return entry.Build();
        }
        catch (Exception error) when (error is FormatException or OverflowException or System.Xml.XmlException)
        {
            report.Error(entry.Sources[0], (error as System.Xml.XmlException)?.LineNumber ?? 0, error.Message);
            return [];
        }
    }

    private static XElement Parse(string path) => XElement.Parse(Encoding.UTF8.GetString(GameDocument.Read(path)));
}
