/*
 * Holds a growing byte buffer with separate read and write positions, on which the field
 * serializers build their formats. Every write goes through ReserveSpan, which makes room and
 * advances WritePos, and every read goes through ReadSpan, which checks the remaining bytes and
 * advances ReadPos. Values carry no type or name, so they must be read in the order and with the
 * types used for writing. The static Compute methods return the size that the matching write will
 * take, and must be changed together with it.
 */
using System.Buffers.Binary;
using System.Text;

namespace XIL;

/// <summary>Bytes that are written at the end and read from the beginning. Numbers are little-endian. Lengths are varints, with seven bits
/// per byte.</summary>
public sealed class WRStream
{
    private const int InitialSize = 512;
    private const int MaxVarintBytes = 5;

    public static readonly Encoding Utf8Encoding = Encoding.UTF8;

    private byte[] _buffer;

    public WRStream() => _buffer = new byte[InitialSize];

    /// <summary>
    /// Uses the given array itself without copying it. WritePos starts at its end, so all of it is
    /// readable and the next write has to grow the buffer.
    /// </summary>
    public WRStream(byte[] bytes) => (_buffer, WritePos) = (bytes, bytes.Length);

    public int size => _buffer.Length;

    public int ReadPos { get; set; }

    /// <summary>Position of the next byte to write. The readable bytes end here.</summary>
    public int WritePos { get; set; }

    public int ReadSize => WritePos - ReadPos;

    public int WriteRemain => size - WritePos;

    /// <summary>Returns a copy of the bytes that were not read yet.</summary>
    public byte[] GetBytes() => _buffer[ReadPos..WritePos];

    /// <summary>
    /// Each byte carries seven bits: 127 takes one byte, 128 takes two, 16383 still two and 16384
    /// three.
    /// </summary>
    public static int ComputeRawVarint32Size(uint value) =>
        value switch { < 1 << 7 => 1, < 1 << 14 => 2, < 1 << 21 => 3, < 1 << 28 => 4, _ => MaxVarintBytes };

    public static int ComputeLengthSize(int length) => ComputeRawVarint32Size((uint)length);

    public static int ComputeStringSize(string? text)
    {
        // Counts encoded bytes, not characters: "é" is one character but two bytes, which gives 3
        // with the prefix.
        var length = Utf8Encoding.GetByteCount(text ?? "");
        return ComputeLengthSize(length) + length;
    }

    public void WriteRawVarint32(uint value)
    {
        // Sends the low seven bits first, with the high bit set while more follow. 300 becomes AC
        // 02: the low byte of 300 | 0x80, then 300 >> 7 = 2.
        for (; value > 0x7F; value >>= 7)
            WriteByte((byte)(value | 0x80));
        WriteByte((byte)value);
    }

    public void WriteLength(int length) => WriteRawVarint32((uint)length);

    public void WriteString(string? text)
    {
        var bytes = Utf8Encoding.GetBytes(text ?? "");
        WriteLength(bytes.Length);
        WriteRawBytes(bytes, 0, bytes.Length);
    }

    public void WriteRawBytes(byte[] bytes, int offset, int length) => bytes.AsSpan(offset, length).CopyTo(ReserveSpan(length));

    public void WriteByte(byte value) => ReserveSpan(1)[0] = value;

    public void WriteSByte(sbyte value) => WriteByte((byte)value);

    public void WriteChar(char value) => WriteInt16((short)value);

    public void WriteInt16(short value) => BinaryPrimitives.WriteInt16LittleEndian(ReserveSpan(sizeof(short)), value);

    public void WriteInt32(int value) => BinaryPrimitives.WriteInt32LittleEndian(ReserveSpan(sizeof(int)), value);

    public void WriteInt64(long value) => BinaryPrimitives.WriteInt64LittleEndian(ReserveSpan(sizeof(long)), value);

    /// <summary>
    /// Stores the IEEE 754 bits, so 1.0 is written as the integer 0x3F800000.
    /// </summary>
    public void WriteFloat(float value) => WriteInt32(BitConverter.SingleToInt32Bits(value));

    public void WriteDouble(double value) => WriteInt64(BitConverter.DoubleToInt64Bits(value));

    /// <summary>
    /// Reverses WriteRawVarint32: AC 02 gives 0x2C + (2 &lt;&lt; 7) = 44 + 256 = 300. A varint may
    /// be up to ten bytes long, but only the first five add to the value. Ten bytes that all have
    /// the high bit set end in the exception.
    /// </summary>
    public uint ReadRawVarint32()
    {
        uint value = 0;
        // Bits beyond 32 are ignored.
        for (var i = 0; i < 2 * MaxVarintBytes; i++)
        {
            var part = ReadByte();
            if (i < MaxVarintBytes)
                value |= (uint)(part & 0x7F) << (7 * i);
            if (part < 0x80)
                return value;
        }
        throw new FormatException("MalformedVarint");
    }

    /// <summary>Reads a length or a count. Throws if fewer bytes are left, because each element needs at least one.</summary>
    public int ReadLength()
    {
        var length = ReadRawVarint32();
        // The check is made on the unsigned value, so a huge one fails here and the cast below
        // cannot turn negative.
        CheckRemaining(length);
        return (int)length;
    }

    public string ReadString() => Utf8Encoding.GetString(ReadSpan(ReadLength()));

    /// <summary>
    /// Returns a copy, so later writes to the buffer do not change the result.
    /// </summary>
    public byte[] ReadRawBytes(int count) => ReadSpan(count).ToArray();

    public byte ReadByte() => ReadSpan(1)[0];

    public sbyte ReadSByte() => (sbyte)ReadByte();

    public char ReadChar() => (char)ReadInt16();

    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(ReadSpan(sizeof(short)));

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(ReadSpan(sizeof(int)));

    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(ReadSpan(sizeof(long)));

    public float ReadFloat() => BitConverter.Int32BitsToSingle(ReadInt32());

    public double ReadDouble() => BitConverter.Int64BitsToDouble(ReadInt64());

    private Span<byte> ReadSpan(int count)
    {
        // A negative count becomes a very large uint and is rejected. The check comes before
        // ReadPos moves, so a failed read leaves the position unchanged.
        CheckRemaining((uint)count);
        ReadPos += count;
        return _buffer.AsSpan(ReadPos - count, count);
    }

    private void CheckRemaining(uint count)
    {
        if (count > ReadSize)
            throw new IndexOutOfRangeException(
                "CodedInputStream encountered an embedded string or message which claimed to have negative size.");
    }

    private Span<byte> ReserveSpan(int count)
    {
        // Doubling keeps the number of reallocations low. The sum size + count covers requests
        // beyond the doubled size and a buffer of length 0, where doubling gains nothing. With 510
        // of 512 bytes used and 4 needed, the new size is max(516, 1024) = 1024.
        if (WriteRemain < count)
            Grow(Math.Max(size + count, 2 * size));
        // The bytes count as written from here on, so the caller must fill the span at once. A
        // later Grow replaces the array, and an older span would still point to the previous one.
        WritePos += count;
        return _buffer.AsSpan(WritePos - count, count);
    }

    private void Grow(int newSize)
    {
        try
        {
            // Assigns the new array only after it was allocated, so the old buffer remains if
            // memory runs out. The error is logged with both sizes and passed on.
            Array.Resize(ref _buffer, newSize);
        }
        catch (OutOfMemoryException)
        {
            EngineLog.Error($"size:{size} newSize:{newSize}");
            throw;
        }
    }
}
