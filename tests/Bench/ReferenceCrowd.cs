using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Color = Raylib_cs.Color;
using Model = Raylib_cs.Model;

namespace Dawnmere.Bench;

/// <summary>Running characters, animated and drawn by a simple program with a well-known library.</summary>
internal sealed unsafe class ReferenceCrowd : IDisposable
{
    private static readonly Camera3D Eye = new(new Vector3(12, 20, 24), new Vector3(0, 0, 0), Vector3.UnitY, 40,
        CameraProjection.Perspective);

    private readonly Model _hero;
    private readonly ModelAnimation* _clips;
    private readonly int _clipCount, _run, _count;
    private readonly ReferenceMap? _map;
    private int _frame;

    /// <param name="withMap">Also draws a <see cref="ReferenceMap"/>.</param>
    /// <exception cref="InvalidOperationException">No window can be opened.</exception>
    public ReferenceCrowd(string model, string clip, int count, int width, int height, bool withMap = false)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(width, height, "plain crowd");
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("no window can be opened");
        _hero = Raylib.LoadModel(model);
        _count = count;
        _map = withMap ? new ReferenceMap(width, height) : null;
        _clips = Raylib.LoadModelAnimations(model, ref _clipCount);
        for (var i = 0; i < _clipCount; i++)
            if (new string(_clips[i].Name) == clip)
                _run = i;
    }

    /// <summary>Draws a frame. Returns the times in ms for the median pose, all poses, and the whole frame.</summary>
    public (double Pose, double Poses, double Frame) Step()
    {
        var start = Stopwatch.GetTimestamp();
        var poses = new double[_count];
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.SkyBlue);
        _map?.Begin();
        Raylib.BeginMode3D(Eye);
        _map?.Draw();
        for (var i = 0; i < _count; i++)
        {
            var before = Stopwatch.GetTimestamp();
            Raylib.UpdateModelAnimation(_hero, _clips[_run], (_frame + i * 7) % _clips[_run].FrameCount);
            poses[i] = Stopwatch.GetElapsedTime(before).TotalMilliseconds;
            Raylib.DrawModel(_hero, new Vector3(i % 18 - 9, 0, i / 18 - 8), 1, Color.White);
        }
        Raylib.EndMode3D();
        _map?.Show();
        Raylib.EndDrawing();
        _frame++;
        var frame = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return (poses.Order().ElementAt(_count / 2), poses.Sum(), frame);
    }

    public void Dispose()
    {
        _map?.Dispose();
        Raylib.UnloadModelAnimations(_clips, _clipCount);
        Raylib.UnloadModel(_hero);
        Raylib.CloseWindow();
    }
}
