using Dawnmere.Bench;

var benches = new (string Name, Action<BenchTable> Run)[]
{
    ("start", StartBench.Run),
    ("xml", XmlBench.Run),
    ("protocol", ProtocolBench.Run),
    ("tables", TableBench.Run),
    ("widgets", WidgetBench.Run),
    ("panels", PanelBench.Run),
    ("lists", ListBench.Run),
    ("chat", ChatBench.Run),
    ("nameplates", NameplateBench.Run),
    ("crowd", CrowdBench.Run),
    ("frame", FrameBench.Run),
    ("attacks", HostilePacketBench.Run),
    ("pathfinding", PathfindingBench.Run),
    ("map-frames", MapRenderBench.Run),
    ("fight", FightBench.Run),
    ("combat-frames", MassCombatBench.Run),
    ("map-changes", MapChangeBench.Run),
    ("auto-fight", AutoFightIncomeBench.Run),
    ("monsters", MonsterBench.Run),
    ("server", RealmBench.Run),
    ("server-kills", KillBench.Run),
    ("town", TownBench.Run),
    ("life", PlaythroughBench.Run),
    ("bosses", BossBench.Run),
};

if (args is [ColdTableBench.Argument])
{
    ColdTableBench.Load();
    return 0;
}
if (args is [RealmBench.Argument, var address])
{
    FighterBots.Run(System.Net.IPEndPoint.Parse(address));
    return 0;
}
if (args is [TownBench.Argument, var townAddress, var world])
{
    WalkerBots.Run(System.Net.IPEndPoint.Parse(townAddress), world);
    return 0;
}
if (args is [ReferenceFrames.Argument])
    return ReferenceFrames.Paint();
if (args is [FloodBench.Realm, var folder, var packageFolder])
{
    FloodBench.Serve(folder, packageFolder);
    return 0;
}
if (args is [FloodBench.Player, var playerAddress])
{
    LatencyProbe.Run(System.Net.IPEndPoint.Parse(playerAddress));
    return 0;
}
if (args is [BossBench.Argument, var package])
{
    BossBench.RunWorker(package);
    return 0;
}
if (args is [StartBench.Argument])
    return StartBench.Start();
if (args.FirstOrDefault(name => benches.All(bench => bench.Name != name)) is { } unknown)
{
    Console.Error.WriteLine($"there is no benchmark {unknown}; there are {string.Join(", ", benches.Select(bench => bench.Name))}");
    return 2;
}
var table = new BenchTable();
foreach (var (name, run) in benches)
    if (args.Length == 0 || args.Contains(name)) table.Run(name, run);
return table.AllOk ? 0 : 1;
