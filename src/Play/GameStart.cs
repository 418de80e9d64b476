using System.Globalization;
using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins.</summary>
internal static class GameStart
{
    public static int Run(Window window, Options options)
    {
        if (options.Tour != null)
            BeginAnew(Path.Combine(options.Tour, "player"));
        Realm realm;
        try
        {
            realm = StartRealm();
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
        return options.Tour == null ? Frames.Run(window, options) : new Tour(window, options.Tour).Run();
    }

    /// <summary>As on a machine that never saw the game.</summary>
    private static void BeginAnew(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        (Device.PersistentDataPath, DeviceStore.FilePath) = (Path.Combine(folder, "files"), Path.Combine(folder, "settings.json"));
    }

    /// <summary>The servers of this machine, on a port that is free. The roles stay for the next time.</summary>
    private static Realm StartRealm()
    {
        var realm = Realm.Start(new RealmOptions
        {
            RolesFile = Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "roles.json"),
            WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
            PackageFolder = Device.StreamingAssetsPath,
        });
        VersionFile.NameServer(Device.StreamingAssetsPath, realm.FilesAddress!);
        var port = realm.Address.Port.ToString(CultureInfo.InvariantCulture);
        (Global.RootParams["serverip"], Global.RootParams["loginport"], Global.RootParams["gameport"]) = ("127.0.0.1", port, port);
        return realm;
    }
}
