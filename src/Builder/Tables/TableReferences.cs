using System.Globalization;
using System.Reflection;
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
        ("Goods", "ExecMagic", Deeds(), "not \"Word(number)\" joined by |"),
        ("Settings", "LevelLimit", LevelLimit(), "not \"rebirths,level|rebirths,level\", from and to"),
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

    /// <summary>What a row says that has a name.</summary>
    private static readonly (string Table, string Name, string Columns)[] Needed =
    [
        ("Monsters", "SName", "ResName Level MaxLife MonsterType CollideCenter CollideSize Height MinAttackPercent MaxAttackPercent"),
        ("SystemTasks", "Title", "Description TaskClass PrevTask SourceNPC DestNPC TargetType1 TargetMapCode1 DoingTalk CompleteTalk Experienceaward Moneyaward"),
        ("Goods", "Title", "IconCode GoodsColor GoodsQuality GridNum"),
        ("Magics", "Name", "SkillType ToOcuupation TargetPos AttackDistance CDTime DamageDelay MagicScripts"),
        ("MagicsLevel", "SkillName", "ToOcuupation SkillType Level XinFaLevel"),
    ];

    private static readonly string[] Fighting = ["Stand", "Walk", "Attack01", "Hit01", "Die"];

    private readonly HashSet<string> _made = [.. items.Select(static item => item.Target)];
    private readonly Dictionary<string, HashSet<string>> _ids = [];
    private readonly MapCheck _maps = new(content, report);
    private readonly ModelList _hero = new(content.At("models/characters/man.glb"));

    public void Check()
    {
        foreach (var file in content.Files("tables", "*.xml", SearchOption.AllDirectories))
            CheckDeclared(Path.GetRelativePath(content.At("tables"), file).Replace('\\', '/')[..^4]);
        foreach (var (columns, target) in Parameters)
            CheckRows("SystemParams", columns, [target]);
        CheckRows("SystemParams", "BuffMagic", ["Magics"], isEntries: true);
        Each("SystemParams", "StarQuality", (at, grade) =>
        {
            if (Table("Goods")?.Elements().Any(goods => (string?)goods.Attribute("GoodsQuality") == grade) != true)
                Report("SystemParams", at, $"StarQuality: no goods have the grade {grade}, so none shows the star");
        });
        CheckForms();
        CheckEvening();
        Each("SystemOpen", "UIID", (at, panel) =>
        {
            if (!int.TryParse(panel, out var number) || !Enum.IsDefined((UI.UIDefine)number)) Report("SystemOpen", at, $"UIID: there is no panel {panel}");
        });
        Each("npcs", "SaleID", (at, counter) =>
        {
            if (Table("ShangCheng/NewMall")?.Elements().Any(offer => (string?)offer.Attribute("TabID") == counter) != true)
                Report("npcs", at, $"SaleID: NewMall has nothing for the counter {counter}");
        });
        CheckDungeons();
        CheckGates();
        CheckPictures();
        CheckNamed();
        CheckAttributes();
        // What floats beside a role is one of the models that windows show.
        var floating = (Table("HunQi/HunQiInfo")?.Elements() ?? []).Select(static row => (string?)row.Attribute("GoodsID")).ToHashSet();
        foreach (var (table, column, bundle) in Bundles)
            Each(table, column, (at, name) =>
            {
                if (table == "Goods" && (string?)at.Attribute("Categoriy") is "0" or "3" or "4")
                {
                    if (!_hero.Text.Contains($"\"{name}\"", StringComparison.Ordinal))
                        Report(table, at, $"{column}: heroes have no {name}: it needs a line in models/characters/gear.py");
                    return;
                }
                // Mounts have a folder of their own.
                var file = string.Format((string?)at.Attribute("Categoriy") is "450" or "451" ? "Horse/{0}.awb"
                    : table == "Goods" && floating.Contains((string?)at.Attribute("ID")) ? "UIModel/{0}.awb" : bundle, name);
                if (!_made.Contains(file))
                    Report(table, at, $"{column}: there is no {file}{(table is "Decorations" or "Settings" ? "" : ": it needs a row in models/bodies.xml")}");
            });
        CheckBodies();
        CheckMoves();
        CheckSounds();
        new SkillCheck(content, report).Check();
        new SceneCheck(content, report, (tables, id) => tables.Split(' ').Any(table => Ids(table).Contains(id))).Check();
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
            var bundle = $"{(goods.Whole("Categoriy") < (int)ItemCategories.EquipMax ? "Equip" : "Goods3d")}/{(string?)goods.Attribute("FallGoodsIcon")}.awb";
            if ((string?)goods.Attribute("FallGoodsIcon") is { Length: > 0 } && !_made.Contains(bundle))
                Report("Goods", goods, $"FallGoodsIcon: there is no {bundle}");
        }
    }

    /// <summary>Whom one fights needs a body that can do it; what one gathers just lies there.</summary>
    private void CheckMoves()
    {
        var models = (content.Read("models/bodies.xml")?.Elements("Body") ?? [])
            .ToLookup(static body => (string?)body.Attribute("bundle"), static body => (string?)body.Attribute("model"));
        foreach (var alike in (Table("Monsters")?.Elements() ?? []).Where(static monster => monster.Whole("MonsterType") != (int)MonsterTypes.CaiJi)
            .GroupBy(static monster => (string?)monster.Attribute("ResName")))
            if (models[$"Monster/{alike.Key}"].FirstOrDefault() is { } model && new ModelList(content.At($"models/{model}")) is { IsWhole: true } inside
                && Fighting.Except(inside.Moves()).ToList() is { Count: > 0 } missing)
                Report("Monsters", alike.First(), $"ResName: {model} has no {string.Join(", ", missing)}");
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
        foreach (var row in TableSchema.Of(table).Select(static declared => declared.Row).Distinct())
            foreach (var column in RowColumns.Of(row).All)
                if (column.Field.GetCustomAttribute<ForeignKeyAttribute>() is { } names)
                    CheckRows(table, column.Name, names.Tables.Split(' '), names.IsFirstOfEntry);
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

    /// <summary>The light is seen in the hours in which one learns by it.</summary>
    private void CheckEvening()
    {
        var hours = (string?)Table("MoBaiChengZhu")?.Elements().FirstOrDefault()?.Attribute("EventTime");
        foreach (var row in Table("KaoHuo")?.Elements() ?? [])
            if ((string?)row.Attribute("EventTime") is var shown && shown != hours)
                Report("KaoHuo", row, $"EventTime: \"{shown}\" is not \"{hours}\" as in MoBaiChengZhu");
    }

    /// <summary>What a dungeon asks for and pays stands in tables of their own, and whoever ends it on its map.</summary>
    private void CheckDungeons()
    {
        var dungeons = (Table("FuBen")?.Elements() ?? []).ToLookup(static row => (string?)row.Attribute("MapCode") ?? "");
        foreach (var map in Table("Settings")?.Elements() ?? [])
        {
            var code = (string?)map.Attribute("Code") ?? "";
            if ((string?)map.Attribute("MapType") != "1")
            {
                if (dungeons.Contains(code)) Report("Settings", map, $"MapType: {code} has a row in FuBen, so it is a dungeon, which has the type 1");
                continue;
            }
            foreach (var table in (ReadOnlySpan<string>)["FuBen", "FuBenMap"])
                if (Table(table)?.Elements().Any(row => (string?)row.Attribute("MapCode") == code) != true)
                    Report("Settings", map, $"MapType: the dungeon {code} has no row in {table}");
            foreach (var dungeon in dungeons[code])
                CheckDungeon(dungeon, code, (string?)map.Attribute("LevelLimit"));
        }
    }

    private void CheckDungeon(XElement dungeon, string map, string? limit)
    {
        if (content.Read($"maps/{map}.xml") is not { } things)
            return;
        var boss = (string?)dungeon.Attribute("BossID");
        if (things.Descendants("Monster").Count(camp => (string?)camp.Attribute("Code") == boss && (string?)camp.Attribute("Num") == "1") != 1)
            Report("FuBen", dungeon, $"BossID: nobody can win, for {boss} does not stand on the map {map} once and alone");
        if (dungeon.Whole("MaxTime") is not > 0)
            Report("FuBen", dungeon, "MaxTime: a dungeon has minutes");
        else if (Table("FuBenMap")?.Elements().FirstOrDefault(row => (string?)row.Attribute("MapCode") == map) is { } told && told.Whole("MaxTime") != dungeon.Whole("MaxTime"))
            Report("FuBen", dungeon, $"MaxTime is {dungeon.Whole("MaxTime")}, but {told.Whole("MaxTime") ?? 0} in FuBenMap, by which players see what is left");
        if (Table("FuBenPingFen")?.Elements().Any(grade => (string?)grade.Attribute("ID") == (string?)dungeon.Attribute("ID")) != true)
            Report("FuBen", dungeon, $"ID: FuBenPingFen has no grades for {(string?)dungeon.Attribute("ID")}");
        // Its gate, its land and its list ask one after the other.
        var level = dungeon.Whole("MinLevel") ?? 0;
        var gate = things.Element("Limits")?.Whole("MinLevel") ?? 0;
        if (gate != level || limit?.StartsWith($"0,{level}|", StringComparison.Ordinal) != true)
            Report("FuBen", dungeon, $"MinLevel is {level}, but {gate} in the Limits of maps/{map}.xml and \"{limit}\" in the LevelLimit of Settings");
    }

    /// <summary>Some gates show only after a quest. One that is named wrongly would be there for everybody from the start.</summary>
    private void CheckGates()
    {
        const string table = "QiYuInFo/ChuanSongMen", afterQuest = "1";
        foreach (var row in Table(table)?.Elements() ?? [])
            if (content.Read($"maps/{(string?)row.Attribute("MapID")}.xml")?.Descendants("Teleport")
                .Any(gate => (string?)gate.Attribute("Key") == (string?)row.Attribute("Key")) != true)
                Report(table, row, $"Key: the map {(string?)row.Attribute("MapID")} has no gate {(string?)row.Attribute("Key")}");
            else if ((string?)row.Attribute("Type") == afterQuest && !Ids("SystemTasks").Contains((string?)row.Attribute("TiaoJian") ?? ""))
                Report(table, row, $"TiaoJian: SystemTasks has no {(string?)row.Attribute("TiaoJian")}");
    }

    /// <summary>Each map has a picture for its loading, and two for the maps that players open.</summary>
    private void CheckPictures()
    {
        if (content.Files("pictures/maps", "*.jpg").Length > 0)
            Each("Settings", "PicCode", (map, code) =>
            {
                foreach (var picture in (ReadOnlySpan<string>)[code, "above_" + code, "around_" + code])
                    if (!File.Exists(content.At($"pictures/maps/{picture}.jpg")))
                        Report("Settings", map, $"PicCode: there is no pictures/maps/{picture}.jpg");
            });
    }

    /// <summary>Whoever has a name is met by players: without these he would be there and not be seen, or do nothing.</summary>
    private void CheckNamed()
    {
        foreach (var (table, name, columns) in Needed)
            foreach (var row in (Table(table)?.Elements() ?? []).Where(row => row.Attribute(name) != null))
                foreach (var column in columns.Split(' '))
                    if (string.IsNullOrEmpty((string?)row.Attribute(column)))
                        Report(table, row, $"{column} is missing");
    }

    /// <summary>What goods give must have a name, or their tips show ": 5". Of a pair the first place names both.</summary>
    private void CheckAttributes()
    {
        foreach (var goods in Table("Goods")?.Elements() ?? [])
            foreach (var (place, value) in ((string?)goods.Attribute("EquipProps") ?? "").Split(',').Index())
            {
                var named = ExtPropIndexes.IsRangeType(place) && place % 2 == 0 ? place - 1 : place;
                if (CellParser.ParseDouble(value) != 0 && !Ids("ExtProp").Contains(named.ToString(CultureInfo.InvariantCulture)))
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
        foreach (var declared in TableSchema.Of(TableSchema.Maps))
            foreach (var column in RowColumns.Of(declared.Row).All)
                if (column.Field.GetCustomAttribute<ForeignKeyAttribute>()?.Tables is { } table)
                    foreach (var thing in content.Read($"maps/{code}.xml")!.Descendants(declared.Table.Row))
                        if ((string?)thing.Attribute(column.Name) is { Length: > 0 } named && !Ids(table).Contains(named))
                            report.Error(file, thing, $"{column.Name}: {table} has no {named}");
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
        .. (Table(table)?.Descendants() ?? []).Select(row => (string?)row.Attribute(TableSchema.KeyOf(table).Split(' ')[0]) ?? ""),
    ];

    private XElement? Table(string name) => content.Read($"tables/{name}.xml");

    private void Report(string table, IXmlLineInfo at, string what) => report.Error(content.At($"tables/{table}.xml"), at, what);

    [GeneratedRegex(@"^(-?\d+(,-?\d+)*)?$")]
    private static partial Regex NumberList();

    [GeneratedRegex(@"^([A-Z]\w+\(\d+\)(\||$))*$")]
    private static partial Regex Deeds();

    [GeneratedRegex(@"^(\d+,\d+\|\d+,-?\d+)?$")]
    private static partial Regex LevelLimit();

    [GeneratedRegex(@"^\d+(,\d+){4}\|\d+,\d+$")]
    private static partial Regex MedalStep();
}
