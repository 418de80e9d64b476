using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Content;
using Dawnmere.Realms.Handlers;
using Dawnmere.Realms.Platform;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms;

/// <summary>
/// All the servers of the game in one, to play and to test against. Many can run in one process.
/// </summary>
public sealed class Realm : IDisposable
{
    private static readonly TimeSpan KeepAliveSpan = TimeSpan.FromSeconds(3);
    /// <summary>At most three seconds of play may be lost, and the disk needs a part of them.</summary>
    internal static readonly TimeSpan SaveInterval = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan CleanupInterval = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan WarningSpan = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan StepSpan = TimeSpan.FromSeconds(0.1);
    private static readonly TimeSpan WishSpan = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan PauseBetweenFailures = TimeSpan.FromSeconds(0.1);

    private readonly TimeProvider _time;
    private readonly WorldLock? _lock;
    private readonly AccountStore _registry;
    private readonly ConnectionListener _door;
    private readonly RealmOptions _options;
    private readonly RealmThread _thread, _passwords;
    private readonly SessionList _crowd = new();
    private readonly CommandDispatcher _commands;
    private readonly WorldHandler _world;
    private readonly LoginQueue _room;
    private readonly PlatformApi _platform;
    private volatile Socket _listener;
    private volatile ContentServer? _files;
    private int _stopped;

    private Realm(RealmOptions options)
    {
        this._options = options;
        _time = options.Time;
        _commands = new CommandDispatcher(options.Time);
        // First, so that a second server is refused at once.
        _lock = options.DatabaseFile == null ? null : new WorldLock(options.DatabaseFile);
        // SQLite takes as long to load as the maps.
        var opening = Task.Run(() => AccountStore.Open(options.DatabaseFile, _time));
        WorldSimulation life;
        try
        {
            life = new WorldSimulation(GameData.Load(options.MapFile), _time, options.Chance);
            _registry = opening.GetAwaiter().GetResult();
            _door = new ConnectionListener(options.IsOpen || options.GoesOn && _registry.Ports.AreOpen);
            if (_door.IsOpen) CheckMasters();
            _listener = Open(options.Port, _registry.Ports.Game, _door.Listen);
        }
        catch
        {
            if (Task.WhenAny(opening).Result.IsCompletedSuccessfully) opening.Result.Close();
            _lock?.Dispose();
            throw;
        }
        _thread = new RealmThread("realm", _time);
        _passwords = new RealmThread("passwords", _time);
        _room = new LoginQueue(_crowd, options.Places, _time);
        _world = new WorldHandler(life, options.Masters);
        var names = new NameRules(_registry, life.GameData.ForbiddenWords, life.GameData.NpcNames);
        _platform = new PlatformApi(_registry, names, _crowd, options, new PaymentService(_registry, _world, options), Address.Port);
        var voices = new ChatRateLimit(_time);
        var envelopes = new RedEnvelopeHandler(_world, life, voices, _registry);
        var roles = new RoleHandler(_registry, names, _room, options.Servers.Count, _time);
        var entrance = new WorldEntryHandler(_registry, _world, life, _room, _time);
        foreach (var open in (Action<CommandDispatcher>[])
        [
            new AccountHandler(_registry, _thread, _passwords, _time, _door).Open, new GameLoginHandler(_registry, _crowd, _room, _time, options.OwnKeys).Open,
            roles.Open, entrance.Open, _world.Open, envelopes.Open,
            new ItemHandler(_world, life).Open, new InventoryHandler(_world, life).Open, new ShopHandler(_world, life).Open, new CraftingHandler(_world, life).Open,
            new WheelHandler(_world, life).Open, new TravelHandler(_world, life).Open,
            new MedalHandler(_world, life.GameData.Medals).Open, new SkillHandler(_world, life.GameData).Open,
            new RewardHandler(_world, life.Rewards).Open, new QuestHandler(_world, life.Quests).Open, new TeamHandler(_world, life.Teams, _registry).Open,
            new ChatHandler(_world, new GmCommandHandler(_world, life, _registry, _crowd, _time), _registry, life, voices, envelopes).Open,
        ]) open(_commands);
        KeepGoing(life, entrance, roles, envelopes);
        // Last, for whoever finds the files may ask the platform at once.
        try
        {
            if (options.PackageFolder is { } folder)
            {
                _files = Open(options.PackagePort, _registry.Ports.Files, port => Serve(folder, port));
                _registry.Ports.Files = new Uri(_files.Address).Port;
            }
            _registry.Ports.Game = Address.Port;
            PutUpSign();
        }
        catch
        {
            Stop();
            throw;
        }
        _ = Welcome();
    }

