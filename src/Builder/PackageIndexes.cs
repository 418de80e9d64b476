using System.IO.Compression;
using System.Text;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Writes the lists of the files in a package that clients download: <c>index.xml</c> with the size and checksums of every file,
/// and <c>AllStreamingAssets.xml</c> with sizes only. If a server offers packs, which are zip archives with many files, it also has lists
/// of these.</summary>
internal static class PackageIndexes
{
    /// <summary>List of the files that an update fetches at once. It is empty, which means all.</summary>
    internal const string ForcedFilesName = "ForceUpdateRes.xml";

    /// <param name="key">The file with the private key that signs <c>index.xml</c>, because clients download nothing from a server with an
    /// unsigned list.</param>
    public static void Write(string package, IEnumerable<BuildItem> items, WorldVersion world, string key)
    {
        // The list repeats the release of the version file, so that an attacker cannot combine files of different releases.
        var release = VersionFile.CreateRelease(package, world);
        var index = new XElement("Files", release.Attributes());
        var list = new XElement("Files");
        var names = items.Select(static item => item.Target)
            .Where(static name => name != RealmPlan.Target);
        foreach (var name in names.Order(StringComparer.Ordinal))
        {
            var file = FileFingerprint.Of(File.ReadAllBytes(Path.Combine(package, name)));
            index.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("FileSize", file.Size),
                new XAttribute("CRC32", file.Crc32), new XAttribute("SHA256", file.Sha256)));
            list.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("Size", file.Size)));
        }
        Save(index, package, "index.xml", key);
        Save(new XElement("Files", release.Attributes()), package, ForcedFilesName, key);
        list.Save(Path.Combine(package, "AllStreamingAssets.xml"));
        VersionFile.Write(package, release);
    }

    /// <summary>Writes lists for the folder "ZIP": one of the packs for the first start, one of those that are downloaded later, and one of
    /// the files in the latter.</summary>
    /// <param name="isLater">Gets the file name of a pack and returns whether it is downloaded later.</param>
    public static void WritePacks(string server, Func<string, bool> isLater, string key)
    {
        var release = XElement.Load(Path.Combine(server, "index.xml")).Attributes().ToArray();
        var first = new XElement("Files", release);
        var later = new XElement("Files", release);
        var contents = new XElement("Files", release);
        var packs = Path.Combine(server, "ZIP");
        foreach (var path in Directory.GetFiles(packs, "*.zip").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileName(path);
            var file = FileFingerprint.Of(File.ReadAllBytes(path));
            var pack = new XElement("File", new XAttribute("FileSize", file.Size), new XAttribute("CRC32", file.Crc32),
                new XAttribute("SHA256", file.Sha256));
            if (!isLater(name))
            {
                pack.SetAttributeValue("Name", name);
                first.Add(pack);
                continue;
            }
            pack.Add(new XAttribute("FileName", name), new XAttribute("ID", later.Elements().Count() + 1),
                new XAttribute("IsForceDown", 0));
            later.Add(pack);
            using var archive = ZipFile.OpenRead(path);
            foreach (var entry in archive.Entries)
                contents.Add(new XElement(Path.GetFileNameWithoutExtension(name), new XAttribute("FileName", entry.FullName),
                    new XAttribute("CRC32", FileChecksum.Text(entry.Crc32))));
        }
        Save(first, server, "ZIPIndex.xml", key);
        Save(later, packs, "ZIPIndex.xml", key);
        Save(contents, packs, "ZIPFilesIndex.xml", key);
    }

    /// <summary>Writes a list, and signs it if the key exists.</summary>
    private static void Save(XElement list, string folder, string name, string key)
    {
        var text = Encoding.UTF8.GetBytes(list.ToString());
        AtomicFile.Write(Path.Combine(folder, name), File.Exists(key) ? SignedList.Sign(text, name, File.ReadAllBytes(key)) : text);
    }
}
