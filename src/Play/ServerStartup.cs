using Dawnmere.Builder;
using Dawnmere.Realms;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins: his own world, which starts while the window opens, the one that another program of this machine
/// has open already, or a friend's.</summary>
internal sealed class ServerStartup : IDisposable
{
    private static readonly TimeSpan OtherRealmTimeout = TimeSpan.FromSeconds(5);

    private static string DatabaseFile => Path.Combine(Path.GetDirectoryName(Device.PersistentDataPath)!, "realm", "world.db");

    private readonly Options _options;
    private readonly Tour? _tour;
    private Task<Realm>? _realm;

    /// <param name="package">What the game reads; it may still be made.</param>
    public ServerStartup(Options options, Task<bool> package)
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
        {
            QdQualityManager.InitDeviceLevel(quality);
            QdQualityManager.CommandLineQuality = (KyQualitySetting)quality;
        }
        if (_tour == null && _options.ShotFile == null && window != null)
        {
            // A choice like the one in the options: the next start goes on with it.
            if (_options.Language is { } language) Preferences.Language = language;
            if (!_options.HasWindowSize) window.RestorePlacement();
            window.FillsScreen = Preferences.IsFullScreen;
        }
        try
        {
            if (_realm != null) PlayInOwnRealm(_realm.GetAwaiter().GetResult());
            else PlayInFriendsRealm(_options.Connect!.AbsoluteUri);
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null && _tour == null)
        {
            JoinLocalRealm(other);
        }
        catch (Exception problem) when (StartupError.Describe(problem) is { } reason)
        {
            Console.Error.WriteLine(reason);
            if (_tour == null)
                ShowError(window!, reason, step);
            return 1;
        }
        return _tour?.Run(window, _realm?.Result) ?? WindowLoop.Run(window!, _options, step);
    }

    /// <summary>Whoever plays in this world as well loses it when this window closes.</summary>
    private void PlayInOwnRealm(Realm realm)
    {
        ConnectToOwnRealm(realm);
        // All else that the game has to know of its servers stands in the version file that it fetches there.
        UpdateGame.OwnServer = realm.FilesAddress;
        if (_options.IsOpen) ShowInvitation();
        else StartGame();
    }

    private static void ConnectToOwnRealm(Realm realm)
    {
        (UserLogin.GetGuests, UserLogin.IsWorldUnsaved, Device.CanClose) = (() => realm.OnlinePlayers, () => realm.IsUnsaved, UserLogin.ConfirmClose);
        HostStatus.GetInvitation = () => realm.IsOpen ? Invitation.ConnectCommand(realm.FilesAddress!) : null;
    }

    /// <summary>A friend's world.</summary>
    private void PlayInFriendsRealm(string address)
    {
        UpdateGame.OwnServer = address;
        HostStatus.Enter(address);
        Super.ShowCheckingUpdateGame(Global.MainStage);
        HostStatus.RunWhenAvailable(StartGame, StartGame);
    }

    /// <summary>The same heroes live in the world that another program has open here.</summary>
    private void JoinLocalRealm(RealmAlreadyRunningException other)
    {
        UpdateGame.OwnServer = other.FilesAddress;
        if (other.IsOpen) HostStatus.GetInvitation = () => Invitation.ConnectCommand(other.FilesAddress!);
        HostStatus.Enter(other.FilesAddress!, TakeOverRealm, _options.IsOpen);
        if (_options.IsOpen)
        {
            ShowInvitation();
            return;
        }
        Super.ShowCheckingUpdateGame(Global.MainStage);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("这台电脑上的世界已经打开，这个窗口进入同一个世界。"), (_, _) => HostStatus.RunWhenAvailable(StartGame, StartGame));
    }

    /// <summary>The program has ended that had this world open; it goes on from here.</summary>
    private async Task<bool> TakeOverRealm()
    {
        try
        {
            _realm = Task.Run(() => StartRealm(Task.FromResult(true), goesOn: true));
            ConnectToOwnRealm(await _realm.ConfigureAwait(false));
            return true;
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null)
        {
            return false;
        }
    }

    /// <summary>Friends need one line. It stands in the terminal and in the team's window, too.</summary>
    private void ShowInvitation()
    {
        Console.WriteLine(Invitation.Describe(UpdateGame.OwnServer!));
        Super.ShowCheckingUpdateGame(Global.MainStage);
        HostStatus.ShowInvitation(() => HostStatus.RunWhenAvailable(StartGame, StartGame));
    }

    private void StartGame()
    {
        MainGame._current!.StartGame();
        if (_options.PrintsLog) OBDebug.IsOpenDebug = true; // the start turns it off
    }

    /// <summary>Who starts the game by a click sees no console.</summary>
    private void ShowError(Window window, string reason, Func<bool>? step)
    {
        Super.ShowCheckingUpdateGame(Global.MainStage);
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]本机的服务器无法启动:") + reason,
            static (_, _) => Device.Quit());
        WindowLoop.Run(window, _options, step);
    }

    public void Dispose()
    {
        if (_realm == null || !Task.WhenAny(_realm).Result.IsCompletedSuccessfully)
            return;
        _realm.Result.Dispose();
        if (_realm.Result.IsUnsaved) Console.Error.WriteLine("The world could not be saved, maybe because the disk is full: what came last is lost.");
    }

    /// <summary>The roles stay for the next time; while another program has them, this one plays in its world.</summary>
    /// <param name="goesOn">The world's players wait for it where it was.</param>
    private async Task<Realm> StartRealm(Task<bool> package, bool goesOn = false)
    {
        if (!await package.ConfigureAwait(false))
            throw new InvalidDataException("there is no package");
        var options = new RealmOptions
        {
            IsOpen = _options.IsOpen,
            IsTakeover = goesOn,
            DatabaseFile = DatabaseFile,
            MapFile = ContentBuild.MapsFile,
            PackageFolder = ContentBuild.ServerFolder,
            Port = goesOn ? 0 : DefaultPorts.Game,
            PackagePort = goesOn ? 0 : DefaultPorts.Files,
            Time = _tour?.Time ?? TimeProvider.System,
            Random = _tour != null ? new Random(1) : new Random(),
            GameMasters = _tour != null ? [Tour.GmAccount] : [],
        };
        for (var end = DateTime.UtcNow + OtherRealmTimeout; ; await Task.Delay(100).ConfigureAwait(false))
            try
            {
                return Realm.Start(options);
            }
            catch (PortTakenException) when (!_options.IsOpen && options.Port != 0)
            {
                // Nobody else has to find it.
                options = options with { Port = 0, PackagePort = 0 };
            }
            catch (RealmAlreadyRunningException other) when (other.FilesAddress == null && DateTime.UtcNow < end)
            {
                // It begins at this moment, or ends.
            }
            catch (RealmAlreadyRunningException other) when (_options.IsOpen && other is { FilesAddress: not null, IsOpen: false })
            {
                Realm.AskToOpen(DatabaseFile);
            }
    }
}
