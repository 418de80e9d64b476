using System.Text.RegularExpressions;
using System.Xml.Linq;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>All texts of the source language must have a translation.</summary>
public sealed partial class TranslationTests
{
    /// <summary>Texts in these lines are only written to the log.</summary>
    private static readonly Regex ForTheLog = new("^\\s*//|OBDebug\\.|EngineLog\\.|throw ");

    /// <summary>Texts in these files are only written to the log.</summary>
    private static readonly Regex Reports = new("/(QdCatchLog|LoadingMapTime)\\.cs$");

    /// <summary>These files compare names, or contain texts in every language.</summary>
    private static readonly Regex Names = new("/(Realm/Accounts/(Homoglyphs|NameRules)|Builder/VersionFile)\\.cs$");

    /// <summary>Numbers up to this one are counts or positions and no text ids.</summary>
    private const int LastPlainNumber = 168;

    private static string Project { get; } = FindProject();

    [Fact]
    public void Every_text_in_code_has_a_translation()
    {
        var known = XDocument.Load(Path.Combine(Project, "content", "tables", "Language.xml")).Root!.Elements()
            .Where(static row => (string?)row.Attribute("OtherLangText") is { Length: > 0 })
            .Select(static row => (string)row.Attribute("ChineseText")!).ToHashSet();
        var missing = new SortedSet<string>();
        foreach (var file in Files("src", "*.cs")
            .Where(static file => !file.Contains("/Play/") && !file.Contains("/obj/") && !Reports.IsMatch(file) && !Names.IsMatch(file)))
            foreach (var line in File.ReadLines(file).Where(static line => !ForTheLog.IsMatch(line)))
                Collect(Literal().Matches(line), file);
        Assert.True(missing.Count == 0, "content/tables/Language.xml lacks\n" + string.Join('\n', missing));

        void Collect(MatchCollection texts, string file)
        {
            foreach (Match text in texts)
                if (Source().IsMatch(text.Groups[1].Value) && !known.Contains(text.Groups[1].Value))
                    missing.Add($"{text.Groups[1].Value}  ({Path.GetFileName(file)})");
        }
    }

    /// <summary>Without the text, the player would see an empty message.</summary>
    [Fact]
    public void Every_text_id_in_code_exists()
    {
        var known = XDocument.Load(Path.Combine(Project, "content", "tables", "Lang.xml")).Root!.Elements()
            .Select(static row => (long)row.Attribute("ID")!).ToHashSet();
        var missing = new SortedSet<string>();
        foreach (var file in Files("src", "*.cs").Where(static file => !file.Contains("/obj/")))
        {
            var code = File.ReadAllText(file);
            var names = Constant().Matches(code).DistinctBy(static name => name.Groups[1].Value)
                .ToDictionary(static name => name.Groups[1].Value, static name => Number(name.Groups[2].Value));
            foreach (Match call in AskedFor().Matches(code))
                // The text id may have been selected by a switch before, in the form "error => id".
                foreach (Match word in Word().Matches(char.IsLower(call.Groups[1].Value.FirstOrDefault())
                    ? string.Join(' ', Outcome().Matches(code).Select(static outcome => outcome.Groups[1].Value)) : call.Groups[1].Value))
                    if ((names.TryGetValue(word.Value, out var number) || char.IsDigit(word.Value[0]) && (number = Number(word.Value)) > 0)
                        && number > LastPlainNumber && !known.Contains(number))
                        missing.Add($"{number}  ({Path.GetFileName(file)})");
        }
        Assert.True(missing.Count == 0, "content/tables/Lang.xml lacks\n" + string.Join('\n', missing));

        static long Number(string text) => long.Parse(text.Replace("_", ""));
    }

    private static IEnumerable<string> Files(string folder, string pattern) =>
        Directory.GetFiles(Path.Combine(Project, folder), pattern, SearchOption.AllDirectories)
            .Select(static file => file.Replace('\\', '/'));

    private static string FindProject()
    {
        var project = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(project.FullName, "content", "tables")))
            project = project.Parent!;
        return project.FullName;
    }

    [GeneratedRegex("\\b([A-Z]\\w*) = (\\d[\\d_]*)(?=[,;])")]
    private static partial Regex Constant();

    [GeneratedRegex("LangVO\\.(?:GetContent|ShowHintMainText)\\(([^,()]*)")]
    private static partial Regex AskedFor();

    [GeneratedRegex("(?:=>|[?:]) ([A-Z]\\w*|\\d{3,}[\\d_]*)\\b")]
    private static partial Regex Outcome();

    [GeneratedRegex("(?<![\\w.])\\w+")]
    private static partial Regex Word();

    [GeneratedRegex("\"((?:[^\"\\\\]|\\\\.)*)\"")]
    private static partial Regex Literal();

    [GeneratedRegex("[\\u3400-\\u9fff]")]
    private static partial Regex Source();
}
