using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>A fight of forty players and sixty monsters around the hero, in the town and with the whole interface: what a frame of the game
/// costs without the graphics card, and what it leaves to the collector.</summary>
public static class FightBench
{
    private const int Players = 40, Monsters = 60;

    /// <summary>At the end nobody strikes for a second, while the last blows still burn and shine. Where none of them ends, all that a frame does is the engine's.</summary>
    private const int FrameRate = MassCombat.BeatRate, WarmUp = 20 * FrameRate, Frames = 20 * FrameRate, Rest = FrameRate;

    private const double MostTime = 5, MostGarbage = 4096;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        using var life = new StoryBot(0);
        using var yardstick = new ReferenceFrames();
        var fighters = MassCombat.Gather(Players, Monsters);
        var times = new double[Frames];
        var garbage = new long[Frames + Rest];
        for (var frame = -WarmUp; frame < Frames + Rest; frame++)
        {
            life.AdvanceClock(1.0 / FrameRate);
            // Bodies and effects are read by other threads.
            if (frame < 0) Thread.Sleep(1);
            else if (frame % 10 == 0) yardstick.Draw();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            if (frame < Frames)
                foreach (var fighter in fighters) fighter.Act(frame + WarmUp);
            GameLoop.Step(1.0 / FrameRate);
            if (frame >= 0) garbage[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
            if (frame is >= 0 and < Frames) times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var shown = fighters.Count(static fighter => fighter.IsShown);
        var middle = times.Order().ElementAt(Frames / 2) / yardstick.CoreSlowness;
        var late = times.Order().ElementAt(Frames * 95 / 100) / yardstick.CoreSlowness;
        table.Row($"fight: {Players} players and {Monsters} monsters", $"{middle:0.0} ms, {late:0.0} at worst but for 1 in 20",
            $"below {MostTime} ms", middle < MostTime && shown == fighters.Count);
        var fight = garbage.Take(Frames).Average();
        var rest = garbage.Skip(Frames).Min();
        table.Row("fight: garbage of a frame", $"{fight:0} B, {rest} B of the engine", $"below {MostGarbage} B, none of the engine", fight < MostGarbage && rest == 0);
    }
}
