using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins. The servers of this machine start while the window opens.</summary>
internal sealed class GameStart : IDisposable
{
    private static readonly TimeSpan OthersPatience = TimeSpan.FromSeconds(5);

    private readonly Options _options;
    private readonly Tour? _tour;
    private Task<Realm>? _realm;

    /// <param name="package">What the game reads; it may still be made.</param>
    public GameStart(Options options, Task<bool> package)
    {
        _options = options;
        if (options.Tour != null)
            _tour = new Tour(options.Tour);
        if (options.Connect == null)
            _realm = Task.Run(() => StartRealm(package));
        UIFont.Prepare();
    }

    /// <param name="window">Null for a tour that takes no pictures.</param>
    /// <param name="step">Runs before each frame and ends everything with false.</param>
    public int Run(Window? window, Func<bool>? step = null)
    {
        GameHost.Start(_options.Language);
        if (_options.Quality is { } quality)
            QdQualityManager.InitDeviceLevel(quality);
        if (_tour == null && _options.Shot == null && window != null)
        {
            if (!_options.HasSize) window.Recall();
            window.FillsScreen = Preferences.FillScreen;
        }
        string server;
        var isGuest = false;
        try
        {
            server = _realm != null ? Host() : _options.Connect!.AbsoluteUri;
        }
        catch (RealmRunsException other) when (other.FilesAddress != null && _tour == null)
        {
            (server, isGuest) = (other.FilesAddress, true);
            FriendsWorld.Enter(server, () =>
            {
                _realm = Task.Run(() => StartRealm(Task.FromResult(true), new Uri(server).Port));
                Host();
            });
        }
        catch (IOException problem)
        {
            Console.Error.WriteLine(problem.Message);
            if (_tour == null)
                Tell(window!, problem, step);
            return 1;
        }
        // All else that the game has to know of its servers stands in the version file that it fetches there.
        UpdateGame.OwnServer = server;
        if (isGuest)
        {
            Super.ShowCheckingUpdateGame(Global.MainStage);
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]游戏已经在运行,这里进入同一个世界！"), (_, _) =>
            {
                FriendsWorld.Open();
                Begin();
            });
        }
        else Begin();
        return _tour?.Run(window, _realm?.Result) ?? Frames.Run(window!, _options, step);
    }

    /// <summary>Whoever plays in this world as well loses it when this window closes.</summary>
    /// <returns>Where its files are served.</returns>
    private string Host()
    {
        var realm = _realm!.GetAwaiter().GetResult();
        (UserLogin.Guests, Device.MayClose) = (() => realm.Played, UserLogin.MayClose);
        return realm.FilesAddress!;
    }

    private void Begin()
    {
        MainGame._current!.StartGame();
        if (_options.Logs) OBDebug.IsOpenDebug = true; // the start turns it off
    }

    /// <summary>Who starts the game by a click sees no console.</summary>
    private void Tell(Window window, IOException problem, Func<bool>? step)
    {
        Super.ShowCheckingUpdateGame(Global.MainStage);
        var text = problem is RealmRunsException ? Global.GetLang("[5A260B]游戏已经在运行,请回到它的窗口！") : Global.GetLang("[5A260B]本机的服务器无法启动:") + problem.Message;
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), text, static (_, _) => Device.Quit());
        Frames.Run(window, _options, step);
    }

    public void Dispose()
    {
        if (_realm != null && Task.WhenAny(_realm).Result.IsCompletedSuccessfully)
            _realm.Result.Dispose();
    }

    /// <summary>On ports that are free. The roles stay for the next time; while another game has them, this one plays in its realm.</summary>
    /// <param name="port">Where clients know its files from before; 0 for none.</param>
    private async Task<Realm> StartRealm(Task<bool> package, int port = 0)
    {
        if (!await package.ConfigureAwait(false))
            throw new InvalidDataException("there is no package");
        var options = new RealmOptions
        {
            RolesFile = Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "roles.json"),
            WorldFile = Package.World,
            PackageFolder = Package.Served,
            PackagePort = port,
            Time = _tour?.Time ?? TimeProvider.System,
            Chance = _tour != null ? new Random(1) : new Random(),
            Masters = _tour != null ? [Tour.Master] : [],
        };
        for (var end = DateTime.UtcNow + OthersPatience; ; await Task.Delay(100).ConfigureAwait(false))
            try
            {
                return Realm.Start(options);
            }
            catch (RealmRunsException other) when (other.FilesAddress == null && DateTime.UtcNow < end)
            {
                // It begins at this moment, or ends.
            }
    }
}
