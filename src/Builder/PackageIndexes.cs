using System.IO.Compression;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Writes what the client knows the package by: <c>index.xml</c> with size and checksum of every file, and
/// <c>AllStreamingAssets.xml</c> with the sizes alone, and its version; and the lists of its packs.</summary>
internal static class PackageIndexes
{
    /// <param name="key">Signs what belongs to the program; without it nobody takes that from here.</param>
    public static void Write(string package, IEnumerable<BuildItem> items, string key)
    {
        var index = new XElement("Files");
        var list = new XElement("Files");
        var sums = new List<(string, string)>();
        foreach (var name in items.Select(static item => item.Target).Where(static name => name != RealmPlan.Target).Order(StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(Path.Combine(package, name));
            sums.Add((name, FileFingerprint.SumOf(bytes)));
            index.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("FileSize", bytes.Length),
                new XAttribute("CRC32", FileChecksum.Text(bytes)), new XAttribute("SHA256", sums[^1].Item2)));
            list.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("Size", bytes.Length)));
        }
        if (File.Exists(key))
            index.Add(new XAttribute(ContentPolicy.Signature, ContentPolicy.Sign(sums, DateTime.UtcNow, File.ReadAllBytes(key))));
        index.Save(Path.Combine(package, "index.xml"));
        list.Save(Path.Combine(package, "AllStreamingAssets.xml"));
        VersionFile.Raise(package);
    }

    /// <summary>The packs of a release, which lie in its folder "ZIP": those that come before the first login, and those that come while somebody plays,
    /// with what is in them.</summary>
    /// <param name="isLater">By the name of the pack.</param>
    public static void WritePacks(string server, Func<string, bool> isLater)
    {
        var first = new XElement("Files");
        var later = new XElement("Files");
        var contents = new XElement("Files");
        foreach (var path in Directory.GetFiles(Path.Combine(server, "ZIP"), "*.zip").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileName(path);
            var bytes = File.ReadAllBytes(path);
            var pack = new XElement("File", new XAttribute("FileSize", bytes.Length), new XAttribute("CRC32", FileChecksum.Text(bytes)));
            if (!isLater(name))
            {
                pack.SetAttributeValue("Name", name);
                first.Add(pack);
                continue;
            }
            pack.Add(new XAttribute("FileName", name), new XAttribute("ID", later.Elements().Count() + 1), new XAttribute("IsForceDown", 0));
            later.Add(pack);
            using var archive = ZipFile.OpenRead(path);
            foreach (var file in archive.Entries)
                contents.Add(new XElement(Path.GetFileNameWithoutExtension(name), new XAttribute("FileName", file.FullName),
                    new XAttribute("CRC32", FileChecksum.Text(file.Crc32))));
        }
        first.Save(Path.Combine(server, "ZIPIndex.xml"));
        later.Save(Path.Combine(server, "ZIP", "ZIPIndex.xml"));
        contents.Save(Path.Combine(server, "ZIP", "ZIPFilesIndex.xml"));
    }
}
