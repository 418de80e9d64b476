using System.Text;

namespace Dawnmere.Game;

/// <summary>Characters of a font that windows need at one size.</summary>
public class CharacterCache(string fontName, int size)
{
    public readonly string fontName = fontName;
    public readonly int size = size;

    internal StringBuilder Characters { get; } = new();
}

/// <summary>Collects the characters that windows use, so that they can be rasterized before the windows open. The result can be saved and
/// packaged for later starts.</summary>
public static class FontCharacters
{
    private const string FileName = "preload characters.txt";

    public static readonly List<CharacterCache> caches = [];

    public static void Add(string fontName, int size, string text)
    {
        var cache = caches.Find(known => known.fontName == fontName && known.size == size);
        if (cache == null)
            caches.Add(cache = new CharacterCache(fontName, size));
        cache.Characters.Append(text);
    }

    /// <summary>Rasterizes the collected characters of these fonts.</summary>
    public static void CacheFontCharacters(params UIFont[] fonts)
    {
        foreach (var cache in caches)
            Array.Find(fonts, font => font.Exists()
                && font.Name == cache.fontName)?.RequestCharactersInTexture(cache.Characters.ToString(), cache.size);
    }

    /// <summary>Adds the characters from the package's file. Each line contains a font, a size and the characters, which can include
    /// spaces.</summary>
    public static void LoadFile()
    {
        var path = Path.Combine(Device.StreamingAssetsPath, FileName);
        if (!File.Exists(path))
            return;
        foreach (var line in File.ReadLines(path))
            if (line.Split(' ', 3) is [var font, var number, var characters] && int.TryParse(number, out var size))
            {
                OBDebug.Log($"{font} {size}");
                Add(font, size, characters);
            }
    }

    /// <summary>Writes the collected characters to the player's folder, sorted and without duplicates.</summary>
    public static void WriteFile() =>
        File.WriteAllLines(Path.Combine(Device.PersistentDataPath, FileName), caches.Select(static cache =>
            string.Concat(cache.Characters.ToString()
                .Where(static c => c is not ('\r' or '\n')).Distinct().Order()) is { Length: > 0 } characters
                ? $"{cache.fontName} {cache.size} {characters}"
                : ""));
}
