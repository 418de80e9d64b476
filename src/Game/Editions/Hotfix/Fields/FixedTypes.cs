/*
 * Serializes numbers, and arrays of numbers, to and from a WRStream. Each concrete scalar type
 * hands its byte size and two static lambdas to the base class, which uses them for boxed values
 * from ITypeSerialize as well as for typed values from the arrays. An array type wraps one scalar
 * serializer and puts a varint count in front of the numbers. Sizes are computed without writing
 * anything, so a declared size must equal the number of bytes that its write lambda produces.
 */
namespace XIL;

/// <summary>Numbers with a fixed size.</summary>
public abstract class FixedType<T>(int size, Action<WRStream, T> write, Func<WRStream, T> read) : ITypeSerialize where T : struct
{
    public int Size => size;

    /// <summary>
    /// Typed access for the array types, so that their elements need no boxing.
    /// </summary>
    public void Write(WRStream stream, T value) => write(stream, value);

    public T Read(WRStream stream) => read(stream);

    public int CalculateSize(object value) => size;

    /// <summary>
    /// The unboxing needs the exact type: a boxed short given to IntType throws an
    /// InvalidCastException instead of being widened.
    /// </summary>
    public void WriteTo(object value, FieldStream stream) => write(stream.Stream, (T)value);

    /// <summary>
    /// Ignores the previous value and replaces it with a newly boxed number, so null is accepted
    /// here.
    /// </summary>
    public void MergeFrom(ref object? value, FieldStream stream) => value = read(stream.Stream);
}

public sealed class IntType() : FixedType<int>(4, static (stream, value) => stream.WriteInt32(value), static stream => stream.ReadInt32());

/// <summary>
/// The casts keep the bits: 4294967295 is written as -1 and read back as 4294967295.
/// </summary>
public sealed class UIntType()
    : FixedType<uint>(4, static (stream, value) => stream.WriteInt32((int)value), static stream => (uint)stream.ReadInt32());

public sealed class sByteType()
    : FixedType<sbyte>(1, static (stream, value) => stream.WriteSByte(value), static stream => stream.ReadSByte());

public sealed class ByteType() : FixedType<byte>(1, static (stream, value) => stream.WriteByte(value), static stream => stream.ReadByte());

/// <summary>
/// Stores one UTF-16 unit in two bytes, unlike strings, which are stored as UTF-8.
/// </summary>
public sealed class CharType() : FixedType<char>(2, static (stream, value) => stream.WriteChar(value), static stream => stream.ReadChar());

public sealed class ShortType()
    : FixedType<short>(2, static (stream, value) => stream.WriteInt16(value), static stream => stream.ReadInt16());

public sealed class UShortType()
    : FixedType<ushort>(2, static (stream, value) => stream.WriteInt16((short)value), static stream => (ushort)stream.ReadInt16());

public sealed class LongType()
    : FixedType<long>(8, static (stream, value) => stream.WriteInt64(value), static stream => stream.ReadInt64());

public sealed class ULongType()
    : FixedType<ulong>(8, static (stream, value) => stream.WriteInt64((long)value), static stream => (ulong)stream.ReadInt64());

public sealed class FloatType()
    : FixedType<float>(4, static (stream, value) => stream.WriteFloat(value), static stream => stream.ReadFloat());

public sealed class DoubleType()
    : FixedType<double>(8, static (stream, value) => stream.WriteDouble(value), static stream => stream.ReadDouble());

/// <summary>An array of fixed-size numbers: their count, then the numbers.</summary>
public abstract class FixedArrayType<T>(FixedType<T> item) : ITypeSerialize where T : struct
{
    /// <summary>
    /// Three ints take 1 byte for the count and 4 * 3 for the numbers, so 13 bytes.
    /// </summary>
    public int CalculateSize(object value) => WRStream.ComputeLengthSize(((T[])value).Length) + item.Size * ((T[])value).Length;

    public void WriteTo(object value, FieldStream stream)
    {
        stream.Stream.WriteLength(((T[])value).Length);
        foreach (var number in (T[])value)
            item.Write(stream.Stream, number);
    }

    public void MergeFrom(ref object? value, FieldStream stream)
    {
        // Counts elements, not bytes. ReadLength throws if the count exceeds the remaining bytes,
        // which happens before an array of that size is allocated.
        var count = stream.Stream.ReadLength();
        // An array that already has the right length is filled in place, so other references to it
        // see the new numbers. Null or another length leads to a new array.
        if (value is not T[] items || items.Length != count)
            value = items = new T[count];
        for (var i = 0; i < count; i++)
            items[i] = item.Read(stream.Stream);
    }
}

public sealed class ArrayIntType() : FixedArrayType<int>(new IntType());

public sealed class ArrayUIntType() : FixedArrayType<uint>(new UIntType());

public sealed class ArraySByteType() : FixedArrayType<sbyte>(new sByteType());

public sealed class ArrayByteType() : FixedArrayType<byte>(new ByteType());

public sealed class ArrayCharType() : FixedArrayType<char>(new CharType());

public sealed class ArrayShortType() : FixedArrayType<short>(new ShortType());

public sealed class ArrayUShortType() : FixedArrayType<ushort>(new UShortType());

public sealed class ArrayLongType() : FixedArrayType<long>(new LongType());

public sealed class ArrayULongType() : FixedArrayType<ulong>(new ULongType());

public sealed class ArrayFloatType() : FixedArrayType<float>(new FloatType());

public sealed class ArrayDoubleType() : FixedArrayType<double>(new DoubleType());
