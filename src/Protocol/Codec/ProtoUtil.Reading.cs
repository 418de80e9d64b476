using System.Buffers.Binary;
using System.Text;

namespace Dawnmere.Protocol;

/// <summary>Reads fields. The methods advance the offset and the number of bytes read. Invalid data throws an exception.</summary>
public static partial class ProtoUtil
{
    /// <summary>Reads a 32-bit number. A negative number may be encoded with 32 or 64 bits.</summary>
    public static int IntFromBytes(byte[] data, ref int offset, ref int ncount)
    {
        var first = data[offset];
        if (first <= 0x7F)
        {
            offset++;
            ncount++;
            return first;
        }
        var start = offset;
        var val = ReadVarint(data, ref offset);
        var size = offset - start;
        ncount += size;
        var high = (uint)(val >>> 32);
        if (size <= 5 ? high != 0 : size < MaxVarintSize || high != uint.MaxValue)
            throw new FormatException("int parse error, this is no 32-bit number!");
        return (int)val;
    }

    public static long LongFromBytes(byte[] data, ref int offset, ref int ncount)
    {
        var start = offset;
        var val = ReadVarint(data, ref offset);
        ncount += offset - start;
        return val;
    }

    public static void GetTag(byte[] data, ref int offset, ref int fieldnumber, ref int wt, ref int ncount)
    {
        var tag = IntFromBytes(data, ref offset, ref ncount);
        fieldnumber = tag >> 3;
        wt = tag & 7;
    }

    public static int IntMemberFromBytes(byte[] data, int wt, ref int offset, ref int ncount)
    {
        if (wt != Varint) throw new ArgumentException("int member from bytes error, type error!!!");
        return IntFromBytes(data, ref offset, ref ncount);
    }

    public static long LongMemberFromBytes(byte[] data, int wt, ref int offset, ref int ncount)
    {
        if (wt != Varint) throw new ArgumentException("long member from bytes error, type error!!!");
        return LongFromBytes(data, ref offset, ref ncount);
    }

    public static double DoubleMemberFromBytes(byte[] data, int wt, ref int offset, ref int ncount)
    {
        if (wt != Fixed64) throw new ArgumentException("double from bytes error, type error!!!");
        var val = BinaryPrimitives.ReadDoubleLittleEndian(data.AsSpan(offset));
        offset += sizeof(double);
        ncount += sizeof(double);
        return val;
    }

    public static string StringMemberFromBytes(byte[] data, int wt, ref int offset, ref int ncount)
    {
        if (wt != LengthDelimited) throw new ArgumentException("string from bytes error, type error!!!");
        var size = IntFromBytes(data, ref offset, ref ncount);
        var val = Encoding.UTF8.GetString(data, offset, size);
        offset += size;
        ncount += size;
        return val;
    }

    /// <returns>The list with the new items at its end. Without a list it creates one, if there are items.</returns>
    public static List<int>? ListIntFromBytes(byte[] data, int wt, ref int offset, ref int ncount, List<int>? lst)
    {
        var items = ReadItemCount(data, wt, ref offset, ref ncount);
        if (items <= 0) return lst;
        if (lst is null) lst = new List<int>(items);
        for (; items > 0; items--) lst.Add(IntFromBytes(data, ref offset, ref ncount));
        return lst;
    }

    public static void ListMemberFromBytes<T>(List<T> lst, byte[] data, int wt, ref int offset, ref int ncount)
        where T : IProtoBuffData, new()
    {
        for (var items = ReadItemCount(data, wt, ref offset, ref ncount); items > 0; items--)
        {
            var size = IntFromBytes(data, ref offset, ref ncount);
            var item = new T();
            if (size > 0)
            {
                var end = item.fromBytes(data, offset, size);
                ncount += end - offset;
                offset = end;
            }
            lst.Add(item);
        }
    }

    /// <summary>Reads the number of items in a list. An item takes at least one byte, so a number above the bytes left is
    /// invalid.</summary>
    private static int ReadItemCount(byte[] data, int wt, ref int offset, ref int ncount)
    {
        if (wt != LengthDelimited) throw new ArgumentException("list member from bytes error, type error!!!");
        var items = IntFromBytes(data, ref offset, ref ncount);
        if (items > data.Length - offset)
            throw new IndexOutOfRangeException($"read list: {items} items are announced, but only {data.Length - offset} bytes are left");
        return items;
    }

    private static long ReadVarint(byte[] data, ref int offset)
    {
        ulong val = 0;
        for (var shift = 0; shift < 7 * (MaxVarintSize - 1); shift += 7)
        {
            var part = data[offset++];
            val |= (ulong)(part & 0x7F) << shift;
            if (part <= 0x7F) return (long)val;
        }
        var last = data[offset++];
        if (last > 1) throw new OverflowException("long parse over flow, sign bit error!");
        return (long)(val | (ulong)last << 63);
    }
}
