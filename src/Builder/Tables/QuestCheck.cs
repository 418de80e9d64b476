using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Reads the quests as client and realm will, and finds those that nobody gives, that send somebody to the wrong land, or that ask for another
/// number than they say.</summary>
internal sealed partial class QuestCheck(SourceFolder content, BuildReport report)
{
    private const string Table = "tables/SystemTasks.xml";

    /// <summary>What a quest can ask for: talk, defeat, bring, light a lamp, find a place.</summary>
    private static readonly HashSet<string> Goals = ["0", "1", "2", "8", "11"];

    private readonly Dictionary<string, HashSet<string>?> _lands = [];
    private readonly Dictionary<string, XElement> _villagers = RowsOf(content, "npcs"), _monsters = RowsOf(content, "Monsters"), _effects = RowsOf(content, "Decorations", "Code");

    public void Check()
    {
        var quests = content.Read(Table)?.Elements().ToList() ?? [];
        var byId = quests.DistinctBy(static quest => (string?)quest.Attribute("ID")).ToDictionary(static quest => (string?)quest.Attribute("ID") ?? "");
        foreach (var quest in quests)
        {
            if ((string?)quest.Attribute("NextTask") is { } next && byId.TryGetValue(next, out var follower)
                && (string?)follower.Attribute("PrevTask") is var before && before != (string?)quest.Attribute("ID"))
                Report(quest, $"NextTask is {next}, but {next} comes after {before ?? "none"}");
            CheckPlace(quest, byId);
            foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
                CheckGoal(quest, goal);
            CheckNumbers(quest);
        }
        CheckHomes();
    }

    /// <summary>Somebody gives it, and somebody takes it back.</summary>
    private void CheckPlace(XElement quest, Dictionary<string, XElement> byId)
    {
        var id = (string?)quest.Attribute("ID");
        var before = (string?)quest.Attribute("PrevTask") ?? "";
        if ((string?)quest.Attribute("TaskClass") is not (null or "0" or "1"))
            Report(quest, "TaskClass: a quest belongs to the story, 0, or stands beside it, 1");
        else if (before == id)
            Report(quest, "PrevTask: nobody has done a quest before it began");
        else if ((string?)quest.Attribute("TaskClass") == "0" && byId.TryGetValue(before, out var last))
        {
            if ((string?)last.Attribute("NextTask") != id)
                Report(quest, $"PrevTask: nobody gives {id}, for the NextTask of {before} is {(string?)last.Attribute("NextTask") ?? "none"}");
            else if (quest.Whole("ID") < last.Whole("ID"))
                Report(quest, $"ID: the numbers of the story rise, so {id} cannot follow {before}");
        }
        foreach (var column in (ReadOnlySpan<string>)["SourceNPC", "DestNPC"])
            if ((string?)quest.Attribute(column) is { } villager && _villagers.ContainsKey(villager) && HomeOf(villager) == null)
                Report(quest, $"{column}: {villager} stands on no map");
    }

    /// <summary>Monsters are where their rows say, for routes lead there.</summary>
    private void CheckHomes()
    {
        foreach (var (id, monster) in _monsters)
            if ((string?)monster.Attribute("MapCode") is { } home && Inhabitants(home)?.Contains(id) == false)
                report.Error(content.At("tables/Monsters.xml"), monster, HomeOf(id) is { } other
                    ? $"MapCode: {id} lives on the map {other}, not on {home}"
                    : $"MapCode: nobody meets {id}, for it has no row in maps/{home}.xml");
    }

    private string? HomeOf(string id) => content.Files("maps", "*.xml").Select(Path.GetFileNameWithoutExtension).FirstOrDefault(land => Inhabitants(land!)!.Contains(id));

