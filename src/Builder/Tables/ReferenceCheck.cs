/*
 * Checks that what tables and maps refer to exists, and that values kept in two places agree.
 * Check is the entry: it first follows the ID columns declared by the row classes, then runs the
 * rules that no class can express, and then the checks of skills, scenes, maps and quests. Most of
 * these rules read tables through FindTable, split cells with ForEachId and look up IDs with
 * GetIds, which keeps the IDs of each table after the first use. A missing table has no rows to
 * check, but a reference into it is reported. Errors are collected in the report and do not stop
 * the run.
 */
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Finds references in tables and maps to something that does not exist: rows of other tables, files of the package, animations
/// and places. Also runs the checks of skills, scenes, maps and quests.</summary>
internal sealed partial class ReferenceCheck(SourceFolder content, IEnumerable<BuildItem> items, BuildReport report)
{
    /// <summary>Parameters that contain IDs. For all other tables, the row class says which columns do.</summary>
    private static readonly (string Names, string Target)[] Parameters =
    [
        ("FirstMainTaskID", "SystemTasks"),
        ("TongYongSkill SheZhiMagic WeiYiSkill BackWeiYiSkill ChenMoPaiChuMagics", "Magics"),
        ("MoRenWuQi AutoAddLifeVGoodsIDs AutoAddMagicVGoodsIDs GuaJiGoAwayGoodsIDs CreatPlayerSuitTypes", "Goods"),
    ];

    /// <summary>Formats of cells that no row class declares.</summary>
    private static readonly (string Table, string Columns, Regex Format, string Error)[] CellFormats =
    [
        ("SystemParams", "BossFilm ChouJiangMoney WeiYiSkill", NumberList(), "is not a list of whole numbers"),
        ("Sound", "ZuoQiGood", NumberList(), "is not a list of whole numbers"), // the mounts with this sound
        ("Goods", "ExecMagic", KeywordList(), "is not a list \"Keyword(number)|Keyword(number)\""),
        ("Settings", "LevelLimit", LevelLimit(), "is not \"rebirths,level|rebirths,level\", the minimum and the maximum"),
        ("ShengWangXunZhang", "QiangHua", MedalUpgrade(), "is not \"kind,life,attack,defence,hit|coins,renown\""),
    ];

    /// <summary>Columns with names of models, and the file in the package for each name.</summary>
    private static readonly (string Table, string Column, string File)[] ModelColumns =
    [
        ("Monsters", "ResName", "Monster/{0}.awb"),
        ("npcs", "ResName", "NPC/{0}.awb"),
        ("Decorations", "ResName", "Decoration/{0}.awb"),
        ("Goods", "ResName", "Equip/{0}.awb"),
        ("ChongWu/CWZongBiao", "MoXing", "Pet/{0}.awb"),
        ("Settings", "ResName", "Map/{0}"),
    ];

    /// <summary>Columns that a row must fill if it has a name, because players then meet it in the game.</summary>
    private static readonly (string Table, string NameColumn, string Columns)[] RequiredColumns =
    [
        ("Monsters", "SName",
            "ResName Level MaxLife MonsterType CollideCenter CollideSize Height MinAttackPercent MaxAttackPercent"),
        ("SystemTasks", "Title",
            "Description TaskClass PrevTask SourceNPC DestNPC TargetType1 TargetMapCode1 DoingTalk CompleteTalk Experienceaward"
            + " Moneyaward"),
        ("Goods", "Title", "IconCode GoodsColor GoodsQuality GridNum"),
        ("Magics", "Name", "SkillType ToOcuupation TargetPos AttackDistance CDTime DamageDelay MagicScripts"),
        ("MagicsLevel", "SkillName", "ToOcuupation SkillType Level XinFaLevel"),
    ];

    /// <summary>
    /// Every monster that fights must have these clips in its model, under exactly these names.
    /// </summary>
    private static readonly string[] CombatClips = ["Stand", "Walk", "Attack01", "Hit01", "Die"];

