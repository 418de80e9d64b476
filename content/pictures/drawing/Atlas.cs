using System.Xml.Linq;
using SkiaSharp;

namespace Dawnmere.Pictures;

/// <summary>Nine-slice borders in pixels. The parts outside them are not stretched.</summary>
public readonly record struct Border(int Left, int Right, int Top, int Bottom)
{
    public static Border All(int size) => new(size, size, size, size);

    public static Border Sides(int x, int y) => new(x, x, y, y);
}

/// <summary>The pictures of one folder, which the builder packs into one texture.</summary>
public sealed class Atlas(string name)
{
    /// <summary>A sprite.</summary>
    /// <param name="Tip">For mouse pointers: the pixel that points.</param>
    public record Sprite(string Name, SKBitmap Picture, Border Border, SKPointI? Tip = null);

    public List<Sprite> Sprites { get; } = [];

    public void Add(string sprite, int width, int height, Action<SKCanvas> draw) => Add(sprite, width, height, default, draw);

    public void Add(string sprite, int width, int height, Border border, Action<SKCanvas> draw)
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        draw(canvas);
        canvas.Flush();
        Sprites.Add(new Sprite(sprite, picture, border));
    }

    /// <summary>Adds a full-screen picture. Without transparent pixels it is saved as a JPEG of a tenth of the size.</summary>
    public void AddPhoto(string sprite, SKBitmap picture) => Sprites.Add(new Sprite(sprite, picture, default));

    public void AddPointer(string sprite, int size, SKPointI tip, Action<SKCanvas> draw)
    {
        Add(sprite, size, size, draw);
        Sprites[^1] = Sprites[^1] with { Tip = tip };
    }

    /// <summary>Writes all sprites and deletes the files of former ones. Portraits among the icons are kept, because they are made in the
    /// gallery.</summary>
    public void Save(string folder)
    {
        Directory.CreateDirectory(folder);
        var list = new XElement("Atlas", new XAttribute("Name", name), new XAttribute("Scale", 2));
        foreach (var old in Directory.GetFiles(folder).Where(static file => Path.GetExtension(file) is ".png" or ".jpg").Order(StringComparer.Ordinal))
        {
            if (name == "icons" && Path.GetFileNameWithoutExtension(old) is var sprite && sprite.StartsWith("face_", StringComparison.Ordinal)) list.Add(new XElement("Sprite", new XAttribute("Name", sprite)));
            else File.Delete(old);
        }
        foreach (var (sprite, picture, border, tip) in Sprites)
        {
            if (picture.AlphaType == SKAlphaType.Opaque)
            {
                using var photo = picture.Encode(SKEncodedImageFormat.Jpeg, 90);
                File.WriteAllBytes(Path.Combine(folder, sprite + ".jpg"), photo.ToArray());
                continue;
            }
            File.WriteAllBytes(Path.Combine(folder, sprite + ".png"), Png(picture));
            var row = new XElement("Sprite", new XAttribute("Name", sprite));
            if (border != default)
                row.Add(new XAttribute("Left", border.Left), new XAttribute("Right", border.Right),
                    new XAttribute("Top", border.Top), new XAttribute("Bottom", border.Bottom));
            if (tip is { } point)
                row.Add(new XAttribute("TipX", point.X), new XAttribute("TipY", point.Y));
            list.Add(row);
        }
        File.WriteAllText(Path.Combine(folder, "atlas.xml"), list + "\n");
    }

    /// <summary>Encodes a PNG with straight alpha. Transparent pixels get the colour of their neighbours, because texture filtering mixes
    /// them into the edge, and black would darken it.</summary>
    private static byte[] Png(SKBitmap picture)
    {
        var info = picture.Info.WithAlphaType(SKAlphaType.Unpremul);
        using var straight = new SKBitmap(info);
        picture.PeekPixels().ReadPixels(info, straight.GetPixels(), straight.RowBytes);
        var pixels = straight.Pixels;
        var known = Array.ConvertAll(pixels, p => p.Alpha > 0);
        for (var ring = 0; ring < 8; ring++)
        {
            var reached = new List<(int At, SKColor Color)>();
            for (var at = 0; at < pixels.Length; at++)
            {
                if (known[at])
                    continue;
                int r = 0, g = 0, b = 0, n = 0, x = at % info.Width, y = at / info.Width;
                foreach (var (nx, ny) in new[] { (x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1) })
                {
                    if (nx < 0 || ny < 0 || nx >= info.Width || ny >= info.Height || !known[ny * info.Width + nx])
                        continue;
                    var p = pixels[ny * info.Width + nx];
                    (r, g, b, n) = (r + p.Red, g + p.Green, b + p.Blue, n + 1);
                }
                if (n > 0)
                    reached.Add((at, new SKColor((byte)(r / n), (byte)(g / n), (byte)(b / n), 0)));
            }
            foreach (var (at, color) in reached)
                (pixels[at], known[at]) = (color, true);
        }
        straight.Pixels = pixels;
        using var data = straight.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Saves a page with all pictures, on a background with the colours of the game.</summary>
    public void SaveSheet(string file, int width = 1900)
    {
        const int gap = 18;
        int x = gap, y = gap, row = 0;
        var places = new List<(Sprite, int X, int Y)>();
        foreach (var sprite in Sprites)
        {
            var w = sprite.Picture.Width;
            if (x + w + gap > width)
            {
                x = gap;
                y += row + gap;
                row = 0;
            }
            places.Add((sprite, x, y));
            x += w + gap;
            row = Math.Max(row, sprite.Picture.Height);
        }
        using var page = new SKBitmap(width, y + row + gap);
        using var canvas = new SKCanvas(page);
        canvas.Clear(new SKColor(0x5d, 0x7a, 0x58));
        foreach (var (sprite, left, top) in places)
            canvas.DrawBitmap(sprite.Picture, left, top, SKSamplingOptions.Default);
        canvas.Flush();
        using var output = File.Create(file);
        page.Encode(output, SKEncodedImageFormat.Png, 100);
    }
}
