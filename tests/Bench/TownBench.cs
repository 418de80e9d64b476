using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>Measures a frame, without drawing, for a player among 100 others who walk about the town.</summary>
public static class TownBench
{
    /// <summary>Argument for the process of the other players, followed by the server's address and the file of the world.</summary>
    public const string Argument = "--walkers";

    private const int Warrior = 0, Others = 100, Rounds = 6, MaxRounds = 20, Seconds = 4, StepsPerSecond = 20, FramesPerStep = 3;
    private const double MaxTime = 3;

    private static int _packets, _knownPackets;

    public static void Run(BenchTable table)
    {
        var package = PackedGame.OpenTested();
        using var bot = new StoryBot(Warrior);
        using var walkers = StartWalkers(bot, package);
        // Stop the clock while the other players log in, because the server disconnects slow clients.
        walkers.StandardOutput.ReadLine();
        bot.PlayUntil(static () => CountLoadedPlayers() == Others, "all players to be loaded");
        GameInstance.Game.SocketCommand += static (_, _) => Interlocked.Increment(ref _packets);
        using var reference = new ReferenceFrames();
        var time = double.MaxValue;
        var garbage = long.MaxValue;
        // Code that is not yet optimised allocates a few bytes per frame. That ends after about a minute.
        for (var round = 0; round < Rounds || (garbage > 0 && round < MaxRounds); round++)
        {
            var frames = new List<(double Time, long Garbage, bool IsSteady)>();
            for (var step = 0; step < Seconds * StepsPerSecond; step++)
            {
                if (step % StepsPerSecond == 0)
                {
                    walkers.StandardInput.WriteLine();
                    walkers.StandardOutput.ReadLine();
                }
                reference.Draw();
                bot.Step(1.0 / StepsPerSecond, seconds =>
                {
                    for (var i = 0; i < FramesPerStep; i++) frames.Add(Measure(seconds / FramesPerStep));
                });
            }
            // Take the best round, because other programs can only make frames longer.
            time = Math.Min(time, frames.Select(static frame => frame.Time).Order().ElementAt(frames.Count / 2));
            var steady = frames.Where(static frame => frame.IsSteady).Select(static frame => frame.Garbage).Order().ToList();
            garbage = Math.Min(garbage, steady[steady.Count / 2]);
        }
        walkers.StandardInput.Close();
        walkers.WaitForExit();
        time /= reference.CoreSlowness;
        table.Row($"town: a frame among {Others} who walk", $"{time:0.0} ms, {garbage} B", $"below {MaxTime} ms, no garbage",
            time < MaxTime && garbage == 0);
    }

    private static Process StartWalkers(StoryBot bot, string package)
    {
        var walkers = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [typeof(TownBench).Assembly.Location, Argument, bot.Realm.Address.ToString(), Path.Combine(package, "realm.awb")])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        for (var i = 0; i < Others; i++)
        {
            var ticket = bot.Realm.IssueTicket($"walker{i}", $"walker{i}");
            walkers.StandardInput.WriteLine(string.Join(' ',
                ticket.strPlatformUserID, ticket.strAccountName, ticket.lTime, ticket.strCM, ticket.strToken));
        }
        walkers.StandardInput.WriteLine();
        return walkers;
    }

    private static int CountLoadedPlayers() =>
        ObjectsManager.SpriteList.Values.Count(static sprite => sprite is { SpriteType: GSpriteTypes.Other, Load3DResOK: true });

    /// <summary>A frame is steady if no packet has arrived since the last one.</summary>
    private static (double Time, long Garbage, bool IsSteady) Measure(double seconds)
    {
        var news = Volatile.Read(ref _packets);
        var isSteady = news == _knownPackets;
        _knownPackets = news;
        var start = Stopwatch.GetTimestamp();
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.Step(seconds);
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before, isSteady);
    }
}
