using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Content;
using Dawnmere.Realms.Desks;
using Dawnmere.Realms.Platform;
using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms;

/// <summary>
/// All the servers of the game in one, to play and to test against. Many can run in one process.
/// </summary>
public sealed class Realm : IDisposable
{
    private static readonly TimeSpan KeepAliveSpan = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan SaveSpan = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan WarningSpan = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan StepSpan = TimeSpan.FromSeconds(0.1);
    private static readonly TimeSpan WishSpan = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan PauseBetweenFailures = TimeSpan.FromSeconds(0.1);

    private readonly TimeProvider time;
    private readonly Registry registry;
    private readonly Door door;
    private readonly RealmOptions options;
    private readonly RealmThread thread, passwords;
    private readonly Crowd crowd = new();
    private readonly CommandTable commands;
    private readonly WorldDesk world;
    private readonly WaitingRoom room;
    private readonly Services platform;
    private volatile Socket listener;
    private volatile ContentServer? files;
    private int stopped;

    private Realm(RealmOptions options)
    {
        (this.options, time, commands) = (options, options.Time, new CommandTable(options.Time));
        // First of all: whoever finds the roles taken hears it at once.
        registry = Registry.Open(options.RolesFile, time);
        door = new Door(options.IsOpen || options.GoesOn && registry.Ports.AreOpen);
        Life life;
        try
        {
            if (door.IsOpen) CheckMasters();
            life = new Life(Atlas.Read(options.WorldFile), time, options.Chance);
            listener = Open(options.Port, registry.Ports.Game, door.Listen);
        }
        catch
        {
            registry.Close();
            throw;
        }
        (thread, passwords) = (new RealmThread("realm", time), new RealmThread("passwords", time));
        (room, world) = (new WaitingRoom(crowd, options.Places, time), new WorldDesk(life, options.Masters));
        var names = new NameRules(registry, life.Atlas.ForbiddenWords, life.Atlas.VillagerNames);
        platform = new Services(registry, names, crowd, options, new Till(registry, world, options), Address.Port);
        var voices = new Voices(time);
        var envelopes = new EnvelopeDesk(world, life, voices, registry);
        var roles = new RoleDesk(registry, names, room, options.Servers.Count, time);
        var entrance = new Entrance(registry, world, life, room, time);
        foreach (var open in (Action<CommandTable>[])
        [
            new AccountDesk(registry, thread, passwords, time, door).Open, new LoginDesk(registry, crowd, room, time, options.OwnKeys).Open,
            roles.Open, entrance.Open, world.Open, envelopes.Open,
            new GoodsDesk(world, life).Open, new BagDesk(world, life).Open, new ShopDesk(world, life).Open, new CraftDesk(world, life).Open,
            new WheelDesk(world, life).Open, new TravelDesk(world, life).Open,
            new MedalDesk(world, life.Atlas.Medals).Open, new SkillDesk(world, life.Atlas).Open,
            new PresentDesk(world, life.Presents).Open, new QuestDesk(world, life.Quests).Open, new TeamDesk(world, life.Teams, registry).Open,
            new ChatDesk(world, new MasterDesk(world, life), registry, life, voices, envelopes).Open,
        ]) open(commands);
        KeepGoing(life, entrance, roles, envelopes);
        // Last, for whoever finds the files may ask the platform at once.
        try
        {
            if (options.PackageFolder is { } folder)
            {
                files = Open(options.PackagePort, registry.Ports.Files, port => Serve(folder, port));
                registry.Ports.Files = new Uri(files.Address).Port;
            }
            registry.Ports.Game = Address.Port;
            PutUpSign();
            // The first time all heroes are packed, which takes a second for thousands. Nobody is there yet.
            thread.Post(registry.SaveChanges);
        }
        catch
        {
            Stop();
            throw;
        }
        _ = Welcome();
    }

    /// <summary>What the realm does by itself.</summary>
    private void KeepGoing(Life life, Entrance entrance, RoleDesk roles, EnvelopeDesk envelopes)
    {
        thread.Every(StepSpan, life.Step);
        thread.Every(WishSpan, () =>
        {
            if (registry.IsAskedToOpen) PutUpSign(door.IsOpen ? null : OpenDoor());
        });
        thread.Every(KeepAliveSpan, () => entrance.KeepAlive(crowd));
        thread.Every(KeepAliveSpan, () => roles.RemoveDeletedRoles(crowd));
        thread.Every(KeepAliveSpan, SendStrangersAway);
        thread.Every(KeepAliveSpan, room.Step);
        thread.Every(KeepAliveSpan, CountPlayers);
        // Whatever happens to the realm, players keep what they have.
        thread.Every(KeepAliveSpan, () => Save());
        life.Fights.Victories.Won += () => Save(isAll: true);
        thread.Every(SaveSpan, () =>
        {
            envelopes.Clear();
            registry.ForgetStrangers(account => crowd.Find(account) != null || options.Masters.Contains(account.Name));
            Save(isAll: true);
        });
        thread.Every(WarningSpan, () =>
        {
            if (registry.IsFailing) life.News.Warn();
        });
    }

    /// <summary>Where the package's files are served, with a slash at its end; null when they are not.</summary>
    public string? FilesAddress => files?.Address;

    /// <summary>Whether other machines are answered, too. Whoever keeps his roles here can wish it at any time.</summary>
    public bool IsOpen => door.IsOpen;

