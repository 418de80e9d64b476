using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Dawnmere.Builder;
using Dawnmere.Protocol;
using Dawnmere.Realms;
using Dawnmere.Realms.World;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Network;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>Attacks a public server from one IP address in different ways, and measures the latency for a player on another address.
/// Server, player and attackers run in separate processes.</summary>
internal sealed class FloodBench : IDisposable
{
    /// <summary>Arguments for the process of the server (followed by folder and package) and for that of the player.</summary>
    public const string Realm = "--open-realm", Player = "--friend";

    private const int Heroes = 45, Connections = 90, Seconds = 5, Attempts = 3;
    private const double MaxWait = 0.25, MaxLoginTime = 1, MaxMemory = 200, MaxMemoryWithOldAccounts = 400;

    /// <summary>How many chat messages and packets per second the player may receive. More messages would be unreadable, and more packets
    /// would slow down his client.</summary>
    private const int MaxMessages = 3, MaxPackets = 2000;

    private const string Nothing = "no attack", Orders = "many orders of diamonds", Chat = "chat from 45 characters";

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(4);

    /// <summary>Delay before each new connection, as on a real network. Without it the operating system drops connections. The player would
    /// also lose his, and retry only after a second.</summary>
    private static readonly TimeSpan ConnectDelay = TimeSpan.FromSeconds(0.01);

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly Process _realm, _player;
    private readonly IPEndPoint _server;
    private readonly Uri _files;
    private readonly List<AttackerAccount> _attackers;
    private readonly string _world;
    private readonly double _maxMemory;

    /// <param name="isOld">The server already has many abandoned accounts.</param>
    private FloodBench(string package, bool isOld = false)
    {
        _maxMemory = isOld ? MaxMemoryWithOldAccounts : MaxMemory;
        if (isOld) AbandonedAccounts.Make(DatabaseIn(_folder));
        _world = Path.Combine(package, "realm.awb");
        _realm = Start(Realm, _folder, package);
        var address = _realm.StandardOutput.ReadLine()!.Split(' ');
        _server = IPEndPoint.Parse(address[0]);
        _files = new Uri(address[1]);
        _player = Start(Player, address[0]);
        _attackers = [.. Enumerable.Range(0, Heroes)
            .Select(i => new AttackerAccount(_server, $"x{(char)('a' + i / 7)}{(char)('a' + i % 7)}x"))];
        foreach (var one in _attackers) one.Prepare();
        AskPlayer();
    }

    public static void Run(BenchTable table)
    {
        if (OperatingSystem.IsMacOS())
        {
            table.Row("attacks from one address", "-", "not on macOS, where a machine has only one local address", true);
            return;
        }
        var package = Path.Combine(ColdTableBench.FindRoot(), "build", "tested", "StreamingAssets");
        new PackageBuilder(Path.Combine(ColdTableBench.FindRoot(), "content"), package).BuildIfNeeded();
        using (var bench = new FloodBench(package))
        {
            foreach (var (name, work) in bench.Attacks) bench.Measure(table, name, work);
            bench.MeasureReconnect(table);
        }
        using var old = new FloodBench(package, isOld: true);
        foreach (var (name, work) in old.Attacks.Where(static attack => attack.Name is Nothing or Orders or Chat))
            old.Measure(table, $"with {AbandonedAccounts.Heroes} saved characters: {name}", work);
        AbandonedAccounts.Measure(table, DatabaseIn(old._folder) + ".copy");
    }

    private static string DatabaseIn(string folder) => Path.Combine(folder, "world.db");

    /// <summary>Runs the server until its input ends.</summary>
    public static void Serve(string folder, string package)
    {
        using var realm =
            Realms.Realm.Start(new RealmOptions
            {
                IsOpen = true,
                DatabaseFile = DatabaseIn(folder),
                MapFile = Path.Combine(package, "realm.awb"),
                PackageFolder = package
            });
        Console.WriteLine($"{realm.Address} {realm.FilesAddress}");
        while (Console.ReadLine() != null)
        {
        }
    }

