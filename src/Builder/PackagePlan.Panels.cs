using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

// The templates of panels in the source folder "ui". Each of its folders becomes one bundle below "UI" in the package. The manifest
// "main.txt" tells the client which other bundles it must open first: those with the atlases and templates that a panel uses.
public sealed partial class PackagePlan
{
    private const string PanelFolder = "UIResources/Prefabs/UI/";
    private const string AtlasFolder = "UIResources/Atlas/";
    private const string MediaFolder = "UIResources/Files/";

    /// <param name="Dependencies">Names of the bundles that must be open before this one.</param>
    private sealed record PanelBundle(string Name, List<BundleEntry> Entries, List<string> Dependencies)
    {
        public Lazy<byte[]> Bytes { get; } = new(() => BundleWriter.Write(Entries.Select(static entry => (entry.Path, entry.Read()))));

        public IEnumerable<string> Sources => Entries.SelectMany(static entry => entry.Sources).Distinct();
    }

    private void AddPanels(string folder, List<BuildItem> items)
    {
        var panels = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .GroupBy(Path.GetDirectoryName).ToList();
        // Media files of several panels get a bundle of their own, so that the client loads them once.
        var sharedMedia = panels.SelectMany(files => files.SelectMany(FindMediaFiles).Distinct())
            .CountBy(static file => file).Where(static file => file.Value > 1)
            .ToDictionary(static file => file.Key, static file => BundleName(MediaFolder + Path.GetFileNameWithoutExtension(file.Key)));
        var bundles = sharedMedia.Select(static media => new PanelBundle(media.Value, [CreateMediaEntry(media.Key)], [])).ToList();
        foreach (var files in panels)
            bundles.Add(CreatePanelBundle(folder, files, sharedMedia));
        var atlases = bundles.SelectMany(static bundle => bundle.Dependencies).Where(IsAtlas).Distinct().Order(StringComparer.Ordinal);
        foreach (var atlas in atlases.ToArray())
        {
            var name = Path.GetFileNameWithoutExtension(atlas);
            var entries = CreateAtlasEntries(_content.GetPath("pictures/" + name), "Assets/" + AtlasFolder + name);
            bundles.Add(new PanelBundle(atlas, entries, []));
        }
        foreach (var bundle in bundles)
            items.Add(new BuildItem("UI/" + bundle.Name, [.. bundle.Sources], _ => bundle.Bytes.Value));
        items.Add(new BuildItem("main.txt", [.. bundles.SelectMany(static bundle => bundle.Sources)], _ => CreateManifest(bundles)));
    }

    private PanelBundle CreatePanelBundle(string folder, IGrouping<string?, string> files, Dictionary<string, string> sharedMedia)
    {
        var media = files.SelectMany(FindMediaFiles).Distinct().ToList();
        var name = PanelBundleName(folder, files.Key!);
        var dependencies = files.SelectMany(file => FindDependencies(folder, file))
            .Concat(media.Where(sharedMedia.ContainsKey).Select(file => sharedMedia[file]))
            .Where(bundle => bundle != name).Distinct().Order(StringComparer.Ordinal).ToList();
        return new PanelBundle(name,
        [
            .. files.Select(file => new BundleEntry("Assets/" + PanelPath(folder, file), file)),
            .. media.Where(file => !sharedMedia.ContainsKey(file)).Select(CreateMediaEntry),
        ], dependencies);
    }

    private static BundleEntry CreateMediaEntry(string file) => new("Assets/" + MediaFolder + Path.GetFileName(file), file);

    /// <summary>Returns the bundles of the atlases and other templates that a template or font uses.</summary>
    private IEnumerable<string> FindDependencies(string folder, string file)
    {
        if (Path.GetExtension(file) is not (".prefab" or ".font"))
            yield break;
        foreach (Match match in AssetReference().Matches(File.ReadAllText(file)))
        {
            var name = match.Groups[2].Value;
            if (match.Groups[1].Value == "atlas" && File.Exists(_content.GetPath($"pictures/{name}/atlas.xml")))
                yield return BundleName(AtlasFolder + name);
            else if (match.Groups[1].Value == "template" &&
                Directory.GetFiles(folder, Path.GetFileName(name), SearchOption.AllDirectories) is [var template, ..])
                yield return PanelBundleName(folder, Path.GetDirectoryName(template)!);
        }
    }

    /// <summary>Returns the single images and the music that a template uses.</summary>
    private IEnumerable<string> FindMediaFiles(string file)
    {
        if (!file.EndsWith(".prefab", StringComparison.Ordinal))
            yield break;
        foreach (Match match in MediaReference().Matches(File.ReadAllText(file)))
        {
            var found = new[] { "pictures", "music" }.Select(_content.GetPath).Where(Directory.Exists)
                .SelectMany(folder => Directory.GetFiles(folder, match.Groups[1].Value, SearchOption.AllDirectories)).FirstOrDefault();
            if (found != null)
                yield return found;
        }
    }

    private static byte[] CreateManifest(List<PanelBundle> bundles)
    {
        var indexes = bundles.Select(static (bundle, index) => (bundle.Name, index)).ToDictionary();
        var manifest = new XElement("Config", new XElement("UIAssetBundleTotalCount", new XAttribute("Count", bundles.Count)));
        foreach (var bundle in bundles)
            manifest.Add(new XElement("UIAssetBundleItem",
                new XAttribute("Name", bundle.Name),
                new XAttribute("Crc", FileChecksum.Text(bundle.Bytes.Value)),
                new XAttribute("IsLocal", "True"),
                new XAttribute("DepNum", bundle.Dependencies.Count),
                new XAttribute("DepIndex", string.Join(',', bundle.Dependencies.Select(name => indexes[name])))));
        return Encoding.UTF8.GetBytes("<?xml version=\"1.0\" encoding=\"utf-8\"?>\n" + GameDocument.ToText(manifest));
    }

    private static bool IsAtlas(string bundle) => bundle.StartsWith(AtlasFolder, StringComparison.OrdinalIgnoreCase);

    private static string BundleName(string path) => path.ToLowerInvariant() + ".awb";

    private static string PanelBundleName(string folder, string path) => BundleName(PanelPath(folder, path).TrimEnd('/', '.'));

    /// <summary>The folder "Effects" is not below the panels in the package, but beside them.</summary>
    private static string PanelPath(string folder, string path)
    {
        var relativePath = Path.GetRelativePath(folder, path).Replace('\\', '/');
        return (relativePath.StartsWith("Effects/", StringComparison.Ordinal) ? "UIResources/" : PanelFolder) + relativePath;
    }

    [GeneratedRegex("\\b(atlas|template)=\"([^\"]+)\"")]
    private static partial Regex AssetReference();

    [GeneratedRegex("\\b(?:mainTexture|Clip)=\"([^\"]+\\.(?:png|jpg|ogg))\"")]
    private static partial Regex MediaReference();
}
