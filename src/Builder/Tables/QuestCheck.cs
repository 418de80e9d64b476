/*
 * Compares each quest in tables/SystemTasks.xml with its neighbours in the story, with the NPCs,
 * monsters and effects it names, with the maps, and with its own description. Check is the entry:
 * for each quest it runs CheckOrder, CheckNpcs, CheckGoal for both goals and CheckNumbers, and at
 * the end it compares the monsters with their maps once. The rows of the other tables are loaded
 * on construction, whereas the objects of a map are read when first asked for and then kept in
 * _mapObjects. Contradictions go to the report, and the check continues with the next one.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Finds quests that no NPC gives, that lead to the wrong map, or whose description names another number than their
/// goal.</summary>
internal sealed partial class QuestCheck(SourceFolder content, BuildReport report)
{
    private const string TableFile = "tables/SystemTasks.xml";

    /// <summary>
    /// The values of TargetType1 and TargetType2. They are compared as text, so "01" is not the
    /// same as "1".
    /// </summary>
    private const string Talk = "0", Defeat = "1", Bring = "2", Light = "8", FindPlace = "11";

    private static readonly HashSet<string> GoalTypes = [Talk, Defeat, Bring, Light, FindPlace];

    /// <summary>The IDs of the NPCs and monsters on each map. Null if the map has no file.</summary>
    private readonly Dictionary<string, HashSet<string>?> _mapObjects = [];

    private readonly Dictionary<string, XElement> _npcs = GetRows(content, "npcs");
    private readonly Dictionary<string, XElement> _monsters = GetRows(content, "Monsters");
    private readonly Dictionary<string, XElement> _effects = GetRows(content, "Decorations", "Code");

    public void Check()
    {
        // Without the table there are no quests to check, but CheckMonsterMaps still runs, because
        // it needs only the monsters and the maps.
        var quests = content.Read(TableFile)?.Elements().ToList() ?? [];
        // ToDictionary throws on a repeated key, so of several quests with one ID only the first
        // can be looked up. The loop below still checks them all.
        var questsById = quests.DistinctBy(static quest => (string?)quest.Attribute("ID"))
            .ToDictionary(static quest => (string?)quest.Attribute("ID") ?? "");
        foreach (var quest in quests)
        {
            // If quest 10 has NextTask 11 while quest 11 has PrevTask 9, the error stands at quest
            // 10. A NextTask that is not in the table is passed over here.
            if ((string?)quest.Attribute("NextTask") is { } next && questsById.TryGetValue(next, out var follower)
                && (string?)follower.Attribute("PrevTask") is var previous && previous != (string?)quest.Attribute("ID"))
                Report(quest, $"NextTask is {next}, but PrevTask of {next} is {previous ?? "missing"}");
            CheckOrder(quest, questsById);
            CheckNpcs(quest);
            foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
                CheckGoal(quest, goal);
            CheckNumbers(quest);
        }
        CheckMonsterMaps();
    }

    /// <summary>
    /// Only main quests must be linked in both directions. A side quest may follow a quest whose
    /// NextTask leads elsewhere, and so gets no further check here.
    /// </summary>
    private void CheckOrder(XElement quest, Dictionary<string, XElement> questsById)
    {
        const string mainQuest = "0", sideQuest = "1";
        var id = (string?)quest.Attribute("ID");
        var previousId = (string?)quest.Attribute("PrevTask") ?? "";
        var type = (string?)quest.Attribute("TaskClass");
        if (type is not (null or mainQuest or sideQuest))
            Report(quest, $"TaskClass is {type}, expected {mainQuest} (main quest) or {sideQuest} (side quest)");
        else if (previousId == id)
            Report(quest, "PrevTask is the quest itself");
        else if (type == mainQuest && questsById.TryGetValue(previousId, out var previous))
        {
            // If main quest 12 has PrevTask 10, then quest 10 must have NextTask 12. The IDs are
            // compared only once the link is right, and a missing number makes that comparison
            // false, so it gives no error.
            if ((string?)previous.Attribute("NextTask") is var next && next != id)
                Report(quest, $"PrevTask is {previousId}, but NextTask of {previousId} is {next ?? "missing"}");
            else if (quest.FindInt("ID") < previous.FindInt("ID"))
                Report(quest, $"ID must be higher than {previousId}, because the IDs of main quests are in the order of the story");
        }
    }

    /// <summary>Checks that the NPCs who give the quest and take it back are on a map.</summary>
    private void CheckNpcs(XElement quest)
    {
        // An ID that is not in the table of NPCs is skipped: this looks only for known NPCs that
        // stand nowhere.
        foreach (var column in (ReadOnlySpan<string>)["SourceNPC", "DestNPC"])
            if ((string?)quest.Attribute(column) is { } npc && _npcs.ContainsKey(npc) && FindMapWith(npc) == null)
                Report(quest, $"{column}: NPC {npc} is on no map");
    }

    /// <summary>The route to a monster leads to the map that the table names, so the monster must be on this map.</summary>
    private void CheckMonsterMaps()
    {
        // GetMapObjects returns null for a map without a file, and null is not false, so such a
        // monster is passed over. The other maps are searched only after a mismatch, to name the
        // right one in the message.
        foreach (var (id, monster) in _monsters)
            if ((string?)monster.Attribute("MapCode") is { } map && GetMapObjects(map)?.Contains(id) == false)
                report.Error(content.GetPath("tables/Monsters.xml"), monster, FindMapWith(id) is { } actualMap
                    ? $"MapCode is {map}, but the monster is on map {actualMap}"
                    : $"MapCode is {map}, but maps/{map}.xml has no row with the monster");
    }

    /// <summary>
    /// Returns the first map that has the ID, or null. The names come from files that exist, so
    /// each map has a set. The search stops at the first hit, and what it has read stays in the
    /// cache.
    /// </summary>
    private string? FindMapWith(string id) => content.GetFiles("maps", "*.xml").Select(Path.GetFileNameWithoutExtension)
        .FirstOrDefault(map => GetMapObjects(map!)!.Contains(id));

    /// <param name="goal">"1" or "2", as at the end of the column names.</param>
    private void CheckGoal(XElement quest, string goal)
    {
        // The branches below exclude each other, so a goal gets at most one error. Their order
        // matters: the type is tested first because the later branches rely on it, and the route
        // is judged last, when type and target fit each other.
        var type = (string?)quest.Attribute("TargetType" + goal);
        var target = (string?)quest.Attribute("TargetNPC" + goal);
        var map = (string?)quest.Attribute("TargetMapCode" + goal);
        // A place as the first goal may do without a target. As the second goal it needs one, like
        // every other type.
        var isFirstPlace = type == FindPlace && goal == "1";
        if (type != null && !GoalTypes.Contains(type))
            Report(quest, $"TargetType{goal} is {type}, expected one of {string.Join(", ", GoalTypes)}");
        else if (target != null && type != FindPlace && map != null && GetMapObjects(map)?.Contains(target) == false)
            Report(quest, $"TargetMapCode{goal}: {target} is not on map {map}");
        else if (type == FindPlace && string.IsNullOrEmpty((string?)quest.Attribute("TargetPos" + goal)))
            Report(quest, $"TargetPos{goal} is missing");
        // Without a target the second goal counts as reached.
        else if (target == null && type != null && !isFirstPlace)
            Report(quest, $"TargetNPC{goal} is missing");
        else if (target != null && FindExpectedTarget(type, target) is { } expected)
            Report(quest, $"TargetNPC{goal} is {target}, but TargetType{goal} {type} needs {expected}");
        else if (type != null && FindRouteError(quest, goal, type) is { } error)
            Report(quest, error);
    }

    /// <summary>Returns why the route would lead the player to a wrong place, or null.</summary>
    private static string? FindRouteError(XElement quest, string goal, string type)
    {
        // For the first goal only a talk can mislead: its target must be the NPC in DestNPC, if
        // the quest has one.
        if (goal == "1")
            return type == Talk && (string?)quest.Attribute("DestNPC") is { } ender && ender != (string?)quest.Attribute("TargetNPC1")
                ? $"TargetNPC1: the route would lead to {ender}, because that NPC ends the quest"
                : null;
        // From here on it is the second goal. It needs a first goal that is not a talk. If it is a
        // place, the first goal must not be one as well, and both must name the same map, where
        // two missing map codes count as equal.
        var firstType = (string?)quest.Attribute("TargetType1");
        if (firstType is null or Talk)
            return "TargetType2: a quest cannot have a second goal after a talk";
        if (type != FindPlace)
            return null;
        if (firstType == FindPlace)
            return "TargetType2: a quest can have only one place to find";
        return (string?)quest.Attribute("TargetMapCode1") != (string?)quest.Attribute("TargetMapCode2")
            ? "TargetMapCode2 must be the map of the first goal"
            : null;
    }

    /// <summary>Returns null if the target fits the type of the goal, otherwise a description of a fitting target.</summary>
    private string? FindExpectedTarget(string? type, string target) => type switch
    {
        Talk when !_npcs.ContainsKey(target) => "an NPC",
        Defeat when !_monsters.TryGetValue(target, out var monster) || monster.FindInt("MonsterType") == (int)MonsterTypes.CaiJi =>
            "a monster that fights",
        Bring when !_monsters.ContainsKey(target) => "a plant, or a monster that drops the item",
        Light when !_npcs.TryGetValue(target, out var lamp) || string.IsNullOrEmpty((string?)lamp.Attribute("GatherCondition")) => "a lamp",
        FindPlace when target != "0" && !_effects.ContainsKey(target) => "an effect",
        _ => null,
    };

    /// <summary>The description must name the number to which the quest tracker counts.</summary>
    private void CheckNumbers(XElement quest)
    {
        // "Defeat 10 wolves and 5 bears" gives 10 and 5. A description without digits is not
        // checked at all.
        var describedNumbers = Number().Matches((string?)quest.Attribute("Description") ?? "")
            .Select(static number => CellParser.ParseDouble(number.Value)).ToList();
        if (describedNumbers.Count == 0)
            return;
        var description = string.Join(" and ", describedNumbers);
        var counts = new List<int>();
        foreach (var goal in (ReadOnlySpan<string>)["1", "2"])
        {
            // Talks and places are not counted. A number in their description is a time of day.
            if ((string?)(quest.Attribute("TargetType" + goal) ?? quest.Attribute("TargetType1")) is Talk or FindPlace)
                continue;
            // A missing number means 1. If the second goal has no type, the type of the first
            // stands in for it above, so a quest with one goal of 10 ends with the counts 10 and
            // 1.
            var count = quest.FindInt("TargetNum" + goal) ?? 1;
            counts.Add(count);
            if (count > 1 && !describedNumbers.Contains(count))
                Report(quest, $"TargetNum{goal} is {count}, but the description says {description}");
        }
        // The opposite case: no goal counts beyond 1, yet the description names a higher number,
        // as when it says 5 and TargetNum1 is missing. If some count is above 1, the loop has
        // already compared it.
        if (counts.Count > 0 && counts.TrueForAll(static count => count <= 1) && describedNumbers.Max() > 1)
            Report(quest, $"TargetNum1 is {counts[0]}, but the description says {description}");
    }

    /// <summary>
    /// NPCs and monsters share one set, so a hit does not tell which of them was found. The null of
    /// a missing file is kept too, so that file is not asked for again.
    /// </summary>
    private HashSet<string>? GetMapObjects(string map)
    {
        if (_mapObjects.TryGetValue(map, out var known))
            return known;
        return _mapObjects[map] = content.Read($"maps/{map}.xml")?.Descendants()
            .Where(static element => element.Name.LocalName is "NPC" or "Monster")
            .Select(static element => (string?)element.Attribute("Code") ?? "").ToHashSet();
    }

    /// <summary>
    /// Gives the rows of a table by their key, or nothing if the table is missing. Of rows with the
    /// same key the first one counts, because ToDictionary would throw on the second.
    /// </summary>
    private static Dictionary<string, XElement> GetRows(SourceFolder content, string table, string key = "ID") =>
        (content.Read($"tables/{table}.xml")?.Elements() ?? []).DistinctBy(row => (string?)row.Attribute(key))
            .ToDictionary(row => (string?)row.Attribute(key) ?? "");

    private void Report(XElement quest, string message) => report.Error(content.GetPath(TableFile), quest, message);

    /// <summary>
    /// Matches runs of the digits 0 to 9 only, whereas \d would also accept the digits of other
    /// scripts. Signs and points are not part of a match, so "3.5" gives 3 and 5.
    /// </summary>
    [GeneratedRegex("[0-9]+")]
    private static partial Regex Number();
}
