/*
 * Wraps SkiaSharp for the drawing code. One group of methods creates paths, another creates
 * gradients, and the extension methods on SKCanvas paint a path with a colour or a gradient. A
 * returned path belongs to the caller, who disposes it, while the paints are created and disposed
 * within each call. Line takes its paint from Pen, and Inner is built on Soft.
 */
using SkiaSharp;

namespace Dawnmere.Pictures;

/// <summary>Helpers to draw shapes, glows and shadows.</summary>
public static class Brush
{
    public static SKPath Box(float x, float y, float width, float height, float radius = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRoundRect(SKRect.Create(x, y, width, height), radius));
        return builder.Detach();
    }

    public static SKPath Disc(float x, float y, float radius) => Oval(x, y, radius, radius);

    public static SKPath Oval(float x, float y, float rx, float ry)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new SKRect(x - rx, y - ry, x + rx, y + ry));
        return builder.Detach();
    }

    /// <summary>Creates a closed path through the given points.</summary>
    public static SKPath Corners(params ReadOnlySpan<float> xy)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(xy[0], xy[1]);
        for (var i = 2; i < xy.Length; i += 2)
            builder.LineTo(xy[i], xy[i + 1]);
        builder.Close();
        return builder.Detach();
    }

    /// <summary>Creates a path from SVG path data.</summary>
    public static SKPath Shape(string svg) => SKPath.ParseSvgPathData(svg) ?? throw new FormatException($"not a path: {svg}");

    /// <summary>
    /// Colours are spread evenly: with three from 21 to 235, the second lies at 128. Beyond both
    /// ends the outer colours continue.
    /// </summary>
    public static SKShader Down(float top, float bottom, params SKColor[] colors) =>
        SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, bottom), colors, SKShaderTileMode.Clamp);

    public static SKShader Across(float left, float right, params SKColor[] colors) =>
        SKShader.CreateLinearGradient(new SKPoint(left, 0), new SKPoint(right, 0), colors, SKShaderTileMode.Clamp);

    /// <summary>
    /// The first colour is at the centre and the last at the radius and beyond. End with alpha 0 to
    /// let a glow fade out.
    /// </summary>
    public static SKShader Around(float x, float y, float radius, params SKColor[] colors) =>
        SKShader.CreateRadialGradient(new SKPoint(x, y), radius, colors, SKShaderTileMode.Clamp);

    public static void Fill(this SKCanvas canvas, SKPath path, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    public static void Fill(this SKCanvas canvas, SKPath path, SKShader shader, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        // Dithering hides the bands that a soft gradient shows with 8 bits per channel.
        using var paint = new SKPaint { Shader = shader, IsAntialias = true, IsDither = true, BlendMode = blend };
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// Half of the width falls on each side of the path, so a fill drawn afterwards hides the inner
    /// half.
    /// </summary>
    public static void Line(this SKCanvas canvas, SKPath path, float width, SKColor color)
    {
        using var paint = Pen(width);
        paint.Color = color;
        canvas.DrawPath(path, paint);
    }

    public static void Line(this SKCanvas canvas, SKPath path, float width, SKShader shader)
    {
        using var paint = Pen(width);
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
    }

    /// <summary>Fills the path with a blur, for glows and shadows.</summary>
    public static void Soft(this SKCanvas canvas, SKPath path, float blur, SKColor color, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint
        {
            Color = color, IsAntialias = true, BlendMode = blend,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Draws a blurred light or shadow inside a shape, along its edge. With positive offsets it comes from the top left.</summary>
    public static void Inner(this SKCanvas canvas, SKPath path, float blur, SKColor color, float dx = 0, float dy = 0)
    {
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
        // The even-odd rule turns this rectangle and the path into everything around the shape.
        // The margin of 200 has to stay well above blur and offset, or the blurred outer edge of
        // the rectangle would show inside.
        var room = path.Bounds;
        room.Inflate(200, 200);
        using var builder = new SKPathBuilder(path) { FillType = SKPathFillType.EvenOdd };
        builder.AddRect(room);
        using var outside = builder.Detach();
        // Comes after the clip, so only the surroundings move and the clip stays on the shape.
        // Moved right and down, they reach over the top left edge.
        canvas.Translate(dx, dy);
        canvas.Soft(outside, blur, color);
        canvas.Restore();
    }

    /// <summary>
    /// Leaves colour and shader to the caller, who also disposes the paint.
    /// </summary>
    private static SKPaint Pen(float width) => new()
    {
        IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };
}
