using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Reads the quests as client and realm will, and finds those that send somebody to the wrong land, ask for another number than they say, or
/// follow no other.</summary>
internal sealed partial class QuestCheck(SourceFolder content, BuildReport report)
{
    private const string Table = "tables/SystemTasks.xml";

    /// <summary>What a quest can ask for: talk, defeat, bring, light a lamp, find a place.</summary>
    private static readonly HashSet<string> Goals = ["0", "1", "2", "8", "11"];

    private readonly Dictionary<string, HashSet<string>?> _lands = [];

    public void Check()
    {
        var quests = content.Read(Table)?.Elements().ToList() ?? [];
        var byId = quests.DistinctBy(static quest => (string?)quest.Attribute("ID")).ToDictionary(static quest => (string?)quest.Attribute("ID") ?? "");
        foreach (var quest in quests)
        {
            if ((string?)quest.Attribute("NextTask") is { } next && byId.TryGetValue(next, out var follower) && (string?)follower.Attribute("PrevTask") is var before && before != (string?)quest.Attribute("ID"))
                Report(quest, $"NextTask is {next}, but {next} comes after {before ?? "none"}");
            foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
                CheckGoal(quest, goal);
            CheckNumbers(quest);
        }
        foreach (var monster in content.Read("tables/Monsters.xml")?.Elements() ?? [])
            if ((string?)monster.Attribute("MapCode") is { } home && (string?)monster.Attribute("ID") is { } id && Inhabitants(home)?.Contains(id) == false
                && content.Files("maps", "*.xml").Select(Path.GetFileNameWithoutExtension).FirstOrDefault(land => Inhabitants(land!)!.Contains(id)) is { } other)
                report.Error(content.At("tables/Monsters.xml"), monster, $"MapCode: {id} lives on the map {other}, not on {home}");
    }

    private void CheckGoal(XElement quest, string goal)
    {
        var (kind, whom, land) = ((string?)quest.Attribute("TargetType" + goal), (string?)quest.Attribute("TargetNPC" + goal), (string?)quest.Attribute("TargetMapCode" + goal));
        if (kind != null && !Goals.Contains(kind))
            Report(quest, $"TargetType{goal}: a quest cannot ask for {kind}, but for {string.Join(", ", Goals)}");
        else if (whom != null && kind != "11" && land != null && Inhabitants(land)?.Contains(whom) == false)
            Report(quest, $"TargetMapCode{goal}: {whom} is not on the map {land}");
    }

    /// <summary>What the tracker counts to must be what the player reads.</summary>
    private void CheckNumbers(XElement quest)
    {
        var asked = Number().Matches((string?)quest.Attribute("Description") ?? "").Select(static number => int.Parse(number.Value, CultureInfo.InvariantCulture)).ToList();
        foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
            if (asked.Count > 0 && (int?)quest.Attribute("TargetNum" + goal) is > 1 and var count && !asked.Contains(count))
                Report(quest, $"TargetNum{goal} is {count}, but the text says {string.Join(" and ", asked)}");
    }

    /// <summary>Who stands on a map; null for one that is not there.</summary>
    private HashSet<string>? Inhabitants(string land) => _lands.TryGetValue(land, out var known) ? known : _lands[land] = content.Read($"maps/{land}.xml") is not { } map
        ? null
        : [.. map.Descendants().Where(static thing => thing.Name.LocalName is "NPC" or "Monster").Select(static thing => (string?)thing.Attribute("Code") ?? "")];

    private void Report(XElement quest, string what) => report.Error(content.At(Table), quest, what);

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Number();
}
