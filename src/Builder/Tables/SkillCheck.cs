using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Game;
using Dawnmere.Protocol;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Reads what heroes learn and monsters do as the realm will, and finds what would never begin, reach nobody or do nothing.</summary>
internal sealed partial class SkillCheck(SourceFolder content, BuildReport report)
{
    /// <summary>What the realm can do in "MagicScripts", and how many numbers each takes: it passes over everything else.</summary>
    private static readonly Dictionary<string, int>
        Deeds = new() { ["Hit"] = 1, ["Hold"] = 1, ["Heal"] = 1, ["Buff"] = 3, ["TeamBuff"] = 3, ["Provoke"] = 1 },
        Tricks = AbilityKeyword.All.ToDictionary(static word => word.Key, static word => word.Value.ParameterCount),
        Areas = new() { ["ROUNDSCAN"] = 1, ["FRONT_SECTOR"] = 1 };

    /// <summary>Centimetres between a monster's snout and whom it strikes: it stands no nearer.</summary>
    private const int Gap = 130;

    /// <summary>Centimetres by which a circle may be drawn too large or small.</summary>
    private const int Unseen = 10;

    /// <summary>"AutouUseType" of what the hero casts by himself at one enemy, and where many stand.</summary>
    private const string AtOne = "1", AtMany = "2";

    /// <summary>Nobody sees faster what comes.</summary>
    private const int ShortestWarning = 1000;

    private readonly List<XElement> _skills = [.. content.Read("tables/Magics.xml")?.Elements() ?? []], _lessons = [.. content.Read("tables/MagicsLevel.xml")?.Elements() ?? []];

    private readonly ModelList _hero = new(content.At("models/characters/man.glb"));

    public void Check()
    {
        foreach (var skill in _skills)
        {
            var isTrick = Text(skill, "ToOcuupation") == "9";
            CheckCalls(skill, "MagicScripts", isTrick ? Tricks : Deeds, isTrick ? "a monster cannot" : "a hero cannot");
            CheckCalls(skill, "ScanType", Areas, "an area cannot be");
            if (isTrick) CheckTrick(skill);
            else
            {
                CheckMove(skill);
                CheckAim(skill);
            }
        }
        CheckLessons();
        CheckCharges();
        CheckChoice();
        CheckBlessings();
        CheckMonsters();
    }

    private void CheckCalls(XElement skill, string column, Dictionary<string, int> known, string who)
    {
        var cell = Text(skill, column);
        if (!Calls().IsMatch(cell))
        {
            Report("Magics", skill, $"{column}: \"{cell}\" is not \"Word(number)\" joined by |");
            return;
        }
        foreach (Match call in Call().Matches(cell))
        {
            var name = call.Groups[1].Value;
            var numbers = call.Groups[2].Value.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (!known.TryGetValue(name, out var count))
                Report("Magics", skill, $"{column}: {who} \"{name}\", but {string.Join(", ", known.Keys)}");
            else if (numbers.Length != count)
                Report("Magics", skill, $"{column}: {name} has {numbers.Length} numbers in its brackets instead of {count}");
            else if (name == AbilityKeyword.FollowUp.Name && !_skills.Exists(other => Text(other, "ID") == numbers[0] && Text(other, "ToOcuupation") == "9"))
                Report("Magics", skill, $"{column}: {name}: Magics has no trick {numbers[0]}");
            else if (name == AbilityKeyword.Summon.Name && content.Read("tables/Monsters.xml")?.Elements().Any(other => Text(other, "ID") == numbers[0]) != true)
                Report("Magics", skill, $"{column}: {name}: Monsters has no {numbers[0]}");
        }
    }

    /// <summary>It must reach whom it is for, and leave time to step aside.</summary>
    private void CheckTrick(XElement trick)
    {
        var radius = Radius(trick);
        if (radius > 0 && Text(trick, "TargetPos") == "1" && Number(trick, "AttackDistance") > radius && AbilityKeyword.HitsSingleCircle(Text(trick, "MagicScripts")))
            Report("Magics", trick, $"AttackDistance: from {Number(trick, "AttackDistance")} it strikes nobody, for its circle ends at {radius}");
        foreach (var column in (ReadOnlySpan<string>)["DamageDelay", "CDTime"])
            if (trick.Attribute(column) != null && Number(trick, column) < ShortestWarning)
                Report("Magics", trick, $"{column}: a trick takes {ShortestWarning} ms or more");
    }

