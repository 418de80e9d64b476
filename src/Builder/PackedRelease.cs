using System.IO.Compression;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>The package once more, for players who install little: they begin with a small package. What a newcomer needs comes in packs
/// before his
/// first login, and the lands that lie further away while he plays.</summary>
/// <param name="folder">Gets both parts.</param>
/// <param name="content">The folder of the sources, beside the one with the key.</param>
public sealed class PackedRelease(string folder, string content)
{
    /// <summary>Whoever waits for the packs looks at these; beside them the small package has the files that lie in no folder.</summary>
    private static readonly string[] First = ["UI", "LoadGame"];

    /// <summary>How the names of the packs begin that may wait.</summary>
    private const string Later = "lands";

    /// <summary>What players install; the program takes it for its data.</summary>
    public string Installation => folder;

    /// <summary>What a realm serves: every file, and the packs.</summary>
    public string Server => Path.Combine(folder, "server");

    /// <summary>Does nothing while the package is the same.</summary>
    public void Make(string package)
    {
        // Two games that are started together want the same.
        using var turn = FileLock.Acquire(Path.Combine(folder, ".making"));
        var small = Path.Combine(folder, "StreamingAssets");
        var listed = File.ReadAllBytes(Path.Combine(package, "index.xml"));
        // Another program may divide the same files in another way.
        var stamp = Path.Combine(folder, ".made");
        var made = $"{typeof(PackedRelease).Module.ModuleVersionId} {FileChecksum.Text(listed)}";
        if (File.Exists(stamp) && File.ReadAllText(stamp) == made)
            return;
        var later = Path.Combine(folder, "later");
        var packs = Path.Combine(folder, "packs");
        File.Delete(stamp);
        foreach (var old in new[] { small, Server, later, packs })
            if (Directory.Exists(old)) Directory.Delete(old, recursive: true);

        var lands = LandsFurtherAway(package);
        var all = XElement.Load(Path.Combine(package, "index.xml"));
        var begin = new XElement("Files", all.Attributes());
        foreach (var file in all.Elements())
        {
            var name = (string)file.Attribute("Name")!;
            Copy(name, lands.TryGetValue(name, out var land) ? Path.Combine(later, land) : Server);
            if (name.Contains('/') && !First.Contains(name.Split('/')[0]))
                continue;
            Copy(name, small);
            begin.Add(file);
        }
        begin.Save(Path.Combine(small, "index.xml"));
        File.WriteAllText(Path.Combine(small, Edition.FileName), "<Edition Code=\"1\" />");

        Directory.CreateDirectory(packs);
        new ZipFloClass().ZipFileLimitSize(Server, Path.Combine(packs, "files"));
        foreach (var land in lands.Values.Distinct().Select(land => Path.Combine(later, land)).Where(Directory.Exists))
        {
            new ZipFloClass().ZipFile(land, Path.Combine(packs, $"{Later}_{Path.GetFileName(land)}.zip"));
            foreach (var file in Directory.GetFiles(land, "*", SearchOption.AllDirectories))
                Copy(Path.GetRelativePath(land, file), Server);
        }
        if (Directory.Exists(later)) Directory.Delete(later, recursive: true);
        AtomicFile.RetryWhileInUse(() => Directory.Move(packs, Path.Combine(Server, "ZIP")));
        File.WriteAllBytes(Path.Combine(Server, "index.xml"), listed);
        PackageIndexes.WritePacks(Server, static pack => pack.StartsWith(Later, StringComparison.Ordinal), Path.Combine(content, ModulePlan.Key));

        VersionFile.Copy(package, small, "PackageType", "IsMiniPack", true);
        VersionFile.Copy(package, Server, "Info", "isZip", 1);
        // Last: only now it is whole.
        File.WriteAllText(stamp, made);

        void Copy(string name, string to)
        {
            var target = Path.Combine(to, name);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(Path.Combine(package, name), target);
        }
    }

    /// <summary>Scenery and music of all lands but the one where heroes begin, with the number of their land: each has a pack, and they
    /// come in the order
    /// in which a hero gets there.</summary>
    private static Dictionary<string, string> LandsFurtherAway(string package)
    {
        using var world = ZipFile.OpenRead(Path.Combine(package, RealmPlan.Target));
        using var settings = world.GetEntry("tables/Settings.xml")!.Open();
        var maps = XElement.Load(settings).Elements("Map").OrderBy(static map => (int)map.Attribute("Code")!).ToArray();
        var lands = new Dictionary<string, string>();
        foreach (var map in maps.Skip(1))
            foreach (var file in FilesOf(map).Except(FilesOf(maps[0])))
                lands.TryAdd(file, $"{(int)map.Attribute("Code")!:00}");
        return lands;

        static string[] FilesOf(XElement map) => [$"Map/{(string?)map.Attribute("ResName")}", $"Audio/Map/{(string?)map.Attribute("Music")}.awb"];
    }
}
