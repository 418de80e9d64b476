using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Finds what tables and maps point at but nobody has made: rows of other tables, bundles of models, ground to stand on.</summary>
internal sealed partial class TableReferences(SourceFolder content, IEnumerable<BuildItem> items, BuildReport report)
{
    /// <summary>Parameters that name rows; in all other tables the columns say it themselves.</summary>
    private static readonly (string Columns, string Target)[] Parameters =
    [
        ("FirstMainTaskID", "SystemTasks"),
        ("TongYongSkill SheZhiMagic WeiYiSkill BackWeiYiSkill ChenMoPaiChuMagics", "Magics"),
        ("MoRenWuQi AutoAddLifeVGoodsIDs AutoAddMagicVGoodsIDs GuaJiGoAwayGoodsIDs CreatPlayerSuitTypes", "Goods"),
    ];

    /// <summary>The forms of cells that no row class declares.</summary>
    private static readonly (string Table, string Columns, Regex Form, string Fault)[] Forms =
    [
        ("SystemParams", "BossFilm ChouJiangMoney WeiYiSkill", NumberList(), "no list of numbers"),
        ("Sound", "ZuoQiGood", NumberList(), "no list of numbers"), // the mounts that walk with it
        ("ShengWangXunZhang", "QiangHua", MedalStep(), "not \"kind,life,attack,defence,hit|coins,renown\""),
    ];

    private static readonly (string Table, string Column, string Bundle)[] Bundles =
    [
        ("Monsters", "ResName", "Monster/{0}.awb"),
        ("npcs", "ResName", "NPC/{0}.awb"),
        ("Decorations", "ResName", "Decoration/{0}.awb"),
        ("Goods", "ResName", "Equip/{0}.awb"),
        ("ChongWu/CWZongBiao", "MoXing", "Pet/{0}.awb"),
        ("Settings", "ResName", "Map/{0}"),
    ];

    /// <summary>What the realm can do in "MagicScripts": it passes over all other words.</summary>
    private static readonly string[] Deeds = ["Hit", "Hold", "Heal", "Buff", "TeamBuff", "Provoke"],
        Tricks = ["Lane", "Each", "Ring", "Crush", "Hit", "Hold", "Throw", "Rush", "Drink", "Call", "Again", "Then"];

    private static readonly string[] Fighting = ["Stand", "Walk", "Attack01", "Hit01", "Die"];

    /// <summary>The effect that shows a circle on the ground is its radius and this.</summary>
    private const int Circles = 9000;

    /// <summary>Centimetres between a monster's snout and whom it strikes: it stands no nearer.</summary>
    private const int Gap = 80;

    private readonly HashSet<string> _made = [.. items.Select(static item => item.Target)];
    private readonly Dictionary<string, HashSet<string>> _ids = [];
    private readonly MapCheck _maps = new(content, report);

    /// <summary>A hero's model: the names of its meshes stand in it as text.</summary>
    private string Heroes => field ??= Encoding.Latin1.GetString(File.ReadAllBytes(content.At("models/characters/man.glb")));

    public void Check()
    {
        foreach (var file in content.Files("tables", "*.xml", SearchOption.AllDirectories))
            CheckDeclared(Path.GetRelativePath(content.At("tables"), file).Replace('\\', '/')[..^4]);
        foreach (var (columns, target) in Parameters)
            CheckRows("SystemParams", columns, [target]);
        CheckRows("SystemParams", "BuffMagic", ["Magics"], isEntries: true);
        CheckForms();
        CheckLessons();
        CheckCharges();
        CheckEvening();
        CheckDeeds();
        CheckTricks();
        Each("SystemOpen", "UIID", (at, panel) =>
        {
            if (!int.TryParse(panel, out var number) || !Enum.IsDefined((UI.UIDefine)number)) Report("SystemOpen", at, $"UIID: there is no panel {panel}");
        });
        CheckDungeons();
        CheckAttributes();
        // What floats beside a role is one of the models that windows show.
        var floating = (Table("HunQi/HunQiInfo")?.Elements() ?? []).Select(static row => (string?)row.Attribute("GoodsID")).ToHashSet();
        foreach (var (table, column, bundle) in Bundles)
            Each(table, column, (at, name) =>
            {
                if (table == "Goods" && (string?)at.Attribute("Categoriy") is "0" or "3" or "4")
                {
                    if (!Heroes.Contains($"\"{name}\"", StringComparison.Ordinal)) Report(table, at, $"{column}: heroes have no {name}: it needs a line in models/characters/gear.py");
                    return;
                }
                // Mounts have a folder of their own.
                var file = string.Format((string?)at.Attribute("Categoriy") is "450" or "451" ? "Horse/{0}.awb" : table == "Goods" && floating.Contains((string?)at.Attribute("ID")) ? "UIModel/{0}.awb" : bundle, name);
                if (!_made.Contains(file))
                    Report(table, at, $"{column}: there is no {file}{(table is "Decorations" or "Settings" ? "" : ": it needs a row in models/bodies.xml")}");
            });
        CheckBodies();
        CheckMoves();
        CheckSounds();
        foreach (var file in content.Files("maps", "*.xml"))
            CheckMap(file);
        _maps.CheckQuests();
        new QuestCheck(content, report).Check();
    }

