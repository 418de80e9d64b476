using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Telegraph: a ground circle that an attack is about to hit.</summary>
/// <param name="Radius">In cm, like Center.</param>
/// <param name="Start">Server time in ms, like HitTime.</param>
public sealed record TelegraphCircle(Point Center, int Radius, long Start, long HitTime, int OwnerID)
{
    /// <summary>Number of points on the rim at which the ground height is measured.</summary>
    private const int RimSamples = 8;

    private float[] Heights => field ??= SampleHeights();

    /// <summary>Returns how much of the warning time is over, from 0 to 1.</summary>
    public float Progress(long now) => Math.Clamp((now - Start) / (float)Math.Max(1, HitTime - Start), 0, 1);

    public bool Contains(Point place) => Global.GetTwoPointDistance(Center, place) <= Radius;

    /// <summary>Returns the ground height at an offset from the centre, in m.</summary>
    internal float HeightAt(Vector2 place)
    {
        var sector = (MathF.Atan2(place.Y, place.X) / MathF.Tau + 1) * RimSamples;
        var index = (int)sector % RimSamples;
        var fraction = sector - MathF.Floor(sector);
        var borderHeight = float.Lerp(Heights[1 + index], Heights[1 + (index + 1) % RimSamples], fraction);
        return float.Lerp(Heights[0], borderHeight, Math.Min(1, place.Length() * 100 / Radius));
    }

    /// <summary>Returns the ground height at the centre and at points on the rim. Where there is no ground, for example under a rock, the
    /// height of the centre is used.</summary>
    private float[] SampleHeights()
    {
        var center = At(0, 0, 0);
        return [center, .. Enumerable.Range(0, RimSamples).Select(index => At(MathF.Tau * index / RimSamples, Radius, center))];

        float At(float angle, int distance, float fallback)
        {
            var x = (Center.X + MathF.Cos(angle) * distance) / 100;
            var z = (Center.Y + MathF.Sin(angle) * distance) / 100;
            return EngineUtils.GetGroundPosition2(x, z, fallback).Y;
        }
    }
}
