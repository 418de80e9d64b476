using System.Reflection;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Declares the table file that a row class describes. The client loads the table by it, the builder packages and checks it. A
/// class that describes several files has one attribute for each.</summary>
/// <param name="file">Path below <c>content/tables</c>, without ".xml".</param>
/// <param name="row">Name of the XML elements that are rows.</param>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class TableAttribute(string file, string row) : Attribute
{
    public string File { get; } = file;

    public string Row { get; } = row;

    /// <summary>The key column. Several, separated by spaces, if only their combination is unique; "" for none.</summary>
    public string Key { get; init; } = "ID";

    /// <summary>Further columns whose combination must be unique, separated by spaces.</summary>
    public string UniqueColumns { get; init; } = "";

    /// <summary>A column that must increase by 1 from row to row. It may start again from its first value, after equally many rows each
    /// time.</summary>
    public string ConsecutiveColumn { get; init; } = "";

    /// <summary>Columns by which the rows must be sorted in ascending order, separated by spaces, the most significant first. For lookups
    /// that rely on the order.</summary>
    public string SortedColumns { get; init; } = "";

    /// <summary>The bundle that contains the table, if it is not the default one for its encoding.</summary>
    public string? Bundle { get; init; }

    /// <summary>A table without rows is valid.</summary>
    public bool MayBeEmpty { get; init; }

    public string BundleOf(TableEncoding form) => Bundle ?? form switch
    {
        TableEncoding.Document => Consts.GAME_RES_NAME,
        TableEncoding.List => Consts.GAME_PROTORES_NAME,
        _ => Consts.GAME_RES_NAME_VO,
    };

    /// <summary>Returns the declaration of a row class for a file, or its first declaration for "".</summary>
    public static TableAttribute Of(Type row, string file = "") =>
        row.GetCustomAttributes<TableAttribute>().FirstOrDefault(table => file.Length == 0 || table.File == file) ??
        throw new InvalidOperationException($"{row.Name} declares no [Table] {file}");

    /// <summary>Returns how the rows are encoded, which follows from the attributes of their class.</summary>
    public static TableEncoding EncodingOf(Type row) =>
        row.IsDefined(typeof(ProtoContractAttribute)) ? TableEncoding.List
        : row.GetFields().Any(static field => field.IsDefined(typeof(BitAttribute))) ? TableEncoding.Masked
        : row.IsSubclassOf(typeof(DeltaRow)) ? TableEncoding.Delta
        : TableEncoding.Document;
}

/// <summary>How the rows of a table are encoded in a bundle.</summary>
public enum TableEncoding
{
    Document, // the XML file as it is
    List, // all rows as one serialized record
    Delta, // each row stores its differences from the previous one
    Masked, // each row starts with a bit mask of its fields
}
