using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Content;
using Dawnmere.Realms.Handlers;
using Dawnmere.Realms.Platform;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms;

/// <summary>A complete server: login, game, platform services and file download. Several can run in one process.</summary>
public sealed class Realm : IDisposable
{
    /// <summary>Short, so that a crash loses only a few seconds of play.</summary>
    internal static readonly TimeSpan SaveInterval = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(0.1);
    private static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan CleanupInterval = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan SaveWarningInterval = TimeSpan.FromMinutes(1);

    /// <summary>How often the server checks whether another program has asked it to open to other machines.</summary>
    private static readonly TimeSpan OpenRequestInterval = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan AcceptRetryDelay = TimeSpan.FromSeconds(0.1);

    private readonly TimeProvider _time;
    private readonly WorldLock? _lock;
    private readonly AccountStore _accounts;
    private readonly ConnectionListener _connections;
    private readonly RealmOptions _options;
    private readonly RealmThread _thread, _passwordThread;
    private readonly SessionList _sessions = new();
    private readonly CommandDispatcher _commands;
    private readonly WorldHandler _world;
    private readonly LoginQueue _loginQueue;
    private readonly PlatformApi _platform;
    private volatile Socket _gameSocket;
    private volatile ContentServer? _files;
    private volatile string _ownerName = "";
    private int _hasStopped;

    private Realm(RealmOptions options)
    {
        _options = options;
        _time = options.Time;
        _commands = new CommandDispatcher(_time);
        // First, so that a second server is refused at once.
        _lock = options.DatabaseFile == null ? null : new WorldLock(options.DatabaseFile);
        // On another thread, so that SQLite and the maps load at the same time.
        var opening = Task.Run(() => AccountStore.Open(options.DatabaseFile, _time));
        WorldSimulation simulation;
        try
        {
            simulation = new WorldSimulation(GameData.Load(options.MapFile), _time, options.Random);
            _accounts = opening.GetAwaiter().GetResult();
            _connections = new ConnectionListener(options.IsOpen || options.IsTakeover && _accounts.Ports.AreOpen);
            if (_connections.IsOpen) CheckGameMasters();
            _gameSocket = OpenPort(options.Port, _accounts.Ports.Game, _connections.Listen);
        }
        catch
        {
            if (Task.WhenAny(opening).Result.IsCompletedSuccessfully) opening.Result.Close();
            _lock?.Dispose();
            throw;
        }
        _thread = new RealmThread("realm", _time);
        _passwordThread = new RealmThread("passwords", _time);
        _loginQueue = new LoginQueue(_sessions, options.MaxPlayers, _time);
        _world = new WorldHandler(simulation, options.GameMasters);
        var names = new NameRules(_accounts, simulation.GameData.ForbiddenWords, simulation.GameData.NpcNames);
        var payments = new PaymentService(_accounts, _world, options);
        _platform = new PlatformApi(_accounts, names, _sessions, options, payments, Address.Port);
        AddHandlers(simulation, names);
        UpdateOwnerName();
        // Not earlier, because clients find the server through its files.
        try
        {
            Publish();
        }
        catch
        {
            Stop();
            throw;
        }
        _ = AcceptConnections();
    }

    /// <summary>Starts to serve the game's files, and saves the ports and the address of this server.</summary>
    private void Publish()
    {
        if (_options.PackageFolder is { } folder)
        {
            _files = OpenPort(_options.PackagePort, _accounts.Ports.Files, port => ServeFiles(folder, port));
            _accounts.Ports.Files = new Uri(_files.Address).Port;
        }
        _accounts.Ports.Game = Address.Port;
        PublishAddress();
    }

    /// <summary>Registers all command handlers and schedules the periodic work.</summary>
    private void AddHandlers(WorldSimulation simulation, NameRules names)
    {
        var chatLimit = new ChatRateLimit(_time);
        var envelopes = new RedEnvelopeHandler(_world, simulation, chatLimit, _accounts);
        var roles = new RoleHandler(_accounts, names, _loginQueue, _options.Servers.Count, _time);
        var worldEntry = new WorldEntryHandler(_accounts, _world, simulation, _loginQueue, _time);

        new AccountHandler(_accounts, _thread, _passwordThread, _time, _connections).Register(_commands);
        new GameLoginHandler(_accounts, _sessions, _loginQueue, _time, _options.UsesConnectionKeys).Register(_commands);
        roles.Register(_commands);
        worldEntry.Register(_commands);
        _world.Register(_commands);
        envelopes.Register(_commands);
        new ItemHandler(_world, simulation).Register(_commands);
        new InventoryHandler(_world, simulation).Register(_commands);
        new ShopHandler(_world, simulation).Register(_commands);
        new CraftingHandler(_world, simulation).Register(_commands);
        new WheelHandler(_world, simulation).Register(_commands);
        new TravelHandler(_world, simulation).Register(_commands);
        new MedalHandler(_world, simulation.GameData.Medals).Register(_commands);
        new SkillHandler(_world, simulation.GameData).Register(_commands);
        new RewardHandler(_world, simulation.Rewards).Register(_commands);
        new QuestHandler(_world, simulation.Quests).Register(_commands);
        new TeamHandler(_world, simulation.Teams, _accounts).Register(_commands);
        var gmCommands = new GmCommandHandler(_world, simulation, _accounts, _sessions, _time);
        new ChatHandler(_world, gmCommands, _accounts, simulation, chatLimit, envelopes).Register(_commands);

        SchedulePeriodicWork(simulation, worldEntry, roles, envelopes);
    }

