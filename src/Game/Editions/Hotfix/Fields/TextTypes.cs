/*
 * Stores a string as a varint byte count followed by UTF-8 text, and a string array as an element
 * count followed by such strings. WRStream does the encoding and substitutes a string for null, so
 * null does not survive a round trip.
 */
namespace XIL;

public sealed class StrType : ITypeSerialize
{
    public int CalculateSize(object value) => WRStream.ComputeStringSize((string)value);

    public void WriteTo(object value, FieldStream stream) => stream.Stream.WriteString((string)value);

    public void MergeFrom(ref object? value, FieldStream stream) => value = stream.Stream.ReadString();
}

public sealed class ArrayStrType : ITypeSerialize
{
    /// <summary>
    /// Each string brings its own length prefix: "ab" and "c" need 1 + (1 + 2) + (1 + 1) = 6 bytes.
    /// </summary>
    public int CalculateSize(object value) =>
        WRStream.ComputeLengthSize(((string?[])value).Length) + ((string?[])value).Sum(WRStream.ComputeStringSize);

    public void WriteTo(object value, FieldStream stream)
    {
        stream.Stream.WriteLength(((string?[])value).Length);
        foreach (var text in (string?[])value)
            stream.Stream.WriteString(text);
    }

    public void MergeFrom(ref object? value, FieldStream stream)
    {
        var count = stream.Stream.ReadLength();
        // Reuses an array of matching length, and otherwise replaces it.
        if (value is not string[] texts || texts.Length != count)
            value = texts = new string[count];
        for (var i = 0; i < count; i++)
            texts[i] = stream.Stream.ReadString();
    }
}
