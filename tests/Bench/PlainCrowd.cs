using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Color = Raylib_cs.Color;

namespace Dawnmere.Bench;

/// <summary>The same crowd drawn by a plain program on a well-known library: each hero's pose worked out, then drawn.</summary>
internal static unsafe class PlainCrowd
{
    /// <summary>Milliseconds of the middle frame: its animation updates alone, and the whole.</summary>
    public static (double Updates, double Frame)? Measure(string model, string clip, int count, int width, int height, int frames)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(width, height, "plain crowd");
        if (!Raylib.IsWindowReady())
            return null;
        try
        {
            var hero = Raylib.LoadModel(model);
            var clipCount = 0;
            var clips = Raylib.LoadModelAnimations(model, ref clipCount);
            var run = 0;
            for (var i = 0; i < clipCount; i++)
                if (new string(clips[i].Name) == clip)
                    run = i;
            var camera = new Camera3D(new Vector3(12, 20, 24), new Vector3(0, 0, 0), Vector3.UnitY, 40, CameraProjection.Perspective);
            var (updates, wholes) = (new double[frames], new double[frames]);
            for (var frame = 0; frame < frames; frame++)
            {
                var (start, spent) = (Stopwatch.GetTimestamp(), TimeSpan.Zero);
                Raylib.BeginDrawing();
                Raylib.ClearBackground(Color.SkyBlue);
                Raylib.BeginMode3D(camera);
                for (var i = 0; i < count; i++)
                {
                    var before = Stopwatch.GetTimestamp();
                    Raylib.UpdateModelAnimation(hero, clips[run], (frame + i * 7) % clips[run].FrameCount);
                    spent += Stopwatch.GetElapsedTime(before);
                    Raylib.DrawModel(hero, new Vector3(i % 18 - 9, 0, i / 18 - 8), 1, Color.White);
                }
                Raylib.EndMode3D();
                Raylib.EndDrawing();
                (updates[frame], wholes[frame]) = (spent.TotalMilliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Raylib.UnloadModelAnimations(clips, clipCount);
            Raylib.UnloadModel(hero);
            return (updates.Order().ElementAt(frames / 2), wholes.Order().ElementAt(frames / 2));
        }
        finally
        {
            Raylib.CloseWindow();
        }
    }
}
