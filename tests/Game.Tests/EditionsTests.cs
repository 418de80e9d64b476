using System.Text.RegularExpressions;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Checks the border between this game and the code that only other editions, their scripts and their scenery use (the folders
/// called Editions).</summary>
public sealed partial class EditionsTests
{
    private static readonly string Root = FindRoot();
    private static readonly Dictionary<string, string> Sources = Read("src", "*.cs");

    // Without the gallery: it shows some types of other editions, which does not count as use by the game.
    private static readonly Dictionary<string, string> OwnSources =
        Sources.Where(static file => !file.Key.Contains("/Editions/") && !file.Key.Contains("/Gallery/")).ToDictionary();

    private static readonly Dictionary<string, string> Templates =
        Read("content", "*.prefab").Concat(Read("content", "*.scene")).ToDictionary();

    [Fact]
    public void Game_uses_nothing_from_the_Editions_folders()
    {
        // Strings do not count: names in them are those of layers or other data.
        var usedWords = OwnSources.Values.Select(static text => Literal().Replace(text, "")).Concat(Templates.Values)
            .SelectMany(WordsOf).ToHashSet();
        var ownTypes = NamesIn(Type(), OwnSources.Values);
        var ownMembers = NamesIn(Member(), OwnSources.Values);
        HashSet<string> ownNames = [.. ownTypes, .. ownMembers];
        var used = new List<string>();
        foreach (var (path, text) in Sources.Where(static file => file.Key.Contains("src/Game/Editions/")))
        {
            // If the class also has a part in the game, only the members of this part belong to other editions.
            var isPartOfOwnType = NamesIn(Type(), [text]).Any(ownTypes.Contains);
            var names = isPartOfOwnType ? NamesIn(Member(), [text]).Except(ownMembers) : NamesIn(Type(), [text]).Except(ownNames);
            used.AddRange(names.Where(usedWords.Contains).Select(name => $"{name} ({path})"));
        }

        Assert.Equal([], used);
    }

    [Fact]
    public void Game_uses_every_table_outside_the_Editions_folders()
    {
        static bool IsTable(string path) => path.Contains("src/Game/Config/");
        var unused = OwnSources.Where(static file => IsTable(file.Key)).ToDictionary();
        var newlyUsed = OwnSources.Where(static file => !IsTable(file.Key)).Concat(Templates).ToDictionary();
        // A table that only another table uses counts as used if the other one is used.
        while (newlyUsed.Count > 0)
        {
            var words = newlyUsed.Values.Select(static text => Literal().Replace(text, "")).SelectMany(WordsOf).ToHashSet();
            newlyUsed = unused.Where(file => NamesIn(Type(), [file.Value]).Overlaps(words)).ToDictionary();
            foreach (var path in newlyUsed.Keys) unused.Remove(path);
        }

        Assert.Equal([], unused.Keys);
    }

    private static string FindRoot()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "src", "Game", "Editions"))) folder = folder.Parent!;
        return folder.FullName;
    }

    private static Dictionary<string, string> Read(string folder, string pattern) =>
        Directory.GetFiles(Path.Combine(Root, folder), pattern, SearchOption.AllDirectories)
            .Select(static path => path.Replace('\\', '/'))
            .Where(static path => !path.Contains("/obj/"))
            .ToDictionary(static path => path, File.ReadAllText);

    private static HashSet<string> NamesIn(Regex declaration, IEnumerable<string> texts) =>
        [.. texts.SelectMany(text => declaration.Matches(text).Select(static match => match.Groups[1].Value))];

    private static IEnumerable<string> WordsOf(string text) =>
        Word().Matches(Comment().Replace(text, "")).Select(static word => word.Value);

    [GeneratedRegex("^(?:public|internal) (?:static |sealed |abstract |partial |readonly |unsafe )*"
        + "(?:class|struct|record struct|record|enum|interface) (\\w+)", RegexOptions.Multiline)]
    private static partial Regex Type();

    [GeneratedRegex("^    (?:public|internal|protected|private) (?!class |enum |const )[^=;({]*?(\\w+)(?:<\\w+>)?(?= \\{| =|\\(|;|\\r?$)",
        RegexOptions.Multiline)]
    private static partial Regex Member();

    [GeneratedRegex("\\w+")]
    private static partial Regex Word();

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    [GeneratedRegex("\"\\w+\"")]
    private static partial Regex Literal();
}