    /// <summary>Equipment on the ground shows a body of its own kind, everything else one that is made for the ground.</summary>
    private void CheckBodies()
    {
        foreach (var goods in Table("Goods")?.Elements() ?? [])
        {
            var bundle = $"{((int?)goods.Attribute("Categoriy") < (int)ItemCategories.EquipMax ? "Equip" : "Goods3d")}/{(string?)goods.Attribute("FallGoodsIcon")}.awb";
            if ((string?)goods.Attribute("FallGoodsIcon") is { Length: > 0 } && !_made.Contains(bundle))
                Report("Goods", goods, $"FallGoodsIcon: there is no {bundle}");
        }
    }

    /// <summary>Whom one fights needs a body that can do it; what one gathers just lies there.</summary>
    private void CheckMoves()
    {
        var models = (content.Read("models/bodies.xml")?.Elements("Body") ?? []).ToLookup(static body => (string?)body.Attribute("bundle"), static body => (string?)body.Attribute("model"));
        foreach (var alike in (Table("Monsters")?.Elements() ?? []).Where(static monster => (int?)monster.Attribute("MonsterType") != (int)MonsterTypes.CaiJi).GroupBy(static monster => (string?)monster.Attribute("ResName")))
            if (models[$"Monster/{alike.Key}"].FirstOrDefault() is { } model && content.At($"models/{model}") is var file && File.Exists(file) && Fighting.Except(MovesOf(file)).ToList() is { Count: > 0 } missing)
                Report("Monsters", alike.First(), $"ResName: {model} has no {string.Join(", ", missing)}");
    }

    /// <summary>The second part of a model's file, behind its length, lists what is in it.</summary>
    private static List<string?> MovesOf(string model)
    {
        var bytes = File.ReadAllBytes(model);
        using var list = JsonDocument.Parse(bytes.AsMemory(20, BitConverter.ToInt32(bytes, 12)));
        return list.RootElement.TryGetProperty("animations", out var moves) ? [.. moves.EnumerateArray().Select(static move => move.GetProperty("name").GetString())] : [];
    }

    /// <summary>Somebody has to play a sound.</summary>
    private void CheckSounds()
    {
        var players = (Table("Sound")?.Elements("Player") ?? []).Select(static row => (string?)row.Attribute("Name")).ToHashSet();
        foreach (var clip in Table("Sound")?.Elements("Clip") ?? [])
            if (!players.Contains((string?)clip.Attribute("Player")))
                Report("Sound", clip, $"Player: there is no player \"{(string?)clip.Attribute("Player")}\"");
    }

    private void CheckForms()
    {
        foreach (var (table, columns, form, fault) in Forms)
            foreach (var row in Table(table)?.Elements() ?? [])
                foreach (var column in columns.Split(' '))
                    if (Cell(row, column) is { } cell && !form.IsMatch(cell))
                        Report(table, row, $"{column}: \"{cell}\" is {fault}");
    }

    private void CheckDeclared(string table)
    {
        foreach (var row in DeclaredTable.Of(table).Select(static declared => declared.Row).Distinct())
            foreach (var column in RowColumns.Of(row).All)
                if (column.Field.GetCustomAttribute<NamesAttribute>() is { } names)
                    CheckRows(table, column.Name, names.Tables.Split(' '), names.Entries);
    }