    private void SchedulePeriodicWork(WorldSimulation simulation, WorldEntryHandler worldEntry, RoleHandler roles,
        RedEnvelopeHandler envelopes)
    {
        _thread.RunEvery(UpdateInterval, simulation.Update);
        _thread.RunEvery(OpenRequestInterval, () =>
        {
            if (_lock?.IsAskedToOpen == true) PublishAddress(_connections.IsOpen ? null : OpenToOtherMachines());
        });
        _thread.RunEvery(KeepAliveInterval, () => worldEntry.KeepAlive(_sessions));
        _thread.RunEvery(KeepAliveInterval, () => roles.RemoveDeletedRoles(_sessions));
        _thread.RunEvery(KeepAliveInterval, CloseUnauthenticatedSessions);
        _thread.RunEvery(KeepAliveInterval, _loginQueue.Update);
        _thread.RunEvery(KeepAliveInterval, UpdateOnlinePlayers);
        _thread.RunEvery(KeepAliveInterval, UpdateOwnerName);
        _thread.RunEvery(SaveInterval, Save);
        simulation.Combat.KillCredit.BossDefeated += Save;
        _thread.RunEvery(CleanupInterval, () =>
        {
            envelopes.RemoveExpired();
            _accounts.RemoveAbandonedAccounts(account => _sessions.Find(account) != null || _options.GameMasters.Contains(account.Name));
        });
        _thread.RunEvery(SaveWarningInterval, () =>
        {
            if (_accounts.IsFailing) simulation.Announcements.WarnSaveFailed();
        });
    }

    /// <summary>The HTTP address of the game's files, with a slash at its end; null if none are served.</summary>
    public string? FilesAddress => _files?.Address;

    /// <summary>Whether other machines can connect. <see cref="AskToOpen"/> can change it.</summary>
    public bool IsOpen => _connections.IsOpen;

    /// <summary>The address of the game server for clients on this machine.</summary>
    public IPEndPoint Address => new(IPAddress.Loopback, ((IPEndPoint)_gameSocket.LocalEndPoint!).Port);

    /// <summary>Names of the characters that are online, by ID. New ones are missing for up to three seconds.</summary>
    public IReadOnlyDictionary<int, string> OnlinePlayers { get; private set; } = new Dictionary<int, string>();

    /// <summary>Whether the latest changes could not be saved. The server tries it again until it ends.</summary>
    public bool IsUnsaved => _accounts.IsFailing;

    /// <summary>After <see cref="Stop"/>: says that the latest changes are lost; null if everything is saved.</summary>
    public string? LossReport => IsUnsaved
        ? $"The latest changes of the world could not be saved to {_options.DatabaseFile} and are lost. "
            + "Maybe the disk is full, or the file was moved."
        : null;

    internal int BadPacketCount => _commands.BadPacketCount;

    /// <summary>Waits until the latest save is on the disk or has failed.</summary>
    internal void WaitForDisk() => _accounts.WaitForDisk();

    /// <exception cref="IOException">For example, a port is taken or the database cannot be used.</exception>
    public static Realm Start(RealmOptions options) => new(options);

    /// <summary>Asks the server that uses this database to open to other machines, and waits up to five seconds until it does or has
    /// ended.</summary>
    /// <exception cref="IOException">It refuses, or does not answer in time.</exception>
    public static void AskToOpen(string databaseFile) => WorldLock.AskToOpen(databaseFile);

    /// <summary>Creates a ticket for a login by platform account, as a platform would.</summary>
    public ServerVerifySIDData IssueTicket(string userID, string name) =>
        PlatformTicket.Issue(_accounts.Signer, userID, name, _time.GetUtcNow());

    /// <summary>Blocks logins to an account.</summary>
    /// <returns>False if there is no such account.</returns>
    public Task<bool> Ban(string loginName, DateTimeOffset until) => _thread.Ask(() =>
    {
        if (_accounts.FindByLoginName(loginName) is not { } account) return false;
        account.BannedUntil = until;
        _accounts.MarkChanged(account);
        return true;
    });

    /// <summary>Closes all connections and saves everything.</summary>
    public void Stop()
    {
        if (Interlocked.Exchange(ref _hasStopped, 1) != 0) return;
        ClosePorts();
        _thread.Post(() =>
        {
            foreach (var session in _sessions.ToArray()) session.Close();
        });
        _thread.End();
        _passwordThread.End();
        // Again, because a request to open may have opened new ports meanwhile.
        ClosePorts();
        OnlinePlayers = new Dictionary<int, string>();
        _accounts.Close();
        _lock?.Dispose();
    }

