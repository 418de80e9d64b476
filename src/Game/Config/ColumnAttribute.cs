namespace Dawnmere.Game;

/// <summary>Marks a field as a column of its table.</summary>
/// <param name="index">Column number in the delta encoding, or -1 if it is not part of it.</param>
/// <param name="name">Attribute name in the XML source, if it differs from the field's name.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ColumnAttribute(int index = -1, string? name = null) : Attribute
{
    public ColumnAttribute(string name) : this(-1, name)
    {
    }

    public int Index { get; } = index;

    public string? Name { get; } = name;

    /// <summary>The value of a number if the source lacks it or it cannot be parsed. With -1, an initializer of the field counts
    /// instead.</summary>
    public int DefaultNumber { get; init; } = -1;

    /// <summary>The row class parses this column itself, in <see cref="XmlRow.Complete(XElement)"/>.</summary>
    public bool IsReadByRow { get; init; }
}

/// <summary>The bit in the record's mask that says whether the record contains this field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BitAttribute(int bit) : Attribute
{
    public int Bit { get; } = bit;
}

/// <summary>The column contains IDs of rows in other tables: one, or several separated by "," and "|". The builder reports IDs that do not
/// exist. Also used for fields of scene components.</summary>
/// <param name="tables">Table files, separated by spaces. Each ID must exist in one of them.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ForeignKeyAttribute(string tables) : Attribute
{
    public string Tables { get; } = tables;

    /// <summary>The cell contains entries "ID,count,...|ID,count,...", of which only the first part is an ID.</summary>
    public bool IsFirstOfEntry { get; init; }
}

/// <summary>The cell contains several numbers, separated by commas. The builder rejects cells with fewer parts.</summary>
/// <param name="names">Names of the parts, such as "goods,count,binding". The prefix ~ marks a part that is not a number, ? an optional
/// part.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TupleAttribute(string names) : Attribute
{
    /// <summary>An item that a player receives, with all its parts.</summary>
    public const string Award = "goods,count,bound,forge level,append level,luck,stars";

    /// <summary>Like <see cref="Award"/>, but parts left out at the end are 0.</summary>
    public const string Gift = "goods,count,?bound,?forge level,?append level,?luck,?stars";

    public string Names { get; } = names;

    /// <summary>The first part may also appear without the others.</summary>
    public bool AllowsFirstAlone { get; init; }

    /// <summary>The cell contains any number of such tuples, separated by "|".</summary>
    public bool IsList { get; init; }

    /// <summary>The first part must not repeat within the cell.</summary>
    public bool HasUniqueFirst { get; init; }
}

/// <summary>A column that every row must fill.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RequiredAttribute : Attribute;

/// <summary>The number, or each of several numbers separated by commas, must lie between these limits, inclusive.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RangeAttribute(double min, double max = int.MaxValue) : Attribute
{
    public double Min { get; } = min;

    public double Max { get; } = max;
}

/// <summary>A column of times. The builder checks that they can be parsed.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TimeFormatAttribute(TimeFormat kind) : Attribute
{
    public TimeFormat Kind { get; } = kind;
}

/// <summary>The format of a column of times.</summary>
public enum TimeFormat
{
    TimeOfDay, // "20:00", several times, or periods: "12:00-12:30,20:00-20:30"
    Period, // exactly one period: "18:00-23:00"
    WeekDays, // "1,3,5", 1 is Monday and 7 Sunday
    Date, // "2026-01-31 08:30:00"
}
