using System.Text;
using System.Xml.Linq;

namespace Dawnmere.Widgets;

/// <summary>Packs images of a folder into one texture. The folder's "atlas.xml" lists the images with their borders in pixels, and gives
/// the name of the atlas and its pixels per unit.</summary>
public static class AtlasPacker
{
    /// <summary>Free pixels around each sprite, so that mip levels do not mix neighbouring sprites.</summary>
    private const int Gap = 8;

    /// <summary>Texture size that every graphics card supports.</summary>
    private const int MaxSide = 4096;

    /// <summary>The texture and the list of its sprites.</summary>
    public sealed record PackedAtlas(Texture2D Texture, XElement List)
    {
        public byte[] ToPng() => ImageCodec.EncodePng(Texture.Width, Texture.Height, Texture.Pixels);

        public byte[] ToText() => Encoding.UTF8.GetBytes(List.ToString().Replace("\r\n", "\n"));

        public UIAtlas ToAtlas() => UIAtlas.Read(List, Texture);
    }

    public static PackedAtlas? Pack(string folder)
    {
        var file = Path.Combine(folder, "atlas.xml");
        if (!File.Exists(file))
        {
            EngineLog.Error($"{folder} is not an atlas, because it has no atlas.xml");
            return null;
        }
        var source = XDocument.Load(file).Root!;
        var pictures = new List<(string Name, Texture2D Picture, XElement Row)>();
        foreach (var element in source.Elements("Sprite"))
        {
            var name = (string?)element.Attribute("Name") ?? "";
            var path = Path.Combine(folder, name + ".png");
            if (!File.Exists(path))
                EngineLog.Error($"{file}: {name}.png does not exist");
            else if (Texture2D.Decode(File.ReadAllBytes(path), path) is { } texture)
                pictures.Add((name, texture, element));
        }
        return Pack((string?)source.Attribute("Name") ?? Path.GetFileName(folder), (int?)source.Attribute("Scale") ?? 1, pictures);
    }

    /// <summary>Packs single files under given names, with one pixel per unit.</summary>
    public static PackedAtlas PackFiles(string name, IEnumerable<(string Name, string File)> files) => Pack(name, 1,
    [
        .. files.Select(static file =>
            (file.Name, Texture2D.Decode(File.ReadAllBytes(file.File), file.File) ?? Texture2D.Missing, new XElement("Sprite"))),
    ]);

    private static PackedAtlas Pack(string name, int scale, List<(string Name, Texture2D Picture, XElement Row)> pictures)
    {
        pictures.Sort(static (a, b) => b.Picture.Height != a.Picture.Height
            ? b.Picture.Height.CompareTo(a.Picture.Height) : string.CompareOrdinal(a.Name, b.Name));
        var places = new (int X, int Y)[pictures.Count];
        var width = 256;
        var height = 256;
        while (!TryPlace(pictures, places, width, height))
        {
            if (width <= height)
                width *= 2;
            else
                height *= 2;
            if (width > MaxSide)
                throw new InvalidDataException(
                    $"atlas {name}: larger than {MaxSide} x {MaxSide} pixels, move some images to another atlas");
        }
        var sheet = new Texture2D(width, height) { Name = name };
        var list = new XElement("Atlas", new XAttribute("Name", name), new XAttribute("Scale", scale));
        for (var i = 0; i < pictures.Count; i++)
        {
            var (sprite, texture, element) = pictures[i];
            var (x, y) = places[i];
            Copy(texture, sheet, x, y);
            list.Add(new XElement("Sprite", new XAttribute("Name", sprite),
                new XAttribute("X", x / scale), new XAttribute("Y", y / scale),
                new XAttribute("Width", (texture.Width + scale - 1) / scale),
                new XAttribute("Height", (texture.Height + scale - 1) / scale),
                Border("Left"), Border("Right"), Border("Top"), Border("Bottom")));

            XAttribute? Border(string side) =>
                (int?)element.Attribute(side) is { } pixels ? new XAttribute(side, (pixels + scale / 2) / scale) : null;
        }
        return new PackedAtlas(sheet, list);
    }

    /// <summary>Places the images in rows, tallest first. Returns false if they do not fit.</summary>
    private static bool TryPlace(List<(string Name, Texture2D Picture, XElement Row)> pictures, (int, int)[] places, int width, int height)
    {
        var x = Gap;
        var y = Gap;
        var row = 0;
        for (var i = 0; i < pictures.Count; i++)
        {
            var w = Round(pictures[i].Picture.Width);
            var h = Round(pictures[i].Picture.Height);
            if (x + w + Gap > width)
            {
                y += row + Gap;
                x = Gap;
                row = 0;
            }
            if (x + w + Gap > width || y + h + Gap > height)
                return false;
            places[i] = (x, y);
            x += w + Gap;
            row = Math.Max(row, h);
        }
        return true;

        static int Round(int size) => (size + Gap - 1) / Gap * Gap;
    }

    /// <summary>Copies an image and extends the colour of its edges into the gap around it and into transparent pixels. Otherwise scaled
    /// sprites get a dark border.</summary>
    private static void Copy(Texture2D from, Texture2D to, int left, int top)
    {
        var colors = SpreadEdgeColors(from);
        for (var y = -Gap / 2; y < from.Height + Gap / 2; y++)
            for (var x = -Gap / 2; x < from.Width + Gap / 2; x++)
            {
                var sx = Math.Clamp(x, 0, from.Width - 1);
                var sy = Math.Clamp(y, 0, from.Height - 1);
                var source = (sy * from.Width + sx) * 4;
                var target = ((top + y) * to.Width + left + x) * 4;
                colors.AsSpan(source, 4).CopyTo(to.Pixels.AsSpan(target));
            }
    }

    private static byte[] SpreadEdgeColors(Texture2D texture)
    {
        var pixels = (byte[])texture.Pixels.Clone();
        var hasColor = new bool[texture.Width * texture.Height];
        for (var i = 0; i < hasColor.Length; i++)
            hasColor[i] = pixels[i * 4 + 3] > 0;
        var filled = new List<int>();
        for (var round = 0; round < Gap; round++)
        {
            filled.Clear();
            for (var i = 0; i < hasColor.Length; i++)
                if (!hasColor[i] && TryFillFromNeighbours(pixels, hasColor, texture.Width, i))
                    filled.Add(i);
            if (filled.Count == 0)
                break;
            foreach (var i in filled)
                hasColor[i] = true;
        }
        return pixels;
    }

    /// <summary>Gives a transparent pixel the average colour of its neighbours that have one. Returns false if there is none.</summary>
    private static bool TryFillFromNeighbours(byte[] pixels, bool[] hasColor, int width, int index)
    {
        var x = index % width;
        int r = 0, g = 0, b = 0, count = 0;
        Add(x > 0, index - 1);
        Add(x < width - 1, index + 1);
        Add(index >= width, index - width);
        Add(index + width < hasColor.Length, index + width);
        if (count == 0)
            return false;
        pixels[index * 4] = (byte)(r / count);
        pixels[index * 4 + 1] = (byte)(g / count);
        pixels[index * 4 + 2] = (byte)(b / count);
        return true;

        void Add(bool isInside, int neighbour)
        {
            if (!isInside || !hasColor[neighbour])
                return;
            r += pixels[neighbour * 4];
            g += pixels[neighbour * 4 + 1];
            b += pixels[neighbour * 4 + 2];
            count++;
        }
    }
}
