using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

// The folder "ui" holds the templates of panels: each folder of it becomes one bundle below "UI" in the package. The list
// "main.txt" tells the client which bundles have to be open before another one is: the atlases and templates it names.
public sealed partial class PackagePlan
{
    private const string PanelFolder = "UIResources/Prefabs/UI/", AtlasFolder = "UIResources/Atlas/", FileFolder = "UIResources/Files/";

    private sealed record PanelBundle(string Name, List<BundleEntry> Parts, List<string> Needs)
    {
        public Lazy<byte[]> Bytes { get; } = new(() => BundleWriter.Write(Parts.Select(static part => (part.Path, part.Read()))));
    }

    private void AddPanels(string folder, List<BuildItem> items)
    {
        var bundles = new List<PanelBundle>();
        var groups = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal).GroupBy(Path.GetDirectoryName).ToList();
        // Read once, they are there for every panel.
        var shared = groups.SelectMany(group => group.SelectMany(Companions).Distinct()).CountBy(static file => file).Where(static file => file.Value > 1)
            .ToDictionary(static file => file.Key, static file => (FileFolder + Path.GetFileNameWithoutExtension(file.Key)).ToLowerInvariant() + ".awb");
        foreach (var (file, name) in shared)
            bundles.Add(new PanelBundle(name, [new BundleEntry("Assets/" + FileFolder + Path.GetFileName(file), file)], []));
        foreach (var group in groups)
        {
            var companions = group.SelectMany(Companions).Distinct().ToList();
            var needs = group.SelectMany(file => Needs(folder, file)).Concat(companions.Where(shared.ContainsKey).Select(file => shared[file]))
                .Distinct().Order(StringComparer.Ordinal).ToList();
            var name = PanelBundleName(folder, group.Key!);
            needs.Remove(name);
            bundles.Add(new PanelBundle(name,
            [
                .. group.Select(file => new BundleEntry("Assets/" + PanelPath(folder, file), file)),
                .. companions.Where(file => !shared.ContainsKey(file)).Select(static file => new BundleEntry("Assets/" + FileFolder + Path.GetFileName(file), file)),
            ], needs));
        }
        foreach (var atlas in bundles.SelectMany(static bundle => bundle.Needs).Where(IsAtlas).Distinct().Order(StringComparer.Ordinal).ToArray())
        {
            var name = Path.GetFileNameWithoutExtension(atlas);
            bundles.Add(new PanelBundle(atlas, Atlas(_content.At("pictures/" + name), "Assets/" + AtlasFolder + name), []));
        }
        foreach (var bundle in bundles)
            items.Add(new BuildItem("UI/" + bundle.Name, [.. Sources(bundle)], _ => bundle.Bytes.Value));
        items.Add(new BuildItem("main.txt", [.. bundles.SelectMany(Sources)], _ => Manifest(bundles)));

        static IEnumerable<string> Sources(PanelBundle bundle) => bundle.Parts.SelectMany(static part => part.Sources).Distinct();
    }

    /// <summary>The bundles of the atlases and of the other templates that a template or font names.</summary>
    private IEnumerable<string> Needs(string folder, string file)
    {
        if (Path.GetExtension(file) is not (".prefab" or ".font"))
            yield break;
        foreach (Match match in NamedAsset().Matches(File.ReadAllText(file)))
        {
            var name = match.Groups[2].Value;
            if (match.Groups[1].Value == "atlas" && File.Exists(_content.At($"pictures/{name}/atlas.xml")))
                yield return (AtlasFolder + name).ToLowerInvariant() + ".awb";
            else if (match.Groups[1].Value == "template" &&
                Directory.GetFiles(folder, Path.GetFileName(name), SearchOption.AllDirectories) is [var template, ..])
                yield return PanelBundleName(folder, Path.GetDirectoryName(template)!);
        }
    }

    /// <summary>The single pictures and the music that a template names travel with it, unless other folders name them too.</summary>
    private IEnumerable<string> Companions(string file) => !file.EndsWith(".prefab", StringComparison.Ordinal) ? [] :
        NamedFile().Matches(File.ReadAllText(file)).SelectMany(match => new[] { "pictures", "music" }.Select(_content.At)
            .SelectMany(folder => Directory.Exists(folder) ? Directory.GetFiles(folder, match.Groups[1].Value, SearchOption.AllDirectories) : []).Take(1));

    private static byte[] Manifest(List<PanelBundle> bundles)
    {
        var numbers = bundles.Select(static (bundle, number) => (bundle.Name, number)).ToDictionary();
        var list = new XElement("Config", new XElement("UIAssetBundleTotalCount", new XAttribute("Count", bundles.Count)));
        foreach (var bundle in bundles)
            list.Add(new XElement("UIAssetBundleItem",
                new XAttribute("Name", bundle.Name),
                new XAttribute("Crc", FileChecksum.Text(bundle.Bytes.Value)),
                new XAttribute("IsLocal", "True"),
                new XAttribute("DepNum", bundle.Needs.Count),
                new XAttribute("DepIndex", string.Join(',', bundle.Needs.Select(need => numbers[need])))));
        return Encoding.UTF8.GetBytes("<?xml version=\"1.0\" encoding=\"utf-8\"?>\n" + GameDocument.Text(list));
    }

    private static bool IsAtlas(string bundle) => bundle.StartsWith(AtlasFolder, StringComparison.OrdinalIgnoreCase);

    private static string PanelBundleName(string folder, string path) =>
        PanelPath(folder, path).TrimEnd('/', '.').ToLowerInvariant() + ".awb";

    /// <summary>Its folder "Effects" has the place beside the panels.</summary>
    private static string PanelPath(string folder, string path) =>
        Below(folder, path) is var below && below.StartsWith("Effects/", StringComparison.Ordinal) ? "UIResources/" + below : PanelFolder + below;

    private static string Below(string folder, string path) => Path.GetRelativePath(folder, path).Replace('\\', '/');

    [GeneratedRegex("\\b(atlas|template)=\"([^\"]+)\"")]
    private static partial Regex NamedAsset();

    [GeneratedRegex("\\b(?:mainTexture|Clip)=\"([^\"]+\\.(?:png|jpg|ogg))\"")]
    private static partial Regex NamedFile();
}
