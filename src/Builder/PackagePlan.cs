using System.Xml.Linq;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Says which files the package consists of.
/// The folder <c>package</c> looks like the package itself: a folder named <c>X.awb</c> becomes that bundle, a file
/// <c>X.awb.xml</c> lists what goes into it from elsewhere, anything else is copied.</summary>
public sealed class PackagePlan(string content)
{
    public List<BuildItem> Items(BuildReport report)
    {
        var items = new List<BuildItem>();
        var root = Path.Combine(content, "package");
        if (Directory.Exists(root))
            AddFolder(root, "", items, report);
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
                items.Add(new BuildItem(name, [path], _ => File.ReadAllBytes(path)));
        }
    }

    /// <summary>Reads <c>&lt;Bundle&gt;&lt;File source="models/boar.glb" as="Boar.glb"/&gt;&lt;Folder source="pictures/icons"/&gt;&lt;/Bundle&gt;</c>;
    /// sources stand under the content folder or beside the list.</summary>
    private List<(string Path, string Source)> ReadList(string list, BuildReport report)
    {
        var files = new List<(string, string)>();
        foreach (var element in XDocument.Load(list, LoadOptions.SetLineInfo).Root!.Elements())
        {
            var source = (string?)element.Attribute("source") ?? "";
            var path = Path.Combine(content, source);
            if (!Path.Exists(path))
                path = Path.Combine(Path.GetDirectoryName(list)!, source);
            var name = (string?)element.Attribute("as");
            if (element.Name.LocalName == "Folder" && Directory.Exists(path))
                files.AddRange(Everything(path, name ?? ""));
            else if (element.Name.LocalName == "File" && File.Exists(path))
                files.Add((name ?? Path.GetFileName(path), path));
            else
                report.Error(list, ((System.Xml.IXmlLineInfo)element).LineNumber, $"\"{source}\" is not there");
        }
        return files;
    }

    private static List<(string Path, string Source)> Everything(string folder, string under) =>
    [
        .. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(path => (under + Path.GetRelativePath(folder, path).Replace('\\', '/'), path)),
    ];

    private static BuildItem Bundle(string target, List<(string Path, string Source)> files, params string[] lists) =>
        new(target, [.. files.Select(static file => file.Source), .. lists],
            _ => BundleWriter.Write(files.Select(static file => (file.Path, File.ReadAllBytes(file.Source)))));
}
