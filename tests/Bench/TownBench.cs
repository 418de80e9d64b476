using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>A hundred others walk about the town: what a frame costs the player who stands among them, without the drawing.</summary>
public static class TownBench
{
    /// <summary>With this argument, an address and the world's file the benchmarks are nothing but people who walk.</summary>
    public const string Argument = "--walkers";

    private const int Warrior = 0, Others = 100, Rounds = 6, MostRounds = 20, Seconds = 4, StepsASecond = 20, FramesAStep = 3;
    private const double MostTime = 3;

    private static int _news, _known;

    public static void Run(BenchTable table)
    {
        var package = PackedGame.OpenTested();
        using var life = new StoryBot(Warrior);
        using var walkers = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [typeof(TownBench).Assembly.Location, Argument, life.Realm.Address.ToString(), Path.Combine(package, "realm.awb")])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        for (var i = 0; i < Others; i++)
        {
            var ticket = life.Realm.IssueTicket($"walker{i}", $"walker{i}");
            walkers.StandardInput.WriteLine($"{ticket.strPlatformUserID} {ticket.strAccountName} {ticket.lTime} {ticket.strCM} {ticket.strToken}");
        }
        walkers.StandardInput.WriteLine();
        // While they log in no time may pass: the realm sends slow ones away.
        walkers.StandardOutput.ReadLine();
        life.PlayUntil(static () => Dressed() == Others, "a crowd");
        GameInstance.Game.SocketCommand += static (_, _) => Interlocked.Increment(ref _news);
        using var yardstick = new ReferenceFrames();
        var time = double.MaxValue;
        var garbage = long.MaxValue;
        // Code that the runtime has not yet optimised makes a few bytes of garbage a frame; after a minute or so there is none.
        for (var round = 0; round < Rounds || (garbage > 0 && round < MostRounds); round++)
        {
            var frames = new List<(double Time, long Garbage, bool IsSteady)>();
            for (var step = 0; step < Seconds * StepsASecond; step++)
            {
                if (step % StepsASecond == 0)
                {
                    walkers.StandardInput.WriteLine();
                    walkers.StandardOutput.ReadLine();
                }
                yardstick.Draw();
                life.Step(1.0 / StepsASecond, seconds =>
                {
                    for (var i = 0; i < FramesAStep; i++) frames.Add(Measure(seconds / FramesAStep));
                });
            }
            // Whoever shares the machine makes frames longer, never shorter.
            time = Math.Min(time, frames.Select(static frame => frame.Time).Order().ElementAt(frames.Count / 2));
            var steady = frames.Where(static frame => frame.IsSteady).Select(static frame => frame.Garbage).Order().ToList();
            garbage = Math.Min(garbage, steady[steady.Count / 2]);
        }
        walkers.StandardInput.Close();
        walkers.WaitForExit();
        time /= yardstick.CoreSlowness;
        table.Row($"town: a frame among {Others} who walk", $"{time:0.0} ms, {garbage} B", $"below {MostTime} ms, no garbage", time < MostTime && garbage == 0);
    }

    private static int Dressed() => ObjectsManager.SpriteList.Values.Count(static sprite => sprite is { SpriteType: GSpriteTypes.Other, Load3DResOK: true });

    /// <summary>A frame is steady when nobody has told anything new since the one before.</summary>
    private static (double Time, long Garbage, bool IsSteady) Measure(double seconds)
    {
        var news = Volatile.Read(ref _news);
        var isSteady = news == _known;
        _known = news;
        var start = Stopwatch.GetTimestamp();
        var before = GC.GetAllocatedBytesForCurrentThread();
        GameLoop.Step(seconds);
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before, isSteady);
    }
}