    private void CheckMove(XElement skill)
    {
        if (Text(skill, "SkillAction") is { Length: > 0 } move && !_hero.Text.Contains($"_T_{move}\"", StringComparison.Ordinal))
            Report("Magics", skill, $"SkillAction: heroes have no movement \"{move}\"");
    }

    /// <summary>While its key is held, a circle shows where a skill will strike.</summary>
    private void CheckAim(XElement skill)
    {
        const string round = "2", place = "3";
        var kind = Text(skill, "TouchType");
        if (kind == round && Text(skill, "TargetPos") != "1")
            Report("Magics", skill, "TargetPos: its key shows a circle around the hero (TouchType 2), so it strikes there, which is 1");
        var shown = kind switch { round => SizeOf("SkillAngleInfo") * Number(skill, "AttackDistance"), place => SizeOf("SkillHandleInfo") * 100, _ => 0 };
        if (shown > 0 && Radius(skill) is > 0 and var radius && Math.Abs(shown - radius) > Unseen)
            Report("Magics", skill, $"ScanType: it strikes {radius} around, but its key shows {shown:0}");

        double SizeOf(string column) => CellParser.ParseDouble(Text(skill, column).Split(',')[^1]);
    }

    /// <summary>What a player can learn must say who, when and for how much. Skills of monsters are for no class.</summary>
    private void CheckLessons()
    {
        var lessons = _lessons.ToLookup(static row => Text(row, "SkillID"));
        foreach (var skill in _skills)
            if (Text(skill, "ToOcuupation") is "-1" or "0" or "1" or "2" or "3" && Text(skill, "ID") is var id)
            {
                if (!lessons.Contains(id))
                    Report("Magics", skill, $"players can learn the skill {id}, but no row of MagicsLevel says when (ToOcuupation 9 is for monsters)");
                foreach (var lesson in lessons[id])
                    if (Text(lesson, "SkillType") != Text(skill, "SkillType"))
                        Report("MagicsLevel", lesson, $"SkillType: {id} has the type {Text(skill, "SkillType")} in Magics");
                    else if (Number(skill, "ToOcuupation") is >= 0 and var hero && ((int)Number(lesson, "ToOcuupation") & 1 << (int)hero) == 0)
                        Report("MagicsLevel", lesson, $"ToOcuupation: {id} is for the class {hero} in Magics, which is {1 << (int)hero} here");
                    else if (Number(lesson, "Level") is > 1 and var level
                        && !_lessons.Exists(other => Text(other, "SkillType") == Text(lesson, "SkillType") && Number(other, "Level") == level - 1))
                        Report("MagicsLevel", lesson, $"Level: nobody comes to {level}, for there is no {level - 1}");
            }
    }

    /// <summary>Each level of a skill is a skill of its own: one that is not listed would strike from afar.</summary>
    private void CheckCharges()
    {
        foreach (var row in content.Read("tables/SystemParams.xml")?.Elements() ?? [])
            if (Text(row, "Name") == "WeiYiSkill" && Text(row, "Value").Split(',') is var charges)
                foreach (var levels in _skills.GroupBy(static skill => Text(skill, "SkillType"), static skill => Text(skill, "ID")))
                    if (levels.Intersect(charges).Any() && levels.Except(charges).ToList() is { Count: > 0 } missing)
                        Report("SystemParams", row, $"WeiYiSkill: {string.Join(", ", missing)} is missing, another level of the same skill");
    }

