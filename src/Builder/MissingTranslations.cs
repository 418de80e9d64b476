using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Finds texts in tables, maps and panels that whoever plays in English would read in the source language. The game plays with them all the
/// same, so they are a remark and no error.</summary>
public static partial class MissingTranslations
{
    /// <summary>The dictionary itself, and the parts of names, which stay as they are.</summary>
    private static readonly HashSet<string> NotShown = ["Language.xml", "name.xml"];

    public static IEnumerable<string> Find(string content)
    {
        var sources = new SourceFolder(content);
        var known = (sources.Read("tables/Language.xml")?.Elements() ?? []).Where(static row => (string?)row.Attribute("OtherLangText") is { Length: > 0 })
            .Select(static row => (string?)row.Attribute("ChineseText")).ToHashSet();
        foreach (var file in (string[])[.. sources.Files("tables", "*.xml", SearchOption.AllDirectories), .. sources.Files("maps", "*.xml"),
            .. sources.Files("maps", "*.scene"), .. sources.Files("ui", "*.prefab", SearchOption.AllDirectories)])
            if (!NotShown.Contains(Path.GetFileName(file)) && File.ReadAllText(file) is var text && SourceText().IsMatch(text))
                foreach (var cell in XDocument.Parse(text, LoadOptions.SetLineInfo).Descendants().Attributes())
                    // Some cells hold a list of texts among numbers.
                    foreach (var part in known.Contains(cell.Value) ? [] : cell.Value.Split(file.EndsWith(".prefab", StringComparison.Ordinal) ? ['|'] : ['|', ',']))
                        if (SourceText().IsMatch(part) && !known.Contains(part))
                            yield return $"{file}({((IXmlLineInfo)cell).LineNumber}): \"{part}\" has no English yet";
    }

    [GeneratedRegex("[\\u3400-\\u9fff]")]
    private static partial Regex SourceText();
}
