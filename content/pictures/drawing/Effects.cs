/*
 * Paints textures for particles and ground effects, which Draw registers in the atlas by name and
 * size. Shapes go to the canvas through Brush, while Pixels asks a function such as Smoke, Flame
 * or Slash for the colour of one pixel after another. In the white textures the alpha alone
 * carries the picture; smoke is grey, yingzi black, and flames, rock, claw, shield, leaf and petal
 * have colours of their own. Bolt, Cracks and Web each start a random generator with a fixed seed,
 * so an additional or moved draw changes the shape from there on.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Textures for particles and ground effects. All but flames and leaves are white, because the effects tint them.</summary>
public static class Effects
{
    private static readonly SKColor White = SKColors.White;

    /// <summary>
    /// Where Pixels is used, the size appears twice, once for the atlas and once for the bitmap.
    /// Both must agree, or the picture is cut off or leaves a part of the sprite empty.
    /// </summary>
    public static void Draw(Atlas atlas)
    {
        atlas.Add("dot", 64, 64, c => Fall(c, 32, 32, 32, 1, .55f, .18f, 0));
        atlas.Add("spark", 64, 64, c =>
        {
            Fall(c, 32, 32, 16, .8f, .3f, 0);
            Glint(c, 32, 31, 4);
        });
        atlas.Add("star", 128, 128, c =>
        {
            Fall(c, 64, 64, 44, .7f, .2f, 0);
            Glint(c, 64, 62, 7);
            // The turn stays in force for the second Glint, so its tips of 30 point diagonally
            // between the long ones of 62. The upright star has to come first.
            c.RotateDegrees(45, 64, 64);
            Glint(c, 64, 30, 5);
        });
        atlas.Add("smoke", 256, 256, c => Pixels(c, 256, 256, Smoke));
        // A sheet of 4 x 4 frames of 128 pixels. The remainders give the place within a frame from
        // 0 to 1, the whole parts its number. Pixel (300, 140) is at .34, .09 in row 1, column 2,
        // and belongs to frame 1 * 4 + 2 = 6.
        atlas.Add("flames", 512, 512, c => Pixels(c, 512, 512, (x, y) => Flame(x % 128 / 128f, y % 128 / 128f, (int)(y / 128) * 4 + (int)(x / 128))));
        atlas.Add("ring", 256, 256, c => Pixels(c, 256, 256, (x, y) =>
        {
            var r = MathF.Sqrt(Square(x - 128) + Square(y - 128)) / 126;
            // A bright line at .86 of the radius plus a weak glow that is strongest there. The .03
            // is the distance at which the line has dropped to 37 percent, about 4 pixels. At 1 it
            // has practically vanished, so the edge of the sprite does not cut it.
            return White.Alpha(Math.Clamp(MathF.Exp(-Square((r - .86f) / .03f)) + .55f * Noise.Step(.35f, .86f, r) * Noise.Step(1, .86f, r), 0, 1));
        }));
        atlas.Add("reach", 512, 512, c => Pixels(c, 512, 512, (x, y) =>
        {
            // 255.5 is the middle between the first pixel, 0, and the last, 511. The line is
            // thinner than in "ring" for its size: .011 * 255 is about 3 pixels.
            var r = MathF.Sqrt(Square(x - 255.5f) + Square(y - 255.5f)) / 255;
            return White.Alpha(Math.Clamp(.9f * MathF.Exp(-Square((r - .96f) / .011f)) + .3f * Noise.Step(.72f, .96f, r) * Noise.Step(.975f, .96f, r), 0, 1));
        }));
        atlas.Add("slash", 256, 256, c => Pixels(c, 256, 256, Slash));
        atlas.Add("beam", 64, 256, c => Pixels(c, 64, 256, (x, y) =>
        {
            // 0 in the middle and 1 at the left and right edge, where both parts of the sum fade
            // out. The ends fade over 40 pixels each.
            var side = MathF.Abs(x - 31.5f) / 31.5f;
            var ends = Noise.Step(0, 40, y) * Noise.Step(255, 215, y);
            return White.Alpha(ends * Math.Clamp(MathF.Exp(-Square(side / .14f)) + .4f * Square(1 - side), 0, 1));
        }));
        atlas.Add("trail", 256, 64, c => Pixels(c, 256, 64, (x, y) =>
            White.Alpha(Square(x / 255) * Square(1 - MathF.Abs(y - 31.5f) / 31.5f))));
        atlas.Add("arc", 256, 64, c => Pixels(c, 256, 64, (x, y) =>
        {
            // A sharp upper edge with streaks below it.
            var (along, down) = (x / 255, y / 63);
            // The noise depends only on the row, so a streak keeps its strength over the whole
            // length.
            var streak = .55f + .45f * Noise.At(3, down * 9, 0, 9);
            return White.Alpha(MathF.Pow(along, 1.3f) * Math.Clamp(MathF.Exp(-Square((down - .07f) / .06f)) + .75f * streak * Square(1 - down), 0, 1));
        }));
        atlas.Add("plus", 64, 64, c =>
        {
            using var plus = Shape("M24 6 H40 V24 H58 V40 H40 V58 H24 V40 H6 V24 H24 Z");
            c.Fill(plus, White);
        });
        // Sign for a free character slot. Thinner than the cross for healing above.
        atlas.Add("free", 128, 128, c =>
        {
            using var plus = Shape("M60 36 H68 V60 H92 V68 H68 V92 H60 V68 H36 V60 H60 Z");
            c.Fill(plus, White);
            using var ring = Disc(64, 64, 54);
            c.Line(ring, 6, White);
        });
        atlas.Add("bolt", 128, 256, Bolt);
        atlas.Add("burst", 256, 256, c => Pixels(c, 256, 256, (x, y) =>
        {
            var (dx, dy) = (x - 127.5f, y - 127.5f);
            var r = MathF.Sqrt(dx * dx + dy * dy) / 127;
            // The angle as a part of a full circle, from 0 to 1. It jumps back where the circle
            // closes, so the noise is given the same number as factor and as last argument, 26 or
            // 52. Change them in pairs, or a seam may show there.
            var turn = MathF.Atan2(dy, dx) / MathF.Tau + .5f;
            var ray = Noise.At(5, turn * 26, 4, 26) * .7f + Noise.At(9, turn * 52, 8, 52) * .3f;
            // The length of the ray in this direction. Squaring favours a few long rays: a noise
            // of .5 gives .25 + .75 * .25 = .44. It is at least .25, so the division below cannot
            // meet a zero.
            var reach = .25f + .75f * ray * ray;
            return White.Alpha(Math.Clamp(Square(Math.Clamp(1 - r / reach, 0, 1)) * 1.6f + MathF.Exp(-Square(r / .16f)), 0, 1));
        }));
        atlas.Add("shard", 64, 128, c =>
        {
            // The halves share the edge from (32, 2) to (32, 110). The right one is weaker, which
            // makes this edge look like a fold.
            using var left = Corners(32, 2, 10, 44, 22, 126, 32, 110);
            using var right = Corners(32, 2, 54, 40, 40, 126, 32, 110);
            c.Fill(left, Down(0, 128, White, White.Alpha(.75)));
            c.Fill(right, Down(0, 128, White.Alpha(.8), White.Alpha(.35)));
        });
        atlas.Add("rock", 64, 64, c =>
        {
            // The stone is painted whole, and the light and the dark face cover only parts of it.
            // What stays free at the upper right and lower left is the middle tone.
            using var stone = Corners(8, 36, 16, 14, 36, 5, 56, 18, 60, 42, 44, 59, 20, 56);
            using var light = Corners(8, 36, 16, 14, 36, 5, 42, 26, 24, 38);
            using var dark = Corners(24, 38, 42, 26, 60, 42, 44, 59, 20, 56);
            c.Fill(stone, Hex(0x7a5a48));
            c.Fill(light, Hex(0xb08a6c));
            c.Fill(dark, Hex(0x523a32));
        });
        atlas.Add("cracks", 512, 512, Cracks);
        atlas.Add("web", 256, 256, Web);
        atlas.Add("claw", 256, 256, c =>
        {
            // The two halves of a claw.
            foreach (var side in new[] { -1, 1 })
            {
                c.Save();
                // A scale of -1 mirrors at x = 128, where the path starts and ends, so the halves
                // meet without a gap. Restore takes the mirror away before the next half.
                c.Scale(side, 1, 128, 128);
                using var half = Shape("M128 246 C40 250 4 178 14 104 C20 60 52 26 98 12 C84 38 78 56 82 74 L96 80 L80 96 L96 108 L80 124 L98 138 L84 152 C92 184 108 200 128 204 Z");
                using var light = Shape("M26 112 C30 72 54 42 80 28 C58 60 50 92 54 128 C57 168 74 200 100 220 C52 214 20 170 26 112 Z");
                c.Fill(half, Down(10, 250, Hex(0xf08a4a), Hex(0xc8482c), Hex(0x7c2420)));
                c.Fill(light, Hex(0xffc08a).Alpha(.45));
                c.Line(half, 4, Hex(0x4a1414));
                c.Restore();
            }
        });
        atlas.Add("shield", 256, 256, c =>
        {
            using var rim = Shape("M128 20 L234 29 V122 C234 184 192 220 128 236 C64 220 22 184 22 122 V29 Z");
            using var field = Shape("M128 43 L214 50 V122 C214 170 182 198 128 213 C74 198 42 170 42 122 V50 Z");
            using var shade = Shape("M128 43 L214 50 V122 C214 170 182 198 128 213 Z");
            using var boss = Disc(128, 108, 25);
            using var light = Disc(122, 102, 8);
            // The fills come before the outlines, so the lines cover the edges where two colours
            // meet. The shade is the right half of the field and has to follow it.
            c.Fill(rim, Hex(0xcddcee));
            c.Fill(field, Hex(0x5f8dc0));
            c.Fill(shade, Hex(0x43679b));
            c.Line(rim, 6, Hex(0x1f2a44));
            c.Line(field, 5, Hex(0x1f2a44));
            c.Fill(boss, Hex(0xdfeaf5));
            c.Line(boss, 5, Hex(0x1f2a44));
            c.Fill(light, White);
        });
        atlas.Add("leaf", 64, 64, c =>
        {
            using var leaf = Shape("M6 58 C4 34 20 8 58 6 C60 40 36 60 6 58 Z");
            c.Fill(leaf, SKShader.CreateLinearGradient(new(12, 10), new(52, 56), [Hex(0xd8f08a), Hex(0x7dbb45), Hex(0x3f7f34)], SKShaderTileMode.Clamp));
            using var rib = Shape("M8 56 L50 14 M22 42 L22 28 M34 30 L34 18 M24 42 L38 44 M36 30 L48 31");
            c.Line(rib, 1.8f, Hex(0xe8f8b4).Alpha(.8));
        });
        atlas.Add("bird", 256, 64, c =>
        {
            // A bird from above, flying to the right: four frames of its wings.
            foreach (var (i, open) in new[] { 1f, .72f, .34f, .72f }.Index())
            {
                var (x, y) = (i * 64 + 32, 32);
                using var body = Corners(x + 17, y, x + 6, y - 4, x - 10, y - 3, x - 20, y - 7, x - 17, y, x - 20, y + 7, x - 10, y + 3, x + 6, y + 4);
                c.Fill(body, White);
                foreach (var side in new[] { -1, 1 })
                {
                    using var wing = Corners(x + 8, y, x + 10, y + side * 14 * open, x - 3, y + side * 29 * open, x - 8, y + side * 28 * open, x - 4, y + side * 12 * open, x - 6, y);
                    c.Fill(wing, White.Alpha(.9f));
                }
            }
        });
        atlas.Add("petal", 64, 64, c =>
        {
            using var petal = Shape("M32 60 C8 44 6 16 24 6 L32 14 L40 6 C58 16 56 44 32 60 Z");
            c.Fill(petal, Down(4, 60, Hex(0xfff0f4), Hex(0xffc4d6), Hex(0xf08fb2)));
        });
        atlas.Add("magic_circle", 512, 512, Circle);
        atlas.Add("target_ring", 256, 256, c =>
        {
            using var ring = Disc(128, 128, 108);
            using (var soft = new SKPaint { IsStroke = true, StrokeWidth = 14, IsAntialias = true, Color = White.Alpha(.5), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7) })
                c.DrawPath(ring, soft);
            c.Line(ring, 5, White);
            for (var i = 0; i < 4; i++)
            {
                // The turns add up to 90, 180, 270 and 360 degrees, so one tip serves for all four
                // sides. It reaches from 82 to 124 from the centre, across the ring at 108.
                c.RotateDegrees(90, 128, 128);
                using var tip = Corners(128, 46, 142, 16, 128, 4, 114, 16);
                c.Fill(tip, White);
            }
        });
        atlas.Add("yingzi", 128, 128, c => Pixels(c, 128, 128, (x, y) =>
            SKColors.Black.Alpha(.62 * Noise.Step(1, .12f, MathF.Sqrt(Square(x - 63.5f) + Square(y - 63.5f)) / 62))));
    }

    private static float Square(float value) => value * value;

    /// <summary>
    /// The function gets the column and the row as whole numbers, row by row from the top left. The
    /// centre of a width of 256 is therefore 127.5. Its colours are stored with plain alpha, not
    /// multiplied into them, which is what Unpremul declares.
    /// </summary>
    private static void Pixels(SKCanvas c, int width, int height, Func<float, float, SKColor> color)
    {
        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = new SKColor[width * height];
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = color(i % width, i / width);
        picture.Pixels = pixels;
        c.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default);
    }

    /// <summary>
    /// The alphas run from the centre to the rim. The disc ends sharply at the radius, so the last
    /// value should be 0 unless an edge is wanted.
    /// </summary>
    private static void Fall(SKCanvas c, float x, float y, float radius, params float[] alphas)
    {
        using var disc = Disc(x, y, radius);
        c.Fill(disc, Around(x, y, radius, Array.ConvertAll(alphas, a => White.Alpha(a))));
    }

    private static void Glint(SKCanvas c, float center, float reach, float waist)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(center, center - reach);
        foreach (var (x, y) in new[] { (1, 0), (0, 1), (-1, 0), (0, -1) })
        {
            // The inner corner between the last tip and the next one.
            var last = builder.Snapshot().Points[^1];
            builder.QuadTo(center + (Math.Sign(last.X - center) + x) * waist / 2, center + (Math.Sign(last.Y - center) + y) * waist / 2, center + x * reach, center + y * reach);
        }
        using var star = builder.Detach();
        c.Fill(star, White);
    }

    /// <summary>Smoke: some soft balls with light from the top left and irregular edges.</summary>
    private static SKColor Smoke(float x, float y)
    {
        float clear = 1, light = 0, weight = 0;
        // One shift for all balls, taken from the noise at this pixel. It bends their round
        // outlines into irregular ones.
        var curl = (Noise.Layers(x / 40, y / 40, 11, 4) - .5f) * 34;
        for (var i = 0; i < 15; i++)
        {
            // The balls sit on a spiral: 2.4 radians further each time, with the root spreading
            // them evenly. The last is 63.6 from the centre and has a radius of 45.4, so together
            // they reach 109, which leaves 19 pixels for the shift by curl.
            var (turn, way) = (i * 2.4f, 17 * MathF.Sqrt(i));
            var (dx, dy) = (x + curl - 128 - way * MathF.Cos(turn), y - curl - 128 - way * MathF.Sin(turn));
            var r = MathF.Sqrt(dx * dx + dy * dy) / (58 - i * .9f);
            var here = .5f * Noise.Step(1, .1f, r);
            // What remains transparent is multiplied: two balls of .5 leave .25, which gives an
            // alpha of 245 * .75. The tone is an average weighted by the same values, and the
            // lower limit for weight avoids a division by zero outside the balls.
            clear *= 1 - here;
            light += here * (.84f - (dx + dy) / 58 * .13f);
            weight += here;
        }
        var tone = (byte)(255 * Math.Clamp(light / Math.Max(weight, .001f), 0, 1));
        return new SKColor(tone, tone, tone, (byte)(245 * (1 - clear)));
    }

    /// <summary>One of the 16 frames of a flame. They form a loop.</summary>
    private static SKColor Flame(float x, float y, int frame)
    {
        const int period = 4;
        // The noise moves on by .25 per frame and thus by one whole period in 16 frames. That
        // closes the loop, so the 16 here and the period passed to the noise belong together.
        var rise = period * frame / 16f;
        var height = 1 - y;
        // Multiplied by the height, so the foot of the flame stays in place while the tip moves
        // most.
        var sway = (Noise.Layers(x * 2 + 3, y * 2 + rise, 5, 2, period) - .5f) * .34f * height;
        var side = MathF.Abs(x - .5f + sway);
        var lick = Noise.Layers(x * 5, y * 2.4f + rise, 21, 4, period);
        // The root opens the flame quickly up to a height of .2, where it is .32 wide on either
        // side. From there it narrows to .07 at the top.
        var width = .38f * MathF.Sqrt(Math.Clamp(height * 5, 0, 1)) * (1 - height * .82f);
        var heat = Math.Clamp((width - side) / .2f + (lick - .55f) * 2.1f * (height + .15f), 0, 1.2f);
        // Brings the heat down to zero towards the edges of the frame, so that a flame does not
        // run into its neighbours on the sheet.
        heat *= Noise.Step(0, .06f, height) * Noise.Step(.99f, .72f, height) * Noise.Step(.5f, .38f, MathF.Abs(x - .5f));
        // Both halves have the same orange at .45, so no step is visible. Heat can reach 1.2, and
        // Min keeps the second mix from going past its last colour.
        var color = heat < .45f
            ? Hex(0xc8280c).Mix(Hex(0xff7a18), heat / .45)
            : Hex(0xff7a18).Mix(Hex(0xfff3b0), Math.Min(1, (heat - .45) / .5));
        return color.Alpha(Noise.Step(.02f, .5f, heat));
    }

    /// <summary>The trail of a blade: thin and bright at its outer edge, fading towards the centre and the end.</summary>
    private static SKColor Slash(float x, float y)
    {
        var (dx, dy) = (x - 127.5f, y - 127.5f);
        var r = MathF.Sqrt(dx * dx + dy * dy) / 127;
        // 0 is at the top and the value grows clockwise, because y points down: a pixel to the
        // right gives 1.25 % 1 = .25. Adding 1.25 and not .25 keeps the number positive, as the
        // remainder of a negative one would be negative.
        var turn = (MathF.Atan2(dy, dx) / MathF.Tau + 1.25f) % 1;
        if (turn > .62f)
            return White.Alpha(0);
        var along = turn / .62f;
        var body = Noise.Step(0, .85f, along) * Noise.Step(1, .94f, along);
        // The inner edge starts at .94, sinks to .52 a little after the middle and returns to .81.
        // This makes the trail widest there. It stays below the .95 used in the next line.
        var inner = .94f - .42f * MathF.Sin(along * MathF.PI * .9f);
        var band = Noise.Step(inner, .95f, r) * Noise.Step(.985f, .94f, r);
        var streak = .65f + .35f * Noise.Layers(r * 22, turn * 3, 3, 3);
        return White.Alpha(Math.Clamp(band * band * body * streak * 1.25f, 0, 1));
    }

    private static void Bolt(SKCanvas c)
    {
        var random = new Random(12);
        void Fork(SKPoint from, SKPoint to, float width, int depth)
        {
            using var builder = new SKPathBuilder();
            builder.MoveTo(from);
            const int steps = 9;
            for (var i = 1; i <= steps; i++)
            {
                var t = i / (float)steps;
                // The last point gets no jolt, so the bolt ends exactly at its target. The others
                // move sideways by up to 13 in the trunk and 6.5 in a branch.
                var jolt = i == steps ? 0 : (float)(random.NextDouble() - .5) * 26 * (depth + 1) / 2;
                var at = new SKPoint(from.X + (to.X - from.X) * t + jolt, from.Y + (to.Y - from.Y) * t);
                builder.LineTo(at);
                // The trunk sends one branch to the right at step 3 and one to the left at step 5.
                // They have depth 0 and do not fork again. They are painted before the trunk,
                // which is drawn only after the loop.
                if (depth > 0 && i is 3 or 5 && depth > 0)
                    Fork(at, new SKPoint(at.X + (i == 3 ? 38 : -40), at.Y + 62), width * .45f, depth - 1);
            }
            using var path = builder.Detach();
            using var soft = new SKPaint { IsStroke = true, StrokeWidth = width * 3, IsAntialias = true, Color = White.Alpha(.45), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width * 1.4f) };
            c.DrawPath(path, soft);
            c.Line(path, width, White);
        }
        Fork(new SKPoint(64, 4), new SKPoint(64, 250), 5, 1);
    }

    /// <summary>Cracks in the ground. They branch outwards and glow in the middle.</summary>
    private static void Cracks(SKCanvas c)
    {
        var chance = new Random(7);
        c.Translate(256, 256);
        // The random part is at most .6 of the space between two rifts, so they never change
        // places and the whole circle is covered.
        for (var i = 0; i < 11; i++) Rift(0, 0, (i + (float)chance.NextDouble() * .6f) * MathF.Tau / 11, 150 + chance.Next(90), 17);

        void Rift(float x, float y, float way, float length, float width)
        {
            for (var gone = 0f; gone < length;)
            {
                var step = 18 + chance.Next(22);
                // Measured from the main direction and not from the last piece, so a rift zigzags
                // without drifting away from its course.
                var turned = way + ((float)chance.NextDouble() - .5f) * 1.1f;
                var (nextX, nextY) = (x + MathF.Cos(turned) * step, y + MathF.Sin(turned) * step);
                // A piece ends as wide as the next one begins. With width 17, length 200 and a
                // first step of 20 it goes from 17 to 15.3. The last step may pass the length, and
                // Max then ends it in a point.
                var (wide, narrow) = (width * (1 - gone / length), width * Math.Max(0, 1 - (gone + step) / length));
                var (sideX, sideY) = (-MathF.Sin(turned) / 2, MathF.Cos(turned) / 2);
                using var part = Corners(x + sideX * wide, y + sideY * wide, nextX + sideX * narrow, nextY + sideY * narrow, nextX - sideX * narrow, nextY - sideY * narrow, x - sideX * wide, y - sideY * wide);
                c.Fill(part, White);
                // A branch has .8 of the width, so 17 gives 13.6, 10.9 and 8.7. The last is below
                // 9 and cannot branch, which ends the recursion.
                if (width > 9 && gone > 30 && chance.Next(3) == 0) Rift(nextX, nextY, way + (chance.Next(2) * 2 - 1) * .8f, (length - gone) * .5f, narrow * .8f);
                (x, y, gone) = (nextX, nextY, gone + step);
            }
        }
    }


    /// <summary>A spider's web.</summary>
    private static void Web(SKCanvas c)
    {
        const int threads = 11;
        var chance = new Random(4);
        // ToArray draws the random numbers once. The path below asks for the same spoke many times
        // and must get the same angle and length.
        var ways = Enumerable.Range(0, threads).Select(i => (i + (float)chance.NextDouble() * .5f) * MathF.Tau / threads).ToArray();
        var reach = ways.Select(_ => 100f + chance.Next(26)).ToArray();
        var drawn = new System.Text.StringBuilder();
        for (var i = 0; i < threads; i++)
        {
            drawn.Append($"M128 128 L{At(i, 1)} ");
            for (var ring = .2f; ring < .95f; ring += .15f)
            {
                // The threads between the spokes sag towards the middle.
                drawn.Append($"M{At(i, ring)} Q{At(i + .5f, ring * .8f)} {At(i + 1, ring)} ");
            }
        }
        using var web = Shape(drawn.ToString());
        using var soft = new SKPaint { IsStroke = true, StrokeWidth = 7, IsAntialias = true, Color = White.Alpha(.3), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) };
        c.DrawPath(web, soft);
        c.Line(web, 3, White);

        string At(float thread, float part)
        {
            // A whole number names a spoke, and both indices are then equal. A half such as 10.5
            // gives the point midway between spokes 10 and 0, since the remainder closes the
            // circle.
            var (i, next) = ((int)thread % threads, (int)MathF.Ceiling(thread) % threads);
            var (x, y) = ((MathF.Cos(ways[i]) * reach[i] + MathF.Cos(ways[next]) * reach[next]) / 2, (MathF.Sin(ways[i]) * reach[i] + MathF.Sin(ways[next]) * reach[next]) / 2);
            // The invariant culture guarantees a decimal point; a comma would separate two numbers
            // in the path text.
            return FormattableString.Invariant($"{128 + x * part:0.0} {128 + y * part:0.0}");
        }
    }

    /// <summary>A magic circle: two rings, a twelve-pointed star and runes.</summary>
    private static void Circle(SKCanvas c)
    {
        // Takes over the path and disposes it, so callers can pass a new one directly but must not
        // use it afterwards.
        void Lines(SKPath path, float width)
        {
            using var soft = new SKPaint { IsStroke = true, StrokeWidth = width * 3, IsAntialias = true, Color = White.Alpha(.35), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
            c.DrawPath(path, soft);
            c.Line(path, width, White);
            path.Dispose();
        }
        foreach (var (radius, width) in new[] { (246f, 4f), (236f, 1.5f), (190f, 3f), (92f, 3f), (84f, 1.5f) })
            Lines(Disc(256, 256, radius), width);
        for (var i = 0; i < 3; i++)
        {
            // The turns add up. A square looks the same after 90 degrees, so three of them, 30
            // degrees apart, give twelve points, which lie on the ring of radius 190.
            c.RotateDegrees(30, 256, 256);
            Lines(Corners(256, 66, 446, 256, 256, 446, 66, 256), 2);
        }
        string[] runes = ["M0 -14 V14 M0 -14 L10 -4 L0 4", "M-8 -14 V14 M8 -14 V14 M-8 0 L8 -6", "M0 -14 V14 M-9 -6 L0 -14 L9 -6", "M-8 -14 L8 0 L-8 14", "M-8 -14 V14 M-8 -14 L8 -4 M-8 -2 L8 8", "M-9 -12 L9 12 M9 -12 L-9 12"];
        for (var i = 0; i < 24; i++)
        {
            c.Save();
            c.RotateDegrees(15 * i, 256, 256);
            // Puts the origin of a rune 213 from the centre, halfway between the rings of 190 and
            // 236. The turn comes first, so the rune stands upright along its own radius.
            c.Translate(256, 43);
            // Steps of 5 through six runes visit all of them before one repeats, in the order 0,
            // 5, 4, 3, 2, 1.
            Lines(Shape(runes[i * 5 % runes.Length]), 3);
            c.Restore();
        }
        for (var i = 0; i < 8; i++)
        {
            c.RotateDegrees(45, 256, 256);
            Lines(Corners(256, 120, 270, 174, 256, 228, 242, 174), 2);
        }
        Fall(c, 256, 256, 84, .35f, .12f, 0);
    }
}
