namespace Dawnmere.Game.Tests;

/// <summary>The game's folders for one test: package, downloads and settings. Afterwards they are gone and it has its own again.</summary>
public sealed class GameFolders : IDisposable
{
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);

    public GameFolders()
    {
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (Root + "/package", Downloads, Root + "/settings.json");
        DownloadedFiles.Enter(new FileIndex(), new FileIndex());
        // Else what was downloaded is noted where the last game kept it.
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

    /// <summary>Puts a file among the downloads of the world in which the game is.</summary>
    /// <param name="lies">What lies there of it; all of it by default.</param>
    /// <returns>Where it lies.</returns>
    public static string Download(string name, byte[] content, byte[]? lies = null)
    {
        DownloadedFiles.Enter(DownloadedFiles.World.With(name, FileFingerprint.Of(content)));
        var path = DownloadedFiles.PlaceOf(name)!;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, lies ?? content);
        return path;
    }

    public void Dispose()
    {
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _before;
        DownloadedFiles.Enter(new FileIndex());
        Directory.Delete(Root, recursive: true);
    }
}
