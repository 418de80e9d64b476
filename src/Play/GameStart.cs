using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins.</summary>
internal static class GameStart
{
    /// <param name="step">Runs before each frame and ends everything with false.</param>
    public static int Run(Window window, Options options, Func<bool>? step = null)
    {
        var tour = options.Tour == null ? null : new Tour(window, options.Tour);
        Realm? realm = null;
        try
        {
            if (options.Connect == null)
                realm = StartRealm(tour?.Time ?? TimeProvider.System);
        }
        catch (IOException problem)
        {
            // Most likely the game runs already.
            Console.Error.WriteLine(problem.Message);
            return 1;
        }
        using var running = realm;
        // All else that the game has to know of its servers stands in the version file that it fetches there.
        VersionFile.NameServer(Device.StreamingAssetsPath, realm?.FilesAddress ?? options.Connect!.AbsoluteUri);
        GameHost.Start(options.Language);
        if (options.Quality is { } quality)
            QdQualityManager.InitDeviceLevel(quality);
        MainGame._current!.StartGame();
        return tour?.Run() ?? Frames.Run(window, options, step);
    }

    /// <summary>The servers of this machine, on ports that are free. The roles stay for the next time.</summary>
    private static Realm StartRealm(TimeProvider time) => Realm.Start(new RealmOptions
    {
        RolesFile = Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "roles.json"),
        WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
        PackageFolder = Device.StreamingAssetsPath,
        Time = time,
    });
}
