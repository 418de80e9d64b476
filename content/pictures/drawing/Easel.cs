using SkiaSharp;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Draws an icon of 128 x 128 pixels in the common style: large shapes, light from the top left even for rotated objects, and one
/// dark outline around everything.</summary>
public sealed class Easel(SKCanvas canvas)
{
    public const float Middle = 64;

    private SKMatrix pose = SKMatrix.Identity;

    public SKCanvas Canvas => canvas;

    /// <summary>Adds an icon with an outline and a soft shadow.</summary>
    public static void Icon(Atlas atlas, string name, Action<Easel> paint) => Icon(atlas, name, null, paint);

    /// <summary>Adds an icon with a background that gets no outline, such as a glow.</summary>
    public static void Icon(Atlas atlas, string name, Action<Easel>? behind, Action<Easel> paint) => atlas.Add(name, 128, 128, c =>
    {
        behind?.Invoke(new Easel(c));
        using var rim = SKImageFilter.CreateColorFilter(
            SKColorFilter.CreateColorMatrix([0, 0, 0, 0, .075f, 0, 0, 0, 0, .06f, 0, 0, 0, 0, .10f, 0, 0, 0, 7, -.5f]),
            SKImageFilter.CreateBlur(2.1f, 2.1f));
        using var shadow = SKImageFilter.CreateDropShadowOnly(1, 3, 2.5f, 2.5f, SKColors.Black.Alpha(.55));
        using var layer = new SKPaint { ImageFilter = SKImageFilter.CreateMerge([shadow, rim, SKImageFilter.CreateOffset(0, 0)]) };
        c.SaveLayer(layer);
        paint(new Easel(c));
        c.Restore();
    });

    /// <summary>Rotates and scales everything that is drawn after this call. The direction of the light stays the same.</summary>
    public void Turn(float degrees, float size = 1, float x = 0, float y = 0) =>
        pose = SKMatrix.CreateTranslation(x, y)
            .PreConcat(SKMatrix.CreateRotationDegrees(degrees, Middle, Middle))
            .PreConcat(SKMatrix.CreateScale(size, size, Middle, Middle));

    public SKPath Path(string svg)
    {
        var path = Brush.Shape(svg);
        path.Transform(pose);
        return path;
    }

    /// <summary>Returns a path of the shape and its mirror image, for symmetrical objects.</summary>
    public SKPath Whole(string half)
    {
        using var left = Brush.Shape(half);
        using var right = new SKPath(left);
        right.Transform(SKMatrix.CreateScale(-1, 1, Middle, 0));
        var whole = left.Op(right, SKPathOp.Union);
        whole.Transform(pose);
        return whole;
    }

