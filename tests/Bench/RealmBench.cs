using System.Diagnostics;
using Dawnmere.Builder;
using Dawnmere.Realms;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Bench;

/// <summary>What 200 players who fight cost the realm. They play in a process of their own, and wait for each step of its clock. What the realm's own thread works
/// is told in parts of some plain work beside it; all the rest wakes threads and sends, which costs more the less the machine has to do.</summary>
public static class RealmBench
{
    /// <summary>With this argument and an address the benchmarks are nothing but players.</summary>
    public const string Argument = "--fighters";

    private const int Players = 200, StepsASecond = 10, WarmUp = 20 * StepsASecond, Steps = 400 * StepsASecond, Span = 10 * StepsASecond;

    private const double MostCores = 0.15, MostOfPlainWork = 1.15;

    public static void Run(BenchTable table)
    {
        if (!OperatingSystem.IsLinux())
        {
            table.Row("realm: players who fight", "-", "no thread tells its time here", true);
            return;
        }
        var root = ColdTables.FindRoot();
        var package = Path.Combine(root, "build", "tested", "StreamingAssets");
        new PackageBuilder(Path.Combine(root, "content"), package).BuildAndTell();
        var world = Path.Combine(package, "realm.awb");
        var time = new FakeTimeProvider(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
        var names = Enumerable.Range(0, Players).Select(static i => $"foe{i}").ToArray();
        using var realm = Realm.Start(new RealmOptions { Time = time, Random = new Random(20260501), MapFile = world, GameMasters = names });
        using var fighters = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [typeof(RealmBench).Assembly.Location, Argument, realm.Address.ToString()])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        var camps = Camps(world);
        for (var i = 0; i < Players; i++) fighters.StandardInput.WriteLine($"{names[i]} {camps[i % camps.Count]}");
        fighters.StandardInput.WriteLine();
        using var plain = new ReferenceWork();
        var blows = 0;
        var all = new MinimumCost();
        var own = new MinimumCost();
        var measure = new MinimumCost();
        for (var step = 0; step < WarmUp + Steps; step++)
        {
            var struck = int.Parse(fighters.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the fighters have left"));
            if (step >= WarmUp) blows += struck;
            time.Advance(TimeSpan.FromSeconds(1.0 / StepsASecond));
            fighters.StandardInput.WriteLine();
            plain.Step();
            if (step < WarmUp || step % Span != 0)
                continue;
            all.Note(Process.GetCurrentProcess().TotalProcessorTime.TotalSeconds);
            own.Note(TimeOf("realm"));
            measure.Note(TimeOf(ReferenceWork.Thread));
        }
        fighters.StandardInput.Close();
        fighters.WaitForExit();
        var seconds = Steps / (double)StepsASecond;
        var part = own.Cost / measure.Cost;
        var cores = (all.Cost - measure.Cost) * StepsASecond / Span;
        table.Row($"realm: {Players} players who fight", $"{part:P0} of plain work, {cores:P1} of a core, {blows / seconds:0} blows a second",
            $"at most {MostOfPlainWork:P0}, {MostCores:P0}",
            part <= MostOfPlainWork && cores <= MostCores && blows > Players * seconds / 3);
    }

    /// <summary>Seconds that one thread of this program has worked.</summary>
    private static double TimeOf(string thread)
    {
        var folder = Directory.GetDirectories("/proc/self/task").First(IsIt);
        return long.Parse(File.ReadAllText(Path.Combine(folder, "schedstat")).Split(' ')[0]) / 1e9;

        bool IsIt(string folder)
        {
            try
            {
                return File.ReadAllText(Path.Combine(folder, "comm")).TrimEnd() == thread;
            }
            catch (IOException)
            {
                // Others end meanwhile.
                return false;
            }
        }
    }

    /// <summary>The least that something has cost from one note to the next: in the others the program was still being compiled.</summary>
    private sealed class MinimumCost
    {
        private double? _last;

        public double Cost { get; private set; } = double.MaxValue;

        public void Note(double sum)
        {
            if (_last is { } before) Cost = Math.Min(Cost, sum - before);
            _last = sum;
        }
    }

    /// <summary>Map, cell, kind and level of every place where many monsters live.</summary>
    private static List<string> Camps(string world)
    {
        var atlas = GameData.Load(world);
        return [.. from land in atlas.Maps.Values where atlas.FindDungeon(land.Code) == null
            from spawn in land.Spawns let kind = atlas.Monsters[spawn.MonsterID] where kind.CanFight && spawn.Count >= 6
            select $"{land.Code} {spawn.Position.Cell.X} {spawn.Position.Cell.Y} {kind.ID} {kind.Level}"];
    }
}
