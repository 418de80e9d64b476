using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>Finds the system's typefaces. Chinese ones come first, for their Latin letters suit them; others fill the gaps.</summary>
internal static class FontFiles
{
    /// <summary>Files by system and liking: the ordinary face and its bold one.</summary>
    private static readonly (string Plain, string Bold)[] KnownFiles =
    [
        ("NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc"), ("NotoSansCJKsc-Regular.otf", "NotoSansCJKsc-Bold.otf"),
        ("SourceHanSansSC-Regular.otf", "SourceHanSansSC-Bold.otf"), ("SourceHanSans.ttc", ""),
        ("msyh.ttc", "msyhbd.ttc"), ("PingFang.ttc", ""), ("Hiragino Sans GB.ttc", ""),
        ("wqy-microhei.ttc", ""), ("wqy-zenhei.ttc", ""), ("DroidSansFallbackFull.ttf", ""), ("simhei.ttf", ""),
        ("NotoSans-Regular.ttf", "NotoSans-Bold.ttf"), ("segoeui.ttf", "segoeuib.ttf"), ("seguisym.ttf", ""), ("DejaVuSans.ttf", "DejaVuSans-Bold.ttf"),
        ("LiberationSans-Regular.ttf", "LiberationSans-Bold.ttf"), ("arial.ttf", "arialbd.ttf"), ("Helvetica.ttc", ""),
    ];

    /// <summary>Begins on another thread with the first question for it.</summary>
    public static Task<(List<FontFace> Plain, List<FontFace> Bold)> Reading { get; } = Task.Run(Load);

    /// <summary>The faces to look for a letter in, in order.</summary>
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
            // The Korean face of a collection has the same letters with narrow marks.
            if (Open(file, " KR") is { } narrow && narrow.FamilyName != face.FamilyName)
                plain.Add(new FontFace(narrow, thickens: false));
            if (heavyFile != null && Open(heavyFile, " KR") is { } heavyNarrow && heavyNarrow.FamilyName != heavy?.FamilyName)
                bold.Add(new FontFace(heavyNarrow, thickens: false));
        }
        if (plain.Count == 0)
        {
            EngineLog.Warning("No known typeface is installed; texts use whatever the system offers.");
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

    /// <summary>A collection holds one face for each way of writing Chinese characters; the simplified one is taken.</summary>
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
