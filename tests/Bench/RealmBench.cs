using System.Diagnostics;
using Dawnmere.Builder;
using Dawnmere.Realms;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Bench;

/// <summary>What 200 players who fight cost the realm. They play in a process of their own, and wait for each step of its clock.</summary>
public static class RealmBench
{
    /// <summary>With this argument and an address the benchmarks are nothing but players.</summary>
    public const string Argument = "--fighters";

    private const int Players = 200, StepsASecond = 10, WarmUp = 20 * StepsASecond, Steps = 60 * StepsASecond;

    private const double MostCores = 0.1;

    public static void Run(BenchTable table)
    {
        var root = ColdTables.FindRoot();
        var package = Path.Combine(root, "build", "tested", "StreamingAssets");
        new PackageBuilder(Path.Combine(root, "content"), package).BuildAndTell();
        var world = Path.Combine(package, "realm.awb");
        var time = new FakeTimeProvider(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
        var names = Enumerable.Range(0, Players).Select(static i => $"foe{i}").ToArray();
        using var realm = Realm.Start(new RealmOptions { Time = time, Chance = new Random(20260501), WorldFile = world, Masters = names });
        using var fighters = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [typeof(RealmBench).Assembly.Location, Argument, realm.Address.ToString()])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        var camps = Camps(world);
        for (var i = 0; i < Players; i++)
        {
            var ticket = realm.IssueTicket(names[i], names[i]);
            fighters.StandardInput.WriteLine($"{names[i]} {ticket.strPlatformUserID} {ticket.strAccountName} {ticket.lTime} {ticket.strCM} {ticket.strToken} {camps[i % camps.Count]}");
        }
        fighters.StandardInput.WriteLine();
        var blows = 0;
        var (cost, start) = (TimeSpan.Zero, TimeSpan.Zero);
        for (var step = 0; step < WarmUp + Steps; step++)
        {
            var struck = int.Parse(fighters.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the fighters have left"));
            if (step == WarmUp) start = Process.GetCurrentProcess().TotalProcessorTime;
            if (step >= WarmUp) blows += struck;
            time.Advance(TimeSpan.FromSeconds(1.0 / StepsASecond));
            fighters.StandardInput.WriteLine();
        }
        cost = Process.GetCurrentProcess().TotalProcessorTime - start;
        fighters.StandardInput.Close();
        fighters.WaitForExit();
        var (seconds, cores) = (Steps / (double)StepsASecond, cost.TotalSeconds / (Steps / (double)StepsASecond));
        table.Row($"realm: {Players} players who fight", $"{cores:P1} of a core, {blows / seconds:0} blows a second", $"below {MostCores:P0}", cores < MostCores && blows > Players * seconds / 3);
    }

    /// <summary>Map, cell, kind and level of every place where many monsters live.</summary>
    private static List<string> Camps(string world)
    {
        var atlas = Atlas.Read(world);
        return [.. from land in atlas.Lands.Values where atlas.FindDungeon(land.Code) == null
            from spawn in land.Spawns let kind = atlas.Kinds[spawn.Kind] where kind.CanFight && spawn.Count >= 6
            select $"{land.Code} {spawn.At.Cell.X} {spawn.At.Cell.Y} {kind.ID} {kind.Level}"];
    }
}
