using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Builder;

/// <summary>Lists the files of the package and how each is built. The source folder <c>package</c> has the same layout as the package: a
/// folder <c>X.awb</c> becomes a bundle, a file <c>X.awb.xml</c> lists files from elsewhere for a bundle, and all other files are copied.
/// Panels, models, scenes, maps and tables have plans of their own.</summary>
public sealed partial class PackagePlan(string root)
{
    /// <summary>One file in a bundle.</summary>
    /// <param name="Path">Its path in the bundle.</param>
    private sealed record BundleEntry(string Path, IReadOnlyList<string> Sources, Func<byte[]> Read)
    {
        public BundleEntry(string path, string source) : this(path, [source], () => ReadFile(source))
        {
        }
    }

    private readonly SourceFolder _content = new(root);

    /// <summary>Checks the format of all tables and maps. The other checks need tables that can be parsed.</summary>
    /// <returns>False if there are errors.</returns>
    public bool CheckTables(BuildReport report)
    {
        new TableCheck(_content, report).Check();
        return report.Errors.Count == 0;
    }

    /// <summary>Returns all files of the package. Checks references between the sources on the way.</summary>
    public List<BuildItem> GetItems(BuildReport report)
    {
        var items = new List<BuildItem>();
        if (Directory.Exists(_content.GetPath("package")))
            AddFolder(_content.GetPath("package"), "", items, report);
        if (Directory.Exists(_content.GetPath("ui")))
            AddPanels(_content.GetPath("ui"), items);
        items.AddRange(new BodyPlan(_content).GetItems(report));
        items.AddRange(new ScenePlan(_content).GetItems());
        items.AddRange(new TablePlan(_content).GetItems(report));
        items.AddRange(new MapPlan(_content).GetItems(report));
        items.AddRange(new RealmPlan(_content).GetItems());
        items.AddRange(new ModulePlan(_content).GetItems(report));
        items.AddRange(new TableAssets(_content, report).GetItems());
        new SpriteCheck(_content, report).Check();
        new ReferenceCheck(_content, items, report).Check();
        return items;
    }

    private void AddFolder(string folder, string target, List<BuildItem> items, BuildReport report)
    {
        foreach (var path in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
        {
            var name = target + Path.GetFileName(path);
            if (name.EndsWith(".awb", StringComparison.Ordinal))
                items.Add(CreateBundleItem(name, GetFolderEntries(path, "")));
            else
                AddFolder(path, name + "/", items, report);
        }
        foreach (var path in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var name = target + Path.GetFileName(path);
            if (name.EndsWith(".awb.xml", StringComparison.Ordinal))
                items.Add(CreateBundleItem(name[..^".xml".Length], ReadBundleList(path, report), path));
            else
                items.Add(new BuildItem(name, [path], _ => ReadFile(path)));
        }
    }

    private static byte[] ReadFile(string path) =>
        path.EndsWith(".xml", StringComparison.Ordinal) ? GameDocument.Read(path) : File.ReadAllBytes(path);

    /// <summary>Reads <c>&lt;Bundle&gt;&lt;File source="models/boar.glb" as="Boar.glb"/&gt;&lt;Folder source="pictures/icons"/&gt;
    /// &lt;Atlas source="pictures/common" as="common"/&gt;&lt;/Bundle&gt;</c>. An atlas is a folder of images, packed into one texture.
    /// Sources are searched in the folder of all sources and beside the list.</summary>
    private List<BundleEntry> ReadBundleList(string list, BuildReport report)
    {
        var entries = new List<BundleEntry>();
        foreach (var element in XDocument.Load(list, LoadOptions.SetLineInfo).Root!.Elements())
        {
            var source = (string?)element.Attribute("source") ?? "";
            var path = _content.GetPath(source);
            if (!Path.Exists(path))
                path = Path.Combine(Path.GetDirectoryName(list)!, source);
            var name = (string?)element.Attribute("as") is { Length: > 0 } givenName ? givenName : null;
            if (element.Name.LocalName == "Folder" && Directory.Exists(path))
                entries.AddRange(GetFolderEntries(path, name ?? ""));
            else if (element.Name.LocalName == "Atlas" && Directory.Exists(path))
                entries.AddRange(CreateAtlasEntries(path, name ?? Path.GetFileName(path)));
            else if (element.Name.LocalName == "File" && File.Exists(path))
                entries.Add(new BundleEntry(name ?? Path.GetFileName(path), path));
            else
                report.Error(list, element, $"{element.Name} source: \"{source}\" does not exist");
        }
        return entries;
    }

    /// <param name="prefix">Is put before the path of each file in the bundle.</param>
    private static List<BundleEntry> GetFolderEntries(string folder, string prefix) =>
    [
        .. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(path => new BundleEntry(prefix + Path.GetRelativePath(folder, path).Replace('\\', '/'), path)),
    ];

    private static List<BundleEntry> CreateAtlasEntries(string folder, string name)
    {
        // The list comes first, because errors are reported for the first source.
        var sources = Directory.GetFiles(folder).OrderBy(static file => Path.GetFileName(file) != "atlas.xml")
            .ThenBy(static file => file, StringComparer.Ordinal).ToArray();
        var atlas = new Lazy<AtlasPacker.PackedAtlas>(() =>
            AtlasPacker.Pack(folder) ?? throw new FormatException($"{folder} is not an atlas"));
        return
        [
            new BundleEntry(name + ".png", sources, () => atlas.Value.ToPng()),
            new BundleEntry(name + ".atlas", sources, () => atlas.Value.ToText()),
        ];
    }

    /// <param name="lists">Further sources whose changes affect the bundle.</param>
    private static BuildItem CreateBundleItem(string target, List<BundleEntry> entries, params string[] lists) =>
        new(target, [.. entries.SelectMany(static entry => entry.Sources).Distinct(), .. lists],
            _ => BundleWriter.Write(entries.Select(static entry => (entry.Path, entry.Read()))));
}