    /// <summary>What the realm does by itself.</summary>
    private void KeepGoing(WorldSimulation life, WorldEntryHandler entrance, RoleHandler roles, RedEnvelopeHandler envelopes)
    {
        _thread.Every(StepSpan, life.Update);
        _thread.Every(WishSpan, () =>
        {
            if (_lock?.IsAskedToOpen == true) PutUpSign(_door.IsOpen ? null : OpenDoor());
        });
        _thread.Every(KeepAliveSpan, () => entrance.KeepAlive(_crowd));
        _thread.Every(KeepAliveSpan, () => roles.RemoveDeletedRoles(_crowd));
        _thread.Every(KeepAliveSpan, SendStrangersAway);
        _thread.Every(KeepAliveSpan, _room.Step);
        _thread.Every(KeepAliveSpan, CountPlayers);
        _thread.Every(SaveInterval, Save);
        life.Combat.KillCredit.BossDefeated += Save;
        _thread.Every(CleanupInterval, () =>
        {
            envelopes.Clear();
            _registry.RemoveAbandonedAccounts(account => _crowd.Find(account) != null || _options.Masters.Contains(account.Name));
        });
        _thread.Every(WarningSpan, () =>
        {
            if (_registry.IsFailing) life.Announcements.WarnSaveFailed();
        });
    }

    /// <summary>Where the package's files are served, with a slash at its end; null when they are not.</summary>
    public string? FilesAddress => _files?.Address;

    /// <summary>Whether other machines are answered, too. Whoever keeps his roles here can wish it at any time.</summary>
    public bool IsOpen => _door.IsOpen;

    /// <summary>For whoever is on this machine.</summary>
    public IPEndPoint Address => new(IPAddress.Loopback, ((IPEndPoint)_listener.LocalEndPoint!).Port);

    /// <summary>The roles that are played, with their names, but for who has come within the last seconds.</summary>
    public IReadOnlyDictionary<int, string> Played { get; private set; } = new Dictionary<int, string>();

    /// <summary>What has happened last could not be written down. It is tried again until the realm ends.</summary>
    public bool IsUnsaved => _registry.IsFailing;

    /// <summary>How many packets were no client's of this game.</summary>
    internal int Refused => _commands.Refused;

    /// <summary>Waits until everything is on the disk that should be there by now.</summary>
    internal void WaitForDisk() => _registry.WaitForDisk();

    /// <exception cref="IOException">The port is taken, or the file of roles cannot be used.</exception>
    public static Realm Start(RealmOptions options) => new(options);

    /// <summary>Asks the realm that keeps its roles there to answer other machines, too, and waits a second or two until it does.</summary>
    /// <exception cref="IOException">It cannot.</exception>
    public static void AskToOpen(string databaseFile) => WorldLock.AskToOpen(databaseFile);

    /// <summary>What a platform hands to a player whom it knows; the login by platform account asks for it.</summary>
    public ServerVerifySIDData IssueTicket(string userID, string name) =>
        PlatformTicket.Issue(_registry.Signer, userID, name, _time.GetUtcNow());

    /// <summary>Nobody logs in with the account until then. False when there is no such account.</summary>
    public Task<bool> Ban(string loginName, DateTimeOffset until) => _thread.Ask(() =>
    {
        if (_registry.FindByLoginName(loginName) is not { } account) return false;
        account.BannedUntil = until;
        _registry.Change(account);
        return true;
    });

    /// <summary>Sends everybody away and writes down all roles.</summary>
    public void Stop()
    {
        if (Interlocked.Exchange(ref _stopped, 1) != 0) return;
        CloseDoor();
        _thread.Post(() =>
        {
            foreach (var visitor in _crowd.ToArray()) visitor.Close();
        });
        _thread.End();
        _passwords.End();
        // Somebody may have wished it open at this very moment.
        CloseDoor();
        Played = new Dictionary<int, string>();
        _registry.Close();
        _lock?.Dispose();
    }