    /// <summary>
    /// The targets of all planned items, read once on construction. Models are looked up here
    /// rather than on disk, so a file counts as present as soon as it is planned. Upper and lower
    /// case must match.
    /// </summary>
    private readonly HashSet<string> _packageFiles = [.. items.Select(static item => item.Target)];
    private readonly Dictionary<string, HashSet<string>> _ids = [];
    private readonly MapCheck _mapCheck = new(content, report);
    private readonly ModelInfo _heroModel = new(content.GetPath("models/characters/man.glb"));

    public void Check()
    {
        // Includes subfolders, because names such as HunQi/HunQiInfo contain one.
        foreach (var file in content.GetFiles("tables", "*.xml", SearchOption.AllDirectories))
            CheckForeignKeys(TableSchema.GetTableName(content, file));
        CheckParameters();
        CheckCellFormats();
        CheckEveningHours();
        CheckPanelsAndShops();
        CheckMapLevels();
        CheckDungeons();
        CheckGates();
        CheckMapImages();
        CheckRequiredColumns();
        CheckAttributeNames();
        CheckModels();
        CheckGroundModels();
        CheckCombatClips();
        CheckSoundPlayers();
        new SkillCheck(content, report).Check();
        // SceneCheck gets a function instead of the tables: it takes table names separated by
        // spaces, and says whether at least one of them has the ID.
        new SceneCheck(content, report, (tables, id) => tables.Split(' ').Any(table => GetIds(table).Contains(id))).Check();
        // Every map goes through CheckMap, and with it through _mapCheck, before CheckQuests is
        // called on the same object.
        foreach (var file in content.GetFiles("maps", "*.xml"))
            CheckMap(file);
        _mapCheck.CheckQuests();
        new QuestCheck(content, report).Check();
    }

    private void CheckParameters()
    {
        // The name of a parameter is passed as if it were a column. This works because FindCell
        // reads the cell Value in the row whose Name is the name it looks for.
        foreach (var (names, target) in Parameters)
            foreach (var name in names.Split(' '))
                CheckIds("SystemParams", name, [target]);
        CheckIds("SystemParams", "BuffMagic", ["Magics"], isFirstOfEntry: true);
        // A quality is not the key of a table, so the items are searched for one that has it.
        // Comparing with true makes a missing Goods table an error as well, since the result is
        // then null.
        ForEachId("SystemParams", "StarQuality", (row, quality) =>
        {
            if (FindTable("Goods")?.Elements().Any(item => (string?)item.Attribute("GoodsQuality") == quality) != true)
                Report("SystemParams", row, $"StarQuality: no item in Goods has the quality {quality}");
        });
    }

    private void CheckPanelsAndShops()
    {
        ForEachId("SystemOpen", "UIID", (row, panel) =>
        {
            // The cell must be a whole number, and that number must be a member of the enum
            // UIDefine.
            if (!int.TryParse(panel, out var id) || !Enum.IsDefined((UI.UIDefine)id))
                Report("SystemOpen", row, $"UIID: there is no panel {panel}");
        });
        ForEachId("npcs", "SaleID", (row, shop) =>
        {
            // SaleID refers to the column TabID, so one offer with this TabID is enough.
            if (FindTable("ShangCheng/NewMall")?.Elements().Any(offer => (string?)offer.Attribute("TabID") == shop) != true)
                Report("npcs", row, $"SaleID: NewMall has no row with TabID {shop}");
        });
    }

