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
        var named = game.Values.Concat(Read("content", "*.prefab").Values).Concat(Read("content", "*.scene").Values)
            .SelectMany(static text => Word().Matches(Comment().Replace(text, "")).Select(static word => word.Value)).ToHashSet();
        var everywhere = game.Values.SelectMany(static text => Type().Matches(text).Select(static type => type.Groups[1].Value)).ToHashSet();
        var needed = apart.SelectMany(static file => Type().Matches(file.Value).Select(type => $"{type.Groups[1].Value} ({Path.GetFileName(file.Key)})"))
            .Where(type => type.Split(' ')[0] is var name && named.Contains(name) && !everywhere.Contains(name));
        Assert.Equal([], needed);

        Dictionary<string, string> Read(string folder, string pattern) => Directory.GetFiles(Path.Combine(sources.FullName, folder), pattern, SearchOption.AllDirectories)
            .ToDictionary(static file => file.Replace('\\', '/'), File.ReadAllText);
    }

    [GeneratedRegex("^(?:public|internal) (?:static |sealed |abstract |partial |readonly |unsafe )*(?:class|struct|record struct|record|enum|interface) (\\w+)", RegexOptions.Multiline)]
    private static partial Regex Type();

    [GeneratedRegex("\\w+")]
    private static partial Regex Word();

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();
}
