using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>Measures a frame of the game during a fight of 40 players and 60 monsters in the town, with the whole interface but without
/// drawing: its time and its allocations.</summary>
public static class FightBench
{
    private const int Players = 40, Monsters = 60;

    /// <summary>In frames. At the end the attacks stop for a second, while effects are still running. The smallest allocation in one of
    /// these quiet frames is that of the engine itself.</summary>
    private const int FrameRate = MassCombat.StepRate, WarmUp = 20 * FrameRate, Frames = 20 * FrameRate, QuietFrames = FrameRate;

    private const double MaxTime = 5, MaxGarbage = 4096;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        using var bot = new StoryBot(0);
        using var reference = new ReferenceFrames();
        var fighters = MassCombat.Gather(Players, Monsters);
        var times = new double[Frames];
        var garbage = new long[Frames + QuietFrames];
        for (var frame = -WarmUp; frame < Frames + QuietFrames; frame++)
        {
            bot.AdvanceClock(1.0 / FrameRate);
            // Models and effects are loaded on other threads.
            if (frame < 0) Thread.Sleep(1);
            else if (frame % 10 == 0) reference.Draw();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            if (frame < Frames)
                foreach (var fighter in fighters) fighter.Act(frame + WarmUp);
            GameLoop.Step(1.0 / FrameRate);
            if (frame >= 0) garbage[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
            if (frame is >= 0 and < Frames) times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var shown = fighters.Count(static fighter => fighter.IsShown);
        var middle = times.Order().ElementAt(Frames / 2) / reference.CoreSlowness;
        var late = times.Order().ElementAt(Frames * 95 / 100) / reference.CoreSlowness;
        table.Row($"fight: {Players} players and {Monsters} monsters", $"{middle:0.0} ms, {late:0.0} for the slowest 5%",
            $"below {MaxTime} ms", middle < MaxTime && shown == fighters.Count);
        var fight = garbage.Take(Frames).Average();
        var rest = garbage.Skip(Frames).Min();
        table.Row("fight: garbage of a frame", $"{fight:0} B, {rest} B of the engine", $"below {MaxGarbage} B, none of the engine",
            fight < MaxGarbage && rest == 0);
    }
}