    private void CheckModels()
    {
        // Items that float beside a hero use the models that windows show.
        var floatingItems = (FindTable("HunQi/HunQiInfo")?.Elements() ?? [])
            .Select(static row => (string?)row.Attribute("GoodsID")).ToHashSet();
        // The file depends on the kind of item, not only on the table. Goods of the categories 0,
        // 3 and 4 must be in the model of the hero and need no file. Mounts are in Horse, floating
        // items in UIModel, and all others in the file given by the table. For Settings, ResName
        // must bring its own extension, because the pattern "Map/{0}" adds none.
        foreach (var (table, column, defaultFile) in ModelColumns)
            ForEachId(table, column, (row, name) =>
            {
                var category = (string?)row.Attribute("Categoriy");
                if (table == "Goods" && category is "0" or "3" or "4")
                {
                    // The quotes are part of the search, so that "Sword1" is not found inside
                    // "Sword10".
                    if (!_heroModel.Text.Contains($"\"{name}\"", StringComparison.Ordinal))
                        Report(table, row, $"{column}: the hero model has no \"{name}\", add it to models/characters/gear.py");
                    return;
                }
                var isFloating = table == "Goods" && floatingItems.Contains((string?)row.Attribute("ID"));
                var isMount = category is "450" or "451";
                // The test for a mount comes first, so a mount that also floats still needs the
                // file in Horse.
                var file = string.Format(isMount ? "Horse/{0}.awb" : isFloating ? "UIModel/{0}.awb" : defaultFile, name);
                var advice = table is "Decorations" or "Settings" ? "" : ", add a row to models/bodies.xml";
                if (!_packageFiles.Contains(file))
                    Report(table, row, $"{column}: there is no {file}{advice}");
            });
    }

    /// <summary>Items that lie on the ground need a model. For equipment it is one of the models in "Equip".</summary>
    private void CheckGroundModels()
    {
        foreach (var item in FindTable("Goods")?.Elements() ?? [])
        {
            // An item without a category is not equipment, because a comparison with null is
            // false. Its model is then expected in Goods3d.
            var isEquipment = item.FindInt("Categoriy") < (int)ItemCategories.EquipMax;
            var name = (string?)item.Attribute("FallGoodsIcon");
            var file = $"{(isEquipment ? "Equip" : "Goods3d")}/{name}.awb";
            // An item without an icon name is skipped: the column may stay empty.
            if (!string.IsNullOrEmpty(name) && !_packageFiles.Contains(file))
                Report("Goods", item, $"FallGoodsIcon: there is no {file}");
        }
    }

    /// <summary>Monsters that fight need all clips for it. Plants need none.</summary>
    private void CheckCombatClips()
    {
        // Leads from the name of a bundle, such as Monster/wolf, to its models. A lookup gives an
        // empty sequence for an unknown key, so a monster without a row in bodies.xml is passed
        // over below.
        var models = (content.Read("models/bodies.xml")?.Elements("Body") ?? [])
            .ToLookup(static body => (string?)body.Attribute("bundle"), static body => (string?)body.Attribute("model"));
        // Monsters with the same ResName share a model, so each model is opened once and an error
        // stands at the first of them. A monster without a MonsterType counts as a fighter.
        var fighters = (FindTable("Monsters")?.Elements() ?? [])
            .Where(static monster => monster.FindInt("MonsterType") != (int)MonsterTypes.CaiJi)
            .DistinctBy(static monster => (string?)monster.Attribute("ResName"));
        // Three things must hold for an error: bodies.xml names a model, the model is valid, and
        // at least one clip is missing. A model with only Stand, Walk and Die is reported for
        // Attack01 and Hit01.
        foreach (var monster in fighters)
            if (models[$"Monster/{(string?)monster.Attribute("ResName")}"].FirstOrDefault() is { } model
                && new ModelInfo(content.GetPath($"models/{model}")) is { IsValid: true } info
                && CombatClips.Except(info.GetClipNames()).ToList() is { Count: > 0 } missing)
                Report("Monsters", monster, $"ResName: {model} has no clip {string.Join(", ", missing)}");
    }