    /// <summary>Draws a shape with rounded shading.</summary>
    /// <param name="depth">Strength of the shading. Thin objects need a low one, or they get too dark.</param>
    public void Solid(SKPath path, SKColor color, float depth = 1, float gloss = .55f)
    {
        var box = path.Bounds;
        canvas.Line(path, 2.6f, color.Shaded(.78));
        canvas.Fill(path, SKShader.CreateLinearGradient(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Bottom),
            [color.Lit(.34), color.Lit(.06), color.Shaded(.38)], [0, .42f, 1], SKShaderTileMode.Clamp));
        canvas.Inner(path, 5 * depth, color.Shaded(.72).Alpha(.6), -4 * depth, -5 * depth);
        canvas.Inner(path, 1.5f, color.Lit(.78).Alpha(gloss), 2.2f, 2.2f);
        path.Dispose();
    }

    public void Solid(string svg, SKColor color, float depth = 1, float gloss = .55f) => Solid(Path(svg), color, depth, gloss);

    public void Both(string half, SKColor color, float depth = 1, float gloss = .55f) => Solid(Whole(half), color, depth, gloss);

    /// <summary>Draws a flat face of a blade or a stone.</summary>
    public void Facet(string svg, SKColor light, SKColor dark)
    {
        using var path = Path(svg);
        var box = path.Bounds;
        canvas.Line(path, .8f, dark);
        canvas.Fill(path, SKShader.CreateLinearGradient(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Bottom), [light, dark], SKShaderTileMode.Clamp));
    }

    /// <summary>Draws a round rod along a path, for shafts, cords and rings.</summary>
    public void Rod(string svg, float width, SKColor color)
    {
        using var path = Path(svg);
        canvas.Line(path, width + 2.6f, color.Shaded(.78));
        canvas.Line(path, width, color.Shaded(.3));
        canvas.Save();
        canvas.Translate(-width * .1f, -width * .1f);
        canvas.Line(path, width * .68f, color);
        canvas.Translate(-width * .09f, -width * .09f);
        canvas.Line(path, width * .26f, color.Lit(.5));
        canvas.Restore();
    }

    public void Ink(string svg, float width, SKColor color)
    {
        using var path = Path(svg);
        canvas.Line(path, width, color);
    }

    public void Flat(string svg, SKColor color)
    {
        using var path = Path(svg);
        canvas.Fill(path, color);
    }

    public void Glow(float x, float y, float radius, SKColor color)
    {
        var at = pose.MapPoint(x, y);
        using var disc = Brush.Disc(at.X, at.Y, radius);
        canvas.Fill(disc, Brush.Around(at.X, at.Y, radius, color, color.Alpha(.4), color.Alpha(0)));
    }

    public void Ball(float x, float y, float radius, SKColor color)
    {
        var at = pose.MapPoint(x, y);
        using var disc = Brush.Disc(at.X, at.Y, radius);
        canvas.Line(disc, 2.6f, color.Shaded(.78));
        canvas.Fill(disc, SKShader.CreateTwoPointConicalGradient(new SKPoint(at.X - radius * .4f, at.Y - radius * .45f), 0, at, radius * 1.15f,
            [color.Lit(.7), color.Lit(.1), color.Shaded(.45)], [0, .4f, 1], SKShaderTileMode.Clamp));
        using var shine = Brush.Oval(at.X - radius * .36f, at.Y - radius * .42f, radius * .24f, radius * .17f);
        canvas.Fill(shine, SKColors.White.Alpha(.85));
    }

    /// <summary>Draws a gem: a flat top, with facets of different brightness around it.</summary>
    public void Gem(float x, float y, float rx, float ry, SKColor color, int sides = 8)
    {
        var at = pose.MapPoint(x, y);
        SKPoint Rim(int i, float part)
        {
            var angle = MathF.Tau * (i + .5f) / sides;
            return new SKPoint(at.X + MathF.Sin(angle) * rx * part, at.Y - MathF.Cos(angle) * ry * part);
        }
        using (var outline = new SKPathBuilder())
        {
            outline.AddPoly([.. Enumerable.Range(0, sides).Select(i => Rim(i, 1))], true);
            using var whole = outline.Detach();
            canvas.Line(whole, 2.6f, color.Shaded(.8));
        }
        for (var i = 0; i < sides; i++)
        {
            // Facets at the top left reflect the light, those opposite glow from within.
            var angle = MathF.Tau * (i + 1) / sides;
            var facing = MathF.Cos(angle + MathF.PI / 4);
            var shade = facing > 0 ? color.Lit(.1 + .5 * facing) : color.Shaded(-.5 * facing);
            using var facet = new SKPathBuilder();
            facet.AddPoly([Rim(i, 1), Rim(i + 1, 1), Rim(i + 1, .56f), Rim(i, .56f)], true);
            using var face = facet.Detach();
            canvas.Line(face, .7f, shade);
            canvas.Fill(face, shade);
        }
        using var top = new SKPathBuilder();
        top.AddPoly([.. Enumerable.Range(0, sides).Select(i => Rim(i, .56f))], true);
        using var table = top.Detach();
        canvas.Fill(table, SKShader.CreateLinearGradient(new SKPoint(at.X - rx / 2, at.Y - ry / 2), new SKPoint(at.X + rx / 2, at.Y + ry / 2),
            [color.Lit(.65), color, color.Lit(.25)], SKShaderTileMode.Clamp));
        using var shine = Brush.Oval(at.X - rx * .22f, at.Y - ry * .26f, rx * .15f, ry * .09f);
        canvas.Fill(shine, SKColors.White.Alpha(.9));
    }

    /// <summary>Draws a four-pointed highlight.</summary>
    public void Spark(float x, float y, float size, SKColor color)
    {
        var at = pose.MapPoint(x, y);
        using var star = new SKPathBuilder();
        star.MoveTo(at.X, at.Y - size);
        foreach (var (dx, dy) in new[] { (1, 0), (0, 1), (-1, 0), (0, -1) })
            star.QuadTo(at.X, at.Y, at.X + dx * size, at.Y + dy * size);
        using var path = star.Detach();
        canvas.Soft(path, size * .25f, color.Alpha(.8));
        canvas.Fill(path, color.Lit(.7));
    }
}
