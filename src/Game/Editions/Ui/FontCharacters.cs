using System.Text;

namespace Dawnmere.Game;

/// <summary>The characters that screens need of a font at a size.</summary>
public class CharacterCache(string fontName, int size)
{
    public readonly string fontName = fontName;
    public readonly int size = size;

    internal StringBuilder Characters { get; } = new();
}

/// <summary>Collects the characters of screens, so that they can be drawn before the screens open. What one run has collected can be
/// written down and packed for the next.</summary>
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

    /// <summary>Draws what was collected for these fonts.</summary>
    public static void CacheFontCharacters(params UIFont[] fonts)
    {
        foreach (var cache in caches)
            Array.Find(fonts, font => font.Exists() && font.Name == cache.fontName)?.RequestCharactersInTexture(cache.Characters.ToString(), cache.size);
    }

    /// <summary>Adds what the package's file names: in each line a font, a size and the characters, which may be blanks too.</summary>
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

    /// <summary>Writes the same file into the player's folder, each character once and in order.</summary>
    public static void WriteFile() =>
        File.WriteAllLines(Path.Combine(Device.PersistentDataPath, FileName), caches.Select(static cache =>
            string.Concat(cache.Characters.ToString().Where(static c => c is not ('\r' or '\n')).Distinct().Order()) is { Length: > 0 } characters
                ? $"{cache.fontName} {cache.size} {characters}" : ""));
}
