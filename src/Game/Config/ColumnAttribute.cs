namespace Dawnmere.Game;

/// <summary>A field that is a column of its table's source.</summary>
/// <param name="index">Its number in the delta-coded form, or -1 for none.</param>
/// <param name="name">The attribute in the source, where it is not called like the field.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ColumnAttribute(int index = -1, string? name = null) : Attribute
{
    public ColumnAttribute(string name) : this(-1, name)
    {
    }

    public int Index { get; } = index;

    public string? Name { get; } = name;

    /// <summary>What a number without an initial value reads when the source leaves it out or it is none.</summary>
    public int Missing { get; init; } = -1;

    /// <summary>The row reads it itself, in <see cref="XmlRow.Complete(XElement)"/>.</summary>
    public bool ByRow { get; init; }
}

/// <summary>The bit that says whether a bit-masked record holds the field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BitAttribute(int bit) : Attribute
{
    public int Bit { get; } = bit;
}

/// <summary>A column that names rows of other tables: one, or several split at "," and "|". Of a component in a scenery the field names one. The builder
/// finds those that nobody has made.</summary>
/// <param name="tables">Their files, joined by blanks; each row must stand in one of them.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ForeignKeyAttribute(string tables) : Attribute
{
    public string Tables { get; } = tables;

    /// <summary>The cell holds entries "row,count,.." joined by |, and only the first part names something.</summary>
    public bool Entries { get; init; }
}

/// <summary>A cell of several numbers, joined by commas. The builder refuses one with fewer.</summary>
/// <param name="names">What they are, such as "goods,count,binding"; one that begins with ~ is no number, one that begins with ? may be left out.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TupleAttribute(string names) : Attribute
{
    /// <summary>Goods that somebody receives.</summary>
    public const string Award = "goods,count,bound,forge level,append level,luck,stars";

    /// <summary>The same in short: what is left out is 0.</summary>
    public const string Gift = "goods,count,?bound,?forge level,?append level,?luck,?stars";

    public string Names { get; } = names;

    /// <summary>The first part may also stand alone.</summary>
    public bool OrFirst { get; init; }

    /// <summary>The cell holds any number of these, joined by |.</summary>
    public bool Many { get; init; }

    /// <summary>Each first part comes only once.</summary>
    public bool Once { get; init; }
}

/// <summary>A column that no row may leave out.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RequiredAttribute : Attribute;

/// <summary>A number, or several joined by commas, that must lie between two bounds; without the second it may be any from the first on.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RangeAttribute(double least, double most = int.MaxValue) : Attribute
{
    public double Least { get; } = least;

    public double Most { get; } = most;
}

/// <summary>A column of times, which the builder proves to be readable.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TimeFormatAttribute(TimeFormat kind) : Attribute
{
    public TimeFormat Kind { get; } = kind;
}

/// <summary>What a column of times holds.</summary>
public enum TimeFormat
{
    Clock, // "20:00", or several and windows: "12:00-12:30,20:00-20:30"
    Window, // "18:00-23:00" alone
    WeekDays, // "1,3,5", 1 is Monday and 7 Sunday
    Date, // "2026-01-31 08:30:00"
}
