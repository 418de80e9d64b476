using System.Diagnostics;
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Bench;

/// <summary>Measures 100 moving nameplates with a moving camera, also with damage numbers.</summary>
public static class NameplateBench
{
    private const int Heads = 100, Frames = 400;

    public static void Run(BenchTable table)
    {
        using var game = new PackedGame();
        Screen.SetWindowSize(1280, 720);
        var eye = Global.MainCamera = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { FieldOfView = 40 });
        eye.Transform.LocalEulerAngles = new Vector3(45, 45, 0);
        var characters = new Transform[Heads];
        for (var i = 0; i < Heads; i++)
        {
            characters[i] = new SceneObject("body").Transform;
            characters[i].Position = new Vector3(i % 10 - 5, 0, i / 10 - 5) * 0.9f;
            var plate = Nameplates.Instance!.Get<HUDRoleInfo>(characters[i].Host, characters[i], 2.3f)!;
            plate.SetName("Hero " + i, Color.White, 24);
            if (i % 3 == 0) plate.SetHangHuiName("Lamplighters", Color.White, 20);
        }
        Row(table, "nameplates: 100 that move", characters, eye, withDamage: false, 100);
        Row(table, "nameplates: the same in a fight", characters, eye, withDamage: true, 200);
    }

    private static void Row(BenchTable table, string name, Transform[] characters, Camera eye, bool withDamage, long maxGarbage)
    {
        const double maxTime = 1.5;
        using var reference = new ReferenceFrames();
        var times = new double[Frames];
        var garbage = new long[Frames];
        for (var frame = -Frames; frame < Frames; frame++)
        {
            var turn = frame * 0.01f;
            eye.Transform.Position = new Vector3(MathF.Sin(turn) * 3, 0, MathF.Cos(turn) * 3) - eye.Transform.Forward * 22;
            for (var i = 0; i < Heads; i++) characters[i].Position += new Vector3(MathF.Sin(turn + i), 0, MathF.Cos(turn + i)) * 0.02f;
            if (withDamage)
            {
                ((HUDRoleInfo)Nameplates.Instance!.Find(characters[frame & 63].Host)!).Display.HP = (frame & 31) / 31f;
                if (frame % 6 == 0)
                    DamageInfoManager.Instance!.AddDmgInfo(characters[frame & 63].Position + Vector3.UnitY * 1.6f, 0, 37, 0, 0);
            }
            if (frame >= 0 && frame % 10 == 0) reference.Draw();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.Step(1 / 60.0);
            if (frame < 0)
                continue;
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        var middle = times.Order().ElementAt(Frames / 2) / reference.CoreSlowness;
        var bytes = garbage.Sum() / Frames;
        table.Row(name, $"{middle:0.00} ms, {bytes} B", $"at most {maxTime} ms, {maxGarbage} B", middle <= maxTime && bytes <= maxGarbage);
    }
}
