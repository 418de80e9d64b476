using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>Builds the package that client and server read from the project's "content" folder.</summary>
internal static class ContentBuild
{
    /// <summary>The project's "content" folder.</summary>
    public static string ContentFolder => field ??= FindContentFolder();

    /// <summary>The folder with the package, from which the server serves the client's files.</summary>
    public static string ServerFolder { get => field ?? Device.StreamingAssetsPath; private set; }

    /// <summary>The file with maps and tables for the server.</summary>
    public static string MapsFile { get => field ?? PathUtils.SteamingAssetsBundlePath(WorldPackage.File); private set; }

    /// <summary>Sets the folders of the game and starts to build the changed files of the package on another thread.</summary>
    /// <param name="usesPacks">Whether the client starts with a small package and downloads the rest. The player's files then also go into
    /// a folder of their own.</param>
    /// <returns>False if a source file has errors, which are printed.</returns>
    public static Task<bool> StartBuild(bool usesPacks = false)
    {
        var buildFolder = Path.Combine(ContentFolder, "..", "build");
        Device.DataPath = Path.Combine(buildFolder, "package");
        ServerFolder = Device.StreamingAssetsPath;
        MapsFile = PathUtils.SteamingAssetsBundlePath(WorldPackage.File);
        var release = new PackedRelease(Path.Combine(buildFolder, "packed"), ContentFolder);
        if (usesPacks)
        {
            // Set this before the method returns, because a tour then replaces it by an empty folder.
            Device.PersistentDataPath = Path.Combine(release.InstallFolder, "player", "files");
            SettingsStore.FilePath = Path.Combine(release.InstallFolder, "player", "settings.json");
        }
        return Task.Run(() =>
        {
            if (!new PackageBuilder(ContentFolder, ServerFolder).BuildIfNeeded())
                return false;
            if (usesPacks)
            {
                release.BuildIfNeeded(ServerFolder);
                Device.DataPath = release.InstallFolder;
                ServerFolder = release.ServerFolder;
            }
            return true;
        });
    }

    private static string FindContentFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "pictures")))
                return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException(
            $"{AppContext.BaseDirectory} is not in a project with the folder \"content\", which the game needs; start it from there.");
    }
}