    /// <summary>For whoever is on this machine.</summary>
    public IPEndPoint Address => new(IPAddress.Loopback, ((IPEndPoint)listener.LocalEndPoint!).Port);

    /// <summary>The roles that are played, with their names, but for who has come within the last seconds.</summary>
    public IReadOnlyDictionary<int, string> Played { get; private set; } = new Dictionary<int, string>();

    /// <summary>What has happened last could not be written down. It is tried again until the realm ends.</summary>
    public bool IsUnsaved => registry.IsFailing;

    /// <summary>How many packets were no client's of this game.</summary>
    internal int Refused => commands.Refused;

    /// <summary>Goes on once the disk has all that was to be written down by now.</summary>
    internal void WaitForDisk() => registry.Written.Wait();

    /// <exception cref="IOException">The port is taken, or the file of roles cannot be used.</exception>
    public static Realm Start(RealmOptions options) => new(options);

    /// <summary>Asks the realm that keeps its roles there to answer other machines, too, and waits a second or two until it does.</summary>
    /// <exception cref="IOException">It cannot.</exception>
    public static void AskToOpen(string rolesFile) => RolesFile.AskToOpen(rolesFile);

    /// <summary>What a platform hands to a player whom it knows; the login by platform account asks for it.</summary>
    public ServerVerifySIDData IssueTicket(string userID, string name) =>
        PlatformTicket.Issue(registry.Seal, userID, name, time.GetUtcNow());

    /// <summary>Nobody logs in with the account until then. False when there is no such account.</summary>
    public Task<bool> Ban(string loginName, DateTimeOffset until) => thread.Ask(() =>
    {
        if (registry.FindByLoginName(loginName) is not { } account) return false;
        account.BannedUntil = until;
        return registry.Save(account);
    });

    /// <summary>Sends everybody away and writes down all roles.</summary>
    public void Stop()
    {
        if (Interlocked.Exchange(ref stopped, 1) != 0) return;
        CloseDoor();
        thread.Post(() =>
        {
            foreach (var visitor in crowd.ToArray()) visitor.Close();
        });
        thread.End();
        passwords.End();
        // Somebody may have wished it open at this very moment.
        CloseDoor();
        Played = new Dictionary<int, string>();
        registry.Close();
    }

    public void Dispose() => Stop();

    /// <summary>Questions come on threads of their own.</summary>
    private Task<byte[]?> AskPlatform(House house, Question question) => thread.For(house).Ask(() => platform.Answer(question));

    /// <param name="isAll">Not only for those who have something that they would miss if it were gone.</param>
    private void Save(bool isAll = false)
    {
        world.Save();
        registry.LookAround(crowd.Select(static one => one.Role).OfType<Accounts.Role>(), isAll);
        registry.SaveChanges();
    }

    private void SendStrangersAway()
    {
        foreach (var visitor in crowd.Where(visitor => visitor.IsIdleStranger)) visitor.Close();
    }

    private void CountPlayers() => Played = crowd.Where(static one => one is { Role: not null, Stage: not Stage.Gone }).DistinctBy(static one => one.Role)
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
        var (port, old) = (Address.Port, files);
        try
        {
            CheckMasters();
            door.IsOpen = true;
            Answer();
            return null;
        }
        catch (IOException problem)
        {
            OBDebug.LogError("realm: it stays closed to other machines:", problem.Message);
            if (door.IsOpen)
            {
                door.IsOpen = false;
                Answer();
            }
            return problem.Message;
        }

        void Answer()
        {
            listener.Dispose();
            listener = door.Listen(port);
            if (old == null) return;
            files!.Dispose();
            files = Serve(options.PackageFolder!, new Uri(old.Address).Port);
        }
    }

    private void CloseDoor()
    {
        listener.Dispose();
        files?.Dispose();
    }

    private void CheckMasters()
    {
        if (options.Masters.FirstOrDefault(name => registry.FindByLoginName(name) == null) is { } nobody)
            throw new IOException($"there is no account {nobody} yet, and in an open realm a stranger could take the name and be its master: log in with it before");
    }

    private void PutUpSign(string? obstacle = null)
    {
        registry.Ports.AreOpen = door.IsOpen;
        registry.Change();
        registry.PutUpSign(files?.Address, door.IsOpen, obstacle);
    }

    private ContentServer Serve(string folder, int port) => new(folder, port, AskPlatform, door) { GamePort = Address.Port };

    private async Task Welcome()
    {
        while (stopped == 0)
        {
            try
            {
                _ = Receive(await listener.AcceptAsync().ConfigureAwait(false));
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
        if (!await door.Let(socket.RemoteEndPoint!, house => Serve(socket, house)).ConfigureAwait(false)) socket.Dispose();
    }

    private async Task Serve(Socket socket, House house)
    {
        var row = thread.For(house);
        var visitor = new Visitor(socket, time, row, commands.Answer);
        visitor.Leaving += () =>
        {
            world.Lose(visitor);
            room.Miss(visitor);
            if (visitor.Role != null) registry.Miss(visitor.Role);
            CountPlayers();
        };
        row.Post(() => crowd.Add(visitor));
        await visitor.Run().ConfigureAwait(false);
        // He has left when his last words have been answered.
        await row.Ask(() => crowd.Remove(visitor)).ConfigureAwait(false);
    }
}
