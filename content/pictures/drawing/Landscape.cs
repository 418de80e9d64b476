using System.Numerics;
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Noise;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>The picture behind the login: sunrise over a lake. Sun and castle are within the middle 1440 pixels, so that they are visible
/// in a 4:3 window; the centre has few details, because panels cover it.</summary>
public static partial class Landscape
{
    public const int Width = 2560, Height = 1080;

    private const int Shore = 716;
    private static readonly Vector2 Sun = new(1688, 520);

    public static SKBitmap Paint(bool beforeDawn = false)
    {
        var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var c = new SKCanvas(picture);
        Each(picture, 0, Height, (x, y, _) => Sky(x, y, beforeDawn));
        if (!beforeDawn)
            Birds(c);
        Mountains(picture, 0, 585, 250, 640, new(.62f, .56f, .68f), new(.98f, .74f, .60f), .62f);
        Mountains(picture, 1, 620, 235, 430, new(.43f, .43f, .58f), new(.93f, .64f, .50f), .46f);
        Mountains(picture, 2, 668, 150, 380, new(.27f, .34f, .45f), new(.74f, .52f, .42f), .30f);
        Castle(c);
        Mist(picture, 600, 60, .55f);
        Woods(c, 0, 655, 62, 15, Hex(0x54707a), Hex(0xd89a72));
        Mist(picture, 668, 34, .50f);
        Woods(c, 1, 692, 66, 27, Hex(0x2d4a50), Hex(0xa8744e));
        Mist(picture, 712, 20, .62f);
        if (!beforeDawn)
            Rays(picture);
        Lake(picture);
        Banks(c);
        if (beforeDawn)
            Darken(picture, c);
        Finish(picture);
        return picture;
    }

    private static void Each(SKBitmap picture, int top, int bottom, Func<int, int, Vector3, Vector3> color)
    {
        var pixels = picture.Pixels;
        Parallel.For(top, bottom, y =>
        {
            for (var x = 0; x < Width; x++)
            {
                var p = pixels[y * Width + x];
                var c = Vector3.Clamp(color(x, y, new Vector3(p.Red, p.Green, p.Blue) / 255), Vector3.Zero, Vector3.One) * 255 + new Vector3(.5f);
                pixels[y * Width + x] = new SKColor((byte)c.X, (byte)c.Y, (byte)c.Z);
            }
        });
        picture.Pixels = pixels;
    }