    public void Dispose() => Stop();

    /// <summary>Passes a platform request from an HTTP thread to the server's thread.</summary>
    private Task<byte[]?> AnswerPlatformRequest(AddressBudget budget, PlatformRequest request) =>
        _thread.QueueFor(budget).Ask(() => _platform.Answer(request)).Unwrap();

    private void Save()
    {
        _world.SavePositions();
        foreach (var session in _sessions)
            if (session.Role != null) _accounts.Touch(session.Role);
        _accounts.Save();
    }

    private void CloseUnauthenticatedSessions()
    {
        foreach (var session in _sessions.Where(static session => session.HasLoginTimedOut)) session.Close();
    }

    private void UpdateOnlinePlayers() => OnlinePlayers = _sessions
        .Where(static session => session is { Role: not null, State: not SessionState.Disconnected })
        .Select(static session => session.Role!.Data).DistinctBy(static role => role.RoleID)
        .ToDictionary(static role => role.RoleID, static role => role.RoleName);

    /// <summary>Names the world after the hero of its host.</summary>
    private void UpdateOwnerName() => _ownerName = _accounts.FindHostRole()?.Data.RoleName ?? "";

    /// <summary>Opens the wanted port. For port 0 it tries the one used last time first, so that clients find the server again.</summary>
    private static T OpenPort<T>(int port, int lastPort, Func<int, T> open)
    {
        if (port == 0 && lastPort != 0)
            try
            {
                return open(lastPort);
            }
            catch (IOException)
            {
                // Another program may use it now.
            }
        return open(port);
    }

    /// <summary>Opens the same ports to other machines. Players stay connected, but running downloads are interrupted.</summary>
    /// <returns>Null, or the reason why it is impossible.</returns>
    private string? OpenToOtherMachines()
    {
        var port = Address.Port;
        var oldFiles = _files;
        try
        {
            CheckGameMasters();
            _connections.IsOpen = true;
            ReopenPorts();
            return null;
        }
        catch (IOException error)
        {
            OBDebug.LogError("server: cannot open to other machines:", error.Message);
            if (_connections.IsOpen)
            {
                _connections.IsOpen = false;
                ReopenPorts();
            }
            return error.Message;
        }

        void ReopenPorts()
        {
            _gameSocket.Dispose();
            _gameSocket = _connections.Listen(port);
            if (oldFiles == null) return;
            _files!.Dispose();
            _files = ServeFiles(_options.PackageFolder!, new Uri(oldFiles.Address).Port);
        }
    }

    private void ClosePorts()
    {
        _gameSocket.Dispose();
        _files?.Dispose();
    }

    /// <summary>Checks that the accounts of all game masters exist. Otherwise an attacker could create one of them.</summary>
    private void CheckGameMasters()
    {
        if (_options.GameMasters.FirstOrDefault(name => _accounts.FindByLoginName(name) == null) is { } missing)
            throw new IOException($"there is no account {missing} yet. Another player could create it and become a game master: "
                + $"log in as {missing} before you open the server");
    }

    /// <summary>Tells other programs on this machine where the server is.</summary>
    /// <param name="openError">Why it could not open to other machines, if it was asked to.</param>
    private void PublishAddress(string? openError = null)
    {
        _accounts.Ports.AreOpen = _connections.IsOpen;
        _accounts.MarkChanged();
        _lock?.Publish(_files?.Address, _connections.IsOpen, openError);
    }

    private ContentServer ServeFiles(string folder, int port) =>
        new(folder, port, AnswerPlatformRequest, _connections) { GamePort = Address.Port, GetWorldOwner = () => _ownerName };

    private async Task AcceptConnections()
    {
        while (_hasStopped == 0)
        {
            try
            {
                _ = Accept(await _gameSocket.AcceptAsync().ConfigureAwait(false));
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                // The socket was closed, the client has already disconnected, or the system has no resources for another connection. In the
                // last case an immediate retry would keep a processor busy.
                await Task.Delay(AcceptRetryDelay).ConfigureAwait(false);
            }
        }
    }

    private async Task Accept(Socket socket)
    {
        var isServed = await _connections.TryServe(socket.RemoteEndPoint!, budget => RunSession(socket, budget)).ConfigureAwait(false);
        if (!isServed) socket.Dispose();
    }

    private async Task RunSession(Socket socket, AddressBudget budget)
    {
        var queue = _thread.QueueFor(budget);
        var session = new ClientSession(socket, _time, queue, _commands.Handle);
        session.Disconnected += () =>
        {
            _world.OnDisconnected(session);
            _loginQueue.OnDisconnected(session);
            if (session.Role != null) _accounts.Touch(session.Role);
            UpdateOnlinePlayers();
        };
        queue.Post(() => _sessions.Add(session));
        await session.Run().ConfigureAwait(false);
        // Queued, so that the client's last commands are handled first.
        await queue.Ask(() => _sessions.Remove(session)).ConfigureAwait(false);
    }
}