    public void Dispose() => Stop();

    /// <summary>Questions come on threads of their own.</summary>
    private Task<byte[]?> AskPlatform(AddressBudget house, PlatformRequest question) => _thread.For(house).Ask(() => _platform.Answer(question)).Unwrap();

    private void Save()
    {
        _world.Save();
        foreach (var session in _crowd)
            if (session.Role != null) _registry.Touch(session.Role);
        _registry.Save();
    }

    private void SendStrangersAway()
    {
        foreach (var visitor in _crowd.Where(visitor => visitor.IsIdleStranger)) visitor.Close();
    }

    private void CountPlayers() => Played = _crowd.Where(static one => one is { Role: not null, Stage: not SessionState.Gone }).DistinctBy(static one => one.Role)
        .ToDictionary(static one => one.Role!.Data.RoleID, static one => one.Role!.Data.RoleName);

    /// <summary>Whoever was in the realm finds it again where it was, unless another program is there now.</summary>
    private static T Open<T>(int port, int last, Func<int, T> open)
    {
        if (port == 0 && last != 0)
            try
            {
                return open(last);
            }
            catch (IOException)
            {
                // Any other one will do.
            }
        return open(port);
    }

    /// <summary>From now on other machines are answered, too, at the same ports. Whoever is in stays in.</summary>
    /// <returns>What is in the way, if anything is.</returns>
    private string? OpenDoor()
    {
        var port = Address.Port;
        var old = _files;
        try
        {
            CheckMasters();
            _door.IsOpen = true;
            Answer();
            return null;
        }
        catch (IOException problem)
        {
            OBDebug.LogError("realm: it stays closed to other machines:", problem.Message);
            if (_door.IsOpen)
            {
                _door.IsOpen = false;
                Answer();
            }
            return problem.Message;
        }

        void Answer()
        {
            _listener.Dispose();
            _listener = _door.Listen(port);
            if (old == null) return;
            _files!.Dispose();
            _files = Serve(_options.PackageFolder!, new Uri(old.Address).Port);
        }
    }

    private void CloseDoor()
    {
        _listener.Dispose();
        _files?.Dispose();
    }

    private void CheckMasters()
    {
        if (_options.Masters.FirstOrDefault(name => _registry.FindByLoginName(name) == null) is { } nobody)
            throw new IOException($"there is no account {nobody} yet, and in an open realm a stranger could take the name and be its master: log in with it before");
    }

    private void PutUpSign(string? obstacle = null)
    {
        _registry.Ports.AreOpen = _door.IsOpen;
        _registry.Change();
        _lock?.Publish(_files?.Address, _door.IsOpen, obstacle);
    }

    private ContentServer Serve(string folder, int port) => new(folder, port, AskPlatform, _door) { GamePort = Address.Port };

    private async Task Welcome()
    {
        while (_stopped == 0)
        {
            try
            {
                _ = Receive(await _listener.AcceptAsync().ConfigureAwait(false));
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                // Either the listener has stopped, or a client was gone before it was greeted, or this machine has no room
                // for another connection: asking again at once would keep a processor busy.
                await Task.Delay(PauseBetweenFailures).ConfigureAwait(false);
            }
        }
    }

    private async Task Receive(Socket socket)
    {
        if (!await _door.Let(socket.RemoteEndPoint!, house => Serve(socket, house)).ConfigureAwait(false)) socket.Dispose();
    }

    private async Task Serve(Socket socket, AddressBudget house)
    {
        var row = _thread.For(house);
        var visitor = new ClientSession(socket, _time, row, _commands.Answer);
        visitor.Leaving += () =>
        {
            _world.Lose(visitor);
            _room.Miss(visitor);
            if (visitor.Role != null) _registry.Touch(visitor.Role);
            CountPlayers();
        };
        row.Post(() => _crowd.Add(visitor));
        await visitor.Run().ConfigureAwait(false);
        // He has left when his last words have been answered.
        await row.Ask(() => _crowd.Remove(visitor)).ConfigureAwait(false);
    }
}
