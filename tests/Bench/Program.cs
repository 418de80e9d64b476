using Dawnmere.Bench;

var benches = new (string Name, Action<BenchTable> Run)[]
{
    ("start", StartBench.Run),
    ("xml", XmlBench.Run),
    ("wire", WireBench.Run),
    ("tables", TableBench.Run),
    ("widgets", WidgetBench.Run),
    ("panels", PanelBench.Run),
    ("lists", ListBench.Run),
    ("chat", ChatBench.Run),
    ("heads", HeadBench.Run),
    ("crowd", CrowdBench.Run),
    ("frame", FrameBench.Run),
    ("strangers", StrangerBench.Run),
    ("ways", WayBench.Run),
    ("lands", LandsBench.Run),
    ("fight", FightBench.Run),
    ("brawl", BrawlBench.Run),
    ("maps", MapBench.Run),
    ("grounds", GroundsBench.Run),
    ("foes", FoesBench.Run),
    ("realm", RealmBench.Run),
    ("town", TownBench.Run),
    ("life", LifeBench.Run),
    ("bosses", BossBench.Run),
};

if (args is [ColdTables.Argument])
{
    ColdTables.Load();
    return 0;
}
if (args is [RealmBench.Argument, var address])
{
    Fighters.Run(System.Net.IPEndPoint.Parse(address));
    return 0;
}
if (args is [TownBench.Argument, var town, var world])
{
    Walkers.Run(System.Net.IPEndPoint.Parse(town), world);
    return 0;
}
if (args is [Yardstick.Argument])
    return Yardstick.Paint();
if (args is [HouseBench.Realm, var folder, var lands])
{
    HouseBench.Serve(folder, lands);
    return 0;
}
if (args is [HouseBench.Player, var door])
{
    Friend.Run(System.Net.IPEndPoint.Parse(door));
    return 0;
}
if (args is [BossBench.Argument, var package])
{
    BossBench.Work(package);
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
