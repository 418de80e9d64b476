using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A circle on the ground that is about to be struck.</summary>
/// <param name="Radius">In centimetres, as its middle.</param>
/// <param name="Start">In the server's time, as when the blow falls.</param>
public sealed record TelegraphCircle(Point Center, int Radius, long Start, long HitTime, int OwnerID)
{
    /// <summary>How many places on its rim say how high the ground is there.</summary>
    private const int RimSamples = 8;

    private float[] Heights => field ??= SampleHeights();

    /// <summary>How much of the warning is over, from 0 to 1.</summary>
    public float Progress(long now) => Math.Clamp((now - Start) / (float)Math.Max(1, HitTime - Start), 0, 1);

    public bool Contains(Point place) => Global.GetTwoPointDistance(Center, place) <= Radius;

    /// <summary>How high the ground is at a place in it, in metres from its middle.</summary>
    internal float HeightAt(Vector2 place)
    {
        var sector = (MathF.Atan2(place.Y, place.X) / MathF.Tau + 1) * RimSamples;
        var index = (int)sector % RimSamples;
        var fraction = sector - MathF.Floor(sector);
        var rim = float.Lerp(Heights[1 + index], Heights[1 + (index + 1) % RimSamples], fraction);
        return float.Lerp(Heights[0], rim, Math.Min(1, place.Length() * 100 / Radius));
    }

    /// <summary>Below rock there is none: its rim lies there as high as the middle, or a piece of it would sink out of sight.</summary>
    private float[] SampleHeights()
    {
        var center = At(0, 0, 0);
        return [center, .. Enumerable.Range(0, RimSamples).Select(index => At(MathF.Tau * index / RimSamples, Radius, center))];

        float At(float angle, int distance, float fallback) =>
            EngineUtils.GetGroundPosition2((Center.X + MathF.Cos(angle) * distance) / 100, (Center.Y + MathF.Sin(angle) * distance) / 100,
            fallback).Y;
    }
}