    private void CheckSoundPlayers()
    {
        // The table Sound holds both kinds of rows, Player and Clip, so it is compared with
        // itself.
        var players = (FindTable("Sound")?.Elements("Player") ?? []).Select(static row => (string?)row.Attribute("Name")).ToHashSet();
        foreach (var clip in FindTable("Sound")?.Elements("Clip") ?? [])
            if (!players.Contains((string?)clip.Attribute("Player")))
                Report("Sound", clip, $"Player: there is no player \"{(string?)clip.Attribute("Player")}\"");
    }

    private void CheckCellFormats()
    {
        // A missing cell is skipped, but an empty one is tested. The formats for number lists,
        // keywords and level limits accept empty text, the one for medals does not.
        foreach (var (table, columns, format, error) in CellFormats)
            foreach (var row in FindTable(table)?.Elements() ?? [])
                foreach (var column in columns.Split(' '))
                    if (FindCell(row, column) is { } cell && !format.IsMatch(cell))
                        Report(table, row, $"{column}: \"{cell}\" {error}");
    }

    /// <summary>Checks the columns that a row class marks as IDs.</summary>
    private void CheckForeignKeys(string table)
    {
        // Several schemas of a table can share one row class. CheckIds goes through all rows
        // whatever their element is called, so without Distinct the same error would be reported
        // once per schema.
        foreach (var row in TableSchema.FindAll(table).Select(static schema => schema.RowType).Distinct())
            foreach (var column in RowColumns.Of(row).All)
                if (column.Field.GetCustomAttribute<ForeignKeyAttribute>() is { } key)
                    CheckIds(table, column.Name, key.Tables.Split(' '), key.IsFirstOfEntry);
    }

    /// <param name="targets">The tables, one of which must have the ID.</param>
    private void CheckIds(string table, string column, string[] targets, bool isFirstOfEntry = false) =>
        ForEachId(table, column, (row, id) =>
        {
            // One table with the ID is enough. The message names all of them, as in "Monsters or
            // npcs has no 55".
            if (!targets.Any(target => GetIds(target).Contains(id)))
                Report(table, row, $"{column}: {string.Join(" or ", targets)} has no {id}");
        }, isFirstOfEntry);

    /// <summary>The evening light must burn in the same hours in which it gives experience.</summary>
    private void CheckEveningHours()
    {
        // The first row of MoBaiChengZhu sets the hours. They are compared as text, so another
        // spelling of the same hours is an error too.
        var expected = (string?)FindTable("MoBaiChengZhu")?.Elements().FirstOrDefault()?.Attribute("EventTime");
        foreach (var row in FindTable("KaoHuo")?.Elements() ?? [])
            if ((string?)row.Attribute("EventTime") is var hours && hours != expected)
                Report("KaoHuo", row, $"EventTime is \"{hours}\", expected \"{expected}\" as in MoBaiChengZhu");
    }

    /// <summary>The client reads the lowest level for a map from Settings, the server from the file of the map.</summary>
    private void CheckMapLevels()
    {
        foreach (var map in FindTable("Settings")?.Elements() ?? [])
        {
            var file = $"maps/{(string?)map.Attribute("Code")}.xml";
            // "1,50|3,80" is split into 1, 50, 3 and 80, and the second part, 50, must be the
            // MinLevel of the map file. An empty limit has no second part and means 0, which fits
            // a map without a MinLevel. A map without a file is skipped.
            var limit = (string?)map.Attribute("LevelLimit") ?? "";
            var clientLevel = limit.Split(',', '|') is [_, var least, ..] ? CellParser.ParseDouble(least) : 0;
            if (content.Read(file) is { } objects && MinLevelOf(objects) is var level && level != clientLevel)
                Report("Settings", map, $"LevelLimit is \"{limit}\", but MinLevel is {level} in the Limits of {file}");
        }
    }

    private static int MinLevelOf(XElement map) => map.Element("Limits")?.FindInt("MinLevel") ?? 0;

