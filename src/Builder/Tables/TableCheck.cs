using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Checks every table against the row class that declares it: element and column names, numbers, times and keys.</summary>
internal sealed class TableCheck(SourceFolder content, BuildReport report)
{
    public void Check()
    {
        foreach (var path in content.GetFiles("tables", "*.xml", SearchOption.AllDirectories))
        {
            var table = TableSchema.GetTableName(content, path);
            CheckTable(path, content.Read($"tables/{table}.xml")!, [.. TableSchema.FindAll(table)]);
        }
        foreach (var path in content.GetFiles("maps", "*.xml"))
            CheckTable(path, content.Read($"maps/{Path.GetFileName(path)}")!, [.. TableSchema.FindAll(TableSchema.Maps)]);
        foreach (var path in content.GetFiles("pictures", "*.xml", SearchOption.AllDirectories))
            foreach (var atlas in content.Read(path)!.DescendantsAndSelf("Atlas"))
                CheckTable(path, atlas, [.. TableSchema.FindAll(TableSchema.Atlases)]);
    }

    private void CheckTable(string path, XElement root, List<TableSchema> schemas)
    {
        foreach (var schemasOfRow in schemas.GroupBy(static schema => schema.Table.Row))
            CheckRows(path, root, schemasOfRow.Key, [.. schemasOfRow]);
        if (schemas.Count == 0)
            return;
        // Elements that only group rows may have any name.
        var names = schemas.Select(static schema => schema.Table.Row).ToHashSet();
        foreach (var element in root.Descendants().Where(static element => element is { HasElements: false, HasAttributes: true }))
            if (!names.Contains(element.Name.LocalName))
                report.Error(path, element, $"unknown element \"{element.Name}\", expected \"{string.Join("\" or \"", names)}\"");
    }

    private void CheckRows(string path, XElement root, string rowName, List<TableSchema> schemas)
    {
        // The client searches the whole document for rows, including the root.
        if (root.Name.LocalName == rowName)
            report.Error(path, root, $"the root element must not have the name of its rows, \"{rowName}\"");
        var rows = root.Descendants(rowName).ToList();
        if (rows.Count == 0 && !schemas.TrueForAll(static schema => schema.Table.MayBeEmpty))
            report.Error(path, root, $"the table has no rows \"{rowName}\"");
        CheckCells(path, rows, rowName, schemas);
        foreach (var schema in schemas)
        {
            CheckUnique(path, rows, schema.Table.Key);
            CheckUnique(path, rows, schema.Table.UniqueColumns);
            CheckConsecutive(path, rows, schema.Table.ConsecutiveColumn);
            CheckRequired(path, rows, schema);
            CheckSorted(path, rows, schema.Table.SortedColumns);
        }
        CheckMinMaxPairs(path, rows);
    }

    private void CheckCells(string path, List<XElement> rows, string rowName, List<TableSchema> schemas)
    {
        var rules = schemas.SelectMany(static schema => RowColumns.Of(schema.RowType).All).Select(static column => new CellRule(column))
            .ToLookup(static rule => rule.Column.Name);
        foreach (var cell in rows.Attributes())
        {
            if (!rules.Contains(cell.Name.LocalName))
                report.Error(path, cell, $"{rowName} has no column \"{cell.Name}\"");
            foreach (var rule in rules[cell.Name.LocalName])
                if (rule.FindError(cell.Value) is { } error)
                    report.Error(path, cell, $"{cell.Name}: \"{cell.Value}\" {error}");
        }
    }

    private void CheckRequired(string path, List<XElement> rows, TableSchema schema)
    {
        var keyColumns = schema.Table.Key.Split(' ');
        foreach (var column in RowColumns.Of(schema.RowType).All)
            if (keyColumns.Contains(column.Name) || column.Field.IsDefined(typeof(RequiredAttribute)))
                foreach (var row in rows.Where(row => string.IsNullOrEmpty((string?)row.Attribute(column.Name))))
                    report.Error(path, row, $"{column.Name} is missing");
    }

    /// <summary>A column "MaxLevel" must not be less than "MinLevel" and so on. 0 and -1 mean that there is no maximum.</summary>
    private void CheckMinMaxPairs(string path, List<XElement> rows)
    {
        foreach (var min in rows.Attributes().Where(static cell => cell.Name.LocalName.StartsWith("Min", StringComparison.Ordinal)))
            if (min.Parent!.Attribute("Max" + min.Name.LocalName["Min".Length..]) is { Value: not ("0" or "-1") } max
                && CellParser.ParseDouble(max.Value) < CellParser.ParseDouble(min.Value))
                report.Error(path, max, $"{max.Name} {max.Value} is less than {min.Name} {min.Value}");
    }

    /// <param name="columns">Separated by spaces. Their combination must be unique.</param>
    private void CheckUnique(string path, List<XElement> rows, string columns)
    {
        if (columns.Length == 0)
            return;
        var firstRows = new Dictionary<string, IXmlLineInfo>();
        foreach (var row in rows)
        {
            var key = string.Join(' ', columns.Split(' ').Select(column => (string?)row.Attribute(column)));
            if (!firstRows.TryAdd(key, row))
                report.Error(path, row, $"{columns} {key} is already used in line {firstRows[key].LineNumber}");
        }
    }

    /// <summary>The numbers may start again from the first one, always after equally many rows.</summary>
    private void CheckConsecutive(string path, List<XElement> rows, string column)
    {
        if (column.Length == 0 || rows.Count == 0)
            return;
        var numbers = rows.ConvertAll(row => row.FindInt(column) ?? 0);
        var restart = numbers.IndexOf(numbers[0], 1);
        var period = restart > 0 ? restart : numbers.Count;
        for (var i = 0; i < rows.Count; i++)
        {
            var expected = numbers[0] + i % period;
            if (numbers[i] == expected)
                continue;
            report.Error(path, rows[i], $"{column} is {numbers[i]}, expected {expected}");
            return;
        }
    }

    /// <param name="columns">Separated by spaces, the most significant first.</param>
    private void CheckSorted(string path, List<XElement> rows, string columns)
    {
        if (columns.Length == 0)
            return;
        var names = columns.Split(' ');
        for (var i = 1; i < rows.Count; i++)
        {
            var order = names.Select(name => GetNumber(rows[i], name).CompareTo(GetNumber(rows[i - 1], name)));
            if (order.FirstOrDefault(static order => order != 0) < 0)
                report.Error(path, rows[i], $"{columns} must not decrease from row to row");
        }

        static double GetNumber(XElement row, string name) => CellParser.ParseDouble((string?)row.Attribute(name) ?? "");
    }

    /// <summary>What a field of a row class requires of the cells in its column.</summary>
    private sealed record CellRule(RowColumns.Column Column)
    {
        private readonly TimeFormatAttribute? _time = Column.Field.GetCustomAttribute<TimeFormatAttribute>();
        private readonly TupleAttribute? _tuple = Column.Field.GetCustomAttribute<TupleAttribute>();
        private readonly RangeAttribute? _range = Column.Field.GetCustomAttribute<RangeAttribute>();

        /// <summary>Returns null if the cell is valid. An empty cell always is.</summary>
        public string? FindError(string cell)
        {
            if (cell.Length == 0)
                return null;
            if (_time != null)
                return FindTimeError(cell, _time.Kind);
            if (_tuple != null && !IsTuple(cell, _tuple))
                return $"is not \"{_tuple.Names}\"{(_tuple.IsList ? " joined by |" : "")}{(_tuple.HasUniqueFirst ? ", each once" : "")}";
            if (!Column.IsReadByRow && FindNumberError(cell, Column.Field.FieldType) is { } numberError)
                return numberError;
            if (_range != null && !cell.Split(',').All(part => IsInRange(part, _range)))
                return $"must only contain numbers from {_range.Min} {(_range.Max < int.MaxValue ? $"to {_range.Max}" : "up")}";
            if (Column.IsReadByRow)
                return null;
            if (_range == null && Column.Field.FieldType == typeof(int) && int.Parse(cell, CultureInfo.InvariantCulture) < -1)
                return "is less than -1, which means none";
            return FindListError(cell, Column.Field.FieldType);
        }

        private static string? FindTimeError(string cell, TimeFormat format)
        {
            if (IsTime(cell, format))
                return null;
            return "cannot be parsed as " + format switch
            {
                TimeFormat.TimeOfDay => "times of day",
                TimeFormat.Period => "a period \"18:00-23:00\"",
                TimeFormat.WeekDays => "days of the week, 1 to 7",
                _ => "a date",
            };
        }

        private static string? FindNumberError(string cell, Type type)
        {
            if (type == typeof(int))
                return CanParse<int>(cell) ? null : "is not a whole number";
            if (type == typeof(long))
                return CanParse<long>(cell) ? null : "is not a whole number";
            return type == typeof(float) || type == typeof(double) ? CanParse<double>(cell) ? null : "is not a number" : null;
        }

        private static string? FindListError(string cell, Type type)
        {
            if (type.IsPrimitive || type == typeof(string) || type == typeof(string[]))
                return null;
            if (type == typeof(int[]) || type == typeof(HashSet<int>))
                return cell.Split(',').All(CanParse<int>) ? null : "is not a list of whole numbers";
            if (type == typeof(Vector3))
                return cell.Split(',') is { Length: 3 } numbers && numbers.All(CanParse<double>) ? null : "is not three numbers";
            return cell.Split('|').All(IsPair) ? null : "is not a list of pairs \"1,2|3,4\"";
        }

        private static bool IsPair(string entry) =>
            entry.Split(',') is [var key, var value] && CanParse<int>(key) && CanParse<double>(value);

        private static bool IsInRange(string text, RangeAttribute range)
        {
            var number = CellParser.ParseDouble(text);
            return CanParse<double>(text) && number >= range.Min && number <= range.Max;
        }

        private static bool IsTuple(string cell, TupleAttribute tuple)
        {
            var entries = tuple.IsList ? cell.Split('|') : [cell];
            var names = tuple.Names.Split(',');
            if (tuple.HasUniqueFirst && entries.DistinctBy(static entry => entry.Split(',')[0]).Count() < entries.Length)
                return false;
            return Array.TrueForAll(entries,
                entry => tuple.AllowsFirstAlone && CanParse<int>(entry) || HasAllParts(entry.Split(','), names));
        }

        private static bool HasAllParts(string[] values, string[] names) => values.Length <= names.Length
            && names.Index().All(name => name.Index < values.Length ? IsPart(values[name.Index], name.Item) : name.Item[0] == '?');

        /// <summary>Alternatives are separated by "/". A count must be positive. The prefix "~" in the name allows any text.</summary>
        private static bool IsPart(string value, string name)
        {
            if (name[0] == '~')
                return true;
            return value.Split('/').All(CanParse<int>) && (name != "count" || value is not ("0" or ['-', ..]));
        }

        private static bool CanParse<T>(string text) where T : INumber<T>
        {
            var style = typeof(T) == typeof(double) ? NumberStyles.Float : NumberStyles.Integer;
            return T.TryParse(text, style, CultureInfo.InvariantCulture, out _);
        }

        private static bool IsTime(string cell, TimeFormat format) => format switch
        {
            TimeFormat.TimeOfDay => cell.Split(',', '|').All(IsTimeOrPeriod),
            TimeFormat.Period => cell.Split('-') is { Length: 2 } && IsTimeOrPeriod(cell),
            TimeFormat.WeekDays => cell.Split(',').All(static day => day.Trim() is [>= '1' and <= '7']),
            _ => DateTime.TryParse(cell, CultureInfo.InvariantCulture, out _),
        };

        private static bool IsTimeOrPeriod(string text)
        {
            var ends = Array.ConvertAll(text.Split('-'), CellParser.ParseTimeOfDay);
            return ends.Length <= 2 && Array.TrueForAll(ends, static time => time != null) && ends[0] <= ends[^1];
        }
    }
}
