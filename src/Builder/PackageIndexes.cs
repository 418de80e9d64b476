using System.Xml.Linq;
using Dawnmere.Base;

namespace Dawnmere.Builder;

/// <summary>Writes what the client knows the package by: <c>index.xml</c> with size and checksum of every file,
/// <c>AllStreamingAssets.xml</c> with the sizes alone, and <c>main.txt</c> with the bundles of the interface.</summary>
internal static class PackageIndexes
{
    private const string InterfaceFolder = "UI/";

    public static void Write(string package, IReadOnlyList<BuildItem> items)
    {
        var files = items.OrderBy(static item => item.Target, StringComparer.Ordinal).Select(item =>
        {
            var bytes = File.ReadAllBytes(Path.Combine(package, item.Target));
            return (Item: item, Name: item.Target, Size: bytes.Length, Checksum: FileChecksum.Text(bytes));
        }).ToList();
        Save("index.xml", new XElement("Files", files.Select(static file => new XElement("File",
            new XAttribute("Name", file.Name), new XAttribute("FileSize", file.Size), new XAttribute("CRC32", file.Checksum)))));
        Save("AllStreamingAssets.xml", new XElement("Files", files.Select(static file => new XElement("File",
            new XAttribute("Name", file.Name), new XAttribute("Size", file.Size)))));

        var bundles = files.FindAll(static file => file.Name.StartsWith(InterfaceFolder, StringComparison.Ordinal));
        var names = bundles.ConvertAll(static file => file.Name[InterfaceFolder.Length..]);
        Save("main.txt", new XElement("Config",
            new XElement("UIAssetBundleTotalCount", new XAttribute("Count", bundles.Count)),
            bundles.Select((file, i) =>
            {
                var needs = file.Item.Needs.Select(need => names.IndexOf(need)).Where(static place => place >= 0).ToList();
                var entry = new XElement("UIAssetBundleItem", new XAttribute("Name", names[i]), new XAttribute("Crc", file.Checksum),
                    new XAttribute("IsLocal", "True"), new XAttribute("DepNum", needs.Count));
                if (needs.Count > 0)
                    entry.Add(new XAttribute("DepIndex", string.Join(',', needs)));
                return entry;
            })));

        void Save(string name, XElement root) => new XDocument(new XDeclaration("1.0", "utf-8", null), root).Save(Path.Combine(package, name));
    }
}
