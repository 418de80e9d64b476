namespace Dawnmere.Game.Tests;

/// <summary>Own folders for the package, the downloads and the settings of one test. Dispose deletes them and restores the old
/// ones.</summary>
public sealed class GameFolders : IDisposable
{
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);

    public GameFolders()
    {
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (Root + "/package", Downloads, Root + "/settings.json");
        DownloadedFiles.Enter(new FileIndex(), new FileIndex());
        // Otherwise the downloads would be registered in the folder of the last game.
        DownloadedAssetManifest.Instance.LoadCrcRecords(Downloads, "downloaded");
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public string Downloads => Root + "/downloads";

    /// <summary>Writes a file below <see cref="Root"/>.</summary>
    public void Write(string name, byte[] content)
    {
        var path = $"{Root}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    /// <summary>Registers a file of the current world and writes it to the downloads.</summary>
    /// <param name="lies">What is really written, for a damaged file.</param>
    /// <returns>Its path.</returns>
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
