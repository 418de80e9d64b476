namespace Dawnmere.Pictures;

/// <summary>Smooth randomness that is the same on every run: clouds, mist, rock, ripples, flames.</summary>
public static class Noise
{
    /// <summary>0..1, smooth, with features about one unit wide. With a period the pattern repeats along y.</summary>
    public static float At(float x, float y, int seed = 0, int period = 0)
    {
        var (left, top) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (u, v) = (Ease(x - left), Ease(y - top));
        int Row(int row) => period > 0 ? (row % period + period) % period : row;
        float Corner(int dx, int dy) => Hash(left + dx, Row(top + dy), seed);
        var upper = Corner(0, 0) + (Corner(1, 0) - Corner(0, 0)) * u;
        var lower = Corner(0, 1) + (Corner(1, 1) - Corner(0, 1)) * u;
        return upper + (lower - upper) * v;
    }

    /// <summary>Several layers of noise, each twice as fine and half as strong.</summary>
    public static float Layers(float x, float y, int seed, int layers = 5, int period = 0)
    {
        float sum = 0, weight = .5f, total = 0;
        for (var i = 0; i < layers; i++)
        {
            sum += At(x, y, seed + i * 31, period) * weight;
            total += weight;
            // Turning each layer hides the grid; a repeating pattern must stay upright.
            (x, y) = period > 0 ? (x * 2.03f, y * 2) : (x * 1.62f - y * 1.21f, x * 1.21f + y * 1.62f);
            (weight, period) = (weight * .5f, period * 2);
        }
        return sum / total;
    }

    /// <summary>Sharp crests instead of round humps.</summary>
    public static float Ridges(float x, float y, int seed, int layers = 6)
    {
        float sum = 0, weight = .5f, total = 0;
        for (var i = 0; i < layers; i++)
        {
            var crest = 1 - MathF.Abs(Slopes(x, y, seed + i * 17)) * 1.9f;
            sum += crest * weight;
            total += weight;
            (x, y, weight) = (x * 1.62f - y * 1.21f + 5, x * 1.21f + y * 1.62f, weight * .46f);
        }
        return sum / total;
    }

    /// <summary>-0.7..0.7: each corner of the grid leans its own way, so that no straight lines show.</summary>
    private static float Slopes(float x, float y, int seed)
    {
        var (left, top) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (fx, fy) = (x - left, y - top);
        float Corner(int dx, int dy)
        {
            var (sin, cos) = MathF.SinCos(Hash(left + dx, top + dy, seed) * MathF.Tau);
            return (fx - dx) * cos + (fy - dy) * sin;
        }
        var upper = Corner(0, 0) + (Corner(1, 0) - Corner(0, 0)) * Ease(fx);
        var lower = Corner(0, 1) + (Corner(1, 1) - Corner(0, 1)) * Ease(fx);
        return upper + (lower - upper) * Ease(fy);
    }

    public static float Step(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    private static float Ease(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static float Hash(int x, int y, int seed)
    {
        var h = (uint)(x * 374761393 + y * 668265263 + seed * 1442695041);
        h = (h ^ (h >> 13)) * 1274126177;
        h = (h ^ (h >> 16)) * 2246822519;
        return (h ^ (h >> 15)) / (float)uint.MaxValue;
    }
}
