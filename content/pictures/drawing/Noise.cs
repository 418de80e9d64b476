namespace Dawnmere.Pictures;

/// <summary>Smooth noise that is the same on every run, for clouds, mist, rock, water and flames.</summary>
public static class Noise
{
    /// <summary>Returns smooth noise from 0 to 1 with features about one unit wide. With a period it repeats along y.</summary>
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

    /// <summary>Adds several layers of noise, each twice as fine and half as strong.</summary>
    public static float Layers(float x, float y, int seed, int layers = 5, int period = 0)
    {
        float sum = 0, weight = .5f, total = 0;
        for (var i = 0; i < layers; i++)
        {
            sum += At(x, y, seed + i * 31, period) * weight;
            total += weight;
            // Rotated layers hide the grid. A repeating pattern cannot be rotated.
            (x, y) = period > 0 ? (x * 2.03f, y * 2) : (x * 1.62f - y * 1.21f, x * 1.21f + y * 1.62f);
            (weight, period) = (weight * .5f, period * 2);
        }
        return sum / total;
    }

    /// <summary>Noise with sharp ridges, for mountains.</summary>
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

    /// <summary>Gradient noise from -0.7 to 0.7, without visible straight lines.</summary>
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