    private static Vector3 Tone(uint rgb) => new Vector3((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb) / 255;

    private static Vector3 Ramp(float at, params ReadOnlySpan<(float At, Vector3 Color)> stops)
    {
        for (var i = 1; i < stops.Length; i++)
            if (at <= stops[i].At)
                return Vector3.Lerp(stops[i - 1].Color, stops[i].Color, Step(stops[i - 1].At, stops[i].At, at));
        return stops[^1].Color;
    }

    private static float SunDistance(float x, float y) => Vector2.Distance(new(x, y), Sun);

    private static Vector3 Sky(int x, int y, bool beforeDawn)
    {
        var away = Math.Clamp(MathF.Abs(x - Sun.X) / 1700, 0, 1);
        var sky = Ramp(y / 640f + away * .06f,
            (0, Tone(0x2f5276)), (.28f, Tone(0x5f84a4)), (.52f, Tone(0xaeb2bd)), (.70f, Tone(0xf0c2a4)), (.86f, Tone(0xffd9a0)), (1, Tone(0xffe6b8)));
        var d = SunDistance(x, y);
        sky = Vector3.Lerp(sky, Tone(0xffd08a), .62f * MathF.Exp(-d / 330));
        // Long banks of clouds. Their lower edges glow near the sun.
        float Cloud(float px, float py)
        {
            var depth = 640 - py;
            var u = (px - Sun.X) / (depth * .75f + 260);
            var v = 900 / (depth * .55f + 150);
            return Layers(u * 2.1f + 7, v * 3.1f, 41, 6);
        }
        var thick = Cloud(x, y);
        var cover = Step(.50f, .72f, thick) * Step(640, 470, y) * .9f;
        var lit = Math.Clamp((thick - Cloud(x + (Sun.X - x) * .02f, y + 12)) * 7 + .45f, 0, 1);
        var warm = MathF.Exp(-d / 780);
        var shade = Vector3.Lerp(Tone(0x6f83a0), Tone(0xc98f8a), warm);
        var light = Vector3.Lerp(Tone(0xf3d9cc), Tone(0xffe0a2), warm);
        sky = Vector3.Lerp(sky, Vector3.Lerp(shade, light, lit), cover);
        return beforeDawn ? sky : Vector3.Lerp(sky, Tone(0xfffbe8), Step(62, 50, d)) + Tone(0xffb060) * (.55f * MathF.Exp(-d / 95));
    }

    /// <summary>Draws a mountain range from ridged noise, with light from the direction of the sun.</summary>
    private static void Mountains(SKBitmap picture, int range, float foot, float rise, float span, Vector3 shade, Vector3 light, float haze)
    {
        var crest = new float[Width];
        for (var x = 0; x < Width; x++)
        {
            // A gap in the mountains at the sun and above the castle.
            var gap = 1 - .62f * MathF.Exp(-MathF.Pow((x - Sun.X) / 330, 2));
            crest[x] = foot - rise * gap * (Ridges(x / span + range * 3.7f, range * 5.3f, 60 + range * 7, 7) * 1.15f - .1f);
        }
        Each(picture, 200, Shore + 4, (x, y, under) =>
        {
            var depth = y - crest[x];
            if (depth < -1)
                return under;
            float Rock(float px, float py) => Ridges(px / (span * .42f) + range, py / (span * .55f), 80 + range * 9, 5);
            var side = Math.Clamp((Sun.X - x) / 260, -1, 1);
            var face = Math.Clamp(.42f + (Rock(x, y) - Rock(x + 6 * side, y - 5)) * 5.5f, 0, 1);
            var near = MathF.Exp(-MathF.Abs(x - Sun.X) / 900);
            var color = Vector3.Lerp(shade, light, face * (.40f + .6f * near));
            color = Vector3.Lerp(color, Tone(0xffe2b4), .35f * MathF.Exp(-MathF.Abs(depth) / 5) * near);
            var air = Vector3.Lerp(Tone(0xc9bcc2), Tone(0xffd6a4), near);
            color = Vector3.Lerp(color, air, haze * (.35f + .65f * Step(0, foot - crest[x] + 30, depth)));
            return Vector3.Lerp(under, color, Math.Clamp(depth + 1, 0, 1));
        });
    }

    private static void Mist(SKBitmap picture, float level, float height, float strength) => Each(picture, 400, Shore + 4, (x, y, under) =>
    {
        var drift = Layers(x / 420f, y / 46f + level, 90, 5);
        var here = MathF.Exp(-MathF.Pow((y - level - (drift - .5f) * height * 1.3f) / height, 2)) * strength * (.35f + drift);
        var color = Vector3.Lerp(Tone(0xd5ced4), Tone(0xffe4bc), MathF.Exp(-MathF.Abs(x - Sun.X) / 620));
        return Vector3.Lerp(under, color, Math.Clamp(here, 0, 1));
    });

    /// <summary>Draws rows of firs on hills, from back to front. Each row is darker than the last.</summary>
    private static void Woods(SKCanvas c, int hill, float foot, float rise, float size, SKColor shade, SKColor light)
    {
        var random = new Random(20 + hill);
        float Ground(float x) => foot - rise * (Layers(x / 520 + hill * 9.1f, hill, 70 + hill, 3) * 1.7f - .55f) * (1 - .45f * MathF.Exp(-MathF.Pow((x - 1560) / 420, 2)));
        for (var row = 0; row < 7; row++)
        {
            var color = shade.Mix(Hex(0x16292e), row * .055);
            using var land = new SKPathBuilder();
            land.MoveTo(0, Shore + 4);
            for (var x = 0; x <= Width; x += 8)
                land.LineTo(x, Ground(x) + row * size * .55f + size * .2f);
            land.LineTo(Width, Shore + 4);
            land.Close();
            using var ground = land.Detach();
            c.Fill(ground, color);
            for (float x = -10; x < Width + 10; x += size * (.16f + .36f * (float)random.NextDouble()))
            {
                var near = Math.Exp(-Math.Abs(x - Sun.X) / 640);
                if (Layers(x / 130, row * 3.1f + hill, 33, 2) < .27f)
                    continue;
                var height = size * (.75f + .7f * (float)random.NextDouble());
                Fir(c, x, Ground(x) + row * size * .55f + size * .35f, height, color, color.Mix(light, near * (.55 - row * .04)));
            }
        }
    }

    private static void Fir(SKCanvas c, float x, float foot, float height, SKColor dark, SKColor lit)
    {
        var tiers = height > 90 ? 9 : height > 40 ? 6 : 4;
        var side = x < Sun.X ? 1 : -1;
        foreach (var (half, color) in new[] { (-side, dark), (side, lit) })
        {
            using var builder = new SKPathBuilder();
            builder.MoveTo(x, foot - height);
            for (var i = 1; i <= tiers; i++)
            {
                var y = foot - height + height * i / tiers;
                var reach = height * .21f * MathF.Pow(i / (float)tiers, .85f);
                builder.LineTo(x + half * reach, y + height * .018f);
                if (i < tiers)
                    builder.LineTo(x + half * reach * .52f, y - height * .006f);
            }
            builder.LineTo(x, foot);
            builder.Close();
            using var tree = builder.Detach();
            c.Fill(tree, color);
        }
    }

    /// <summary>Draws a castle on a rock to the left of the sun.</summary>
    private static void Castle(SKCanvas c)
    {
        c.Save();
        c.Translate(880, 474);
        SKColor cool = Hex(0x5a6480), warm = Hex(0xe6a987), roof = Hex(0x48506a), roofLit = Hex(0xb0756c);
        using (var crag = Shape("M-330 170 L-262 128 L-226 126 L-190 88 L-150 80 L-124 46 L-92 40 L-70 20 L-20 12 L58 10 L96 28 L128 30 L150 62 L196 76 L222 112 L270 124 L340 170 Z"))
        {
            c.Fill(crag, SKShader.CreateLinearGradient(new(-160, 20), new(190, 90), [Hex(0x4c5874), Hex(0x6f6c84), Hex(0xc08a78)], SKShaderTileMode.Clamp));
            c.Inner(crag, 2, Hex(0xffd2a2).Alpha(.65), -2, 2.5f);
            c.Save();
            c.ClipPath(crag, antialias: true);
            foreach (var (face, color) in new[]
            {
                ("M-124 46 L-92 40 L-104 92 L-150 150 L-190 170 L-170 110 Z", Hex(0x39445e)), ("M-70 20 L-46 14 L-30 70 L-66 130 L-96 170 L-84 90 Z", Hex(0x3f4a64)),
                ("M10 10 L40 10 L30 60 L54 110 L20 170 L-10 170 L4 90 Z", Hex(0x4a5069)), ("M96 28 L112 29 L104 80 L124 120 L104 170 L74 170 L86 100 Z", Hex(0x565770)),
                ("M40 10 L58 10 L72 60 L66 104 L48 70 Z", Hex(0xe8ab88)), ("M128 30 L150 62 L158 110 L138 140 L126 84 Z", Hex(0xeeb08a)), ("M196 76 L222 112 L226 150 L196 140 Z", Hex(0xe0a283)),
            })
            {
                using var rock = Shape(face);
                c.Fill(rock, color.Alpha(.55));
            }
            c.Restore();
        }
        void Wall(float x, float top, float width, float foot, float slope = 0)
        {
            using var wall = Corners(x, top, x + width, top + slope, x + width, foot, x, foot);
            c.Fill(wall, Across(x, x + width, cool, cool.Mix(warm, .35), warm.Mix(cool, .2)));
            for (var i = 0f; i < width - 3; i += 6)
            {
                using var tooth = Box(x + i, top + slope * i / width - 3, 3.4f, 4.5f);
                c.Fill(tooth, cool.Mix(warm, .8 * i / width));
            }
        }
        void Square(float x, float top, float width, float foot)
        {
            // The corner between the dark and the light side.
            var corner = x + width * .58f;
            using var shade = Box(x, top, corner - x, foot - top);
            using var lit = Box(corner, top, x + width - corner, foot - top);
            c.Fill(shade, Down(top, foot, cool.Shaded(.08), cool.Lit(.12)));
            c.Fill(lit, Down(top, foot, warm.Lit(.12), warm.Mix(cool, .35)));
            using var crown = Box(x - 2.5f, top - 5, width + 5, 6);
            c.Fill(crown, Across(x, x + width, cool.Shaded(.15), cool, warm.Lit(.15)));
            for (var i = 0f; i < width + 2; i += 6)
            {
                using var tooth = Box(x - 2.5f + i, top - 9, 3.6f, 5);
                c.Fill(tooth, i < width * .58f ? cool.Shaded(.1) : warm);
            }
        }
        void Gable(float x, float top, float width, float foot, float peak)
        {
            Square(x, top, width, foot);
            using var slope = Corners(x - 4, top - 3, x + width * .20f, top - peak, x + width * .72f, top - peak, x + width * .58f, top - 3);
            using var end = Corners(x + width * .58f, top - 3, x + width * .72f, top - peak, x + width + 3, top - 3);
            c.Fill(slope, roof);
            c.Fill(end, roofLit);
        }
        Wall(-206, 74, 92, 190, -34);
        Wall(110, 22, 96, 190, 46);
        Gable(-118, -2, 34, 50, 20);
        Square(-76, -34, 26, 30);
        Gable(-52, -22, 62, 26, 26);
        Square(4, -72, 50, 24);
        Square(14, -96, 20, -72);
        Gable(52, -14, 40, 28, 20);
        Square(90, -48, 20, 44);
        Wall(-96, 8, 190, 34);
        Gable(140, 40, 26, 190, 15);
        Square(-216, 62, 20, 190);
        Square(198, 62, 20, 190);
        using (var gate = Shape("M-26 34 V20 A8 9 0 0 1 -10 20 V34 Z"))
            c.Fill(gate, Hex(0x2e354b));
        foreach (var (x, y) in new[] { (14, -56), (24, -56), (14, -32), (-38, -8), (-26, -8), (-14, -8), (-66, -20), (60, 0), (72, 0), (96, -32), (-106, 12), (-94, 12), (148, 50), (-209, 76) })
        {
            using var glow = Disc(x + 1.5f, y + 3, 6);
            c.Soft(glow, 3.5f, AmberLight.Alpha(.5));
            using var window = Box(x, y, 3, 5.5f, 1.4f);
            c.Fill(window, Hex(0xffe4a0));
        }
        using (var fire = Disc(24, -106, 26))
            c.Fill(fire, Around(24, -106, 26, Hex(0xfff0b4), Amber.Alpha(.5), Amber.Alpha(0)));
        foreach (var (x, y) in new[] { (46, -82), (-63, -44), (100, -58) })
        {
            using var pole = Box(x, y - 24, 1.6f, 26);
            c.Fill(pole, Hex(0x3a425a));
            using var flag = Shape(FormattableString.Invariant($"M{x} {y - 24} Q{x - 9} {y - 28} {x - 19} {y - 21} Q{x - 10} {y - 19} {x} {y - 14} Z"));
            c.Fill(flag, Hex(0xc4503f));
        }
        c.Restore();
    }

    private static void Birds(SKCanvas c)
    {
        foreach (var (x, y, s) in new[] { (1236, 356, 15), (1276, 336, 19), (1312, 362, 13), (1348, 342, 16), (1382, 372, 11), (1198, 380, 11), (1422, 360, 9), (1872, 330, 12), (1900, 316, 9) })
        {
            using var bird = Shape(FormattableString.Invariant($"M{x - s} {y - s * .25} Q{x - s * .45} {y - s * .55} {x} {y} Q{x + s * .45} {y - s * .55} {x + s} {y - s * .3} Q{x + s * .4} {y - s * .25} {x} {y + s * .22} Q{x - s * .4} {y - s * .25} {x - s} {y - s * .25} Z"));
            c.Fill(bird, Hex(0x3d4a62).Alpha(.85));
        }
    }

    private static void Rays(SKBitmap picture) => Each(picture, 0, Shore + 4, (x, y, under) =>
    {
        var (dx, dy) = (x - Sun.X, y - Sun.Y);
        var turn = MathF.Atan2(dy, dx);
        var beam = Step(.42f, .75f, Layers(turn * 7.5f + 20, 2, 55, 3));
        var far = SunDistance(x, y);
        return under + Tone(0xffc27a) * (beam * .15f * MathF.Exp(-far / 560) * Step(20, 160, far) * Step(40, -60, dy)) + Tone(0xffa850) * (.17f * MathF.Exp(-far / 240));
    });

    /// <summary>Draws the reflection of everything above the shore, with ripples that grow towards the viewer.</summary>
    private static void Lake(SKBitmap picture)
    {
        var above = picture.Pixels;
        Each(picture, Shore, Height, (x, y, _) =>
        {
            var near = (y - Shore) / (float)(Height - Shore);
            var depth = 1 / (near + .045f);
            var u = (x - Width / 2) * depth * .0022f;
            var v = depth * 6.5f;
            var wave = Layers(u * 2.2f + 50, v * 4.3f, 17, 4) - .5f;
            var swell = Layers(u * .6f + 9, v * 1.3f, 23, 3) - .5f;
            var mirror = Shore - (y - Shore) * 1.28f - 3 + wave * (14 + 150 * near) + swell * 40 * near;
            var from = Math.Clamp((int)mirror, 0, Shore - 1);
            var beside = Math.Clamp((int)(x + wave * 34 * near), 0, Width - 1);
            Vector3 At(int px, int py)
            {
                var p = above[py * Width + Math.Clamp(px, 0, Width - 1)];
                return new Vector3(p.Red, p.Green, p.Blue) / 255;
            }
            var seen = (At(beside, from) * 2 + At(beside - 2, Math.Max(0, from - 3)) + At(beside + 2, Math.Min(Shore - 1, from + 3))) / 4;
            var water = Vector3.Lerp(Tone(0x6a8c96), Tone(0x1c3d4a), Step(0, .9f, near));
            // The sun's reflection also makes the colour of the water warmer.
            var road = MathF.Exp(-MathF.Pow((x - Sun.X + swell * 90) / (46 + 190 * near), 2));
            var warmth = MathF.Exp(-MathF.Pow((x - Sun.X) / 520, 2));
            water = Vector3.Lerp(water, Tone(0x8a6f66), warmth * (.75f - .35f * near));
            var color = Vector3.Lerp(seen * new Vector3(.92f, .92f, .95f), water, .14f + .42f * near);
            var glint = Step(.54f, .66f, Layers(u * 3.1f, v * 7.7f, 29, 3));
            color += Tone(0xffcf86) * (road * (.16f + .85f * glint) * (1 - .45f * near));
            color += Tone(0xbfd6dc) * (.10f * Step(.60f, .72f, Layers(u * 2.7f + 80, v * 6.1f, 37, 3)) * near);
            var shoreline = MathF.Exp(-(y - Shore) / 3.5f);
            return Vector3.Lerp(color, Tone(0xffe7c0), shoreline * .45f);
        });
    }

    /// <summary>Draws the near shore: tall firs at both sides, reeds and grass below, and a boat.</summary>
    private static void Banks(SKCanvas c)
    {
        var random = new Random(5);
        SKColor earth = Hex(0x14262a), grass = Hex(0x1d3a36), lit = Hex(0x8f7a48);
        Boat(c);
        foreach (var (side, path) in new[] { (0, "M-60 790 C150 812 330 880 470 936 C640 990 800 1010 980 1140 H-60 Z"), (1, "M2620 755 C2440 800 2330 850 2210 910 C2080 976 1960 1000 1860 1140 H2620 Z") })
        {
            using var bank = Shape(path);
            c.Fill(bank, SKShader.CreateLinearGradient(new(0, 800), new(0, 1080), [Hex(0x2a4a48), earth, Hex(0x0b1518)], SKShaderTileMode.Clamp));
            c.Inner(bank, 7, Hex(0xd89a5c).Alpha(.55), side == 0 ? -3 : 3, 5);
        }
        foreach (var (x, foot, height) in new[] { (-10f, 900f, 700f), (352f, 905f, 330f), (120f, 880f, 560f), (236f, 920f, 430f), (40f, 960f, 500f), (2570f, 880f, 740f), (2262f, 915f, 300f), (2452f, 860f, 590f), (2350f, 900f, 440f), (2520f, 950f, 480f) })
            Pine(c, random, x, foot, height);
        for (var i = 0; i < 1500; i++)
        {
            var left = i % 2 == 0;
            var along = MathF.Pow((float)random.NextDouble(), .8f);
            var x = left ? along * 960 : Width - along * 700;
            var ground = left ? 815 + MathF.Pow(x / 960, 1.15f) * 265 : 790 + MathF.Pow((Width - x) / 700, 1.1f) * 290;
            var y = ground + (float)random.NextDouble() * (1120 - ground);
            var tall = 16 + 34 * (float)random.NextDouble() * (.5f + (y - 800) / 280);
            var lean = ((float)random.NextDouble() - .35f) * tall * .55f;
            using var blade = Shape(FormattableString.Invariant($"M{x - 1.6} {y} Q{x + lean * .2} {y - tall * .6} {x + lean} {y - tall} Q{x + lean * .4} {y - tall * .5} {x + 1.8} {y} Z"));
            c.Fill(blade, grass.Mix(lit, random.NextDouble() * .5 * Math.Clamp((1010 - y) / 160, 0, 1)).Mix(Hex(0x0a1417), Math.Clamp((y - 960) / 150, 0, .85)));
        }
        foreach (var (from, to, y, count) in new[] { (690, 1010, 1092, 46), (1790, 1990, 1092, 38) })
            for (var i = 0; i < count; i++)
                Reed(c, from + (to - from) * (float)random.NextDouble(), y, 70 + 120 * (float)random.NextDouble(), ((float)random.NextDouble() - .4f) * 40);
    }

    private static void Pine(SKCanvas c, Random random, float x, float foot, float height)
    {
        var side = x < Sun.X ? 1 : -1;
        using (var trunk = Corners(x - height * .012f, foot, x + height * .012f, foot, x + 1, foot - height, x - 1, foot - height))
            c.Fill(trunk, Hex(0x101c1f));
        var rows = (int)(height / 15);
        for (var i = rows; i >= 1; i--)
        {
            var t = i / (float)rows;
            var y = foot - height + height * .93f * t;
            var reach = height * .185f * MathF.Pow(t, .8f) * (.78f + .4f * (float)random.NextDouble());
            foreach (var half in new[] { -1, 1 })
            {
                var length = reach * (.66f + .55f * (float)random.NextDouble());
                var drop = length * (.28f + .16f * (float)random.NextDouble());
                using var builder = new SKPathBuilder();
                builder.MoveTo(x, y - height * .035f);
                builder.QuadTo(x + half * length * .6f, y - height * .004f, x + half * length, y + drop);
                // Hanging needles along the lower edge.
                for (var n = 5; n >= 0; n--)
                {
                    builder.LineTo(x + half * length * (n + .55f) / 6.4f, y + drop * (n + .4f) / 6 + height * .004f);
                    builder.LineTo(x + half * length * n / 6.4f, y + drop * n / 6 + height * (.016f + .014f * (float)random.NextDouble()));
                }
                builder.Close();
                using var bough = builder.Detach();
                var sunny = half == side;
                // Dark in the shadow of the branch above, lighter towards the edge.
                var edge = Hex(0x21403c).Mix(sunny ? Hex(0x4f6a4c) : Hex(0x1c3838), .35 + .5 * random.NextDouble());
                c.Fill(bough, Down(y - height * .02f, y + drop + 4, Hex(0x0b181b), Hex(0x142a2b), edge));
                if (!sunny)
                    continue;
                using var rim = Shape(FormattableString.Invariant($"M{x + half * length * .25} {y - height * .02} Q{x + half * length * .66} {y + drop * .05} {x + half * length} {y + drop}"));
                c.Line(rim, 1.3f + height / 600, Hex(0xf0a860).Alpha(.30 + .25 * random.NextDouble()));
            }
        }
    }

    private static void Reed(SKCanvas c, float x, float foot, float height, float lean)
    {
        using var stalk = Shape(FormattableString.Invariant($"M{x} {foot} Q{x + lean * .2} {foot - height * .6} {x + lean} {foot - height}"));
        c.Line(stalk, 2.4f, Hex(0x1a2c28));
        using var head = Shape(FormattableString.Invariant($"M{x + lean * .86} {foot - height * .9} L{x + lean} {foot - height}"));
        c.Line(head, 7, Hex(0x3c2a1e));
        c.Save();
        c.Translate(1.6f, -1);
        c.Line(head, 1.8f, Hex(0xd08c4c).Alpha(.8));
        c.Restore();
    }

    private static void Boat(SKCanvas c)
    {
        c.Save();
        c.Translate(1940, 905);
        using (var mirror = Shape("M-104 22 Q0 44 104 20 Q70 58 0 60 Q-70 58 -104 22 Z"))
            c.Soft(mirror, 5, Hex(0x0e2128).Alpha(.65));
        using (var inside = Shape("M-108 -14 Q0 12 108 -18 Q60 -2 0 0 Q-60 0 -108 -14 Z"))
            c.Fill(inside, Hex(0x3a2a20));
        using (var hull = Shape("M-112 -16 Q0 14 112 -20 Q96 26 60 30 H-62 Q-98 26 -112 -16 Z"))
        {
            c.Fill(hull, SKShader.CreateLinearGradient(new(-110, 0), new(60, 30), [Hex(0xb87a4a), Hex(0x6d4630), Hex(0x2e211e)], SKShaderTileMode.Clamp));
            c.Inner(hull, 1.5f, Hex(0xffd09a).Alpha(.9), 1, 3);
        }
        using (var plank = Shape("M-100 4 Q0 26 100 2"))
            c.Line(plank, 1.6f, Hex(0x241812).Alpha(.8));
        using (var oar = Shape("M-36 2 L-150 30"))
            c.Line(oar, 4, Hex(0x7a5236));
        using (var post = Shape("M96 -12 V-64"))
            c.Line(post, 4, Hex(0x2a1d18));
        using (var glow = Disc(96, -70, 34))
            c.Fill(glow, Around(96, -70, 34, AmberLight.Alpha(.85), Amber.Alpha(.3), Amber.Alpha(0)));
        using (var lamp = Box(90, -78, 12, 16, 3))
            c.Fill(lamp, Hex(0xfff0b8));
        c.Restore();
    }

    /// <summary>Darkens the corners and makes the colours slightly stronger.</summary>
    private static void Finish(SKBitmap picture) => Each(picture, 0, Height, (x, y, under) =>
    {
        var (dx, dy) = ((x - Width / 2f) / (Width / 2f), (y - Height * .48f) / (Height / 2f));
        var dim = 1 - .26f * Step(.55f, 1.55f, MathF.Sqrt(dx * dx * 1.1f + dy * dy * .8f));
        var rich = Vector3.Lerp(new Vector3(Vector3.Dot(under, new(.3f, .59f, .11f))), under, 1.10f);
        return rich * dim;
    });
}
