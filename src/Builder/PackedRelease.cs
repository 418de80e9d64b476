using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>The package once more, for players who install little: they begin with a small package, and everything else comes in packs before their first login.</summary>
/// <param name="folder">Gets both parts.</param>
public sealed class PackedRelease(string folder)
{
    /// <summary>Whoever waits for the packs looks at these; beside them the small package has the files that lie in no folder.</summary>
    private static readonly string[] First = ["UI", "LoadGame"];

    /// <summary>What players install; the program takes it for its data.</summary>
    public string Installation => folder;

    /// <summary>What a realm serves: every file, and the packs.</summary>
    public string Server => Path.Combine(folder, "server");

    /// <summary>Does nothing while the package is the same.</summary>
    public void Make(string package)
    {
        var (small, listed) = (Path.Combine(folder, "StreamingAssets"), File.ReadAllBytes(Path.Combine(package, "index.xml")));
        if (File.Exists(Path.Combine(Server, "index.xml")) && File.ReadAllBytes(Path.Combine(Server, "index.xml")).AsSpan().SequenceEqual(listed))
            return;
        foreach (var old in new[] { small, Server })
            if (Directory.Exists(old)) Directory.Delete(old, recursive: true);

        var begin = new XElement("Files");
        foreach (var file in XElement.Load(Path.Combine(package, "index.xml")).Elements())
        {
            var name = (string)file.Attribute("Name")!;
            Copy(name, Server);
            if (name.Contains('/') && !First.Contains(name.Split('/')[0]))
                continue;
            Copy(name, small);
            begin.Add(file);
        }
        begin.Save(Path.Combine(small, "index.xml"));
        File.WriteAllText(Path.Combine(small, Edition.FileName), "<Edition Code=\"1\" />");

        var packs = Directory.CreateDirectory(Path.Combine(folder, "packs")).FullName;
        new ZipFloClass().ZipFileLimitSize(Server, Path.Combine(packs, "files"));
        Directory.Move(packs, Path.Combine(Server, "ZIP"));
        new XElement("Files", Directory.GetFiles(Path.Combine(Server, "ZIP")).Order(StringComparer.Ordinal).Select(static pack => new XElement("File",
            new XAttribute("Name", Path.GetFileName(pack)), new XAttribute("FileSize", new FileInfo(pack).Length),
            new XAttribute("CRC32", FileChecksum.Text(File.ReadAllBytes(pack)))))).Save(Path.Combine(Server, "ZIPIndex.xml"));

        VersionFile.Mark(package, small, "PackageType", "IsMiniPack", true);
        VersionFile.Mark(package, Server, "Info", "isZip", 1);
        // Last: only now it is whole.
        File.WriteAllBytes(Path.Combine(Server, "index.xml"), listed);

        void Copy(string name, string to)
        {
            var target = Path.Combine(to, name);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(Path.Combine(package, name), target);
        }
    }
}
