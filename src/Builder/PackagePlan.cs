using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Builder;

/// <summary>Says which files the package consists of.
/// The folder <c>package</c> looks like the package itself: a folder named <c>X.awb</c> becomes that bundle, a file
/// <c>X.awb.xml</c> lists what goes into it from elsewhere, anything else is copied. Panels, bodies, scenes and tables have plans of their own.</summary>
public sealed partial class PackagePlan(string root)
{
    /// <summary>A file of a bundle: its path there, what it is made from, and its bytes.</summary>
    private sealed record BundleEntry(string Path, IReadOnlyList<string> Sources, Func<byte[]> Read)
    {
        public BundleEntry(string path, string source) : this(path, [source], () => Whole(source))
        {
        }
    }

    private readonly SourceFolder _content = new(root);

    /// <summary>Whether every cell of tables and maps can be read. Only then can be said what refers to what.</summary>
    public bool IsReadable(BuildReport report)
    {
        new TableCheck(_content, report).Check();
        return report.Errors.Count == 0;
    }

    public List<BuildItem> Items(BuildReport report)
    {
        var items = new List<BuildItem>();
        if (Directory.Exists(_content.At("package")))
            AddFolder(_content.At("package"), "", items, report);
        if (Directory.Exists(_content.At("ui")))
            AddPanels(_content.At("ui"), items);
        items.AddRange(new BodyPlan(_content).Items(report));
        items.AddRange(new ScenePlan(_content).Items());
        items.AddRange(new TablePlan(_content).Items(report));
        items.AddRange(new MapPlan(_content).Items(report));
        items.AddRange(new RealmPlan(_content).Items());
        items.AddRange(new ModulePlan(_content).Items(report));
        items.AddRange(new TableAssets(_content, report).Items());
        new SpriteCheck(_content, report).Check();
        new TableReferences(_content, items, report).Check();
        return items;
    }

    private void AddFolder(string folder, string target, List<BuildItem> items, BuildReport report)
    {
        foreach (var path in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
        {
            var name = target + Path.GetFileName(path);
            if (name.EndsWith(".awb", StringComparison.Ordinal))
                items.Add(Bundle(name, Everything(path, "")));
            else
                AddFolder(path, name + "/", items, report);
        }
        foreach (var path in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var name = target + Path.GetFileName(path);
            if (name.EndsWith(".awb.xml", StringComparison.Ordinal))
                items.Add(Bundle(name[..^4], ReadList(path, report), path));
            else
                items.Add(new BuildItem(name, [path], _ => Whole(path)));
        }
    }

    private static byte[] Whole(string path) => path.EndsWith(".xml", StringComparison.Ordinal) ? GameDocument.Read(path) : File.ReadAllBytes(path);

    /// <summary>Reads <c>&lt;Bundle&gt;&lt;File source="models/boar.glb" as="Boar.glb"/&gt;&lt;Folder source="pictures/icons"/&gt;
    /// &lt;Atlas source="pictures/common" as="common"/&gt;&lt;/Bundle&gt;</c>; an atlas is its folder packed into one picture.
    /// Sources stand under the content folder or beside the list.</summary>
    private List<BundleEntry> ReadList(string list, BuildReport report)
    {
        var files = new List<BundleEntry>();
        foreach (var element in XDocument.Load(list, LoadOptions.SetLineInfo).Root!.Elements())
        {
            var source = (string?)element.Attribute("source") ?? "";
            var path = _content.At(source);
            if (!Path.Exists(path))
                path = Path.Combine(Path.GetDirectoryName(list)!, source);
            var name = (string?)element.Attribute("as") is { Length: > 0 } given ? given : null;
            if (element.Name.LocalName == "Folder" && Directory.Exists(path))
                files.AddRange(Everything(path, name ?? ""));
            else if (element.Name.LocalName == "Atlas" && Directory.Exists(path))
                files.AddRange(Atlas(path, name ?? Path.GetFileName(path)));
            else if (element.Name.LocalName == "File" && File.Exists(path))
                files.Add(new BundleEntry(name ?? Path.GetFileName(path), path));
            else
                report.Error(list, element, $"\"{source}\" is not there");
        }
        return files;
    }

    private static List<BundleEntry> Everything(string folder, string under) =>
    [
        .. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(path => new BundleEntry(under + Path.GetRelativePath(folder, path).Replace('\\', '/'), path)),
    ];

    private static List<BundleEntry> Atlas(string folder, string name)
    {
        // What is wrong is told of the first: the list.
        var sources = Directory.GetFiles(folder).OrderBy(static file => Path.GetFileName(file) != "atlas.xml").ThenBy(static file => file, StringComparer.Ordinal).ToArray();
        var packed = new Lazy<AtlasPacker.PackedAtlas>(() =>
            AtlasPacker.Pack(folder) ?? throw new FormatException($"{folder} is no atlas"));
        return [new BundleEntry(name + ".png", sources, () => packed.Value.ToPng()), new BundleEntry(name + ".atlas", sources, () => packed.Value.ToText())];
    }

    private static BuildItem Bundle(string target, List<BundleEntry> files, params string[] lists) =>
        new(target, [.. files.SelectMany(static file => file.Sources).Distinct(), .. lists],
            _ => BundleWriter.Write(files.Select(static file => (file.Path, file.Read()))));
}
