namespace Dawnmere.Game.Tests;

/// <summary>Folders of one test for package, downloads and settings. They are deleted after the test.</summary>
public sealed class GameFolders : IDisposable
{
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);

    public GameFolders()
    {
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (Root + "/package", Downloads, Root + "/settings.json");
        DownloadedFiles.Use(null, null);
        // Otherwise downloads would still be registered in the folder of the previous test.
        DownloadedAssetManifest.Instance.LoadCrcRecords(Downloads, "downloaded");
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public string Downloads => Root + "/downloads";

    /// <summary>Writes a file below the root.</summary>
    public void Write(string name, byte[] content)
    {
        var path = $"{Root}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    /// <summary>Adds a file to the downloads.</summary>
    /// <param name="damaged">Content of the file on the disk, if it is to be damaged.</param>
    /// <returns>The path of the file.</returns>
    public static string Download(string name, byte[] content, byte[]? damaged = null)
    {
        var path = PathUtils.GetPersistentPath(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, damaged ?? content);
        DownloadedFiles.Add([FileList.ToEntry(name, FileFingerprint.Of(content))]);
        return path;
    }

    /// <summary>Sets the list of files against which downloads are checked.</summary>
    public static void Expect(params IEnumerable<(string Name, byte[] Content)> files)
    {
        var list = new XElement("Files");
        list.Put([.. files.Select(static file => FileList.ToEntry(file.Name, FileFingerprint.Of(file.Content)))]);
        DownloadedFiles.SetListedFiles(list);
    }

    /// <summary>Signs a list with the key of this build.</summary>
    public static byte[] Sign(string list, string name)
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Dawnmere.slnx"))) root = root.Parent!;
        var key = File.ReadAllBytes(Path.Combine(root.FullName, "build/keys/module.private"));
        return SignedList.Sign(System.Text.Encoding.UTF8.GetBytes(list), name, key);
    }

    public void Dispose()
    {
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _before;
        DownloadedFiles.Use(null, null);
        Directory.Delete(Root, recursive: true);
    }
}
