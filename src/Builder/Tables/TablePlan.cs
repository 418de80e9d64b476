using System.Text;
using Dawnmere.Engine;
using Dawnmere.Game;
using Vrel.Xml;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Says in which bundle each design table travels, and in which form. Every XML file under <c>tables</c> is a
/// table; one that has no place of its own here goes to the common bundle as it is.</summary>
internal sealed class TablePlan(SourceFolder content)
{
    private const string Game = "GameSite/local/GameRes.awb";
    private const string GameRows = "GameSite/local/GameRes_VO.awb";
    private const string GameLists = "GameSite/local/GameProtoRes.awb";
    private const string Server = "GameSite/local/ServerRes/1/IsolateRes.awb";
    private const string ServerRows = "GameSite/local/ServerRes/1/IsolateRes_VO.awb";

    /// <summary>The large tables are read once, when a role enters the world, and their bundles are closed after that.</summary>
    private static readonly Dictionary<string, (string Bundle, string Asset, Func<XElement, byte[]>? Form)> Places = new()
    {
        ["Monsters"] = (GameRows, "config.bytes", static table => TableForms.Masked(table, "Monster", MonsterVO.Form)),
        ["Goods"] = (GameRows, "GoodsBin.bytes", static table => TableForms.Delta<GoodVO>(table, "Item")),
        ["npcs"] = (GameRows, "npcsBin.bytes", static table => TableForms.Delta<NPCInfoVO>(table, "NPC")),
        ["ChengJiu"] = (GameRows, "ChengJiuBin.bytes", static table => TableForms.Delta<ChengJiuVO>(table, "Tab")),
        ["FuBen"] = (GameRows, "FuBenBin.bytes", static table => TableForms.Delta<FuBenVO>(table, "Copy")),
        ["Sound"] = (GameRows, "Sound.xml", null),
        ["SystemTasks"] = (ServerRows, "config.bytes", static table => TableForms.Masked(table, "Task", TaskVO.Form)),
        ["TaskZhangJie"] = (ServerRows, "TaskZhangJie.xml", null),
        ["TaskPlot"] = (Server, "TaskPlot.xml", null),
        ["GoodsMergeItems"] = (Server, "GoodsMergeItems.xml", null),
        ["GoodsMergeType"] = (Server, "GoodsMergeType.xml", null),
        ["MergeType2"] = (Server, "MergeType2.xml", null),
    };

    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var tables = content.Files("tables", "*.xml", SearchOption.AllDirectories);
        if (tables.Length == 0)
            return [];
        var names = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var bundles = new Dictionary<string, List<(string Asset, string Source, Func<byte[]> Make)>>();
        foreach (var name in new[] { Game, GameRows, GameLists, Server, ServerRows })
            bundles[name] = [];
        foreach (var path in tables)
        {
            var name = Path.GetRelativePath(content.At("tables"), path).Replace('\\', '/');
            var bare = Path.GetFileNameWithoutExtension(path);
            var declared = DeclaredTable.Of(name[..^4]).ToList();
            foreach (var list in declared.Where(static table => table.Form == TableForm.List).Take(1))
                bundles[GameLists].Add((XmlVOPathManager.Instance.GetWholeProtoPath(name), path, () => TableForms.List(Parse(path), list.Row)));
            if (declared.Count > 0 && declared.TrueForAll(static table => table.Form == TableForm.List))
                continue;
            // The client keeps parsed tables by their bare names, whatever bundle they came from.
            if (!names.TryAdd(bare, path))
                report.Error(path, 0, $"a table \"{bare}\" stands already in {names[bare]}");
            var (bundle, asset, form) = Places.GetValueOrDefault(bare, (BundleOf(declared), name, null));
            bundles[bundle].Add((asset, path, form == null ? () => Checked(path) : () => form(Parse(path))));
        }
        return bundles.Select(static bundle => new BuildItem(
            bundle.Key,
            [.. bundle.Value.Select(static table => table.Source)],
            report => BundleWriter.Write(bundle.Value.Select(table =>
            {
                try
                {
                    return (table.Asset, table.Make());
                }
                catch (Exception error) when (error is FormatException or OverflowException or System.Xml.XmlException)
                {
                    report.Error(table.Source, (error as System.Xml.XmlException)?.LineNumber ?? 0, error.Message);
                    return (table.Asset, []);
                }
            }))));
    }

    private static string BundleOf(List<DeclaredTable> declared) => declared.Find(static table => table.Form != TableForm.List)?.Table.Bundle switch
    {
        null or Consts.GAME_RES_NAME => Game,
        Consts.GAME_RES_NAME_VO => GameRows,
        Consts.ISOLATE_RES_NAME => Server,
        Consts.ISOLATE_RES_NAME_VO => ServerRows,
        var other => throw new NotSupportedException($"no table travels in {other}"),
    };

    private static XElement Parse(string path) => XElement.Parse(Encoding.UTF8.GetString(Checked(path)));

    /// <summary>The file as it is, once it has proved to be a document.</summary>
    private static byte[] Checked(string path)
    {
        System.Xml.Linq.XDocument.Load(path);
        return File.ReadAllBytes(path);
    }
}
