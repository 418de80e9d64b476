using System.Net;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

const int MostTries = 5;
const string Help = $"""
    Starts a realm on this machine, to play in and to test against.

      --open         answers other machines too, for friends and the home network: nothing is encrypted, so it is not for the whole internet.
                     Friends elsewhere need both ports forwarded to this machine
      --port N       the port to answer on; players connect to the next one, which serves the files (default 20042)
      --world FILE   where accounts and characters are saved (default: world.db in the user's own folder)
      --maps FILE    the maps, made by the game's builder (default: realm.awb in the package)
      --files FOLDER the package that clients update themselves from (default: what ./play has made)
      --masters A,B  accounts whose roles may give the realm orders; in the game F2 lists them
      --own-keys     gives each connection a key and command ids of its own
      --try          logs in to the realm that runs on the port, creates a role, plays for a moment and leaves
    """;

var port = DefaultPorts.Game;
string? world = null, maps = null, files = null;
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
        case "--world" when next != "":
            world = next;
            i++;
            break;
        case "--maps" when next != "":
            maps = next;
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
        SmokeTest.Run(new IPEndPoint(IPAddress.Loopback, port), Console.Out);
        return 0;
    }
    var own = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
        Environment.SpecialFolderOption.DoNotVerify), "Dawnmere", "realm", "world.db");
    world ??= own;
    if (maps == null) files ??= WorldPackage.FindOrMake();
    var options = new RealmOptions
    {
        IsOpen = isOpen,
        Port = port,
        DatabaseFile = world,
        MapFile = maps ?? Path.Combine(files!, WorldPackage.File),
        PackageFolder = files,
        PackagePort = port == 0 ? 0 : port + 1,
        OwnKeys = ownKeys,
        Masters = masters,
    };
    // They outlive the realm: who closes a terminal sends more than one signal.
    using var ended = new ManualResetEventSlim();
    using var signals = new ShutdownSignals(ended.Set);
    var told = "";
    var refusal = "";
    var tries = 0;
    do
        try
        {
            using var realm = Realm.Start(options);
            // Somebody may wish it open later, and a network may come.
            do Tell(realm.FilesAddress, realm.IsOpen);
            while (!ended.Wait(TimeSpan.FromSeconds(5)));
            return 0;
        }
        catch (RealmAlreadyRunningException other) when (other.FilesAddress != null)
        {
            // Another program has this world, maybe the window of somebody who plays. It is the same one, so nobody has to wait or to leave.
            // Whoever plays on then finds it where it was.
            options = options with { Port = 0, PackagePort = 0, GoesOn = true };
            // Each wish cuts the lines of whoever fetches files there, so one that was refused is not repeated.
            if (isOpen && !other.IsOpen && (told == "" || !other.HasRefused))
                try
                {
                    Realm.AskToOpen(world);
                    continue;
                }
                catch (IOException problem)
                {
                    if (refusal != problem.Message) Console.Error.WriteLine(refusal = problem.Message);
                }
            Tell(other.FilesAddress, other.IsOpen,
                $"Another program has it open; when that one ends, it goes on here. {(masters.Length > 0 ? $"Only then may {string.Join(", ", masters)} give orders. " : "")}");
        }
        catch (RealmAlreadyRunningException) when (told != "" || tries++ < MostTries)
        {
            // That program begins or ends at this moment.
        }
        catch (IOException problem) when (options is { GoesOn: true, Masters.Count: > 0 })
        {
            // Its players wait for the world, not for masters.
            Console.Error.WriteLine($"Nobody gives orders: {problem.Message}");
            options = options with { Masters = [] };
        }
    while (!ended.Wait(TimeSpan.FromSeconds(1)));
    return 0;

    void Tell(string? address, bool isOpen, string how = "")
    {
        var text = (address == null ? "The world has no files for players." : isOpen ? Invitation.Describe(address)
            : $"The world is there, for this machine alone. Play in it with:  ./play{(world == own ? "" : $" --connect 127.0.0.1:{new Uri(address).Port}")}")
                + $"\n{how}Ctrl+C ends this program.";
        if (text != told) Console.WriteLine(told = text);
    }
}
catch (Exception e) when (e is IOException or TimeoutException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
