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

    /// <summary>What a number reads when the source leaves it out or it is none.</summary>
    public int Missing { get; init; } = -1;
}

/// <summary>The bit that says whether a bit-masked record holds the field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BitAttribute(int bit) : Attribute
{
    public int Bit { get; } = bit;
}