    /// <summary>Who fights by himself chooses from a list of his class, the best first. What is not there has a switch in the window of skills that does nothing.</summary>
    private void CheckChoice()
    {
        const string list = "SheZhiMagic";
        if (content.Read("tables/SystemParams.xml")?.Elements().FirstOrDefault(static row => Text(row, "Name") == list) is not { } row)
            return;
        var chosen = Text(row, "Value").Split('|');
        foreach (var skill in _skills.DistinctBy(static skill => Text(skill, "SkillType")))
            if (Text(skill, "AutouUseType") is AtOne or AtMany && (int)Number(skill, "ToOcuupation") is var hero
                && hero >= 0 && hero < chosen.Length && !chosen[hero].Split(',').Contains(Text(skill, "SkillType")))
                Report("SystemParams", row, $"{list}: the class {hero} never casts {Text(skill, "SkillType")} by itself, for it is not in its list (else its AutouUseType is 4)");
    }

    /// <summary>What a skill leaves on somebody looks alike wherever it is told, and what is for a whole team glows on each class.</summary>
    private void CheckBlessings()
    {
        var states = content.Read("tables/Buffer.xml")?.Elements().ToDictionary(static row => Text(row, "ID")) ?? [];
        foreach (var skill in _skills)
            foreach (Match call in Call().Matches(Text(skill, "MagicScripts")))
                if (call.Groups[1].Value is not ("Buff" or "TeamBuff") || call.Groups[2].Value.Split(',') is not [_, _, var state])
                    continue;
                else if (!states.TryGetValue(state, out var row))
                    Report("Magics", skill, $"MagicScripts: Buffer has no state {state}");
                else if (Number(skill, "DelayDecoration") is > 0 and var look && Number(row, "DecorationsCode") != look)
                    Report("Buffer", row, $"DecorationsCode: {Text(skill, "ID")} shows it as {look}");
                else if (call.Groups[1].Value == "TeamBuff" && Global.GetBuffSkillId((BufferItemTypes)(int)CellParser.ParseDouble(state)) != (int)Number(skill, "SkillType"))
                {
                    var shared = Enum.GetValues<BufferItemTypes>().Where(static one => Global.GetBuffSkillId(one) > 0).Select(static one => (int)one);
                    Report("Magics", skill, $"MagicScripts: the state {state} shows on one class alone; for a whole team there are {string.Join(" and ", shared)}");
                }
    }

    /// <summary>A trick that begins only nearer than its monster ever stands is never seen.</summary>
    private void CheckMonsters()
    {
        foreach (var monster in content.Read("tables/Monsters.xml")?.Elements() ?? [])
            foreach (var trick in _skills.Where(skill => Text(monster, "SkillIDs").Split(',').Contains(Text(skill, "ID"))))
                if (Text(trick, "ToOcuupation") != "9")
                    Report("Monsters", monster, $"SkillIDs: {Text(trick, "ID")} is for heroes: a trick has ToOcuupation 9");
                else if (Text(monster, "CollideSize").Split(',') is [_, _, var length] && Gap + (int)(CellParser.ParseDouble(length) * 50) is var distance
                    && Number(trick, "AttackDistance") < distance)
                    Report("Monsters", monster, $"SkillIDs: {Text(trick, "ID")} never begins: its AttackDistance is less than the {distance} from which this monster fights");
                else if (Radius(trick) == 0)
                    Report("Monsters", monster, $"SkillIDs: {Text(trick, "ID")} strikes nobody: its ScanType names no circle, such as ROUNDSCAN(250)");
    }

    private static int Radius(XElement skill) => Call().Match(Text(skill, "ScanType")) is { Success: true } area && area.Groups[1].Value == "ROUNDSCAN"
        ? (int)CellParser.ParseDouble(area.Groups[2].Value) : 0;

    private static string Text(XElement row, string column) => (string?)row.Attribute(column) ?? "";

    private static double Number(XElement row, string column) => CellParser.ParseDouble(Text(row, column));

    private void Report(string table, XElement row, string what) => report.Error(content.At($"tables/{table}.xml"), row, what);

    /// <summary>A word and its numbers: "Call(104,2)".</summary>
    [GeneratedRegex(@"(\w+)\(([^)]*)\)")]
    private static partial Regex Call();

    [GeneratedRegex(@"^(\w+\((-?[\d.]+(,-?[\d.]+)*)?\)(\||$))*$")]
    private static partial Regex Calls();
}
