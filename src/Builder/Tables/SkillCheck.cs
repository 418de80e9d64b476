using System.Text.RegularExpressions;
using System.Xml.Linq;
using Dawnmere.Game;
using Dawnmere.Protocol;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Finds skills of heroes and abilities of monsters that would never be used, hit nothing or have no effect.</summary>
internal sealed partial class SkillCheck(SourceFolder content, BuildReport report)
{
    /// <summary>The keywords that the server knows in "MagicScripts", with the number of their parameters. It ignores unknown
    /// ones.</summary>
    private static readonly Dictionary<string, int> HeroKeywords =
        new() { ["Hit"] = 1, ["Hold"] = 1, ["Heal"] = 1, ["Buff"] = 3, ["TeamBuff"] = 3, ["Provoke"] = 1 };

    private static readonly Dictionary<string, int> MonsterKeywords =
        AbilityKeyword.All.ToDictionary(static word => word.Key, static word => word.Value.ParameterCount);

    private static readonly Dictionary<string, int> AreaShapes = new() { [Circle] = 1, ["FRONT_SECTOR"] = 1 };

    private const string Circle = "ROUNDSCAN";

    /// <summary>"ToOcuupation" of an ability for monsters.</summary>
    private const string ForMonsters = "9";

    /// <summary>"TargetPos" of a skill whose area is around the caster.</summary>
    private const string AroundCaster = "1";

    /// <summary>"AutouUseType" of skills that auto-fight uses, on one enemy or on several.</summary>
    private const string AutoUseOnOne = "1", AutoUseOnGroup = "2";

    /// <summary>Distance in cm between the front of a fighting monster and its target.</summary>
    private const int TargetGap = 130;

    /// <summary>The aim may differ from the area that the skill hits by this radius, in cm.</summary>
    private const int AimTolerance = 10;

    /// <summary>The minimum time of a telegraph, in ms, so that players can react.</summary>
    private const int MinTelegraphTime = 1000;

    private readonly List<XElement> _skills = [.. content.Read("tables/Magics.xml")?.Elements() ?? []];
    private readonly List<XElement> _ranks = [.. content.Read("tables/MagicsLevel.xml")?.Elements() ?? []];
    private readonly ModelInfo _heroModel = new(content.GetPath("models/characters/man.glb"));

    public void Check()
    {
        foreach (var skill in _skills)
        {
            var isAbility = GetText(skill, "ToOcuupation") == ForMonsters;
            CheckKeywords(skill, "MagicScripts", isAbility ? MonsterKeywords : HeroKeywords);
            CheckKeywords(skill, "ScanType", AreaShapes);
            if (isAbility)
                CheckAbility(skill);
            else
            {
                CheckAnimation(skill);
                CheckAim(skill);
            }
        }
        CheckRanks();
        CheckChargeList();
        CheckAutoUseList();
        CheckBuffs();
        CheckMonsters();
    }

    private void CheckKeywords(XElement skill, string column, Dictionary<string, int> parameterCounts)
    {
        var cell = GetText(skill, column);
        if (!KeywordList().IsMatch(cell))
        {
            Report("Magics", skill, $"{column}: \"{cell}\" is not a list \"Keyword(number)|Keyword(number)\"");
            return;
        }
        foreach (Match match in Keyword().Matches(cell))
        {
            var name = match.Groups[1].Value;
            var parameters = match.Groups[2].Value.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (!parameterCounts.TryGetValue(name, out var count))
                Report("Magics", skill, $"{column}: unknown keyword \"{name}\", expected one of {string.Join(", ", parameterCounts.Keys)}");
            else if (parameters.Length != count)
                Report("Magics", skill, $"{column}: {name} has {parameters.Length} parameters, expected {count}");
            else if (name == AbilityKeyword.FollowUp.Name && !IsAbility(parameters[0]))
                Report("Magics", skill, $"{column}: {name}: Magics has no monster ability {parameters[0]}");
            else if (name == AbilityKeyword.Summon.Name && !HasMonster(parameters[0]))
                Report("Magics", skill, $"{column}: {name}: Monsters has no {parameters[0]}");
        }

        bool IsAbility(string id) => _skills.Exists(other => GetText(other, "ID") == id && GetText(other, "ToOcuupation") == ForMonsters);

        bool HasMonster(string id) => content.Read("tables/Monsters.xml")?.Elements().Any(monster => GetText(monster, "ID") == id) == true;
    }