    /// <summary>A dungeon needs rows in several tables.</summary>
    private void CheckDungeons()
    {
        const string dungeonType = "1";
        // Groups the rows of FuBen by map, since a map can have more than one. Asking for a map
        // without any gives an empty group, not an exception.
        var dungeons = (FindTable("FuBen")?.Elements() ?? []).ToLookup(static row => (string?)row.Attribute("MapCode") ?? "");
        foreach (var map in FindTable("Settings")?.Elements() ?? [])
        {
            var code = (string?)map.Attribute("Code") ?? "";
            // The rule holds in both directions: a map in FuBen must have the type of a dungeon,
            // and a map of this type must have rows in FuBen and FuBenMap.
            if ((string?)map.Attribute("MapType") != dungeonType)
            {
                if (dungeons.Contains(code))
                    Report("Settings", map, $"MapType must be {dungeonType}, because map {code} is a dungeon in FuBen");
                continue;
            }
            foreach (var table in (ReadOnlySpan<string>)["FuBen", "FuBenMap"])
                if (FindTable(table)?.Elements().Any(row => (string?)row.Attribute("MapCode") == code) != true)
                    Report("Settings", map, $"MapType: the dungeon {code} has no row in {table}");
            foreach (var dungeon in dungeons[code])
                CheckDungeon(dungeon, code);
        }
    }

    private void CheckDungeon(XElement dungeon, string map)
    {
        if (content.Read($"maps/{map}.xml") is not { } objects)
            return;
        var boss = (string?)dungeon.Attribute("BossID");
        // Counts rows, not monsters, and only those with a Num of exactly 1. Two such rows are an
        // error, and so is a single row with a Num of 2.
        var bossSpawns = objects.Descendants("Monster")
            .Count(spawn => (string?)spawn.Attribute("Code") == boss && (string?)spawn.Attribute("Num") == "1");
        if (bossSpawns != 1)
            Report("FuBen", dungeon, $"BossID: map {map} must have exactly one monster {boss}");
        CheckDungeonTime(dungeon, map);
        if (FindTable("FuBenPingFen")?.Elements().Any(grade => (string?)grade.Attribute("ID") == (string?)dungeon.Attribute("ID")) != true)
            Report("FuBen", dungeon, $"ID: FuBenPingFen has no grades for {(string?)dungeon.Attribute("ID")}");
        // A missing level counts as 0 here and in MinLevelOf, so leaving it out in both places is
        // correct.
        var level = dungeon.FindInt("MinLevel") ?? 0;
        if (MinLevelOf(objects) != level)
            Report("FuBen", dungeon, $"MinLevel is {level}, but {MinLevelOf(objects)} in the Limits of maps/{map}.xml");
    }

    private void CheckDungeonTime(XElement dungeon, string map)
    {
        var minutes = dungeon.FindInt("MaxTime");
        // A missing row is not reported here, because CheckDungeons already demands one in
        // FuBenMap. If there are several rows for the map, the first one is compared.
        var timerRow = FindTable("FuBenMap")?.Elements().FirstOrDefault(row => (string?)row.Attribute("MapCode") == map);
        // The pattern "not > 0" covers a missing number as well as zero and negative ones.
        if (minutes is not > 0)
            Report("FuBen", dungeon, "MaxTime must be at least 1 minute");
        else if (timerRow != null && timerRow.FindInt("MaxTime") != minutes)
            Report("FuBen", dungeon, $"MaxTime is {minutes}, but {timerRow.FindInt("MaxTime") ?? 0} in FuBenMap, which the timer shows");
    }

