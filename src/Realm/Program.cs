using System.Net;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

// Retries of the start, one per second, while another program is starting or ending on the same database.
const int MaxStartRetries = 5;
const string Help = """
    Starts a server on this machine, to play on and to test with.

      --open         friends on other machines can connect. Outside the home network they need both ports forwarded to this
                     machine, and then anybody on the internet can connect. Nothing is encrypted, not even passwords
      --port N       the port of the game server (default 20042). The next port serves the game's files, and players connect to that one
      --world FILE   the database of accounts and characters (default: world.db in the user's data folder)
      --maps FILE    the maps from the builder (default: realm.awb in the package)
      --files FOLDER the game's files, which clients download (default: the package that ./play builds)
      --masters A,B  accounts that can use GM commands. In the game, F2 lists the commands
      --own-keys     scrambles the data of each connection differently, to test clients. This is no encryption: anybody can undo it
      --try          tests the server that runs on the port: logs in, creates a character, plays for a moment and logs out
    """;

var port = DefaultPorts.Game;
string? database = null;
string? maps = null;
string? files = null;
var gameMasters = Array.Empty<string>();
var isOpen = false;
var usesConnectionKeys = false;
var isSmokeTest = false;
for (var i = 0; i < args.Length; i++)
{
    var value = i + 1 < args.Length ? args[i + 1] : "";
    switch (args[i])
    {
        case "--port" when ushort.TryParse(value, out var number):
            port = number;
            i++;
            break;
        case "--world" when value != "":
            database = value;
            i++;
            break;
        case "--maps" when value != "":
            maps = value;
            i++;
            break;
        case "--files" when value != "":
            files = value;
            i++;
            break;
        case "--masters" when value != "":
            gameMasters = value.Split(',');
            i++;
            break;
        case "--open":
            isOpen = true;
            break;
        case "--own-keys":
            usesConnectionKeys = true;
            break;
        case "--try":
            isSmokeTest = true;
            break;
        default:
            Console.WriteLine(Help);
            return args[i] == "--help" ? 0 : 2;
    }
}

try
{
    if (isSmokeTest)
    {
        // Errors end the test with an exception, so the log is not needed.
        OBDebug.EngineLog = static (_, _, _) => { };
        SmokeTest.Run(new IPEndPoint(IPAddress.Loopback, port), Console.Out);
        return 0;
    }
    var dataFolder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
    var defaultDatabase = Path.Combine(dataFolder, "Dawnmere", "realm", "world.db");
    database ??= defaultDatabase;
    if (maps == null) files ??= WorldPackage.FindOrMake();
    var options = new RealmOptions
    {
        IsOpen = isOpen,
        Port = port,
        DatabaseFile = database,
        MapFile = maps ?? Path.Combine(files!, WorldPackage.File),
        PackageFolder = files,
        PackagePort = port == 0 ? 0 : port + 1,
        UsesConnectionKeys = usesConnectionKeys,
        GameMasters = gameMasters,
    };
    // Declared before the server and so disposed after it, because closing a terminal sends several signals, also while the server stops.
    using var shutdown = new ManualResetEventSlim();
    using var signals = new ShutdownSignals(shutdown.Set);
    var lastStatus = "";
    var lastOpenError = "";
    var retries = 0;
    do
        try
        {
            using var realm = Realm.Start(options);
            // Repeated, because the server may be opened to other machines later, and the network address may change.
            do PrintStatus(realm.FilesAddress, realm.IsOpen);
            while (!shutdown.Wait(TimeSpan.FromSeconds(5)));
            realm.Stop();
            if (realm.LossReport == null)
                return 0;
            Console.Error.WriteLine(realm.LossReport);
            return 1;
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null)
        {
            // Another program, maybe the game itself, already runs a server with this database. Take over when it ends. Port 0 stands for
            // the ports that it has used.
            options = options with { Port = 0, PackagePort = 0, IsTakeover = true };
            // Do not repeat a refused request, because each one may interrupt running downloads.
            if (isOpen && !other.IsOpen && (lastStatus == "" || !other.HasRefusedToOpen))
                try
                {
                    Realm.AskToOpen(database);
                    continue;
                }
                catch (IOException error)
                {
                    if (lastOpenError != error.Message) Console.Error.WriteLine(error.Message);
                    lastOpenError = error.Message;
                }
            var masterHint = gameMasters.Length > 0 ? $"Until then, {string.Join(", ", gameMasters)} cannot use GM commands. " : "";
            PrintStatus(other.FilesAddress, other.IsOpen,
                $"Another program runs this world. When it ends, this one takes over. {masterHint}");
        }
        catch (RealmAlreadyRunningException) when (lastStatus != "" || retries++ < MaxStartRetries)
        {
            // The other program is just starting or ending.
        }
        catch (IOException error) when (options is { IsTakeover: true, GameMasters.Count: > 0 })
        {
            // Players are waiting for the server, so start it without game masters.
            Console.Error.WriteLine($"The world starts without game masters: {error.Message}");
            options = options with { GameMasters = [] };
        }
    while (!shutdown.Wait(TimeSpan.FromSeconds(1)));
    return 0;

    // Prints how players can connect, if that has changed.
    void PrintStatus(string? filesAddress, bool isOpen, string hint = "")
    {
        var status = $"{DescribeConnection(filesAddress, isOpen)}\n{hint}Ctrl+C ends this program.";
        if (status != lastStatus) Console.WriteLine(status);
        lastStatus = status;
    }

    string DescribeConnection(string? filesAddress, bool isOpen)
    {
        if (filesAddress == null) return "The world has no files for players.";
        if (isOpen) return ServerInvitation.Describe(filesAddress);
        var connect = database == defaultDatabase ? "" : $" --connect 127.0.0.1:{new Uri(filesAddress).Port}";
        return $"The world is running, for this machine only. To play:  ./play{connect}";
    }
}
catch (Exception error) when (error is IOException or TimeoutException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