    /// <summary>An ability must be able to hit its target, and must leave time to evade it.</summary>
    private void CheckAbility(XElement ability)
    {
        var radius = GetRadius(ability);
        var range = GetNumber(ability, "AttackDistance");
        if (radius > 0 && GetText(ability, "TargetPos") == AroundCaster && range > radius
            && AbilityKeyword.HitsSingleCircle(GetText(ability, "MagicScripts")))
            Report("Magics", ability, $"AttackDistance is {range}, but the ability only hits up to {radius} cm from the monster");
        foreach (var column in (ReadOnlySpan<string>)["DamageDelay", "CDTime"])
            if (ability.Attribute(column) != null && GetNumber(ability, column) < MinTelegraphTime)
                Report("Magics", ability, $"{column} must be at least {MinTelegraphTime} ms");
    }

    private void CheckAnimation(XElement skill)
    {
        if (GetText(skill, "SkillAction") is { Length: > 0 } name && !_heroModel.Text.Contains($"_T_{name}\"", StringComparison.Ordinal))
            Report("Magics", skill, $"SkillAction: heroes have no animation \"{name}\"");
    }

    /// <summary>The circle that is shown while the player aims must have the size of the area that the skill hits.</summary>
    private void CheckAim(XElement skill)
    {
        const string circleAroundHero = "2", circleAtPointer = "3";
        var aim = GetText(skill, "TouchType");
        if (aim == circleAroundHero && GetText(skill, "TargetPos") != AroundCaster)
            Report("Magics", skill, $"TargetPos must be {AroundCaster}, because the aim is a circle around the hero (TouchType {aim})");
        var aimRadius = aim switch
        {
            circleAroundHero => GetAimSize("SkillAngleInfo") * GetNumber(skill, "AttackDistance"),
            circleAtPointer => GetAimSize("SkillHandleInfo") * 100,
            _ => 0,
        };
        var radius = GetRadius(skill);
        if (aimRadius > 0 && radius > 0 && Math.Abs(aimRadius - radius) > AimTolerance)
            Report("Magics", skill, $"ScanType: the skill has a radius of {radius}, but its aim shows {aimRadius:0}");

        // The column contains several values, and the last one is the size.
        double GetAimSize(string column) => CellParser.ParseDouble(GetText(skill, column).Split(',')[^1]);
    }

    /// <summary>Every skill for players needs a row that says when it can be learned. Its ranks must be complete.</summary>
    private void CheckRanks()
    {
        var ranks = _ranks.ToLookup(static rank => GetText(rank, "SkillID"));
        foreach (var skill in _skills.Where(static skill => GetText(skill, "ToOcuupation") is "-1" or "0" or "1" or "2" or "3"))
        {
            var id = GetText(skill, "ID");
            if (!ranks.Contains(id))
                Report("Magics", skill, $"MagicsLevel has no row for the skill {id} (ToOcuupation {ForMonsters} is for monsters)");
            foreach (var rank in ranks[id])
                CheckRank(rank, skill);
        }
    }

    private void CheckRank(XElement rank, XElement skill)
    {
        var type = GetText(skill, "SkillType");
        var occupation = (int)GetNumber(skill, "ToOcuupation");
        var level = GetNumber(rank, "Level");
        if (GetText(rank, "SkillType") != type)
            Report("MagicsLevel", rank, $"SkillType must be {type}, as in Magics");
        else if (occupation >= 0 && ((int)GetNumber(rank, "ToOcuupation") & 1 << occupation) == 0)
            Report("MagicsLevel", rank, $"ToOcuupation must contain {1 << occupation}, the bit of occupation {occupation} in Magics");
        else if (level > 1 && !_ranks.Exists(other => GetText(other, "SkillType") == type && GetNumber(other, "Level") == level - 1))
            Report("MagicsLevel", rank, $"Level is {level}, but the skill has no level {level - 1}");
    }

    /// <summary>Each rank of a skill has an ID of its own. A rank that is missing in the list of charges would hit without moving the
    /// hero.</summary>
    private void CheckChargeList()
    {
        const string list = "WeiYiSkill";
        if (FindParameter(list) is not { } row)
            return;
        var charges = GetText(row, "Value").Split(',');
        foreach (var ranks in _skills.GroupBy(static skill => GetText(skill, "SkillType"), static skill => GetText(skill, "ID")))
            if (ranks.Intersect(charges).Any() && ranks.Except(charges).ToList() is { Count: > 0 } missing)
                Report("SystemParams", row, $"{list}: {string.Join(", ", missing)} is missing, another rank of the same skill");
    }

