using System.Reflection;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>A table as a row class of the client declares it.</summary>
internal sealed record TableSchema(TableAttribute Table, Type Row)
{
    /// <summary>What stands on every map, as if it were one table.</summary>
    public const string Maps = "../maps/*";

    /// <summary>The list of any atlas.</summary>
    public const string Atlases = "../pictures/*/atlas";

    private static readonly ILookup<string, TableSchema> Known = new[] { typeof(TableAttribute), typeof(TableSchema) }.SelectMany(static known => known.Assembly.GetTypes())
        .SelectMany(static row => row.GetCustomAttributes<TableAttribute>(), static (row, table) => new TableSchema(table, row))
        .ToLookup(static declared => declared.Table.File, StringComparer.OrdinalIgnoreCase);

    public TableEncoding Form { get; } = TableAttribute.EncodingOf(Row);

    /// <summary>The bundle in which the client looks for it.</summary>
    public string Bundle => Table.BundleOf(Form);

    /// <summary>Everything that the client reads out of one file; nothing for a file that no row class declares.</summary>
    /// <param name="file">Path below the folder of tables, without ".xml".</param>
    public static IEnumerable<TableSchema> Of(string file) => Known[file];

    /// <summary>The column that names a row; several, joined by blanks, where only together they do; "" for none.</summary>
    public static string KeyOf(string file) => Known[file].FirstOrDefault()?.Table.Key ?? "ID";
}
