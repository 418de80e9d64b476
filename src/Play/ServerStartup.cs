using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>Starts a server for the player's own world, or finds another one, and runs the game with it. The other one is a friend's, or
/// belongs to a game that already runs on this machine.</summary>
internal sealed class ServerStartup : IDisposable
{
    /// <summary>How long to wait for another server of the same world that is just starting or ending.</summary>
    private static readonly TimeSpan OtherServerTimeout = TimeSpan.FromSeconds(5);

    private static string DatabaseFile => Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "world.db");

    private readonly Options _options;
    private readonly Tour? _tour;

    /// <summary>The server of this program. Null if it has none, because the player joins a friend.</summary>
    private Task<Realm>? _server;

    /// <summary>Starts the server on another thread.</summary>
    /// <param name="package">The build of the package. The server starts after it.</param>
    public ServerStartup(Options options, Task<bool> package)
    {
        _options = options;
        if (options.TourFolder != null)
            _tour = new Tour(options.TourFolder);
        if (options.FriendAddress == null)
            _server = Task.Run(() => StartServer(package));
        UIFont.Prepare();
    }

    /// <summary>Runs the game and returns the exit code of the program.</summary>
    /// <param name="window">Null for a tour without screenshots, and in tests.</param>
    /// <param name="step">Runs before each frame. Returns false to end the program.</param>
    public int Run(Window? window, Func<bool>? step = null)
    {
        GameHost.Start(_options.Language);
        ApplyOptions(window);
        try
        {
            if (_server != null) PlayOnOwnServer(_server.GetAwaiter().GetResult());
            else PlayOnFriendsServer(_options.FriendAddress!.AbsoluteUri);
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null && _tour == null)
        {
            PlayOnLocalServer(other);
        }
        catch (Exception problem) when (StartupError.Describe(problem) is { } reason)
        {
            Console.Error.WriteLine(reason);
            if (_tour == null)
                ShowError(window!, reason, step);
            return 1;
        }
        return _tour?.Run(window, _server?.Result) ?? WindowLoop.Run(window!, _options, step);
    }

    private void ApplyOptions(Window? window)
    {
        if (_options.Quality is { } quality)
        {
            QdQualityManager.InitDeviceLevel(quality);
            QdQualityManager.CommandLineQuality = (KyQualitySetting)quality;
        }
        if (_tour != null || _options.ScreenshotFile != null || window == null)
            return;
        // A language from the command line is saved like one that the player chooses in the options.
        if (_options.Language is { } language) Preferences.Language = language;
        if (!_options.HasWindowSize) window.RestorePlacement();
        window.FillsScreen = Preferences.IsFullScreen;
    }

    private void PlayOnOwnServer(Realm server)
    {
        SetServerCallbacks(server);
        // The version file at this address names the other servers.
        UpdateGame.OwnServer = server.FilesAddress;
        if (_options.IsOpen) ShowInvitation();
        else StartGame();
    }

    /// <summary>Tells the game about its own server. The game then asks before it closes while others play in this world or it is not
    /// saved, and shows the invitation for friends.</summary>
    private static void SetServerCallbacks(Realm server)
    {
        UserLogin.GetGuests = () => server.OnlinePlayers;
        UserLogin.IsWorldUnsaved = () => server.IsUnsaved;
        Device.CanClose = UserLogin.ConfirmClose;
        HostStatus.GetInvitation = () => server.IsOpen ? ServerInvitation.ConnectCommand(server.FilesAddress!) : null;
    }

    private void PlayOnFriendsServer(string address)
    {
        UpdateGame.OwnServer = address;
        HostStatus.Enter(address);
        Super.ShowCheckingUpdateGame(Global.MainStage);
        HostStatus.RunWhenAvailable(StartGame, StartGame);
    }

    /// <summary>Joins the world of another program on this machine, which already runs the server of this world. Takes the server over when
    /// that program ends.</summary>
    private void PlayOnLocalServer(RealmAlreadyRunningException other)
    {
        UpdateGame.OwnServer = other.FilesAddress;
        if (other.IsOpen) HostStatus.GetInvitation = () => ServerInvitation.ConnectCommand(other.FilesAddress!);
        HostStatus.Enter(other.FilesAddress!, TakeOver, _options.IsOpen);
        if (_options.IsOpen)
        {
            ShowInvitation();
            return;
        }
        Super.ShowCheckingUpdateGame(Global.MainStage);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("这台电脑上的世界已经打开，这个窗口进入同一个世界。"),
            (_, _) => HostStatus.RunWhenAvailable(StartGame, StartGame));
    }

    /// <summary>Starts the server again after the program that ran it has ended.</summary>
    /// <returns>False if another program was faster.</returns>
    private async Task<bool> TakeOver()
    {
        try
        {
            _server = Task.Run(() => StartServer(Task.FromResult(true), isTakeover: true));
            SetServerCallbacks(await _server.ConfigureAwait(false));
            return true;
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null)
        {
            return false;
        }
    }

    /// <summary>Shows the invitation for friends in the terminal and in the game. Then starts the game.</summary>
    private void ShowInvitation()
    {
        Console.WriteLine(ServerInvitation.Describe(UpdateGame.OwnServer!));
        Super.ShowCheckingUpdateGame(Global.MainStage);
        HostStatus.ShowInvitation(() => HostStatus.RunWhenAvailable(StartGame, StartGame));
    }

    private void StartGame()
    {
        MainGame._current!.StartGame();
        if (_options.PrintsLog) OBDebug.IsOpenDebug = true; // the start turns it off
    }

    /// <summary>Shows in the window why the server cannot start, because after a start by a click there is no terminal.</summary>
    private void ShowError(Window window, string reason, Func<bool>? step)
    {
        Super.ShowCheckingUpdateGame(Global.MainStage);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]本机的服务器无法启动:") + reason,
            static (_, _) => Device.Quit());
        WindowLoop.Run(window, _options, step);
    }

    /// <summary>Ends the server, which saves the world.</summary>
    public void Dispose()
    {
        if (_server == null || !Task.WhenAny(_server).Result.IsCompletedSuccessfully)
            return;
        _server.Result.Dispose();
        if (_server.Result.LossReport is { } report) Console.Error.WriteLine(report);
    }

    /// <exception cref="RealmAlreadyRunningException">Another program runs the server of this world.</exception>
    private async Task<Realm> StartServer(Task<bool> package, bool isTakeover = false)
    {
        if (!await package.ConfigureAwait(false))
            throw new InvalidDataException("the package could not be built, so the server has nothing to serve");
        var options = CreateServerOptions(isTakeover);
        for (var end = DateTime.UtcNow + OtherServerTimeout; ; await Task.Delay(100).ConfigureAwait(false))
            try
            {
                return Realm.Start(options);
            }
            catch (PortTakenException) when (!_options.IsOpen && options.Port != 0)
            {
                // Only this program has to know the ports, so any free ones will do.
                options = options with { Port = 0, PackagePort = 0 };
            }
            catch (RealmAlreadyRunningException other) when (other.FilesAddress == null && DateTime.UtcNow < end)
            {
                // The other server is just starting or ending. Try again.
            }
            catch (RealmAlreadyRunningException other) when (_options.IsOpen && other is { FilesAddress: not null, IsOpen: false })
            {
                Realm.AskToOpen(DatabaseFile);
            }
    }

    private RealmOptions CreateServerOptions(bool isTakeover) => new()
    {
        IsOpen = _options.IsOpen,
        IsTakeover = isTakeover,
        DatabaseFile = DatabaseFile,
        MapFile = ContentBuild.MapsFile,
        PackageFolder = ContentBuild.ServerFolder,
        // After a takeover the other players reconnect to the ports of last time.
        Port = isTakeover ? 0 : DefaultPorts.Game,
        PackagePort = isTakeover ? 0 : DefaultPorts.Files,
        Time = _tour?.Time ?? TimeProvider.System,
        Random = _tour != null ? new Random(1) : new Random(),
        GameMasters = _tour != null ? [Tour.GmAccount] : [],
    };
}