    /// <summary>Auto-fight chooses skills from a list for each occupation. A skill that is missing there would still have a switch in the
    /// skill window, which would do nothing.</summary>
    private void CheckAutoUseList()
    {
        const string list = "SheZhiMagic";
        if (FindParameter(list) is not { } row)
            return;
        var listedSkills = GetText(row, "Value").Split('|');
        foreach (var skill in _skills.DistinctBy(static skill => GetText(skill, "SkillType")))
        {
            var type = GetText(skill, "SkillType");
            var occupation = (int)GetNumber(skill, "ToOcuupation");
            if (GetText(skill, "AutouUseType") is AutoUseOnOne or AutoUseOnGroup && occupation >= 0 && occupation < listedSkills.Length
                && !listedSkills[occupation].Split(',').Contains(type))
                Report("SystemParams", row, $"{list}: skill {type} is missing for occupation {occupation} (or set its AutouUseType to 4)");
        }
    }

    /// <summary>A buff must have the same effect in both tables. A team buff must be visible on every occupation.</summary>
    private void CheckBuffs()
    {
        var buffs = content.Read("tables/Buffer.xml")?.Elements().ToDictionary(static row => GetText(row, "ID")) ?? [];
        foreach (var skill in _skills)
            foreach (Match match in Keyword().Matches(GetText(skill, "MagicScripts")))
            {
                var keyword = match.Groups[1].Value;
                if (keyword is not ("Buff" or "TeamBuff") || match.Groups[2].Value.Split(',') is not [_, _, var buff])
                    continue;
                if (!buffs.TryGetValue(buff, out var row))
                    Report("Magics", skill, $"MagicScripts: Buffer has no buff {buff}");
                else if (GetNumber(skill, "DelayDecoration") is > 0 and var effect && GetNumber(row, "DecorationsCode") != effect)
                    Report("Buffer", row, $"DecorationsCode must be {effect}, as in the skill {GetText(skill, "ID")}");
                else if (keyword == "TeamBuff")
                    CheckTeamBuff(skill, buff);
            }
    }

    private void CheckTeamBuff(XElement skill, string buff)
    {
        if (Global.GetBuffSkillId((BufferItemTypes)(int)CellParser.ParseDouble(buff)) == (int)GetNumber(skill, "SkillType"))
            return;
        var teamBuffs = Enum.GetValues<BufferItemTypes>().Where(static type => Global.GetBuffSkillId(type) > 0)
            .Select(static type => (int)type);
        Report("Magics", skill,
            $"MagicScripts: buff {buff} is only visible on one occupation, expected {string.Join(" or ", teamBuffs)} for a team");
    }

    /// <summary>A monster must be able to use its abilities from the distance at which it fights.</summary>
    private void CheckMonsters()
    {
        foreach (var monster in content.Read("tables/Monsters.xml")?.Elements() ?? [])
            foreach (var ability in _skills.Where(skill => GetText(monster, "SkillIDs").Split(',').Contains(GetText(skill, "ID"))))
            {
                var id = GetText(ability, "ID");
                // From the monster's centre to its target. CollideSize contains the whole length in m, and half of it in cm is the length
                // times 50.
                var fightDistance = GetText(monster, "CollideSize").Split(',') is [_, _, var length]
                    ? TargetGap + (int)(CellParser.ParseDouble(length) * 50)
                    : 0;
                if (GetText(ability, "ToOcuupation") != ForMonsters)
                    Report("Monsters", monster, $"SkillIDs: {id} is a skill of heroes, expected ToOcuupation {ForMonsters}");
                else if (fightDistance > 0 && GetNumber(ability, "AttackDistance") < fightDistance)
                    Report("Monsters", monster,
                        $"SkillIDs: AttackDistance of {id} must be at least {fightDistance}, because the monster fights from there");
                else if (GetRadius(ability) == 0)
                    Report("Monsters", monster, $"SkillIDs: {id} hits nothing, its ScanType must be a circle such as {Circle}(250)");
            }
    }

    private XElement? FindParameter(string name) =>
        content.Read("tables/SystemParams.xml")?.Elements().FirstOrDefault(row => GetText(row, "Name") == name);

    /// <summary>Returns the radius of a circular area in cm, or 0 for other shapes.</summary>
    private static int GetRadius(XElement skill) => Keyword().Match(GetText(skill, "ScanType")) is { Success: true } area
        && area.Groups[1].Value == Circle ? (int)CellParser.ParseDouble(area.Groups[2].Value) : 0;

    private static string GetText(XElement row, string column) => (string?)row.Attribute(column) ?? "";

    private static double GetNumber(XElement row, string column) => CellParser.ParseDouble(GetText(row, column));

    private void Report(string table, XElement row, string message) => report.Error(content.GetPath($"tables/{table}.xml"), row, message);

    /// <summary>A keyword with its parameters: "Call(104,2)".</summary>
    [GeneratedRegex(@"(\w+)\(([^)]*)\)")]
    private static partial Regex Keyword();

    [GeneratedRegex(@"^(\w+\((-?[\d.]+(,-?[\d.]+)*)?\)(\||$))*$")]
    private static partial Regex KeywordList();
}
