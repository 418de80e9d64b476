using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Writes what the client knows the package by: <c>index.xml</c> with size and checksum of every file, and
/// <c>AllStreamingAssets.xml</c> with the sizes alone, and its version.</summary>
internal static class PackageIndexes
{
    public static void Write(string package, IEnumerable<BuildItem> items)
    {
        var (index, list) = (new XElement("Files"), new XElement("Files"));
        foreach (var name in items.Select(static item => item.Target).Where(static name => name != RealmPlan.Target).Order(StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(Path.Combine(package, name));
            index.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("FileSize", bytes.Length), new XAttribute("CRC32", FileChecksum.Text(bytes)),
                name is ModuleFile.Name or ModuleFile.Patches ? new XAttribute("Signer", SignedModule.Signer) : null));
            list.Add(new XElement("File", new XAttribute("Name", name), new XAttribute("Size", bytes.Length)));
        }
        index.Save(Path.Combine(package, "index.xml"));
        list.Save(Path.Combine(package, "AllStreamingAssets.xml"));
        VersionFile.Raise(package);
    }
}