    public void Dispose()
    {
        foreach (var process in new[] { _player, _realm })
        {
            process.StandardInput.Close();
            if (!process.WaitForExit(TimeSpan.FromSeconds(10))) process.Kill();
            process.Dispose();
        }
        Directory.Delete(_folder, true);
    }

    /// <summary>All attacks. Each is prepared before its time is measured.</summary>
    private (string Name, Func<Func<CancellationToken, Task>> Prepare)[] Attacks =>
    [
        (Nothing, static () => static end => Task.Delay(Timeout.Infinite, end)),
        ("requests for the chat history", () =>
        {
            var connections = Enter();
            for (var i = 0; i < 15; i++)
                connections[i].Ask((int)CMD_SPR_CHAT,
                    ChatMessage(string.Concat(Enumerable.Range(0, 190).Select(place => (char)('一' + place * 97 + i)))));
            return Play(connections, static _ => RepeatPacket(CMD_SPR_QUERY_CHATLIST, []));
        }),
        ("account names of control characters",
            () => WithoutLogin(static i => Login(new string('\u0001', 130_000) + i), static i => Login(new string('\u0001', 2_500) + i))),
        ("packets of 131 KB", () => WithoutLogin(static _ => Login(new string('a', 130_000)))),
        ("forms of 64 KB", () => WebRequests(static _ => HttpRequest("POST", "pay", new string('&', 64 << 10)))),
        ("forms of the largest allowed size", () => WebRequests(static _ => HttpRequest("POST", "roleName", new string('&', 4 << 10)))),
        ("requests for the version file", () => WebRequests(static _ => HttpRequest("GET", "version.xml", ""))),
        (Orders, () => WebRequests(i =>
            HttpRequest("POST", "pay", Order(_attackers[i % Heroes]), _attackers[i % Heroes].Credentials.Token))),
        ("paths with 512 corners", () => Play(Enter(),
            one => RepeatPacket(CMD_SPR_MOVE,
                new SpriteMoveData(one.Hero, one.Place.Map, 2, 0, 0, 0, 0, 0, 0, LongPath(one.Place, 512)).toBytes()))),
        ("logins that disconnect", () => Reconnect(Login("guest"))),
        ("connections that open and close", () => Reconnect([])),
        ("a password guessed on 90 connections", () => WithoutLogin(static _ => Login("guest"))),
        (Chat, () => Play(Enter(), static _ => RepeatPacket(CMD_SPR_CHAT, ChatMessage("buy gold")))),
        ("whispers from 45 characters", () => Play(Enter(), static _ =>
            RepeatPacket(CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = 5, textMsg = "buy gold", toRoleName = "Fred" })))),
        ("map changes whose answers are not read",
            () => Play(Enter(), static one => RepeatPacket(CMD_PLAY_GAME, AttackerAccount.Text($"{one.Hero}")), readsAnswers: false)),
        ("small packets", () => Play(Enter(), static one => RepeatPacket(CMD_SYNC_TIME, AttackerAccount.Text($"{one.Hero}:1")))),
        ("one account on 90 connections", () => WithoutLogin(_ => Attacker.Pack((int)CMD_LOGIN_ON, _attackers[0].LoginPacket))),
        ("lists of players and sorting of bags",
            () => Play(Enter(), static one => [.. RepeatPacket(CMD_SPR_LISTROLES, []),
                .. RepeatPacket(CMD_SPR_RESETBAG, AttackerAccount.Text($"{one.Hero}")), .. RepeatPacket(CMD_SPR_GETATTRIB2, [])])),
        ("45 visible characters that turn around", () => Play(Enter(),
            static one => RepeatPacket(CMD_SPR_ACTTION,
                new SpriteActionData(one.Hero, one.Place.Map, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0).toBytes()))),
    ];

    /// <summary>Measures up to three times, because other programs can also cause delays. A delay that the attack causes occurs each
    /// time.</summary>
    private void Measure(BenchTable table, string name, Func<Func<CancellationToken, Task>> prepare)
    {
        var memory = 0.0;
        var result = "";
        var isOk = false;
        for (var i = 1; i <= Attempts && !isOk; i++)
        {
            var (wait, login, lost, messages, packets) = MeasureAttack(prepare(), ref memory);
            var messagesPerSecond = messages / (double)Seconds;
            var packetsPerSecond = packets / Seconds;
            result = $"answer {wait:F3} s, login {login:F2} s, {lost} lost connections, "
                + $"{messagesPerSecond:0.#} messages and {packetsPerSecond} packets a second, {memory:0} MB"
                + (i > 1 ? $", measured {i} times" : "");
            isOk = wait <= MaxWait && login <= MaxLoginTime && lost == 0 && messagesPerSecond <= MaxMessages
                && packetsPerSecond <= MaxPackets && memory <= _maxMemory;
        }
        table.Row(name, result, $"at most {MaxWait} s, {MaxLoginTime} s, {MaxMessages}, {MaxPackets}, {_maxMemory} MB", isOk);
    }

    /// <param name="memory">Largest memory use of the server in MB.</param>
    private (double Wait, double Login, int Lost, int Messages, int Packets) MeasureAttack(
        Func<CancellationToken, Task> work, ref double memory)
    {
        // A pause lets the server's rate limits recover, so that the attack has its full effect.
        Thread.Sleep(Pause);
        using var end = new CancellationTokenSource(TimeSpan.FromSeconds(3 * Seconds));
        AskPlayer();
        var attack = Task.Run(() => work(end.Token));
        for (var i = 0; i < 10 * Seconds; i++)
        {
            Thread.Sleep(100);
            _realm.Refresh();
            memory = Math.Max(memory, _realm.WorkingSet64 / 1048576.0);
        }
        var measured = AskPlayer();
        end.Cancel();
        try
        {
            attack.Wait();
        }
        catch (AggregateException problem) when (problem.InnerException is OperationCanceledException)
        {
            // Expected: the attack was cancelled.
        }
        return measured;
    }

    /// <summary>Five players on one address send the steps of twelve seconds at once, as after a lost connection.</summary>
    private void MeasureReconnect(BenchTable table)
    {
        const int players = 5, stepCount = 72;
        var connections = _attackers[..players].ConvertAll(static one => one.Enter());
        var steps = _attackers[..players].ConvertAll(one =>
            Attacker.Pack((int)CMD_SPR_MOVE,
                new SpriteMoveData(one.Hero, one.Place.Map, 2, 0, 0, 0, 0, 0, 0, LongPath(one.Place, 2)).toBytes()));
        Thread.Sleep(Pause);
        var start = Stopwatch.GetTimestamp();
        Task.WaitAll(connections.Select((connection, i) => Task.Run(() =>
        {
            connection.Send([.. Enumerable.Repeat(steps[i], stepCount).SelectMany(static step => step)]);
            connection.Ask((int)CMD_SYNC_TIME, AttackerAccount.Text($"{_attackers[i].Hero}:1"));
        })));
        var wait = Stopwatch.GetElapsedTime(start).TotalSeconds;
        connections.ForEach(static connection => connection.Dispose());
        table.Row("five players who send the steps of twelve seconds at once", $"{wait:F3} s", $"at most {MaxWait} s", wait <= MaxWait);
    }

    private (double Wait, double Login, int Lost, int Messages, int Packets) AskPlayer()
    {
        _player.StandardInput.WriteLine();
        var line = _player.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the player's process has ended");
        var values = line.Split(' ');
        return (Number(values[0]), Number(values[1]), int.Parse(values[2]), int.Parse(values[3]), int.Parse(values[4]));

        static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    }

    private static Process Start(params string[] arguments) =>
        Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [typeof(FloodBench).Assembly.Location, .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;

    private List<Attacker> Enter() => _attackers.ConvertAll(static one => one.Enter());

    /// <summary>Sends these packets from all characters of the attacker.</summary>
    private Func<CancellationToken, Task> Play(List<Attacker> connections, Func<AttackerAccount, byte[]> packets, bool readsAnswers = true)
    {
        var all = _attackers.ConvertAll(one => packets(one));
        return async end =>
        {
            await Task.WhenAll(connections.Select((connection, i) => connection.Flood(all[i], end, readsAnswers)));
            connections.ForEach(static connection => connection.Dispose());
        };
    }

    /// <summary>Sends packets on connections without a login. If the server closes a connection, it is opened again.</summary>
    private Func<CancellationToken, Task> WithoutLogin(params Func<int, byte[]>[] packets) => end =>
        RunInParallel(Connections, end, async (i, turn) =>
        {
            using var connection = new Attacker(_server);
            await connection.Flood(packets[turn % packets.Length](i), end);
        });

    private Func<CancellationToken, Task> Reconnect(byte[] packet) => end => RunInParallel(Connections / 2, end, async (_, _) =>
    {
        using var connection = new Attacker(_server);
        connection.Send(packet);
        connection.CloseAbruptly();
        await Task.Delay(ConnectDelay, end);
    });

    /// <summary>Sends HTTP requests on connections that stay open.</summary>
    private Func<CancellationToken, Task> WebRequests(Func<int, byte[]> request) => end => RunInParallel(Connections, end, async (i, _) =>
    {
        using var connection = new Attacker(new IPEndPoint(IPAddress.Loopback, _files.Port));
        await connection.Flood(request(i), end);
    });

    private static byte[] HttpRequest(string method, string path, string form, string token = "") =>
        Encoding.ASCII.GetBytes($"{method} /{path} HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer {token}\r\n"
            + $"Content-Length: {form.Length}\r\n\r\n{form}");

    private static string Order(AttackerAccount account)
    {
        var user = account.Credentials.User;
        return $"strPlatform=x&strUserID={user}&nServerID=1&lTime=5&roleId={account.Hero}&ZhiGouID=0&strMoney=6"
            + $"&strMD5={MD5Helper.get_md5_string($"x{user}615")}";
    }

    /// <summary>Repeats an action on several connections in parallel.</summary>
    private static Task RunInParallel(int connections, CancellationToken end, Func<int, int, Task> work) =>
        Task.WhenAll(Enumerable.Range(0, connections).Select(async i =>
    {
        for (var turn = 0; !end.IsCancellationRequested; turn++)
            try
            {
                await work(i, turn);
            }
            catch (SocketException)
            {
                // The server closed the connection before anything was sent.
            }
    }));

    /// <summary>Repeats a packet so that it fills the server's receive buffer.</summary>
    private static byte[] RepeatPacket(TCPGameServerCmds command, byte[] body) =>
        [.. Enumerable.Repeat(Attacker.Pack((int)command, body), 1 + 4000 / (body.Length + 13)).SelectMany(static packet => packet)];

    private static byte[] Login(string name) => Attacker.Pack((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
        DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1 { VerSign = TCPCmdProtocolVer.VerSign, strUserName = name, strPassWord = "guess" }));

    private static byte[] ChatMessage(string text) => DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = text });

    /// <summary>Returns a path back and forth between the character and the farthest cell in a straight line.</summary>
    private List<int> LongPath((int Map, int X, int Y) place, int corners)
    {
        var map = GameData.Load(_world).Maps[place.Map];
        var x = place.X / MapData.CellSize;
        var y = place.Y / MapData.CellSize;
        var far = Enumerable.Range(0, map.Size * map.Size).Select(cell => (X: cell % map.Size, Y: cell / map.Size))
            .Where(cell => map.IsWalkable(cell.X, cell.Y) && map.IsLineWalkable((x, y), cell))
                .MaxBy(cell => Math.Abs(cell.X - x) + Math.Abs(cell.Y - y));
        return [.. Enumerable.Range(0, corners).SelectMany(i => i % 2 == 0 ? new[] { x, y } : [far.X, far.Y])];
    }
}
