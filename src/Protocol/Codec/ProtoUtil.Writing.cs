using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Dawnmere.Protocol;

/// <summary>Writes fields. The array must have the right size.</summary>
public static partial class ProtoUtil
{
    /// <returns>The number of bytes written.</returns>
    public static int IntToBytes(byte[] data, int offset, int val) => LongToBytes(data, offset, val);

    /// <inheritdoc cref="IntToBytes"/>
    public static int LongToBytes(byte[] data, int offset, long val)
    {
        var start = offset;
        Write(data, ref offset, val);
        return offset - start;
    }

    public static void IntMemberToBytes(
        byte[] data, int fieldnumber, ref int offset, int val, bool useDef, int defval) =>
        LongMemberToBytes(data, fieldnumber, ref offset, val, useDef, defval);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void LongMemberToBytes(
        byte[] data, int fieldnumber, ref int offset, long val, bool useDef, long defval)
    {
        if (useDef && val == defval) return;
        Write(data, ref offset, Tag(fieldnumber, Varint));
        Write(data, ref offset, val);
    }

    public static void DoubleMemberToBytes(
        byte[] data, int fieldnumber, ref int offset, double val, bool useDef, double valdef)
    {
        if (useDef && val == valdef) return;
        Write(data, ref offset, Tag(fieldnumber, Fixed64));
        BinaryPrimitives.WriteDoubleLittleEndian(data.AsSpan(offset), val);
        offset += sizeof(double);
    }

    public static void StringMemberToBytes(byte[] data, int fieldnumber, ref int offset, string? val)
    {
        if (val is null) return;
        Write(data, ref offset, Tag(fieldnumber, LengthDelimited));
        Write(data, ref offset, Encoding.UTF8.GetByteCount(val));
        offset += Encoding.UTF8.GetBytes(val, data.AsSpan(offset));
    }

    public static void ListIntToBytes(byte[] data, int member, ref int offset, List<int>? lst)
    {
        if (lst is null or []) return;
        Write(data, ref offset, Tag(member, LengthDelimited));
        Write(data, ref offset, lst.Count);
        foreach (var item in CollectionsMarshal.AsSpan(lst)) Write(data, ref offset, item);
    }

    public static void ListToBytes<T>(List<T>? lst, int member, ref int offset, byte[] data) where T : IProtoBuffData
    {
        if (lst is null or []) return;
        Write(data, ref offset, Tag(member, LengthDelimited));
        Write(data, ref offset, lst.Count);
        foreach (var item in lst)
        {
            var bytes = item.toBytes();
            Write(data, ref offset, bytes.Length);
            bytes.CopyTo(data, offset);
            offset += bytes.Length;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Write(byte[] data, ref int offset, long val)
    {
        var rest = (ulong)val;
        var at = offset;
        while (rest > 0x7F)
        {
            data[at++] = (byte)(rest | 0x80);
            rest >>= 7;
        }
        data[at++] = (byte)rest;
        offset = at;
    }
}
