using System.Diagnostics;
using Dawnmere.Builder;
using Dawnmere.Realms;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Bench;

/// <summary>Measures the server with 200 fighting players. They run in another process and wait for each step of its clock. Only the time
/// of the server's own thread is compared with <see cref="ReferenceWork"/>, because the time for waking threads and sending depends on how
/// idle the machine is.</summary>
public static class RealmBench
{
    /// <summary>Argument for the process of the players, followed by the server's address.</summary>
    public const string Argument = "--fighters";

    private const int Players = 200, StepsPerSecond = 10;

    /// <summary>In steps.</summary>
    private const int WarmUp = 20 * StepsPerSecond, Steps = 400 * StepsPerSecond, RecordInterval = 10 * StepsPerSecond;

    private const double MaxCores = 0.15;

    /// <summary>Relative to the reference work. It differs between processors: between 1.1 and 1.4 was measured.</summary>
    private const double MaxRelativeWork = 1.5;

    public static void Run(BenchTable table)
    {
        if (!OperatingSystem.IsLinux())
        {
            table.Row("realm: players who fight", "-", "the time of a thread is only known on Linux", true);
            return;
        }
        var root = ColdTableBench.FindRoot();
        var package = Path.Combine(root, "build", "tested", "StreamingAssets");
        new PackageBuilder(Path.Combine(root, "content"), package).BuildIfNeeded();
        var world = Path.Combine(package, "realm.awb");
        var time = new FakeTimeProvider(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
        var names = Enumerable.Range(0, Players).Select(static i => $"foe{i}").ToArray();
        var options = new RealmOptions { Time = time, Random = new Random(20260501), MapFile = world, GameMasters = names };
        using var realm = Realm.Start(options);
        using var fighters = StartFighters(realm, names, SpawnPoints(world));
        using var reference = new ReferenceWork();
        var attacks = 0;
        var processCost = new MinimumCost();
        var serverCost = new MinimumCost();
        var referenceCost = new MinimumCost();
        for (var step = 0; step < WarmUp + Steps; step++)
        {
            var newAttacks = int.Parse(fighters.StandardOutput.ReadLine()
                ?? throw new InvalidOperationException("the players' process has ended"));
            if (step >= WarmUp) attacks += newAttacks;
            time.Advance(TimeSpan.FromSeconds(1.0 / StepsPerSecond));
            fighters.StandardInput.WriteLine();
            reference.Step();
            if (step < WarmUp || step % RecordInterval != 0)
                continue;
            processCost.Record(Process.GetCurrentProcess().TotalProcessorTime.TotalSeconds);
            serverCost.Record(TimeOf("realm"));
            referenceCost.Record(TimeOf(ReferenceWork.Thread));
        }
        fighters.StandardInput.Close();
        fighters.WaitForExit();
        var seconds = Steps / (double)StepsPerSecond;
        var relativeWork = serverCost.Cost / referenceCost.Cost;
        var cores = (processCost.Cost - referenceCost.Cost) * StepsPerSecond / RecordInterval;
        table.Row($"realm: {Players} players who fight",
            $"{relativeWork:P0} of the reference work, {cores:P1} of a core, {attacks / seconds:0} attacks a second",
            $"at most {MaxRelativeWork:P0}, {MaxCores:P0}",
            relativeWork <= MaxRelativeWork && cores <= MaxCores && attacks > Players * seconds / 3);
    }

    private static Process StartFighters(Realm realm, string[] names, List<string> spawnPoints)
    {
        var fighters = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [typeof(RealmBench).Assembly.Location, Argument, realm.Address.ToString()])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        for (var i = 0; i < Players; i++) fighters.StandardInput.WriteLine($"{names[i]} {spawnPoints[i % spawnPoints.Count]}");
        fighters.StandardInput.WriteLine();
        return fighters;
    }

    /// <summary>CPU time that a thread of this process has used, in seconds.</summary>
    private static double TimeOf(string thread)
    {
        var folder = Directory.GetDirectories("/proc/self/task").First(HasName);
        return long.Parse(File.ReadAllText(Path.Combine(folder, "schedstat")).Split(' ')[0]) / 1e9;

        bool HasName(string folder)
        {
            try
            {
                return File.ReadAllText(Path.Combine(folder, "comm")).TrimEnd() == thread;
            }
            catch (IOException)
            {
                // The thread has ended.
                return false;
            }
        }
    }

    /// <summary>The lowest increase between two recorded values, because higher ones include JIT compilation.</summary>
    private sealed class MinimumCost
    {
        private double? _last;

        public double Cost { get; private set; } = double.MaxValue;

        public void Record(double sum)
        {
            if (_last is { } before) Cost = Math.Min(Cost, sum - before);
            _last = sum;
        }
    }

    /// <summary>Returns map, cell, monster ID and level of each spawn point with many monsters.</summary>
    private static List<string> SpawnPoints(string world)
    {
        var gameData = GameData.Load(world);
        return [.. from land in gameData.Maps.Values where gameData.FindDungeon(land.Code) == null
            from spawn in land.Spawns let kind = gameData.Monsters[spawn.MonsterID] where kind.CanFight && spawn.Count >= 6
            select $"{land.Code} {spawn.Position.Cell.X} {spawn.Position.Cell.Y} {kind.ID} {kind.Level}"];
    }
}
