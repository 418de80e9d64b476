using System.Text.RegularExpressions;
using System.Xml.Linq;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whoever plays in English meets no text of the source language.</summary>
public sealed partial class TranslationTests
{
    /// <summary>These lines speak to whoever reads the log.</summary>
    private static readonly Regex ForTheLog = new("^\\s*//|OBDebug\\.|EngineLog\\.|throw ");

    /// <summary>And so do all lines of these.</summary>
    private static readonly Regex Reports = new("/(QdCatchLog|LoadingMapTime)\\.cs$");

    /// <summary>The dictionary itself, and the parts of names, which stay as they are.</summary>
    private static readonly Regex NotShown = new("/(Language|name)\\.xml$");

    [Fact]
    public void Every_text_of_code_templates_and_tables_has_its_english()
    {
        var project = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(project.FullName, "content", "tables")))
            project = project.Parent!;
        var known = XDocument.Load(Path.Combine(project.FullName, "content", "tables", "Language.xml")).Root!.Elements()
            .Where(static row => (string?)row.Attribute("OtherLangText") is { Length: > 0 })
            .Select(static row => (string)row.Attribute("ChineseText")!).ToHashSet();
        var missing = new SortedSet<string>();
        foreach (var file in Files("src", "*.cs").Where(static file => !file.Contains("/Play/") && !file.Contains("/obj/") && !Reports.IsMatch(file)))
            foreach (var line in File.ReadLines(file).Where(static line => !ForTheLog.IsMatch(line)))
                Collect(Literal().Matches(line), file);
        foreach (var file in Files("content/ui", "*.prefab"))
            foreach (Match attribute in Shown().Matches(File.ReadAllText(file)))
                Collect(Choice().Matches(attribute.Groups[1].Value), file);
        foreach (var file in Files("content/tables", "*.xml").Concat(Files("content/maps", "*.xml")).Where(static file => !NotShown.IsMatch(file)))
            foreach (var cell in XDocument.Load(file).Descendants().Attributes().Select(static cell => cell.Value))
                if (Source().IsMatch(cell) && !known.Contains(cell))
                    Collect(Item().Matches(cell), file);
        Assert.True(missing.Count == 0, "content/tables/Language.xml lacks\n" + string.Join('\n', missing));

        IEnumerable<string> Files(string folder, string pattern) =>
            Directory.GetFiles(Path.Combine(project.FullName, folder), pattern, SearchOption.AllDirectories).Select(static file => file.Replace('\\', '/'));

        void Collect(MatchCollection texts, string file)
        {
            foreach (Match text in texts)
                if (Source().IsMatch(text.Groups[1].Value) && !known.Contains(text.Groups[1].Value))
                    missing.Add($"{text.Groups[1].Value}  ({Path.GetFileName(file)})");
        }
    }

    [GeneratedRegex("\"((?:[^\"\\\\]|\\\\.)*)\"")]
    private static partial Regex Literal();

    [GeneratedRegex("\\b(?:text|placeholder|Choices)=\"([^\"]*)\"")]
    private static partial Regex Shown();

    [GeneratedRegex("([^|]+)")]
    private static partial Regex Choice();

    /// <summary>Some cells hold a list of texts among numbers.</summary>
    [GeneratedRegex("([^|,]+)")]
    private static partial Regex Item();

    [GeneratedRegex("[\\u3400-\\u9fff]")]
    private static partial Regex Source();
}
