using System.Text;
using System.Xml.Linq;

namespace Dawnmere.Widgets;

/// <summary>Packs the pictures of a folder into one. Its "atlas.xml" gives the name, the pixels a unit and the borders in pixels.</summary>
public static class AtlasPacker
{
    /// <summary>Free pixels around each picture, so that smaller copies of the texture do not mix neighbours.</summary>
    private const int Gap = 8;

    /// <summary>What every graphics card takes.</summary>
    private const int MaxSide = 4096;

    /// <summary>The picture and the list that is saved as NAME.atlas beside NAME.png.</summary>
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
            EngineLog.Error($"{folder} is no atlas: it has no atlas.xml");
            return null;
        }
        var source = XDocument.Load(file).Root!;
        var pictures = new List<(string Name, Texture2D Picture, XElement Row)>();
        foreach (var row in source.Elements("Sprite"))
        {
            var name = (string?)row.Attribute("Name") ?? "";
            var path = Path.Combine(folder, name + ".png");
            if (!File.Exists(path))
                EngineLog.Error($"{file}: {name}.png is not there");
            else if (Texture2D.Decode(File.ReadAllBytes(path), path) is { } picture)
                pictures.Add((name, picture, row));
        }
        return Pack((string?)source.Attribute("Name") ?? Path.GetFileName(folder), (int?)source.Attribute("Scale") ?? 1, pictures);
    }

    /// <summary>Packs single files under names of their own, a pixel a unit.</summary>
    public static PackedAtlas PackFiles(string name, IEnumerable<(string Name, string File)> files) => Pack(name, 1,
    [
        .. files.Select(static file => (file.Name, Texture2D.Decode(File.ReadAllBytes(file.File), file.File) ?? Texture2D.Missing, new XElement("Sprite"))),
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
                throw new InvalidDataException($"the atlas {name} is larger than {MaxSide} x {MaxSide} pixels: put some of its pictures into another one");
        }
        var sheet = new Texture2D(width, height) { Name = name };
        var list = new XElement("Atlas", new XAttribute("Name", name), new XAttribute("Scale", scale));
        for (var i = 0; i < pictures.Count; i++)
        {
            var (sprite, picture, row) = pictures[i];
            var (x, y) = places[i];
            Copy(picture, sheet, x, y);
            list.Add(new XElement("Sprite", new XAttribute("Name", sprite),
                new XAttribute("X", x / scale), new XAttribute("Y", y / scale),
                new XAttribute("Width", (picture.Width + scale - 1) / scale),
                new XAttribute("Height", (picture.Height + scale - 1) / scale),
                Border("Left"), Border("Right"), Border("Top"), Border("Bottom")));

            XAttribute? Border(string side) =>
                (int?)row.Attribute(side) is { } pixels ? new XAttribute(side, (pixels + scale / 2) / scale) : null;
        }
        return new PackedAtlas(sheet, list);
    }

    /// <summary>In rows, tallest first; false when they do not fit.</summary>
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

    /// <summary>Copies a picture and spreads the colour of its edges over the free pixels around it, and over clear ones
    /// inside: what is drawn smaller or between two pixels then shows no dark rim.</summary>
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

    private static byte[] SpreadEdgeColors(Texture2D picture)
    {
        var pixels = (byte[])picture.Pixels.Clone();
        var width = picture.Width;
        var height = picture.Height;
        var known = new bool[width * height];
        for (var i = 0; i < known.Length; i++)
            known[i] = pixels[i * 4 + 3] > 0;
        var fresh = new List<int>();
        for (var round = 0; round < Gap; round++)
        {
            fresh.Clear();
            for (var i = 0; i < known.Length; i++)
            {
                if (known[i])
                    continue;
                var x = i % width;
                var y = i / width;
                int r = 0, g = 0, b = 0, count = 0;
                Add(x > 0, i - 1);
                Add(x < width - 1, i + 1);
                Add(y > 0, i - width);
                Add(y < height - 1, i + width);
                if (count == 0)
                    continue;
                (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2]) = ((byte)(r / count), (byte)(g / count), (byte)(b / count));
                fresh.Add(i);

                void Add(bool inside, int j)
                {
                    if (!inside || !known[j])
                        return;
                    r += pixels[j * 4];
                    g += pixels[j * 4 + 1];
                    b += pixels[j * 4 + 2];
                    count++;
                }
            }
            foreach (var i in fresh)
                known[i] = true;
            if (fresh.Count == 0)
                break;
        }
        return pixels;
    }
}
