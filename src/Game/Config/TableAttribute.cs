using System.Reflection;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Declares the table whose rows a class describes. The client loads by it, the builder ships and checks by it.
/// A class that describes several files says so for each.</summary>
/// <param name="file">Path below <c>content/tables</c>, without ".xml".</param>
/// <param name="row">Name of the elements that are rows.</param>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class TableAttribute(string file, string row) : Attribute
{
    public string File { get; } = file;

    public string Row { get; } = row;

    /// <summary>The column that names a row; several, joined by blanks, where only together they do; "" for none.</summary>
    public string Key { get; init; } = "ID";

    /// <summary>Further columns, joined by blanks, that only one row may have in common.</summary>
    public string Once { get; init; } = "";

    /// <summary>The column that rises by one from row to row. It may begin anew, from where it began and after as many rows.</summary>
    public string Counts { get; init; } = "";

    /// <summary>The column that never falls from row to row, where look-ups rely on the order; several, joined by blanks, the weightiest first.</summary>
    public string Ascends { get; init; } = "";

    /// <summary>The bundle it travels in, where it is not the usual one of its form.</summary>
    public string? Bundle { get; init; }

    /// <summary>Without rows it is still a table, and no error.</summary>
    public bool MayBeEmpty { get; init; }

    public string BundleOf(TableEncoding form) => Bundle ?? form switch
    {
        TableEncoding.Document => Consts.GAME_RES_NAME,
        TableEncoding.List => Consts.GAME_PROTORES_NAME,
        _ => Consts.GAME_RES_NAME_VO,
    };

    /// <summary>The declaration of a row class: that of a file, or with "" its first.</summary>
    public static TableAttribute Of(Type row, string file = "") =>
        row.GetCustomAttributes<TableAttribute>().FirstOrDefault(table => file.Length == 0 || table.File == file) ??
        throw new InvalidOperationException($"{row.Name} declares no [Table] {file}");

    /// <summary>How the rows travel, which follows from how their class is marked.</summary>
    public static TableEncoding FormOf(Type row) =>
        row.IsDefined(typeof(ProtoContractAttribute)) ? TableEncoding.List
        : row.GetFields().Any(static field => field.IsDefined(typeof(BitAttribute))) ? TableEncoding.Masked
        : row.IsSubclassOf(typeof(DeltaRow)) ? TableEncoding.Delta
        : TableEncoding.Document;
}

/// <summary>The forms in which tables travel.</summary>
public enum TableEncoding
{
    Document, // the file as it is written
    List, // all rows as one record
    Delta, // each row told against the one before it
    Masked, // each row with a mask of what it says
}
