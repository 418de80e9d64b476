using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Dawnmere.Realms;
using Dawnmere.Realms.Trial;

const int DefaultPort = 20042;
const string Help = $"""
    Starts a realm on this machine, to play in and to test against.

      --open         answers other machines too, for friends and the home network: nothing is encrypted, so it is not for the whole internet.
                     Friends elsewhere need both ports forwarded to this machine
      --port N       the port to answer on; players connect to the next one, which serves the files (default 20042)
      --roles FILE   where accounts and roles are kept (default: in the user's own folder)
      --world FILE   the lands, made by the game's builder (default: realm.awb in the package)
      --files FOLDER the package that clients update themselves from (default: what ./play has made)
      --masters A,B  accounts whose roles may give the realm orders; in the game F2 lists them
      --own-keys     gives each connection a key and command ids of its own
      --try          logs in to the realm that runs on the port, creates a role, plays for a moment and leaves
    """;

var port = DefaultPort;
string? roles = null, world = null, files = null;
var masters = Array.Empty<string>();
var (isOpen, ownKeys, trial) = (false, false, false);
for (var i = 0; i < args.Length; i++)
{
    var next = i + 1 < args.Length ? args[i + 1] : "";
    switch (args[i])
    {
        case "--port" when ushort.TryParse(next, out var number):
            port = number;
            i++;
            break;
        case "--roles" when next != "":
            roles = next;
            i++;
            break;
        case "--world" when next != "":
            world = next;
            i++;
            break;
        case "--files" when next != "":
            files = next;
            i++;
            break;
        case "--masters" when next != "":
            masters = next.Split(',');
            i++;
            break;
        case "--open":
            isOpen = true;
            break;
        case "--own-keys":
            ownKeys = true;
            break;
        case "--try":
            trial = true;
            break;
        default:
            Console.WriteLine(Help);
            return args[i] == "--help" ? 0 : 2;
    }
}

try
{
    if (trial)
    {
        // What goes wrong ends the walk, and says so itself.
        OBDebug.EngineLog = static (_, _, _) => { };
        TrialWalk.Run(new IPEndPoint(IPAddress.Loopback, port), Console.Out);
        return 0;
    }
    roles ??= Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
        Environment.SpecialFolderOption.DoNotVerify), "Dawnmere", "realm", "roles.json");
    files ??= FindPackage();
    world ??= files == null ? null : Path.Combine(files, "realm.awb");
    // They outlive the realm: who closes a terminal sends more than one signal.
    using var ended = new ManualResetEventSlim();
    using var signals = new EndSignals(ended.Set);
    using var realm = Realm.Start(new RealmOptions
    { IsOpen = isOpen, Port = port, RolesFile = roles, WorldFile = world, PackageFolder = files, PackagePort = port == 0 ? 0 : port + 1, OwnKeys = ownKeys, Masters = masters });
    Console.WriteLine($"{(realm.FilesAddress is { } door ? $"./play --connect {(isOpen ? OwnAddress() : "127.0.0.1")}:{new Uri(door).Port} plays here" : $"There are no lands yet, so nobody can enter: ./play makes them. Start it once, then this again. The realm answers on {realm.Address}")}. "
        + $"Roles are kept in {roles}. Ctrl+C ends it.");
    ended.Wait();
    return 0;
}
catch (Exception e) when (e is IOException or TimeoutException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

// Where others are likely to find this machine: a network that leads further comes before those that programs make for themselves.
static string OwnAddress() => NetworkInterface.GetAllNetworkInterfaces()
    .Where(static network => network is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
    .Select(static network => network.GetIPProperties()).OrderByDescending(static network => network.GatewayAddresses.Count)
    .SelectMany(static network => network.UnicastAddresses).FirstOrDefault(static one => one.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString() ?? Dns.GetHostName();

// In the project's own folder, somewhere above the program.
static string? FindPackage()
{
    for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
        if (Path.Combine(at.FullName, "build", "package", "StreamingAssets") is var package && File.Exists(Path.Combine(package, "realm.awb")))
            return package;
    return null;
}