    private void CheckRows(string table, string columns, string[] targets, bool isEntries = false)
    {
        foreach (var column in columns.Split(' '))
            Each(table, column, (at, id) =>
            {
                if (!targets.Any(target => Ids(target).Contains(id)))
                    Report(table, at, $"{column}: {string.Join(" or ", targets)} has no {id}");
            }, isEntries);
    }

    /// <summary>What a player can learn must say when and for how much. Skills of monsters are for no class.</summary>
    private void CheckLessons()
    {
        var lessons = (Table("MagicsLevel")?.Elements() ?? []).Select(static row => (string?)row.Attribute("SkillID")).ToHashSet();
        foreach (var skill in Table("Magics")?.Elements() ?? [])
            if ((string?)skill.Attribute("ToOcuupation") is "-1" or "0" or "1" or "2" or "3" && !lessons.Contains((string?)skill.Attribute("ID")))
                Report("Magics", skill, $"players can learn the skill {(string?)skill.Attribute("ID")}, but no row of MagicsLevel says when (ToOcuupation 9 is for monsters)");
    }

    /// <summary>Each level of a skill is a skill of its own: one that is not listed would strike from afar.</summary>
    private void CheckCharges()
    {
        foreach (var row in Table("SystemParams")?.Elements() ?? [])
            if (Cell(row, "WeiYiSkill")?.Split(',') is { } charges)
                foreach (var levels in (Table("Magics")?.Elements() ?? []).GroupBy(static skill => (string?)skill.Attribute("SkillType"), static skill => (string?)skill.Attribute("ID") ?? ""))
                    if (levels.Intersect(charges).Any() && levels.Except(charges).ToList() is { Count: > 0 } missing)
                        Report("SystemParams", row, $"WeiYiSkill: {string.Join(", ", missing)} is missing, another level of the same skill");
    }

    /// <summary>The light is seen in the hours in which one learns by it.</summary>
    private void CheckEvening()
    {
        var hours = (string?)Table("MoBaiChengZhu")?.Elements().FirstOrDefault()?.Attribute("EventTime");
        foreach (var row in Table("KaoHuo")?.Elements() ?? [])
            if ((string?)row.Attribute("EventTime") is var shown && shown != hours)
                Report("KaoHuo", row, $"EventTime: \"{shown}\" is not \"{hours}\" as in MoBaiChengZhu");
    }

    /// <summary>What a skill does, and for monsters whether the ground can show where.</summary>
    private void CheckDeeds()
    {
        foreach (var skill in Table("Magics")?.Elements() ?? [])
        {
            var isTrick = (string?)skill.Attribute("ToOcuupation") == "9";
            var known = isTrick ? Tricks : Deeds;
            foreach (Match deed in Call().Matches((string?)skill.Attribute("MagicScripts") ?? ""))
            {
                var (name, first) = (deed.Groups[1].Value, deed.Groups[2].Value);
                if (!known.Contains(name))
                    Report("Magics", skill, $"MagicScripts: {(isTrick ? "a monster" : "a hero")} cannot \"{name}\", but {string.Join(", ", known)}");
                else if (name is "Then" or "Call" && (name == "Then" ? "Magics" : "Monsters") is var table && !Ids(table).Contains(first))
                    Report("Magics", skill, $"MagicScripts: {name}: {table} has no {first}");
            }
            foreach (Match circle in Call().Matches(isTrick ? (string?)skill.Attribute("ScanType") ?? "" : ""))
                if (int.TryParse(circle.Groups[2].Value, CultureInfo.InvariantCulture, out var radius) && !Ids("Decorations").Contains($"{Circles + radius}"))
                    Report("Magics", skill, $"ScanType: nothing shows a circle of {radius}: Decorations has no {Circles + radius}");
        }
    }

