using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Holds every table against the row class that declares it: names of columns, numbers, times and keys.</summary>
internal sealed class TableCheck(SourceFolder content, BuildReport report)
{
    public void Check()
    {
        foreach (var path in content.Files("tables", "*.xml", SearchOption.AllDirectories))
        {
            var file = Path.GetRelativePath(content.At("tables"), path).Replace('\\', '/')[..^4];
            Check(path, content.Read($"tables/{file}.xml")!, [.. TableSchema.Of(file)]);
        }
        foreach (var path in content.Files("maps", "*.xml"))
            Check(path, content.Read($"maps/{Path.GetFileName(path)}")!, [.. TableSchema.Of(TableSchema.Maps)]);
        foreach (var path in content.Files("pictures", "*.xml", SearchOption.AllDirectories))
            foreach (var atlas in content.Read(path)!.DescendantsAndSelf("Atlas"))
                Check(path, atlas, [.. TableSchema.Of(TableSchema.Atlases)]);
    }

    private void Check(string path, XElement root, List<TableSchema> declared)
    {
        foreach (var rows in declared.GroupBy(static table => table.Table.Row))
            Check(path, root, rows.Key, [.. rows]);
        // Groups of rows may be called anything.
        if (declared.Count > 0)
            foreach (var other in root.Descendants().Where(element =>
                element is { HasElements: false, HasAttributes: true } && !declared.Exists(table => table.Table.Row == element.Name.LocalName)))
                report.Error(path, other,
                    $"nobody reads \"{other.Name}\": the rows are called {string.Join(" or ", declared.Select(static table => $"\"{table.Table.Row}\"").Distinct())}");
    }

    private void Check(string path, XElement root, string name, List<TableSchema> declared)
    {
        // The client searches the whole tree for rows, the root with it.
        if (root.Name.LocalName == name)
            report.Error(path, root, $"the document cannot be called \"{name}\", as its rows are");
        var rows = root.Descendants(name).ToList();
        if (rows.Count == 0 && !declared.TrueForAll(static table => table.Table.MayBeEmpty))
            report.Error(path, root, $"the table has no rows \"{name}\"");
        var columns = declared.SelectMany(static table => RowColumns.Of(table.Row).All).Select(static column => new Rule(column)).ToLookup(static rule => rule.Column.Name);
        foreach (var cell in rows.Attributes())
            if (columns.Contains(cell.Name.LocalName))
            {
                foreach (var rule in columns[cell.Name.LocalName])
                    if (Complaint(cell.Value, rule) is { } complaint)
                        report.Error(path, cell, $"{cell.Name}: \"{cell.Value}\" {complaint}");
            }
            else
                report.Error(path, cell, $"{name} has no column \"{cell.Name}\"");
        foreach (var table in declared)
        {
            var key = table.Table.Key;
            CheckKeys(path, rows, key);
            CheckKeys(path, rows, table.Table.UniqueColumns);
            CheckCount(path, rows, table.Table.ConsecutiveColumn);
            foreach (var column in RowColumns.Of(table.Row).All.Where(column => key.Split(' ').Contains(column.Name) || column.Field.IsDefined(typeof(RequiredAttribute))))
                foreach (var row in rows.Where(row => string.IsNullOrEmpty((string?)row.Attribute(column.Name))))
                    report.Error(path, row, $"{column.Name} is missing");
            CheckOrder(path, rows, table.Table.SortedColumns);
        }
        CheckExtents(path, rows);
    }

    /// <summary>What is called "MinLevel" and "MaxLevel" goes from one to the other; 0 and -1 are no end.</summary>
    private void CheckExtents(string path, List<XElement> rows)
    {
        foreach (var least in rows.Attributes().Where(static cell => cell.Name.LocalName.StartsWith("Min", StringComparison.Ordinal)))
            if (least.Parent!.Attribute("Max" + least.Name.LocalName[3..]) is { Value: not ("0" or "-1") } most
                && CellParser.ParseDouble(most.Value) < CellParser.ParseDouble(least.Value))
                report.Error(path, most, $"{most.Name} {most.Value} is less than {least.Name} {least.Value}");
    }

    private void CheckKeys(string path, List<XElement> rows, string key)
    {
        var known = new Dictionary<string, IXmlLineInfo>();
        if (key.Length > 0)
            foreach (var row in rows)
            {
                var value = string.Join(' ', key.Split(' ').Select(column => (string?)row.Attribute(column)));
                if (!known.TryAdd(value, row))
                    report.Error(path, row, $"{key} {value} stands already in line {known[value].LineNumber}");
            }
    }

    private void CheckCount(string path, List<XElement> rows, string column)
    {
        if (column.Length == 0 || rows.Count == 0)
            return;
        var numbers = rows.ConvertAll(row => row.Whole(column) ?? 0);
        var first = numbers[0];
        var round = numbers.IndexOf(first, 1) is > 0 and var end ? end : numbers.Count;
        for (var i = 0; i < rows.Count; i++)
            if (numbers[i] != first + i % round)
            {
                report.Error(path, rows[i], $"{column} is {numbers[i]}, but {first + i % round} comes next");
                return;
            }
    }

    private void CheckOrder(string path, List<XElement> rows, string columns)
    {
        if (columns.Length == 0)
            return;
        var names = columns.Split(' ');
        for (var i = 1; i < rows.Count; i++)
            if (names.Select(name => Number(rows[i], name).CompareTo(Number(rows[i - 1], name))).FirstOrDefault(static order => order != 0) < 0)
                report.Error(path, rows[i], $"{columns} must not fall from row to row");

        static double Number(XElement row, string name) => CellParser.ParseDouble((string?)row.Attribute(name) ?? "");
    }

    /// <summary>What is wrong with a cell, or null.</summary>
    private static string? Complaint(string cell, Rule rule)
    {
        if (rule.Times is { } times)
            return cell.Length == 0 || IsTime(cell, times.Kind) ? null : "cannot be read as " + times.Kind switch
            {
                TimeFormat.TimeOfDay => "times of day",
                TimeFormat.Period => "a time from and to",
                TimeFormat.WeekDays => "days of the week, 1 to 7",
                _ => "a date",
            };
        if (rule.Parts is { } parts && cell.Length > 0 && !Fits(cell, parts))
            return $"is not \"{parts.Names}\"{(parts.IsList ? " joined by |" : "")}{(parts.HasUniqueFirst ? ", each once" : "")}";
        var type = rule.Column.Field.FieldType;
        var isRead = !rule.Column.IsReadByRow && cell.Length > 0;
        if (isRead && (type == typeof(int) && !Is<int>(cell) || type == typeof(long) && !Is<long>(cell)))
            return "is no whole number";
        if (isRead && (type == typeof(float) || type == typeof(double)) && !Is<double>(cell))
            return "is no number";
        if (rule.Bounds is { } bounds && cell.Length > 0 &&
            !cell.Split(',').All(part => Is<double>(part) && CellParser.ParseDouble(part) is var value && value >= bounds.Min && value <= bounds.Max))
            return $"holds something else than numbers from {bounds.Min} {(bounds.Max < int.MaxValue ? $"to {bounds.Max}" : "on")}";
        if (isRead && type == typeof(int) && rule.Bounds == null && int.Parse(cell, CultureInfo.InvariantCulture) < -1)
            return "is less than -1, which stands for none";
        if (!isRead || type.IsPrimitive || type == typeof(string) || type == typeof(string[]))
            return null;
        if (type == typeof(int[]) || type == typeof(HashSet<int>))
            return cell.Split(',').All(Is<int>) ? null : "is no list of numbers";
        if (type == typeof(Vector3))
            return cell.Split(',') is { Length: 3 } sides && sides.All(Is<double>) ? null : "are no three numbers";
        return cell.Split('|').All(static entry => entry.Split(',') is [var key, var value] && Is<int>(key) && Is<double>(value)) ? null : "holds no pairs \"1,2|3,4\"";
    }

    /// <summary>Goods that only one of suits somebody are joined by a stroke.</summary>
    private static bool Fits(string cell, TupleAttribute parts)
    {
        var entries = parts.IsList ? cell.Split('|') : [cell];
        var names = parts.Names.Split(',');
        return (!parts.HasUniqueFirst || entries.DistinctBy(static entry => entry.Split(',')[0]).Count() == entries.Length)
            && Array.TrueForAll(entries, entry => parts.AllowsFirstAlone && Is<int>(entry) || HasAll(entry.Split(',')));

        bool HasAll(string[] values) => values.Length <= names.Length
            && names.Index().All(part => part.Index >= values.Length ? part.Item[0] == '?' : part.Item[0] == '~'
                || values[part.Index].Split('/').All(Is<int>) && (part.Item != "count" || values[part.Index] is not ("0" or ['-', ..])));
    }

    private static bool Is<T>(string text) where T : INumber<T> =>
        T.TryParse(text, typeof(T) == typeof(double) ? NumberStyles.Float : NumberStyles.Integer, CultureInfo.InvariantCulture, out _);

    private static bool IsTime(string cell, TimeFormat kind) => kind switch
    {
        TimeFormat.TimeOfDay => cell.Split(',', '|').All(static window => window.Split('-') is { Length: 1 or 2 } ends &&
            Array.ConvertAll(ends, CellParser.ParseTimeOfDay) is var times && Array.TrueForAll(times, static time => time != null) && times[0] <= times[^1]),
        TimeFormat.Period => cell.Split('-') is [var from, var to] && CellParser.ParseTimeOfDay(from) <= CellParser.ParseTimeOfDay(to),
        TimeFormat.WeekDays => cell.Split(',').All(static day => day.Trim() is [>= '1' and <= '7']),
        _ => DateTime.TryParse(cell, CultureInfo.InvariantCulture, out _),
    };

    /// <summary>What a column says of its cells.</summary>
    private sealed record Rule(RowColumns.Column Column)
    {
        public TimeFormatAttribute? Times { get; } = Column.Field.GetCustomAttribute<TimeFormatAttribute>();

        public TupleAttribute? Parts { get; } = Column.Field.GetCustomAttribute<TupleAttribute>();

        public RangeAttribute? Bounds { get; } = Column.Field.GetCustomAttribute<RangeAttribute>();
    }
}
