using System.Globalization;
using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins.</summary>
internal static class GameStart
{
    public static int Run(Window window, Options options)
    {
        var tour = options.Tour == null ? null : new Tour(window, options.Tour);
        Realm realm;
        try
        {
            realm = StartRealm(tour?.Time ?? TimeProvider.System);
        }
        catch (IOException problem)
        {
            // Most likely the game runs already.
            Console.Error.WriteLine(problem.Message);
            return 1;
        }
        using var running = realm;
        PackageTables.Open();
        var host = GameHost.Start(options.Language);
        if (options.Quality is { } quality)
            QdQualityManager.InitDeviceLevel(quality);
        HotfixManager.Instance.Initialize();
        if (ModuleFile.Load() is { } module)
        {
            HotfixManager.Instance.InitApp(module);
            HotfixManager.Instance.InitHotfixUI();
        }
        host.Host.AddComponent<MainGame>().StartGame();
        return tour?.Run() ?? Frames.Run(window, options);
    }

    /// <summary>The servers of this machine, on a port that is free. The roles stay for the next time.</summary>
    private static Realm StartRealm(TimeProvider time)
    {
        var realm = Realm.Start(new RealmOptions
        {
            RolesFile = Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "roles.json"),
            WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
            PackageFolder = Device.StreamingAssetsPath,
            Time = time,
        });
        VersionFile.NameServer(Device.StreamingAssetsPath, realm.FilesAddress!);
        var port = realm.Address.Port.ToString(CultureInfo.InvariantCulture);
        (Global.RootParams["serverip"], Global.RootParams["loginport"], Global.RootParams["gameport"]) = ("127.0.0.1", port, port);
        return realm;
    }
}
