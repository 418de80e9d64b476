using System.Reflection;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>The declaration of a table by a row class.</summary>
internal sealed record TableSchema(TableAttribute Table, Type RowType)
{
    /// <summary>Stands for the object files of all maps. Their elements are checked like rows of tables.</summary>
    public const string Maps = "../maps/*";

    /// <summary>Stands for the sprite lists of all atlases.</summary>
    public const string Atlases = "../pictures/*/atlas";

    private static readonly ILookup<string, TableSchema> All = new[] { typeof(TableAttribute), typeof(TableSchema) }
        .SelectMany(static type => type.Assembly.GetTypes())
        .SelectMany(static type => type.GetCustomAttributes<TableAttribute>(), static (type, table) => new TableSchema(table, type))
        .ToLookup(static schema => schema.Table.File, StringComparer.OrdinalIgnoreCase);

    public TableEncoding Encoding { get; } = TableAttribute.EncodingOf(RowType);

    /// <summary>The bundle in which the client searches the table.</summary>
    public string Bundle => Table.BundleOf(Encoding);

    /// <summary>Returns one schema for each row class that reads the table.</summary>
    /// <param name="table">Path below the folder of tables, without ".xml".</param>
    public static IEnumerable<TableSchema> FindAll(string table) => All[table];

    /// <summary>Returns the key column of a table. There may be several, separated by spaces, or none: "".</summary>
    public static string GetKey(string table) => All[table].FirstOrDefault()?.Table.Key ?? "ID";

    /// <summary>Returns the path of a file below the folder of tables, without ".xml".</summary>
    public static string GetTableName(SourceFolder content, string path) =>
        Path.ChangeExtension(Path.GetRelativePath(content.GetPath("tables"), path).Replace('\\', '/'), null);
}
