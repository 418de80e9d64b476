using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Finds Chinese texts in tables, maps and panels that have no English translation. The game also works without them, so they are
/// warnings and not errors.</summary>
public static partial class MissingTranslations
{
    /// <summary>The dictionary itself, and the syllables of random names, which are not translated.</summary>
    private static readonly HashSet<string> IgnoredFiles = ["Language.xml", "name.xml"];

    public static IEnumerable<string> Find(string content)
    {
        var sources = new SourceFolder(content);
        var translated = (sources.Read("tables/Language.xml")?.Elements() ?? [])
            .Where(static row => (string?)row.Attribute("OtherLangText") is { Length: > 0 })
            .Select(static row => (string?)row.Attribute("ChineseText")).ToHashSet();
        string[] files =
        [
            .. sources.GetFiles("tables", "*.xml", SearchOption.AllDirectories),
            .. sources.GetFiles("maps", "*.xml"),
            .. sources.GetFiles("maps", "*.scene"),
            .. sources.GetFiles("ui", "*.prefab", SearchOption.AllDirectories),
        ];
        return files.Where(static file => !IgnoredFiles.Contains(Path.GetFileName(file))).SelectMany(file => FindInFile(file, translated));
    }

    private static IEnumerable<string> FindInFile(string file, HashSet<string?> translated)
    {
        var text = File.ReadAllText(file);
        if (!ChineseCharacter().IsMatch(text))
            yield break;
        // Some cells contain a list of numbers and texts. In panels, a comma is part of the text.
        char[] separators = file.EndsWith(".prefab", StringComparison.Ordinal) ? ['|'] : ['|', ','];
        foreach (var cell in XDocument.Parse(text, LoadOptions.SetLineInfo).Descendants().Attributes())
            foreach (var part in translated.Contains(cell.Value) ? [] : cell.Value.Split(separators))
                if (ChineseCharacter().IsMatch(part) && !translated.Contains(part))
                    yield return $"{file}({((IXmlLineInfo)cell).LineNumber}): \"{part}\" has no English translation";
    }

    [GeneratedRegex("[\\u3400-\\u9fff]")]
    private static partial Regex ChineseCharacter();
}
