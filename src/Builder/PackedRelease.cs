using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>The package once more, for players who install little: they begin with a small package. What a newcomer needs comes in packs before his
/// first login, and the lands that lie further away while he plays.</summary>
/// <param name="folder">Gets both parts.</param>
public sealed class PackedRelease(string folder)
{
    /// <summary>Whoever waits for the packs looks at these; beside them the small package has the files that lie in no folder.</summary>
    private static readonly string[] First = ["UI", "LoadGame"];

    /// <summary>How the names of the packs begin that may wait.</summary>
    private const string Later = "lands";

    /// <summary>Where heroes are made, and where they begin.</summary>
    private static readonly string[] FirstLands = ["Map/chuangjue.awb", "Map/town.awb"];

    /// <summary>What players install; the program takes it for its data.</summary>
    public string Installation => folder;

    /// <summary>What a realm serves: every file, and the packs.</summary>
    public string Server => Path.Combine(folder, "server");

    /// <summary>Does nothing while the package is the same.</summary>
    public void Make(string package)
    {
        // Two games that are started together want the same.
        using var turn = FileTurn.Take(Path.Combine(folder, ".making"));
        var (small, listed) = (Path.Combine(folder, "StreamingAssets"), File.ReadAllBytes(Path.Combine(package, "index.xml")));
        // Another program may divide the same files in another way.
        var (stamp, made) = (Path.Combine(folder, ".made"), $"{typeof(PackedRelease).Module.ModuleVersionId} {FileChecksum.Text(listed)}");
        if (File.Exists(stamp) && File.ReadAllText(stamp) == made)
            return;
        var (later, packs) = (Path.Combine(folder, "later"), Path.Combine(folder, "packs"));
        File.Delete(stamp);
        foreach (var old in new[] { small, Server, later, packs })
            if (Directory.Exists(old)) Directory.Delete(old, recursive: true);

        var begin = new XElement("Files");
        foreach (var file in XElement.Load(Path.Combine(package, "index.xml")).Elements())
        {
            var name = (string)file.Attribute("Name")!;
            Copy(name, IsLater(name) ? later : Server);
            if (name.Contains('/') && !First.Contains(name.Split('/')[0]))
                continue;
            Copy(name, small);
            begin.Add(file);
        }
        begin.Save(Path.Combine(small, "index.xml"));
        File.WriteAllText(Path.Combine(small, Edition.FileName), "<Edition Code=\"1\" />");

        Directory.CreateDirectory(packs);
        new ZipFloClass().ZipFileLimitSize(Server, Path.Combine(packs, "files"));
        if (Directory.Exists(later))
        {
            new ZipFloClass().ZipFileLimitSize(later, Path.Combine(packs, Later));
            foreach (var land in Directory.GetFiles(later, "*", SearchOption.AllDirectories))
                Copy(Path.GetRelativePath(later, land), Server);
            Directory.Delete(later, recursive: true);
        }
        Directory.Move(packs, Path.Combine(Server, "ZIP"));
        PackageIndexes.WritePacks(Server, static pack => pack.StartsWith(Later, StringComparison.Ordinal));

        VersionFile.Mark(package, small, "PackageType", "IsMiniPack", true);
        VersionFile.Mark(package, Server, "Info", "isZip", 1);
        File.WriteAllBytes(Path.Combine(Server, "index.xml"), listed);
        // Last: only now it is whole.
        File.WriteAllText(stamp, made);

        static bool IsLater(string name) => name.StartsWith("Map/", StringComparison.Ordinal) && !FirstLands.Contains(name);

        void Copy(string name, string to)
        {
            var target = Path.Combine(to, name);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(Path.Combine(package, name), target);
        }
    }
}
