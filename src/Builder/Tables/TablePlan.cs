using System.Text;
using Dawnmere.Engine;
using Dawnmere.Game;
using Vrel.Xml;
using ZaVidaRideva.GameEngine.Logic;
using Linq = System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Puts every table into the bundle and the form in which its row class reads it. Every XML file under <c>tables</c> is
/// a table; one that no row class declares travels in the common bundle as it is.</summary>
internal sealed class TablePlan(SourceFolder content)
{
    /// <summary>What a cell left out reads, for one, stands in the client's row classes and travels with the rows.</summary>
    public static readonly string Rows = typeof(TableAttribute).Module.ModuleVersionId.ToString();

    private static readonly Dictionary<string, string> Bundles = new()
    {
        [Consts.GAME_RES_NAME] = "GameSite/local/GameRes.awb",
        [Consts.GAME_RES_NAME_VO] = "GameSite/local/GameRes_VO.awb",
        [Consts.GAME_PROTORES_NAME] = "GameSite/local/GameProtoRes.awb",
        [Consts.ISOLATE_RES_NAME] = "GameSite/local/ServerRes/1/IsolateRes.awb",
        [Consts.ISOLATE_RES_NAME_VO] = "GameSite/local/ServerRes/1/IsolateRes_VO.awb",
    };

    private sealed record BundleEntry(string Bundle, string Asset, string[] Sources, Func<byte[]> Make);

    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var parts = new List<BundleEntry>();
        var names = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var path in content.Files("tables", "*.xml", SearchOption.AllDirectories))
        {
            var travelling = Parts(path, Path.GetRelativePath(content.At("tables"), path).Replace('\\', '/')[..^4]).DistinctBy(static part => part.Asset).ToList();
            parts.AddRange(travelling);
            // The client keeps parsed tables by their bare names, whatever bundle they came from.
            var bare = Path.GetFileNameWithoutExtension(path);
            if (travelling.Exists(static part => part.Bundle != Consts.GAME_PROTORES_NAME) && !names.TryAdd(bare, path))
                report.Error(path, 0, $"a table \"{bare}\" stands already in {names[bare]}");
        }
        foreach (var path in content.Files("tables", "*.txt"))
            parts.Add(new BundleEntry(Consts.GAME_RES_NAME, Path.GetFileName(path), [path], () => File.ReadAllBytes(path)));
        if (content.Files("maps", "*.xml") is { Length: > 0 } maps)
            foreach (var known in TableSchema.Of("MapTeleports"))
                parts.Add(new BundleEntry(known.Bundle, XmlVOPathManager.Instance.GetWholeProtoPath("MapTeleports.xml"), maps, () => TableEncoder.List(Gates(maps), known)));
        return parts.Count == 0 ? [] : Bundles.Select(bundle => Bundle(bundle.Value, parts.FindAll(part => part.Bundle == bundle.Key)));
    }

    /// <summary>A table travels once for each form in which it is read.</summary>
    private static IEnumerable<BundleEntry> Parts(string path, string table)
    {
        var declared = TableSchema.Of(table).ToList();
        if (declared.Count == 0)
            yield return new BundleEntry(Consts.GAME_RES_NAME, table + ".xml", [path], () => GameDocument.Read(path));
        foreach (var known in declared)
            yield return known.Form switch
            {
                TableEncoding.List => new BundleEntry(known.Bundle, XmlVOPathManager.Instance.GetWholeProtoPath(table + ".xml"), [path],
                    () => TableEncoder.List(Parse(path), known)),
                TableEncoding.Delta => new BundleEntry(known.Bundle, table + "Bin.bytes", [path], () => TableEncoder.Delta(Parse(path), known)),
                TableEncoding.Masked => new BundleEntry(known.Bundle, "config.bytes", [path], () => TableEncoder.Masked(Parse(path), known)),
                _ => new BundleEntry(known.Bundle, table + ".xml", [path], () => GameDocument.Read(path)),
            };
    }

    /// <summary>Gates stand on their maps; for routes across several the client has them all in one table.</summary>
    private static XElement Gates(string[] maps) => XElement.Parse(new Linq.XElement("Gates",
        maps.SelectMany(static map => Linq.XDocument.Load(map).Descendants("Teleport").Select(gate => (Map: Path.GetFileNameWithoutExtension(map), Gate: gate)))
            .Select(static (at, index) => new Linq.XElement("Teleport", new Linq.XAttribute("ID", index + 1), new Linq.XAttribute("MapCode", at.Map),
                at.Gate.Attribute("To"), at.Gate.Attribute("ToX"), at.Gate.Attribute("ToY"), at.Gate.Attribute("X"), at.Gate.Attribute("Y")))).ToString());

    private static BuildItem Bundle(string target, List<BundleEntry> parts) => new(target, [.. parts.SelectMany(static part => part.Sources)],
        report => BundleWriter.Write(parts.Select(part =>
        {
            try
            {
                return (part.Asset, part.Make());
            }
            catch (Exception error) when (error is FormatException or OverflowException or System.Xml.XmlException)
            {
                report.Error(part.Sources[0], (error as System.Xml.XmlException)?.LineNumber ?? 0, error.Message);
                return (part.Asset, []);
            }
        })), Rows);

    private static XElement Parse(string path) => XElement.Parse(Encoding.UTF8.GetString(GameDocument.Read(path)));
}
