using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A circle on the ground that is about to be struck.</summary>
/// <param name="Radius">In centimetres, as its middle.</param>
/// <param name="Begins">In the server's time, as when the blow falls.</param>
public sealed record TelegraphCircle(Point Middle, int Radius, long Begins, long Falls, int Owner)
{
    /// <summary>How many places on its rim say how high the ground is there.</summary>
    private const int Soundings = 8;

    private float[] Ground => field ??= Sound();

    /// <summary>How much of the warning is over, from 0 to 1.</summary>
    public float Part(long now) => Math.Clamp((now - Begins) / (float)Math.Max(1, Falls - Begins), 0, 1);

    public bool Covers(Point place) => Global.GetTwoPointDistance(Middle, place) <= Radius;

    /// <summary>How high the ground is at a place in it, in metres from its middle.</summary>
    internal float HeightAt(Vector2 place)
    {
        var way = (MathF.Atan2(place.Y, place.X) / MathF.Tau + 1) * Soundings;
        var before = (int)way % Soundings;
        var part = way - MathF.Floor(way);
        var rim = float.Lerp(Ground[1 + before], Ground[1 + (before + 1) % Soundings], part);
        return float.Lerp(Ground[0], rim, Math.Min(1, place.Length() * 100 / Radius));
    }

    /// <summary>Below rock there is none: its rim lies there as high as the middle, or a piece of it would sink out of sight.</summary>
    private float[] Sound()
    {
        var middle = At(0, 0, 0);
        return [middle, .. Enumerable.Range(0, Soundings).Select(way => At(MathF.Tau * way / Soundings, Radius, middle))];

        float At(float way, int far, float without) => EngineUtils.GetGroundPosition2((Middle.X + MathF.Cos(way) * far) / 100, (Middle.Y + MathF.Sin(way) * far) / 100, without).Y;
    }
}