    private void CheckGoal(XElement quest, string goal)
    {
        var kind = (string?)quest.Attribute("TargetType" + goal);
        var whom = (string?)quest.Attribute("TargetNPC" + goal);
        var land = (string?)quest.Attribute("TargetMapCode" + goal);
        if (kind != null && !Goals.Contains(kind))
            Report(quest, $"TargetType{goal}: a quest cannot ask for {kind}, but for {string.Join(", ", Goals)}");
        else if (whom != null && kind != "11" && land != null && Inhabitants(land)?.Contains(whom) == false)
            Report(quest, $"TargetMapCode{goal}: {whom} is not on the map {land}");
        else if (kind == "11" && string.IsNullOrEmpty((string?)quest.Attribute("TargetPos" + goal)))
            Report(quest, $"TargetPos{goal} is missing");
        // Without it a second goal counts as reached.
        else if (whom == null && kind != null && (kind, goal) != ("11", "1"))
            Report(quest, $"TargetNPC{goal} is missing");
        else if (whom != null && Unfit(kind, whom) is { } wanted)
            Report(quest, $"TargetNPC{goal}: {whom} is not {wanted}, as TargetType{goal} {kind} asks");
        else if (kind != null && Astray(quest, goal, kind) is { } astray)
            Report(quest, astray);
    }

    /// <summary>Why the player would be led somewhere else, or null.</summary>
    private static string? Astray(XElement quest, string goal, string kind) => (goal, (string?)quest.Attribute("TargetType1"), kind) switch
    {
        ("1", _, "0") when (string?)quest.Attribute("DestNPC") is { } ender && ender != (string?)quest.Attribute("TargetNPC1") =>
            $"TargetNPC1: the way leads to {ender}, who takes the quest back",
        ("1", _, _) => null,
        (_, null or "0", _) => "TargetType2: nobody is sent on after a talk",
        (_, "11", "11") => "TargetType2: the way leads to the first place, and a quest has only one",
        (_, _, "11") when (string?)quest.Attribute("TargetMapCode1") != (string?)quest.Attribute("TargetMapCode2") => "TargetMapCode2: the way leads to the map of the first goal",
        _ => null,
    };

    /// <summary>What somebody would have to be so that this can be done, or null.</summary>
    private string? Unfit(string? kind, string whom) => kind switch
    {
        "0" when !_villagers.ContainsKey(whom) => "a villager",
        "1" when !_monsters.TryGetValue(whom, out var foe) || foe.Whole("MonsterType") == (int)MonsterTypes.CaiJi => "a monster that fights",
        "2" when !_monsters.ContainsKey(whom) => "something to gather, or a monster that carries it",
        "8" when !_villagers.TryGetValue(whom, out var lamp) || string.IsNullOrEmpty((string?)lamp.Attribute("GatherCondition")) => "a lamp",
        "11" when whom != "0" && !_effects.ContainsKey(whom) => "an effect",
        _ => null,
    };

    /// <summary>What the tracker counts to must be what the player reads.</summary>
    private void CheckNumbers(XElement quest)
    {
        var asked = Number().Matches((string?)quest.Attribute("Description") ?? "").Select(static number => CellParser.ParseDouble(number.Value)).ToList();
        if (asked.Count == 0)
            return;
        var counts = new List<int>();
        foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
        {
            // Who talks or finds a place counts nothing: a number in such a text is an hour.
            if ((string?)(quest.Attribute("TargetType" + goal) ?? quest.Attribute("TargetType1")) is "0" or "11")
                continue;
            counts.Add(quest.Whole("TargetNum" + goal) ?? 1);
            if (counts[^1] > 1 && !asked.Contains(counts[^1]))
                Report(quest, $"TargetNum{goal} is {counts[^1]}, but the text says {string.Join(" and ", asked)}");
        }
        if (counts.Count > 0 && counts.TrueForAll(static count => count <= 1) && asked.Max() > 1)
            Report(quest, $"TargetNum1 is {counts[0]}, but the text says {string.Join(" and ", asked)}");
    }

    /// <summary>Who stands on a map; null for one that is not there.</summary>
    private HashSet<string>? Inhabitants(string land) => _lands.TryGetValue(land, out var known) ? known : _lands[land] = content.Read($"maps/{land}.xml") is not { } map
        ? null
        : [.. map.Descendants().Where(static thing => thing.Name.LocalName is "NPC" or "Monster").Select(static thing => (string?)thing.Attribute("Code") ?? "")];

    private static Dictionary<string, XElement> RowsOf(SourceFolder content, string table, string key = "ID") =>
        (content.Read($"tables/{table}.xml")?.Elements() ?? []).DistinctBy(row => (string?)row.Attribute(key)).ToDictionary(row => (string?)row.Attribute(key) ?? "");

    private void Report(XElement quest, string what) => report.Error(content.At(Table), quest, what);

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Number();
}
