using System.Numerics;
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Noise;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

// The landscape one hour earlier. The update screen fades from it to the picture with the sunrise.
public static partial class Landscape
{
    private static readonly Vector2 Moon = new(700, 150);

    /// <summary>Turns the picture into night and adds lights.</summary>
    private static void Darken(SKBitmap picture, SKCanvas c)
    {
        Each(picture, 0, Height, (x, y, under) =>
        {
            var grey = Vector3.Dot(under, new(.3f, .59f, .11f));
            var dim = Vector3.Lerp(under, new Vector3(grey), .5f);
            // The first light around the place of the sunrise, and its reflection in the water.
            var dawn = MathF.Exp(-SunDistance(x, y < Shore ? y : Shore - (y - Shore)) / 420);
            var night = dim * dim * Vector3.Lerp(new(.19f, .31f, .55f), new(.72f, .52f, .56f), dawn);
            if (y < Shore)
                night += Tone(0x9fb8ff) * (.16f * MathF.Exp(-Vector2.Distance(new(x, y), Moon) / 150));
            return night;
        });
        Stars(c);
        Crescent(c);
        foreach (var (x, y) in new[] { (894, 418), (904, 418), (894, 442), (842, 466), (854, 466), (866, 466), (814, 454), (940, 474), (952, 474), (976, 442), (774, 486), (786, 486), (1028, 524), (671, 550) })
        {
            Shine(c, x + 1.5f, y + 3, 13, .55);
            using var window = Box(x, y, 3.4f, 6, 1.4f);
            c.Fill(window, Hex(0xffd890));
        }
        Shine(c, 904, 366, 46, .9);
        Shine(c, 2036, 835, 90, .75);
        using (var lamp = Box(2030, 827, 12, 16, 3))
            c.Fill(lamp, Hex(0xfff0b8));
        // The lantern's reflection in the water.
        for (var i = 0; i < 16; i++)
        {
            using var glint = Oval(2036 + MathF.Sin(i * 2.3f) * (2 + i * .7f), 938 + i * 6.2f, 15 - i * .5f, 1.5f);
            c.Soft(glint, 1.2f, AmberLight.Alpha(.5 - i * .028));
        }
    }

    private static void Shine(SKCanvas c, float x, float y, float radius, double strength)
    {
        using var glow = Disc(x, y, radius);
        c.Fill(glow, Around(x, y, radius, AmberLight.Alpha(strength), Amber.Alpha(strength * .35), Amber.Alpha(0)), SKBlendMode.Screen);
    }

    private static void Stars(SKCanvas c)
    {
        var random = new Random(12);
        for (var i = 0; i < 620; i++)
        {
            var (x, y) = ((float)random.NextDouble() * Width, MathF.Pow((float)random.NextDouble(), 1.4f) * 330);
            var size = .7f + 1.7f * MathF.Pow((float)random.NextDouble(), 5);
            var isCovered = x < 300 && y > 190 || x > 2380 && y > 130;
            if (isCovered || Vector2.Distance(new(x, y), Moon) < 60)
                continue;
            using var star = Disc(x, y, size);
            c.Soft(star, .5f, Hex(random.Next(4) == 0 ? 0xffe9c8u : 0xdce8ffu).Alpha((.35 + .6 * random.NextDouble()) * (1 - y / 480)));
            if (size < 1.9f)
                continue;
            using var glow = Disc(x, y, size * 4);
            c.Fill(glow, Around(x, y, size * 4, Hex(0xcfe0ff).Alpha(.22), Hex(0xcfe0ff).Alpha(0)), SKBlendMode.Screen);
        }
    }

    private static void Crescent(SKCanvas c)
    {
        using var moon = Shape(FormattableString.Invariant($"M{Moon.X + 8} {Moon.Y - 30} A31 31 0 1 1 {Moon.X - 30} {Moon.Y + 8} A27 27 0 0 0 {Moon.X + 8} {Moon.Y - 30} Z"));
        c.Soft(moon, 9, Hex(0xbfd2ff).Alpha(.6));
        c.Fill(moon, Hex(0xf4f0e2));
    }
}
