using System.Text.RegularExpressions;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What only other editions, their scripts and their scenery use stands apart, so that the other folders show what this game runs on.</summary>
public sealed partial class EditionsTests
{
    [Fact]
    public void Nothing_of_this_game_needs_what_stands_apart()
    {
        var sources = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(sources.FullName, "src", "Game", "Editions"))) sources = sources.Parent!;
        var apart = Read("src/Game/Editions", "*.cs");
        // The gallery shows some of it, and tests prove it.
        var game = Read("src", "*.cs").Where(static file => !file.Key.Contains("/Editions/") && !file.Key.Contains("/Gallery/") && !file.Key.Contains("/obj/")).ToDictionary();
        // Layers and the like have names, too.
        var named = game.Values.Select(static text => Text().Replace(text, "")).Concat(Read("content", "*.prefab").Values).Concat(Read("content", "*.scene").Values)
            .SelectMany(static text => Word().Matches(Comment().Replace(text, "")).Select(static word => word.Value)).ToHashSet();
        var types = Names(Type(), game.Values);
        var members = Names(Member(), game.Values);
        // Of a type that stands in both places, what stands apart are members.
        var needed = apart.SelectMany(file => Names(Type(), [file.Value]).Any(types.Contains) ? Named(file, Member(), members) : Named(file, Type(), [.. types, .. members]));
        Assert.Equal([], needed);

        IEnumerable<string> Named(KeyValuePair<string, string> file, Regex kind, HashSet<string> everywhere) =>
            Names(kind, [file.Value]).Where(name => named.Contains(name) && !everywhere.Contains(name))
                .Select(name => $"{name} ({file.Key[(file.Key.IndexOf("Editions", StringComparison.Ordinal) + 9)..]})");

        static HashSet<string> Names(Regex kind, IEnumerable<string> texts) => [.. texts.SelectMany(text => kind.Matches(text).Select(static one => one.Groups[1].Value))];

        Dictionary<string, string> Read(string folder, string pattern) => Directory.GetFiles(Path.Combine(sources.FullName, folder), pattern, SearchOption.AllDirectories)
            .ToDictionary(static file => file.Replace('\\', '/'), File.ReadAllText);
    }

    [GeneratedRegex("^(?:public|internal) (?:static |sealed |abstract |partial |readonly |unsafe )*(?:class|struct|record struct|record|enum|interface) (\\w+)",
        RegexOptions.Multiline)]
    private static partial Regex Type();

    [GeneratedRegex("^    (?:public|internal|protected|private) (?!class |enum |const )[^=;({]*?(\\w+)(?:<\\w+>)?(?= \\{| =|\\(|;|\\r?$)", RegexOptions.Multiline)]
    private static partial Regex Member();

    [GeneratedRegex("\\w+")]
    private static partial Regex Word();

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    [GeneratedRegex("\"\\w+\"")]
    private static partial Regex Text();
}
