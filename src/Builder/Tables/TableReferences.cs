using System.Globalization;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

/// <summary>Finds what tables and maps point at but nobody has made: rows of other tables, bundles of models, ground to stand on.</summary>
internal sealed class TableReferences(SourceFolder content, IEnumerable<BuildItem> items, BuildReport report)
{
    /// <summary>Parameters that name rows; in all other tables the columns say it themselves.</summary>
    private static readonly (string Columns, string Target)[] Parameters =
    [
        ("FirstMainTaskID", "SystemTasks"),
        ("TongYongSkill SheZhiMagic WeiYiSkill BackWeiYiSkill ChenMoPaiChuMagics", "Magics"),
        ("MoRenWuQi AutoAddLifeVGoodsIDs AutoAddMagicVGoodsIDs GuaJiGoAwayGoodsIDs CreatPlayerSuitTypes", "Goods"),
    ];

    private static readonly (string Table, string Column, string Bundle)[] Bundles =
    [
        ("Monsters", "ResName", "Monster/{0}.awb"),
        ("npcs", "ResName", "NPC/{0}.awb"),
        ("Decorations", "ResName", "Decoration/{0}.awb"),
        ("Goods", "ResName", "Equip/{0}.awb"),
        ("Settings", "ResName", "Map/{0}"),
    ];

    private readonly HashSet<string> _made = [.. items.Select(static item => item.Target)];
    private readonly Dictionary<string, HashSet<string>> _ids = [];
    private readonly MapCheck _maps = new(content, report);

    public void Check()
    {
        foreach (var file in content.Files("tables", "*.xml", SearchOption.AllDirectories))
            CheckDeclared(Path.GetRelativePath(content.At("tables"), file).Replace('\\', '/')[..^4]);
        foreach (var (columns, target) in Parameters)
            CheckRows("SystemParams", columns, [target]);
        CheckRows("SystemParams", "BuffMagic", ["Magics"], isEntries: true);
        CheckLessons();
        CheckDungeons();
        CheckAttributes();
        foreach (var (table, column, bundle) in Bundles)
            Each(table, column, (at, name) =>
            {
                // Mounts have a folder of their own.
                var file = string.Format((string?)at.Attribute("Categoriy") is "450" or "451" ? "Horse/{0}.awb" : bundle, name);
                if (!_made.Contains(file))
                    Report(table, at, $"{column}: there is no {file}");
            });
        CheckBodies();
        foreach (var file in content.Files("maps", "*.xml"))
            CheckMap(file);
        _maps.CheckQuests();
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
            // A parameter's name stands for its column.
            var cell = (string?)row.Attribute((string?)row.Attribute("Name") == column ? "Value" : column) ?? "";
            foreach (var part in isEntries ? cell.Split('|').Select(static entry => entry.Split(',')[0]) : cell.Split(',', '|', ';'))
                if (part is not ("" or "0" or "-1"))
                    check(row, part);
        }
    }

    private HashSet<string> Ids(string table) => _ids.TryGetValue(table, out var ids) ? ids : _ids[table] =
    [
        .. (Table(table)?.Descendants() ?? []).Select(row => (string?)row.Attribute(DeclaredTable.KeyOf(table).Split(' ')[0]) ?? ""),
    ];

    private XElement? Table(string name) => content.Read($"tables/{name}.xml");

    private void Report(string table, IXmlLineInfo at, string what) => report.Error(content.At($"tables/{table}.xml"), at, what);
}
