using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>Finds the system's fonts. Chinese fonts come first, because their Latin letters match, and others supply missing
/// characters.</summary>
internal static class FontFiles
{
    /// <summary>Font files in order of preference: regular and bold.</summary>
    private static readonly (string Plain, string Bold)[] KnownFiles =
    [
        ("NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc"), ("NotoSansCJKsc-Regular.otf", "NotoSansCJKsc-Bold.otf"),
        ("SourceHanSansSC-Regular.otf", "SourceHanSansSC-Bold.otf"), ("SourceHanSans.ttc", ""),
        ("msyh.ttc", "msyhbd.ttc"), ("PingFang.ttc", ""), ("Hiragino Sans GB.ttc", ""),
        ("wqy-microhei.ttc", ""), ("wqy-zenhei.ttc", ""), ("DroidSansFallbackFull.ttf", ""), ("simhei.ttf", ""),
        ("NotoSans-Regular.ttf", "NotoSans-Bold.ttf"), ("segoeui.ttf", "segoeuib.ttf"), ("seguisym.ttf", ""),
        ("DejaVuSans.ttf", "DejaVuSans-Bold.ttf"),
        ("LiberationSans-Regular.ttf", "LiberationSans-Bold.ttf"), ("arial.ttf", "arialbd.ttf"), ("Helvetica.ttc", ""),
    ];

    /// <summary>Loads the fonts on another thread, which starts when this is first used.</summary>
    public static Task<(List<FontFace> Plain, List<FontFace> Bold)> Reading { get; } = Task.Run(Load);

    /// <summary>The fonts in which to look for a character, in this order.</summary>
    public static List<FontFace> Faces(bool bold) => bold ? Reading.Result.Bold : Reading.Result.Plain;

    private static (List<FontFace>, List<FontFace>) Load()
    {
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var folder in Folders())
            if (Directory.Exists(folder))
                foreach (var file in Directory.EnumerateFiles(folder, "*", new EnumerationOptions
                { RecurseSubdirectories = true, IgnoreInaccessible = true }))
                    files.TryAdd(Path.GetFileName(file), file);
        List<FontFace> plain = [], bold = [];
        foreach (var (plainName, boldName) in KnownFiles)
        {
            if (!files.TryGetValue(plainName, out var file) || Open(file) is not { } face)
                continue;
            plain.Add(new FontFace(face, thickens: false));
            var heavyFile = files.GetValueOrDefault(boldName);
            var heavy = heavyFile == null ? null : Open(heavyFile);
            bold.Add(new FontFace(heavy ?? face, thickens: heavy == null));
            // The Korean font of a collection has the same letters, but narrow punctuation.
            if (Open(file, " KR") is { } narrow && narrow.FamilyName != face.FamilyName)
                plain.Add(new FontFace(narrow, thickens: false));
            if (heavyFile != null && Open(heavyFile, " KR") is { } heavyNarrow && heavyNarrow.FamilyName != heavy?.FamilyName)
                bold.Add(new FontFace(heavyNarrow, thickens: false));
        }
        if (plain.Count == 0)
        {
            EngineLog.Warning("No known font is installed, so texts use the default font of the system.");
            plain.Add(new FontFace(SKTypeface.Default, thickens: false));
            bold.Add(new FontFace(SKTypeface.Default, thickens: true));
        }
        foreach (var face in new[] { plain[0], bold[0] })
            face.WarmUp();
        return (plain, bold);
    }

    private static IEnumerable<string> Folders()
    {
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        foreach (var own in new[] { ".fonts", ".local/share/fonts", "Library/Fonts", "AppData/Local/Microsoft/Windows/Fonts" })
            yield return Path.Combine(home, own);
        foreach (var shared in new[] { "/usr/share/fonts", "/usr/local/share/fonts", "/System/Library/Fonts", "/Library/Fonts" })
            yield return shared;
    }

    /// <summary>Opens a font file. Collections have a font for each regional form of Chinese characters; `ending` selects one by its name,
    /// by default simplified Chinese.</summary>
    private static SKTypeface? Open(string file, string ending = " SC")
    {
        var first = SKTypeface.FromFile(file, 0);
        if (first == null || !file.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase))
            return first;
        for (var i = 1; i < 12; i++)
        {
            var other = SKTypeface.FromFile(file, i);
            if (other == null)
                break;
            if (other.FamilyName.EndsWith(ending, StringComparison.Ordinal))
                return other;
            other.Dispose();
        }
        return first;
    }
}
