/*
 * Decodes little-endian values from a byte array, with a position that the caller passes from one
 * call to the next. Fixed-size numbers and text go through ReadBytes, and the vector and array
 * methods are built from the single-value methods. Values have no type marker, so calls must
 * follow the order of writing exactly.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Vrel.Serialize;

/// <summary>Reads single values of bit-masked records. Each method moves the position behind the value.</summary>
public static class ConfigSerializer
{
    public static Encoding UTF8NoBOM { get; } = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);

    public static bool UnmarshalBool(byte[] bytes, ref int pos) => bytes[pos++] != 0;

    public static int UnmarshalInt(byte[] bytes, ref int pos) => BinaryPrimitives.ReadInt32LittleEndian(ReadBytes(bytes, ref pos, 4));

    public static float UnmarshalFloat(byte[] bytes, ref int pos) => BinaryPrimitives.ReadSingleLittleEndian(ReadBytes(bytes, ref pos, 4));

    public static string UnmarshalString(byte[] bytes, ref int pos)
    {
        // The bytes 02 00 48 69 give length 2 and the text "Hi", and move the position by 4.
        var length = BinaryPrimitives.ReadUInt16LittleEndian(ReadBytes(bytes, ref pos, 2));
        return UTF8NoBOM.GetString(ReadBytes(bytes, ref pos, length));
    }

    /// <summary>
    /// C# evaluates arguments from left to right, so the values are read as X, Y, Z.
    /// </summary>
    public static Vector3 UnmarshalVector3(byte[] bytes, ref int pos) =>
        new(UnmarshalFloat(bytes, ref pos), UnmarshalFloat(bytes, ref pos), UnmarshalFloat(bytes, ref pos));

    /// <summary>Returns null if the array is empty.</summary>
    public static int[]? UnmarshalIntArray(byte[] bytes, ref int pos)
    {
        // The count is a single byte, which limits an array to 255 elements.
        var values = new int[bytes[pos++]];
        for (var i = 0; i < values.Length; i++)
            values[i] = UnmarshalInt(bytes, ref pos);
        return values.Length == 0 ? null : values;
    }

    public static string[]? UnmarshalStringArray(byte[] bytes, ref int pos)
    {
        var values = new string[bytes[pos++]];
        for (var i = 0; i < values.Length; i++)
            values[i] = UnmarshalString(bytes, ref pos);
        return values.Length == 0 ? null : values;
    }

    private static ReadOnlySpan<byte> ReadBytes(byte[] bytes, ref int pos, int count)
    {
        // Slicing throws if too few bytes remain, before the position moves. The span is a view of
        // the array, not a copy.
        var taken = bytes.AsSpan(pos, count);
        pos += count;
        return taken;
    }
}
