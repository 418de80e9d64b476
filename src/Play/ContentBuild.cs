using Dawnmere.Builder;

namespace Dawnmere.Play;

/// <summary>The files that the client reads, made from the sources beside the program.</summary>
internal static class ContentBuild
{
    /// <summary>The folder of the sources, somewhere above the program.</summary>
    public static string Sources => field ??= Find();

    /// <summary>What the realm of this game serves.</summary>
    public static string ServerFolder { get => field ?? Device.StreamingAssetsPath; private set; }

    /// <summary>The lands, which only the realm reads.</summary>
    public static string MapsFile { get => field ?? PathUtils.SteamingAssetsBundlePath("realm.awb"); private set; }

    /// <summary>Makes what has changed and lets the game read it, on another thread; false when a source is at fault.</summary>
    /// <param name="packs">The game begins with a small package, and in a folder of its own.</param>
    public static Task<bool> StartBuild(bool packs = false)
    {
        Device.DataPath = Path.Combine(Sources, "..", "build", "package");
        (ServerFolder, MapsFile) = (Device.StreamingAssetsPath, PathUtils.SteamingAssetsBundlePath("realm.awb"));
        // At once: a tour has its own folder, empty each time.
        var release = new PackedRelease(Path.Combine(Sources, "..", "build", "packed"), Sources);
        if (packs)
            (Device.PersistentDataPath, SettingsStore.FilePath) =
                (Path.Combine(release.InstallFolder, "player", "files"), Path.Combine(release.InstallFolder, "player", "settings.json"));
        return Task.Run(() =>
        {
            if (!new PackageBuilder(Sources, ServerFolder).BuildIfNeeded())
                return false;
            if (packs)
            {
                release.BuildIfNeeded(ServerFolder);
                (Device.DataPath, ServerFolder) = (release.InstallFolder, release.ServerFolder);
            }
            return true;
        });
    }

    private static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "pictures")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("The game is made from the folder \"content\": start it from the project.");
    }
}
