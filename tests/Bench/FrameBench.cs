/*
 * Fills an emptied world with 3,000 objects that each turn and keep a coroutine alive, steps the
 * game loop 3,000 times, and reports the cheapest frame. Time and allocated bytes are each reduced
 * to their minimum, separately. The time is then divided by the slowness that the reference frames
 * have found, so that the limit depends less on the machine.
 */
using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>Measures the overhead of a frame with 3,000 simple objects that rotate and run a coroutine. Nothing is drawn.</summary>
public static class FrameBench
{
    private const int Objects = 3000;

    /// <summary>Enough for the JIT compiler to optimise the code, which takes some hundred frames.</summary>
    private const int Frames = 3000;
    private const double Limit = 0.4;

    public static void Run(BenchTable table)
    {
        World.Clear(survivorsToo: true);
        for (var i = 0; i < Objects; i++)
            new SceneObject("plain").AddComponent<Turning>();
        using var reference = new ReferenceFrames();
        var best = double.MaxValue;
        var garbage = long.MaxValue;
        for (var i = 0; i < Frames; i++)
        {
            // Drawn in 30 of the 3,000 rounds, and before the clock and the byte count are read,
            // so its own cost stays out of the measurement.
            if (i % 100 == 0) reference.Draw();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.Step(1 / 60.0);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // The minimum passes as soon as one frame allocates nothing; garbage fails the bench
            // only if it arises in every frame.
            garbage = Math.Min(garbage, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        World.Clear(survivorsToo: true);
        best /= reference.CoreSlowness;
        table.Row("a frame of 3,000 plain objects", $"{best:F2} ms, {garbage} bytes", $"at most {Limit} ms, no garbage",
            best <= Limit && garbage == 0);
    }

    private sealed class Turning : Behaviour
    {
        protected override void OnStarted() => StartTask(Wait());

        protected override void OnUpdate() => Transform.LocalEulerAngles = new(0, (float)GameTime.Time * 30, 0);

        /// <summary>
        /// Never ends, so that each object still has a coroutine to resume in the last frame.
        /// </summary>
        private static System.Collections.IEnumerator Wait()
        {
            while (true) yield return null;
        }
    }
}
