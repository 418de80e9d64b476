using System.IO.Compression;
using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Creates a release for installations with a small package. The client downloads the rest in zip archives ("packs"): what the
/// first login needs before it, and the files of later maps while the player plays.</summary>
/// <param name="folder">Where the release is created.</param>
/// <param name="content">The folder of the sources.</param>
public sealed class PackedRelease(string folder, string content)
{
    /// <summary>The folders of the small package, needed to show the download. It also contains all files that are in no folder.</summary>
    private static readonly string[] InstalledFolders = ["UI", "LoadGame"];

    /// <summary>File names of packs that are downloaded while the player plays begin with this.</summary>
    private const string MapPackPrefix = "lands";

    /// <summary>What players install. The client can use it as its data folder.</summary>
    public string InstallFolder => folder;

    /// <summary>What a server offers for download: every file, and the packs.</summary>
    public string ServerFolder => Path.Combine(folder, "server");

    /// <summary>Where the next <see cref="ServerFolder"/> is created, because clients may be downloading from the present one.</summary>
    private string NewServerFolder => Path.Combine(folder, "server.new");

    /// <summary>Creates the release, unless it is still the one of this package.</summary>
    public void BuildIfNeeded(string package)
    {
        // Two games that are started at the same time would create the same files.
        using var folderLock = FileLock.Acquire(Path.Combine(folder, ".making"));
        var index = File.ReadAllBytes(Path.Combine(package, "index.xml"));
        var stampFile = Path.Combine(folder, ".made");
        var stamp = $"{typeof(PackedRelease).Module.ModuleVersionId} {FileChecksum.Text(index)}";
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
            return;
        var installedPackage = Path.Combine(folder, "StreamingAssets");
        var mapFolder = Path.Combine(folder, "later");
        var packFolder = Path.Combine(folder, "packs");
        File.Delete(stampFile);
        var oldServerFolder = Path.Combine(folder, "server.old");
        foreach (var old in new[] { installedPackage, NewServerFolder, oldServerFolder, mapFolder, packFolder })
            if (Directory.Exists(old))
                Directory.Delete(old, recursive: true);

        var mapFiles = GetLaterMapFiles(package);
        DivideFiles(package, installedPackage, mapFolder, mapFiles);
        CreatePacks(package, mapFolder, packFolder, mapFiles.Values.Distinct());
        File.WriteAllBytes(Path.Combine(NewServerFolder, "index.xml"), index);
        File.Copy(Path.Combine(package, PackageIndexes.ForcedFilesName), Path.Combine(NewServerFolder, PackageIndexes.ForcedFilesName),
            overwrite: true);
        PackageIndexes.WritePacks(NewServerFolder, static pack => pack.StartsWith(MapPackPrefix, StringComparison.Ordinal),
            Path.Combine(content, ModulePlan.KeyFile));

        VersionFile.Copy(package, installedPackage, "PackageType", "IsMiniPack", true);
        VersionFile.Copy(package, NewServerFolder, "Info", "isZip", 1);
        AtomicFile.RetryWhileInUse(() =>
        {
            if (Directory.Exists(ServerFolder))
                Directory.Move(ServerFolder, oldServerFolder);
            Directory.Move(NewServerFolder, ServerFolder);
        });
        if (Directory.Exists(oldServerFolder))
            Directory.Delete(oldServerFolder, recursive: true);
        // The stamp comes last, because the release is only complete now.
        File.WriteAllText(stampFile, stamp);
    }

    /// <summary>Copies the files of later maps to folders of their own and all others to the server. The small package also gets its
    /// files, with their list.</summary>
    private void DivideFiles(string package, string installedPackage, string mapFolder, Dictionary<string, string> mapFiles)
    {
        var index = XElement.Load(Path.Combine(package, "index.xml"));
        var installedFiles = new XElement("Files", index.Attributes());
        foreach (var file in index.Elements())
        {
            var name = (string)file.Attribute("Name")!;
            Copy(package, name, mapFiles.TryGetValue(name, out var map) ? Path.Combine(mapFolder, map) : NewServerFolder);
            if (name.Contains('/') && !InstalledFolders.Contains(name.Split('/')[0]))
                continue;
            Copy(package, name, installedPackage);
            installedFiles.Add(file);
        }
        installedFiles.Save(Path.Combine(installedPackage, "index.xml"));
        File.WriteAllText(Path.Combine(installedPackage, Edition.FileName), "<Edition Code=\"1\" />");
    }

    private void CreatePacks(string package, string mapFolder, string packFolder, IEnumerable<string> maps)
    {
        Directory.CreateDirectory(packFolder);
        new ZipFloClass().ZipFileLimitSize(NewServerFolder, Path.Combine(packFolder, "files"));
        foreach (var map in maps.Select(map => Path.Combine(mapFolder, map)).Where(Directory.Exists))
        {
            new ZipFloClass().ZipFile(map, Path.Combine(packFolder, $"{MapPackPrefix}_{Path.GetFileName(map)}.zip"));
            foreach (var file in Directory.GetFiles(map, "*", SearchOption.AllDirectories))
                Copy(package, Path.GetRelativePath(map, file), NewServerFolder);
        }
        if (Directory.Exists(mapFolder))
            Directory.Delete(mapFolder, recursive: true);
        AtomicFile.RetryWhileInUse(() => Directory.Move(packFolder, Path.Combine(NewServerFolder, "ZIP")));
    }

    private static void Copy(string package, string name, string folder)
    {
        var target = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Copy(Path.Combine(package, name), target);
    }

    /// <summary>Returns the scenes and music of all maps except the first, each with the number of its map in two digits. Every map becomes
    /// a pack, and the packs are downloaded in the order in which heroes reach the maps.</summary>
    private static Dictionary<string, string> GetLaterMapFiles(string package)
    {
        using var serverData = ZipFile.OpenRead(Path.Combine(package, RealmPlan.Target));
        using var settings = serverData.GetEntry("tables/Settings.xml")!.Open();
        var maps = XElement.Load(settings).Elements("Map").OrderBy(static map => (int)map.Attribute("Code")!).ToArray();
        var files = new Dictionary<string, string>();
        foreach (var map in maps.Skip(1))
            foreach (var file in GetFiles(map).Except(GetFiles(maps[0])))
                files.TryAdd(file, $"{(int)map.Attribute("Code")!:00}");
        return files;

        static string[] GetFiles(XElement map) =>
            [$"Map/{(string?)map.Attribute("ResName")}", $"Audio/Map/{(string?)map.Attribute("Music")}.awb"];
    }
}