    /// <summary>This table hides gates until a quest is completed. A gate with a wrong key would be visible from the start.</summary>
    private void CheckGates()
    {
        const string table = "QiYuInFo/ChuanSongMen", afterQuest = "1";
        foreach (var row in FindTable(table)?.Elements() ?? [])
        {
            // The gate must exist on its map, whatever the type of the row. A map without a file
            // counts as having no gate. TiaoJian is looked up as a quest only if Type is 1, and
            // even an empty one is then an error.
            var map = (string?)row.Attribute("MapID");
            var key = (string?)row.Attribute("Key");
            var quest = (string?)row.Attribute("TiaoJian");
            if (content.Read($"maps/{map}.xml")?.Descendants("Teleport").Any(gate => (string?)gate.Attribute("Key") == key) != true)
                Report(table, row, $"Key: map {map} has no gate {key}");
            else if ((string?)row.Attribute("Type") == afterQuest && !GetIds("SystemTasks").Contains(quest ?? ""))
                Report(table, row, $"TiaoJian: SystemTasks has no {quest}");
        }
    }

    /// <summary>Each map needs an image for the loading screen, one for the map window and one for its surroundings.</summary>
    private void CheckMapImages()
    {
        // Without a single map picture the check is left out, or it would report three files for
        // every map.
        if (content.GetFiles("pictures/maps", "*.jpg").Length == 0)
            return;
        ForEachId("Settings", "PicCode", (map, code) =>
        {
            // For the code 12 these are 12.jpg, above_12.jpg and around_12.jpg.
            foreach (var image in (ReadOnlySpan<string>)[code, "above_" + code, "around_" + code])
                if (!File.Exists(content.GetPath($"pictures/maps/{image}.jpg")))
                    Report("Settings", map, $"PicCode: there is no pictures/maps/{image}.jpg");
        });
    }

    private void CheckRequiredColumns()
    {
        // The name column only has to be present, so a row with an empty name is checked too. In
        // the required columns, however, empty text is as wrong as a missing attribute.
        foreach (var (table, nameColumn, columns) in RequiredColumns)
            foreach (var row in (FindTable(table)?.Elements() ?? []).Where(row => row.Attribute(nameColumn) != null))
                foreach (var column in columns.Split(' '))
                    if (string.IsNullOrEmpty((string?)row.Attribute(column)))
                        Report(table, row, $"{column} is missing");
    }

    /// <summary>Each attribute of an item needs a name, or its tooltip would show ": 5". The minimum and maximum of a range have one name,
    /// stored at the minimum.</summary>
    private void CheckAttributeNames()
    {
        foreach (var item in FindTable("Goods")?.Elements() ?? [])
            foreach (var (index, value) in ((string?)item.Attribute("EquipProps") ?? "").Split(',').Index())
            {
                // The position in the list is the number of the attribute. In a range the minimum
                // has the odd position and the maximum the even one after it. If 8 belongs to a
                // range, its name is therefore looked up at 7.
                var nameIndex = ExtPropIndexes.IsRangeType(index) && index % 2 == 0 ? index - 1 : index;
                // An attribute with the value 0 needs no name, so unused positions of the list
                // pass.
                if (CellParser.ParseDouble(value) != 0 && !GetIds("ExtProp").Contains(nameIndex.ToString(CultureInfo.InvariantCulture)))
                    Report("Goods", item, $"EquipProps: ExtProp has no name for the attribute {nameIndex}");
            }
    }

    private void CheckMap(string file)
    {
        var code = Path.GetFileNameWithoutExtension(file);
        // The checks below are of use only for a map that _mapCheck knows, so this one error
        // replaces them. It concerns the whole file, so no element is given as its position.
        if (!_mapCheck.HasMap(code))
        {
            report.Error(file, 0, $"map {code} has no row in Settings, or no grid in models/land");
            return;
        }
        // Map files hold several kinds of rows, so each schema picks its own by element name, at
        // any depth. Unlike in ForEachId, the whole cell is one ID: only an empty one is left out,
        // and 0 must exist. The attribute must name a single table here, because its text is not
        // split.
        foreach (var schema in TableSchema.FindAll(TableSchema.Maps))
            foreach (var column in RowColumns.Of(schema.RowType).All)
                if (column.Field.GetCustomAttribute<ForeignKeyAttribute>()?.Tables is { } table)
                    foreach (var element in content.Read($"maps/{code}.xml")!.Descendants(schema.Table.Row))
                        if ((string?)element.Attribute(column.Name) is { Length: > 0 } id && !GetIds(table).Contains(id))
                            report.Error(file, element, $"{column.Name}: {table} has no {id}");
        _mapCheck.Check(file);
    }