    /// <summary>A trick that begins only nearer than its monster ever stands is never seen.</summary>
    private void CheckTricks()
    {
        var reach = (Table("Magics")?.Elements() ?? []).ToLookup(static skill => (string?)skill.Attribute("ID"), static skill => Cells.Fraction((string?)skill.Attribute("AttackDistance") ?? ""));
        foreach (var monster in Table("Monsters")?.Elements() ?? [])
            if (((string?)monster.Attribute("CollideSize"))?.Split(',') is [_, _, var length] && Gap + (int)(Cells.Fraction(length) * 50) is var distance)
                foreach (var trick in ((string?)monster.Attribute("SkillIDs") ?? "").Split(','))
                    if (reach[trick].Any(near => near < distance))
                        Report("Monsters", monster, $"SkillIDs: {trick} never begins: its AttackDistance is less than the {distance} from which this monster fights");
    }

    /// <summary>What a dungeon asks for and pays stands in tables of their own.</summary>
    private void CheckDungeons()
    {
        foreach (var map in (Table("Settings")?.Elements() ?? []).Where(static map => (string?)map.Attribute("MapType") == "1"))
            foreach (var table in (ReadOnlySpan<string>)["FuBen", "FuBenMap"])
                if ((string?)map.Attribute("Code") is { } code && Table(table)?.Elements().Any(row => (string?)row.Attribute("MapCode") == code) != true)
                    Report("Settings", map, $"MapType: the dungeon {code} has no row in {table}");
    }

    /// <summary>What goods give must have a name, or their tips show ": 5". Of a pair the first place names both.</summary>
    private void CheckAttributes()
    {
        foreach (var goods in Table("Goods")?.Elements() ?? [])
            foreach (var (place, value) in ((string?)goods.Attribute("EquipProps") ?? "").Split(',').Index())
            {
                var named = ExtPropIndexes.IsRangeType(place) && place % 2 == 0 ? place - 1 : place;
                if (Cells.Fraction(value) != 0 && !Ids("ExtProp").Contains(named.ToString(CultureInfo.InvariantCulture)))
                    Report("Goods", goods, $"EquipProps: ExtProp has no name for the attribute {named}");
            }
    }

    private void CheckMap(string file)
    {
        var code = Path.GetFileNameWithoutExtension(file);
        if (!_maps.Knows(code))
        {
            report.Error(file, 0, $"the map {code} has no row in Settings, or no grid");
            return;
        }
        foreach (var (element, column, table) in new[] { ("NPC", "Code", "npcs"), ("Monster", "Code", "Monsters"), ("Teleport", "Code", "Decorations"), ("Teleport", "To", "Settings") })
            foreach (var thing in content.Read($"maps/{code}.xml")!.Descendants(element))
                if ((string?)thing.Attribute(column) is var named && !Ids(table).Contains(named ?? ""))
                    report.Error(file, thing, $"{column}: {table} has no {named}");
        _maps.Check(file);
    }

    /// <summary>Calls with everything that a column names; 0, -1 and nothing name nothing.</summary>
    private void Each(string table, string column, Action<XElement, string> check, bool isEntries = false)
    {
        foreach (var row in Table(table)?.Descendants() ?? [])
        {
            var cell = Cell(row, column) ?? "";
            foreach (var part in isEntries ? cell.Split('|').SelectMany(static entry => entry.Split(',')[0].Split('/')) : cell.Split(',', '|', ';'))
                if (part is not ("" or "0" or "-1"))
                    check(row, part);
        }
    }

    /// <summary>A parameter's name stands for its column.</summary>
    private static string? Cell(XElement row, string column) => (string?)row.Attribute((string?)row.Attribute("Name") == column ? "Value" : column);

    private HashSet<string> Ids(string table) => _ids.TryGetValue(table, out var ids) ? ids : _ids[table] =
    [
        .. (Table(table)?.Descendants() ?? []).Select(row => (string?)row.Attribute(DeclaredTable.KeyOf(table).Split(' ')[0]) ?? ""),
    ];

    private XElement? Table(string name) => content.Read($"tables/{name}.xml");

    private void Report(string table, IXmlLineInfo at, string what) => report.Error(content.At($"tables/{table}.xml"), at, what);

    /// <summary>A word and the first of its numbers: "Call(104,2)".</summary>
    [GeneratedRegex(@"(\w+)\(([^,)]*)")]
    private static partial Regex Call();

    [GeneratedRegex(@"^(-?\d+(,-?\d+)*)?$")]
    private static partial Regex NumberList();

    [GeneratedRegex(@"^\d+(,\d+){4}\|\d+,\d+$")]
    private static partial Regex MedalStep();
}