    /// <summary>Calls the action with each row and each ID in its cell. 0 and -1 mean "none" and are left out.</summary>
    /// <param name="isFirstOfEntry">The cell is a list "ID,...|ID,...", and only the first part of each entry is an ID.</param>
    private void ForEachId(string table, string column, Action<XElement, string> action, bool isFirstOfEntry = false)
    {
        // Takes elements at every depth, so rows inside groups are found. Elements without the
        // column yield one empty entry, which is dropped below.
        foreach (var row in FindTable(table)?.Descendants() ?? [])
        {
            var cell = FindCell(row, column) ?? "";
            // As a plain list, "101,102|0" gives 101 and 102. With isFirstOfEntry,
            // "101/102,5|103,8" gives 101, 102 and 103, because the first part of an entry can
            // itself hold several IDs separated by a slash.
            var ids = isFirstOfEntry
                ? cell.Split('|').SelectMany(static entry => entry.Split(',')[0].Split('/'))
                : cell.Split(',', '|', ';');
            foreach (var id in ids)
                if (id is not ("" or "0" or "-1"))
                    action(row, id);
        }
    }

    /// <summary>In SystemParams, the name of a parameter counts as its column.</summary>
    private static string? FindCell(XElement row, string column) =>
        (string?)row.Attribute((string?)row.Attribute("Name") == column ? "Value" : column);

    /// <summary>
    /// Returns the values in the key column of a table. They are collected on the first call and
    /// reused, so the set must not be changed. A missing table gives an empty set.
    /// </summary>
    private HashSet<string> GetIds(string table)
    {
        if (_ids.TryGetValue(table, out var known))
            return known;
        // A key can consist of several columns separated by spaces. References are compared with
        // the first one only.
        var key = TableSchema.GetKey(table).Split(' ')[0];
        return _ids[table] = (FindTable(table)?.Descendants() ?? []).Select(row => (string?)row.Attribute(key) ?? "").ToHashSet();
    }

    /// <summary>
    /// Returns null if the table is missing, so callers decide what that means: usually no rows.
    /// The name can contain a subfolder.
    /// </summary>
    private XElement? FindTable(string name) => content.Read($"tables/{name}.xml");

    /// <summary>
    /// A row can be passed as the position, because XElement implements IXmlLineInfo.
    /// </summary>
    private void Report(string table, IXmlLineInfo position, string message) =>
        report.Error(content.GetPath($"tables/{table}.xml"), position, message);

    /// <summary>
    /// Accepts "5", "1,-2,3" and empty text, but no spaces and no empty entries as in "1,,2".
    /// </summary>
    [GeneratedRegex(@"^(-?\d+(,-?\d+)*)?$")]
    private static partial Regex NumberList();

    /// <summary>
    /// Each entry is a capital letter, at least one more letter, digit or underscore, and a number
    /// in brackets, as in "Heal(5)|Haste(12)". A bar at the very end is accepted.
    /// </summary>
    [GeneratedRegex(@"^([A-Z]\w+\(\d+\)(\||$))*$")]
    private static partial Regex KeywordList();

    /// <summary>
    /// Only the last number, the highest level, may be negative, as in "0,10|5,-1".
    /// </summary>
    [GeneratedRegex(@"^(\d+,\d+\|\d+,-?\d+)?$")]
    private static partial Regex LevelLimit();

    [GeneratedRegex(@"^\d+(,\d+){4}\|\d+,\d+$")]
    private static partial Regex MedalUpgrade();
}
